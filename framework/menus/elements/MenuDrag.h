#pragma once
#include "engine/math/Vector2.h"
#include "menus/MenuElement.h"

namespace Vel
{

/// The handle by which the player drags a menu, or a part of one.
class MenuDrag : public MenuElement
{
    REFLECT(MenuDrag, MenuElement)

public:
    /// By so many pixels. False when there is nothing to drag.
    bool DoDrag(engine::Vector2 /*dragVector*/) { return false; }
    /// True when the pointer has left what it drags.
    bool CheckStop(engine::Vector2 /*mousePosition*/) const { return true; }
};

} // namespace Vel
