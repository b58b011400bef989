#pragma once
#include <string>

namespace engine
{

/// A place in the GUI pass, in pixels from the top left of the picture. The pointer of the game's world counts from the
/// bottom left: only `Gui::FromScreen` makes one of the other.
struct GuiPoint
{
    float x = 0;
    float y = 0;

    constexpr bool operator==(const GuiPoint&) const = default;
};

enum class GuiEventKind
{
    Paint, ///< the last one of each frame, and the only one in which drawing shows
    PointerDown,
    PointerUp,
    PointerMoved, ///< components hear of it only while the first button is held
    KeyDown
};

/// What the player did, for components that listen in the GUI pass.
/// A key that types something comes as two events: the key with its name, then "None" with the character.
struct GuiEvent
{
    GuiEventKind kind = GuiEventKind::Paint;
    GuiPoint pointer;       ///< of pointer events; `Gui` fills it in for the others
    int button = 0;         ///< 0 for the first button and for a finger
    std::string key;        ///< "A", "Alpha7", "Keypad7", "Space", "Backspace", "Return", "Period", "None"
    char32_t character = 0; ///< what was typed, in the event of its own
    bool isShiftHeld = false;
};

} // namespace engine
