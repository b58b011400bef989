#pragma once
#include "engine/input/Control.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Reflect.h"
#include <vector>

namespace engine
{

/// Something that the player can do, and the controls that do it: a button, a push of some strength, or a direction.
///     { "controls": ["Space", "ButtonSouth"] }
///     { "left": ["A", "LeftStickLeft"], "right": ["D", "LeftStickRight"], "up": ["W"], "down": ["S"] }
class InputAction
{
    REFLECT_VALUE(InputAction, controls, left, right, up, down)

    std::vector<Control> controls;
    std::vector<Control> left;
    std::vector<Control> right;
    std::vector<Control> up;
    std::vector<Control> down;

    /// The values count only while it is enabled; its buttons always do.
    bool isEnabled = false;

    float GetValue() const;
    Vector2 GetDirection() const; ///< at most 1 long

    // Of any of its buttons
    bool IsHeld() const;
    bool WentDown() const;
    bool WentUp() const;
};

} // namespace engine
