#pragma once
#include "engine/input/Control.h"
#include "engine/reflect/Reflect.h"
#include <string>
#include <vector>

namespace engine
{

/// A name that the game gives to some controls. It can be read as a button, which is held while one of `controls` is,
/// and as an axis from -1 to 1.
///     { "name": "Horizontal", "controls": ["Right", "D", "LeftStickRight"], "opposite": ["Left", "A", "LeftStickLeft"]
///     }
struct NamedInput
{
    REFLECT_VALUE(NamedInput, name, controls, opposite, sensitivity, gravity, deadZone, scale)

    std::string name;
    std::vector<Control> controls;
    std::vector<Control> opposite; ///< push the axis the other way
    float sensitivity = 3;         ///< how fast a held key pushes the smoothed axis, per second
    float gravity = 3;             ///< how fast it goes back to 0
    float deadZone = 0.2f;         ///< sticks and triggers rest below it
    float scale = 1;               ///< of sticks, triggers, wheel and pointer, which are not smoothed
};

} // namespace engine
