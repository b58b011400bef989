#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What one of a hotspot's interactions is for.
enum class HotspotInteractionType
{
    NotFound,
    Use,
    Examine,
    Inventory,
    UnhandledInventory,
    UnhandledUse
};
ENUM_NAMES(HotspotInteractionType, NotFound, Use, Examine, Inventory, UnhandledInventory, UnhandledUse)

} // namespace Vel
