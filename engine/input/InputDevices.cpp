// What the window, the keyboard, the mouse, the touch screen and the controllers report
#include "engine/input/Input.h"
#include "engine/audio/Audio.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Texture.h"
#include <SDL.h>

namespace engine
{

template <class Key>
struct ControlRow
{
    Key key;
    Control control;
};

// Returns the first row that fits. What the table lacks becomes None, which `Input::Apply` drops,
// so an unknown button has no effect.
template <class Key, std::size_t size>
static Control ControlOf(const ControlRow<Key> (&table)[size], int key)
{
    for (const auto& row : table)
    {
        if (row.key == key) return row.control;
    }
    return Control::None;
}

// Keys that `KeyOf` finds neither by their character nor by counting along a range. Several system
// keys may lead to one control, as the two for Escape do.
static constexpr ControlRow<SDL_KeyCode> keys[] = {
    {SDLK_UP, Control::Up},
    {SDLK_DOWN, Control::Down},
    {SDLK_LEFT, Control::Left},
    {SDLK_RIGHT, Control::Right},
    {SDLK_HOME, Control::Home},
    {SDLK_END, Control::End},
    {SDLK_PAGEUP, Control::PageUp},
    {SDLK_PAGEDOWN, Control::PageDown},
    {SDLK_RETURN, Control::Return},
    {SDLK_ESCAPE, Control::Escape},
    {SDLK_AC_BACK, Control::Escape}, // a phone's own button
    {SDLK_BACKSPACE, Control::Backspace},
    {SDLK_TAB, Control::Tab},
    {SDLK_INSERT, Control::Insert},
    {SDLK_DELETE, Control::Delete},
    {SDLK_LSHIFT, Control::LeftShift},
    {SDLK_RSHIFT, Control::RightShift},
    {SDLK_LCTRL, Control::LeftControl},
    {SDLK_RCTRL, Control::RightControl},
    {SDLK_LALT, Control::LeftAlt},
    {SDLK_RALT, Control::RightAlt},
    {SDLK_KP_0, Control::Keypad0},
    {SDLK_KP_PERIOD, Control::KeypadPeriod},
    {SDLK_KP_DIVIDE, Control::KeypadDivide},
    {SDLK_KP_MULTIPLY, Control::KeypadMultiply},
    {SDLK_KP_MINUS, Control::KeypadMinus},
    {SDLK_KP_PLUS, Control::KeypadPlus},
    {SDLK_KP_ENTER, Control::KeypadEnter},
};

static constexpr ControlRow<Uint8> mouseButtons[] = {
    {SDL_BUTTON_LEFT, Control::MouseLeft},     {SDL_BUTTON_RIGHT, Control::MouseRight},
    {SDL_BUTTON_MIDDLE, Control::MouseMiddle}, {SDL_BUTTON_X1, Control::MouseBack},
    {SDL_BUTTON_X2, Control::MouseForward},
};

static constexpr ControlRow<SDL_GameControllerButton> controllerButtons[] = {
    {SDL_CONTROLLER_BUTTON_A, Control::ButtonSouth},
    {SDL_CONTROLLER_BUTTON_B, Control::ButtonEast},
    {SDL_CONTROLLER_BUTTON_X, Control::ButtonWest},
    {SDL_CONTROLLER_BUTTON_Y, Control::ButtonNorth},
    {SDL_CONTROLLER_BUTTON_BACK, Control::ButtonBack},
    {SDL_CONTROLLER_BUTTON_START, Control::ButtonStart},
    {SDL_CONTROLLER_BUTTON_LEFTSTICK, Control::LeftStick},
    {SDL_CONTROLLER_BUTTON_RIGHTSTICK, Control::RightStick},
    {SDL_CONTROLLER_BUTTON_LEFTSHOULDER, Control::LeftShoulder},
    {SDL_CONTROLLER_BUTTON_RIGHTSHOULDER, Control::RightShoulder},
    {SDL_CONTROLLER_BUTTON_DPAD_UP, Control::PadUp},
    {SDL_CONTROLLER_BUTTON_DPAD_DOWN, Control::PadDown},
    {SDL_CONTROLLER_BUTTON_DPAD_LEFT, Control::PadLeft},
    {SDL_CONTROLLER_BUTTON_DPAD_RIGHT, Control::PadRight},
};

// One axis feeds two controls, one for each side of its middle. A trigger has one side, so its
// other control is None.
struct StickRow
{
    SDL_GameControllerAxis axis;
    Control positive;
    Control negative;
};

// SDL counts the vertical axes downwards, which is why Down is the positive side.
static constexpr StickRow sticks[] = {
    {SDL_CONTROLLER_AXIS_LEFTX, Control::LeftStickRight, Control::LeftStickLeft},
    {SDL_CONTROLLER_AXIS_LEFTY, Control::LeftStickDown, Control::LeftStickUp},
    {SDL_CONTROLLER_AXIS_RIGHTX, Control::RightStickRight, Control::RightStickLeft},
    {SDL_CONTROLLER_AXIS_RIGHTY, Control::RightStickDown, Control::RightStickUp},
    {SDL_CONTROLLER_AXIS_TRIGGERLEFT, Control::LeftTrigger, Control::None},
    {SDL_CONTROLLER_AXIS_TRIGGERRIGHT, Control::RightTrigger, Control::None},
};

static Control KeyOf(const SDL_Keysym& key)
{
    // Digits lie in the same place everywhere, even where they need Shift.
    if (key.scancode == SDL_SCANCODE_0) return Control::Alpha0;
    // Counts along both enums, so Alpha1 to Alpha9 must stay in a row: the key for 3 is two after
    // the key for 1 and gives Alpha1 + 2. SDL puts 0 after 9, hence its own line.
    if (key.scancode >= SDL_SCANCODE_1 && key.scancode <= SDL_SCANCODE_9)
        return Control::Alpha1 + (key.scancode - SDL_SCANCODE_1);

    // What the key types comes before where it lies, so on a French keyboard the key marked A is
    // A, though it lies where others have Q.
    const Control typing = KeyOf(static_cast<char32_t>(key.sym));
    if (typing != Control::None) return typing;
    if (key.sym >= SDLK_F1 && key.sym <= SDLK_F12) return Control::F1 + (key.sym - SDLK_F1);
    // SDL puts the keypad's 0 after its 9 too, so that one stands in the table.
    if (key.sym >= SDLK_KP_1 && key.sym <= SDLK_KP_9) return Control::Keypad1 + (key.sym - SDLK_KP_1);

    const Control named = ControlOf(keys, key.sym);
    if (named != Control::None) return named;

    // Where another alphabet is typed, the key's place decides.
    const bool isLetter = key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
    return isLetter ? Control::A + (key.scancode - SDL_SCANCODE_A) : Control::None;
}

/// From window coordinates to the picture's pixels, from the bottom left.
static Vector2 ToPixels(Uint32 windowId, float x, float y)
{
    int width = 0;
    int height = 0;
    SDL_GetWindowSize(SDL_GetWindowFromID(windowId), &width, &height);
    // The sizes stay 0 if the window no longer exists; the corner is returned rather than dividing
    // by them.
    if (width <= 0 || height <= 0) return {};

    // The window and the picture may differ in size, and SDL counts from the top. In a window of
    // 800 by 600 with a picture of 1600 by 1200, (200, 150) becomes (400, 900).
    return {x / width * painter.GetWidth(), (1 - y / height) * painter.GetHeight()};
}

static SDL_Cursor* MakePointer(const Texture& picture, Vector2 hotPoint)
{
    // SDL only reads the pixels, though it does not say so.
    void* pixels = const_cast<std::uint8_t*>(picture.GetPixels().data());
    const int width = picture.GetWidth();
    const int height = picture.GetHeight();
    // The surface borrows the pixels instead of copying them, so the picture has to outlive it.
    // Rows must follow each other without gaps, at 4 bytes a pixel: 128 bytes for a width of 32.
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(pixels, width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32);
    if (!surface) return nullptr;

    SDL_Cursor* pointer = SDL_CreateColorCursor(surface, RoundToInt(hotPoint.x), RoundToInt(hotPoint.y));
    // The cursor does not need the surface once it is made.
    SDL_FreeSurface(surface);
    return pointer;
}

void Input::OpenDevices()
{
    // The first finger moves the pointer here already.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    // SDL also announces the controllers that are already plugged in, so `Read` opens those in the
    // same way as later ones.
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
    screenKeyboard.isAvailable = SDL_HasScreenKeyboardSupport();
    // From here on the other methods may call SDL; they check this flag first.
    hasDevices = true;
}

void Input::Close()
{
    if (hasDevices)
    {
        // The system's pointer must be put right before the assignment below, which forgets the
        // lock, the cursor to free and that there are devices at all.
        LockPointer(false);
        ShowPointer(true);
        SetPointerPicture(nullptr);
        SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
    }
    *this = Input();
}

void Input::ReadDevices()
{
    if (!hasDevices) return;

    SDL_Event event;
    // Empties SDL's queue in every frame. `Read` mostly just reports, and `Update` applies the
    // events afterwards, behind those of the script.
    while (SDL_PollEvent(&event))
        Read(event);
}

/// Its number among all devices: 0 is the keyboard and the mouse.
static int DeviceOf(SDL_JoystickID controller)
{
    // SDL numbers controllers from 0, so the first becomes device 1 and can't release what the
    // keyboard holds.
    return controller + 1;
}

void Input::Read(const SDL_Event& event)
{
    switch (event.type)
    {
    case SDL_QUIT: Report(QuitRequest()); break;

    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) Report(FocusChange{true});
        // Getting the focus back also ends a pause, which `Apply` has noted in
        // `audio.isSuspended`.
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED && audio.isSuspended) Report(PauseChange{false});
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) Report(FocusChange{false});
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) Report(PauseChange{true});
        if (event.window.event == SDL_WINDOWEVENT_EXPOSED) painter.ShowAgain();
        if (event.window.event == SDL_WINDOWEVENT_RESTORED) Report(PauseChange{false});
        break;

    case SDL_RENDER_TARGETS_RESET:
    case SDL_RENDER_DEVICE_RESET: painter.ShowAgain(); break;

    // SDL sends this again and again while a key is held; `Apply` sorts out the repeats.
    case SDL_KEYDOWN: Report(ControlChange{KeyOf(event.key.keysym)}); break;
    case SDL_KEYUP: Report(ControlChange{KeyOf(event.key.keysym), 0}); break;
    case SDL_TEXTINPUT: Report(TypedText{event.text.text}); break;
    case SDL_TEXTEDITING: Report(Composition{event.edit.text}); break;

    case SDL_MOUSEMOTION:
        if (isPointerLocked)
        {
            // Goes straight to the movement controls and leaves the pointer's position alone.
            // SDL's y grows downwards, so PointerDown is the positive side here.
            Report(Movement(Control::PointerRight, Control::PointerLeft, event.motion.xrel));
            Report(Movement(Control::PointerDown, Control::PointerUp, event.motion.yrel));
        }
        else
        {
            Report(PointerMove{ToPixels(event.motion.windowID, event.motion.x, event.motion.y)});
        }
        break;
    case SDL_MOUSEBUTTONDOWN: Report(ControlChange{ControlOf(mouseButtons, event.button.button)}); break;
    case SDL_MOUSEBUTTONUP: Report(ControlChange{ControlOf(mouseButtons, event.button.button), 0}); break;
    case SDL_MOUSEWHEEL:
        // The precise amounts keep parts of a notch, as touch pads and fine wheels send them.
        Report(Movement(Control::WheelRight, Control::WheelLeft, event.wheel.preciseX));
        Report(Movement(Control::WheelUp, Control::WheelDown, event.wheel.preciseY));
        break;

    case SDL_FINGERDOWN: ReadTouch(event.tfinger, TouchPhase::Began); break;
    case SDL_FINGERMOTION: ReadTouch(event.tfinger, TouchPhase::Moved); break;
    case SDL_FINGERUP: ReadTouch(event.tfinger, TouchPhase::Ended); break;

    // Here `which` is an index into the devices plugged in, while the other controller events
    // carry the instance id. The handle need not be kept, since removal looks it up by that id.
    case SDL_CONTROLLERDEVICEADDED: SDL_GameControllerOpen(event.cdevice.which); break;
    case SDL_CONTROLLERDEVICEREMOVED:
        Release(DeviceOf(event.cdevice.which));
        SDL_GameControllerClose(SDL_GameControllerFromInstanceID(event.cdevice.which));
        break;
    case SDL_CONTROLLERBUTTONDOWN:
        Report(ControlChange{ControlOf(controllerButtons, event.cbutton.button), 1, DeviceOf(event.cbutton.which)});
        break;
    case SDL_CONTROLLERBUTTONUP:
        Report(ControlChange{ControlOf(controllerButtons, event.cbutton.button), 0, DeviceOf(event.cbutton.which)});
        break;
    case SDL_CONTROLLERAXISMOTION: ReadStick(event.caxis); break;
    }
}

