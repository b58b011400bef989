#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What sets a text off from the picture behind it.
enum class TextEffects
{
    None,
    Outline,
    Shadow,
    OutlineAndShadow
};
ENUM_NAMES(TextEffects, None, Outline, Shadow, OutlineAndShadow)

} // namespace Vel
