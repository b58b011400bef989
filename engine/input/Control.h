#pragma once
#include "engine/reflect/EnumNames.h"
#include <cstdint>

namespace engine
{

/// Everything on the devices that can be pressed, pushed or turned. All controllers count as one.
/// A letter key is the one that types the letter, wherever the keyboard has it.
enum class Control : std::uint8_t
{
    None,

    // clang-format off
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Alpha0, Alpha1, Alpha2, Alpha3, Alpha4, Alpha5, Alpha6, Alpha7, Alpha8, Alpha9,
    Keypad0, Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9,
    KeypadPeriod, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Up, Down, Left, Right, Home, End, PageUp, PageDown, Backspace, Delete,
    Space, Return, Escape, Tab, Insert,
    Period, Comma, Minus, Equals, Slash, Backslash, Semicolon, Quote, Backquote, LeftBracket, RightBracket,
    LeftShift, RightShift, LeftControl, RightControl, LeftAlt, RightAlt,

    MouseLeft, MouseRight, MouseMiddle, MouseBack, MouseForward,

    ButtonSouth, ButtonEast, ButtonWest, ButtonNorth, ButtonBack, ButtonStart,
    LeftStick, RightStick, LeftShoulder, RightShoulder, PadUp, PadDown, PadLeft, PadRight,

    // From 0 to 1
    LeftTrigger, RightTrigger,
    LeftStickUp, LeftStickDown, LeftStickLeft, LeftStickRight,
    RightStickUp, RightStickDown, RightStickLeft, RightStickRight,

    // How far they moved in this frame, in notches and in pixels
    WheelUp, WheelDown, WheelLeft, WheelRight,
    PointerUp, PointerDown, PointerLeft, PointerRight,
    // clang-format on

    Count
};

ENUM_NAMES(Control, None, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z, Alpha0, Alpha1,
           Alpha2, Alpha3, Alpha4, Alpha5, Alpha6, Alpha7, Alpha8, Alpha9, Keypad0, Keypad1, Keypad2, Keypad3, Keypad4,
           Keypad5, Keypad6, Keypad7, Keypad8, Keypad9, KeypadPeriod, KeypadDivide, KeypadMultiply, KeypadMinus,
           KeypadPlus, KeypadEnter, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, Up, Down, Left, Right, Home, End,
           PageUp, PageDown, Backspace, Delete, Space, Return, Escape, Tab, Insert, Period, Comma, Minus, Equals, Slash,
           Backslash, Semicolon, Quote, Backquote, LeftBracket, RightBracket, LeftShift, RightShift, LeftControl,
           RightControl, LeftAlt, RightAlt, MouseLeft, MouseRight, MouseMiddle, MouseBack, MouseForward, ButtonSouth,
           ButtonEast, ButtonWest, ButtonNorth, ButtonBack, ButtonStart, LeftStick, RightStick, LeftShoulder,
           RightShoulder, PadUp, PadDown, PadLeft, PadRight, LeftTrigger, RightTrigger, LeftStickUp, LeftStickDown,
           LeftStickLeft, LeftStickRight, RightStickUp, RightStickDown, RightStickLeft, RightStickRight, WheelUp,
           WheelDown, WheelLeft, WheelRight, PointerUp, PointerDown, PointerLeft, PointerRight)

/// Keys and buttons are either pressed or not.
constexpr bool IsButton(Control control)
{
    return control > Control::None && control < Control::LeftTrigger;
}

/// On the keyboard, but for those that only change what others do.
constexpr bool IsKey(Control control)
{
    return control > Control::None && control < Control::LeftShift;
}

/// These move and delete in a text.
constexpr bool IsEditingKey(Control control)
{
    return control >= Control::Up && control <= Control::Delete;
}

constexpr bool IsMouseButton(Control control)
{
    return control >= Control::MouseLeft && control <= Control::MouseForward;
}

/// Wheel and pointer, whose values last one frame.
constexpr bool IsMovement(Control control)
{
    return control >= Control::WheelUp;
}

/// The control that lies some places further on: a letter, a digit, a mouse button by its number.
constexpr Control operator+(Control first, int places)
{
    return static_cast<Control>(static_cast<int>(first) + places);
}

/// The key that types a character, or none.
Control KeyOf(char32_t character);

} // namespace engine
