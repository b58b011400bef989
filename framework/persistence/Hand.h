#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// Where older saves say that a character held an object.
enum class Hand
{
    Left,
    Right
};
ENUM_NAMES(Hand, Left, Right)

} // namespace Vel
