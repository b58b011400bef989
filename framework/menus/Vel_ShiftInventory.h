/*
 * Names the two directions in which a list or journal can shift.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class Vel_ShiftInventory
{
    ShiftPrevious,
    ShiftNext
};
ENUM_NAMES(Vel_ShiftInventory, ShiftPrevious, ShiftNext)

} // namespace Vel
