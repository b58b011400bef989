#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What a move changes.
enum class TransformType
{
    Translate,
    Rotate,
    Scale,
    CopyMarker ///< all three
};
ENUM_NAMES(TransformType, Translate, Rotate, Scale, CopyMarker)

} // namespace Vel