void Input::ReadTouch(const SDL_TouchFingerEvent& touch, TouchPhase phase)
{
    // A touch pad moves the pointer as a mouse does.
    if (SDL_GetTouchDeviceType(touch.touchId) != SDL_TOUCH_DEVICE_DIRECT) return;

    // SDL gives places on the touch screen from 0 to 1, from the top left. On a picture of 1600 by
    // 1200, (0.25, 0.25) becomes (400, 900).
    const Vector2 position(touch.x * painter.GetWidth(), (1 - touch.y) * painter.GetHeight());
    Report(TouchReport{static_cast<int>(touch.fingerId), phase, position});
}

void Input::ReadStick(const SDL_ControllerAxisEvent& event)
{
    for (const StickRow& stick : sticks)
    {
        if (stick.axis != event.axis) continue;

        // The axis goes from -32768 to 32767, so the lowest value would come out just below -1.
        const float value = std::max(event.value / 32767.0f, -1.0f);
        // Both sides are reported each time, so that a stick thrown across the middle lets go of
        // the side it left. An event of -16384 gives 0 to the right and about 0.5 to the left.
        Report(ControlChange{stick.positive, std::max(value, 0.0f), DeviceOf(event.which)});
        Report(ControlChange{stick.negative, std::max(-value, 0.0f), DeviceOf(event.which)});
    }
}

