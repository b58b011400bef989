#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// As seen on the screen.
enum class CharDirection
{
    Up,
    Down,
    Left,
    Right,
    UpLeft,
    DownLeft,
    UpRight,
    DownRight
};
ENUM_NAMES(CharDirection, Up, Down, Left, Right, UpLeft, DownLeft, UpRight, DownRight)

} // namespace Vel
