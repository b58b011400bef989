/*
 * Three choices for a split picture, with their names given to reflection.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class CameraSplitOrientation
{
    Horizontal,
    Vertical,
    Overlay
};
ENUM_NAMES(CameraSplitOrientation, Horizontal, Vertical, Overlay)

} // namespace Vel
