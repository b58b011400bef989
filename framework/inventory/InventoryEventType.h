/*
 * Lists the kinds of inventory change that listeners are told about.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class InventoryEventType
{
    Add,
    Remove,
    Select,
    Deselect
};
ENUM_NAMES(InventoryEventType, Add, Remove, Select, Deselect)

} // namespace Vel
