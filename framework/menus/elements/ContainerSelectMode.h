#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What a click on an item does that the player doesn't carry yet.
enum class ContainerSelectMode
{
    MoveToInventory,
    MoveToInventoryAndSelect,
    SelectItemOnly,
    CustomScript
};
ENUM_NAMES(ContainerSelectMode, MoveToInventory, MoveToInventoryAndSelect, SelectItemOnly, CustomScript)

} // namespace Vel
