/*
 * Lists two directions, repeated by name below for reflection.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class MenuOrientation
{
    Horizontal,
    Vertical
};
ENUM_NAMES(MenuOrientation, Horizontal, Vertical)

} // namespace Vel
