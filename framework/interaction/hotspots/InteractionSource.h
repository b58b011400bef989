#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What the interactions of a hotspot run.
enum class InteractionSource
{
    InScene,
    AssetFile,
    CustomScript
};
ENUM_NAMES(InteractionSource, InScene, AssetFile, CustomScript)

} // namespace Vel
