#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// Where a step finds an item, or puts it.
enum class ItemSource
{
    NoSource, ///< a new one, or nowhere
    PlayerInventory,
    Container
};
ENUM_NAMES(ItemSource, NoSource, PlayerInventory, Container)

} // namespace Vel