/// Nothing stays held that can't be let go of any more.
void Input::Release(int device)
{
    for (const ControlChange& push : pushes)
    {
        // The releases go through the queue, so `pushes` does not change while the loop runs over
        // it.
        if (push.device == device) Report(ControlChange{push.control, 0, device});
    }
}

// --- The system's pointer ---

void Input::MovePointer(Vector2 position)
{
    Report(PointerMove{position});
    SDL_Window* window = hasDevices ? SDL_GetMouseFocus() : nullptr;
    // Without a window under the mouse, the reported move still counts and the system's pointer
    // stays where it is.
    if (!window || painter.GetWidth() <= 0 || painter.GetHeight() <= 0) return;

    int width = 0;
    int height = 0;
    SDL_GetWindowSize(window, &width, &height);
    // The way back from `ToPixels`: (400, 900) on a picture of 1600 by 1200 is (200, 150) in a
    // window of 800 by 600.
    SDL_WarpMouseInWindow(window, RoundToInt(position.x / painter.GetWidth() * width),
                          RoundToInt((1 - position.y / painter.GetHeight()) * height));
}

void Input::LockPointer(bool shouldLock)
{
    // SDL is asked only when something changes, but the wish is noted even without devices, so
    // `IsPointerLocked` answers the same in a test.
    if (hasDevices && shouldLock != isPointerLocked) SDL_SetRelativeMouseMode(shouldLock ? SDL_TRUE : SDL_FALSE);
    isPointerLocked = shouldLock;
}

void Input::ShowPointer(bool shouldShow)
{
    if (hasDevices) SDL_ShowCursor(shouldShow ? SDL_ENABLE : SDL_DISABLE);
}

void Input::SetPointerPicture(const Texture* picture, Vector2 hotPoint)
{
    if (!hasDevices) return;

    SDL_Cursor* old = pointerPicture;
    pointerPicture = picture ? MakePointer(*picture, hotPoint) : nullptr;
    // The new cursor is set before the old one is freed, so the one in use is not pulled away. If
    // no cursor could be made, the system's arrow is shown.
    SDL_SetCursor(pointerPicture ? pointerPicture : SDL_GetDefaultCursor());
    if (old) SDL_FreeCursor(old);
}

} // namespace engine
