#pragma once
#include "menus/MenuTextElement.h"

namespace Vel
{

/// Shows a value between two limits, which the player can move: a volume, or a variable.
class MenuSlider : public MenuTextElement
{
    REFLECT(MenuSlider, MenuTextElement)

public:
    /// One step in this direction, where y grows downwards. False when it doesn't lie in that direction.
    bool KeyboardControl(engine::Vector2 /*direction*/) { return false; }
};

} // namespace Vel
