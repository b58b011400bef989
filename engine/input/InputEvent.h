#pragma once
#include "engine/input/Control.h"
#include "engine/input/Touch.h"
#include <string>
#include <variant>

namespace engine
{

struct ControlChange
{
    Control control = Control::None;
    float value = 1; ///< 0 releases it
    int device = 0;  ///< of several with the same control, the strongest push counts
};

/// The wheel or the pointer went some way towards one of two opposite sides.
constexpr ControlChange Movement(Control positive, Control negative, float amount)
{
    return amount < 0 ? ControlChange{negative, -amount} : ControlChange{positive, amount};
}

struct PointerMove
{
    Vector2 position; ///< in pixels from the bottom left
};

struct TouchReport
{
    int finger = 0;
    TouchPhase phase = TouchPhase::Began;
    Vector2 position;
};

struct TypedText
{
    std::string text;
};

/// What an input method makes of the keys, until it is typed: for scripts with more letters than keys.
struct Composition
{
    std::string text;
};

struct FocusChange
{
    bool hasFocus = true;
};

struct PauseChange
{
    bool isPaused = true;
};

struct QuitRequest
{
};

/// One thing that a device, a script or a test reports.
using InputEvent = std::variant<ControlChange, PointerMove, TouchReport, TypedText, Composition, FocusChange,
                                PauseChange, QuitRequest>;

} // namespace engine
