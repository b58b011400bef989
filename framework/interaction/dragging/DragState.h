#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What the player drags while the pointer is held down.
enum class DragState
{
    None,
    Player,
    Inventory,
    PreInventory, ///< an item is pressed, but has not been moved yet
    Menu,
    ScreenArrows,
    Moveable,
    _Camera,
    PreMoveable ///< the same for an object of the scene
};
ENUM_NAMES(DragState, None, Player, Inventory, PreInventory, Menu, ScreenArrows, Moveable, _Camera, PreMoveable)

} // namespace Vel
