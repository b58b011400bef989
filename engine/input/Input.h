#pragma once
#include "engine/gui/GuiEvent.h"
#include "engine/input/InputEvent.h"
#include "engine/input/InputScript.h"
#include "engine/input/NamedInput.h"
#include "engine/input/ScreenKeyboard.h"
#include <array>
#include <bitset>
#include <deque>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct SDL_ControllerAxisEvent;
struct SDL_Cursor;
struct SDL_TouchFingerEvent;
union SDL_Event;

namespace engine
{

class Texture;

/// What the player does. It changes only in `Update`, at the start of a frame, so that all reads of a frame agree.
///
/// Every press, release and phase of a touch holds for at least one frame, however fast they follow each other, and a
/// click is where the pointer was when it was made: what comes too early waits for the next frame.
class Input
{
public:
    /// How a named input stands in this frame.
    struct State
    {
        bool isHeld = false;
        bool wentDown = false;
        bool wentUp = false;
        float value = 0; ///< as an axis; keys move it smoothly
        float rawValue = 0;
    };

    InputScript script;
    ScreenKeyboard screenKeyboard;

    void Define(const std::vector<NamedInput>& inputs);
    /// Once there is a window. Without it, everything but the real devices works.
    void OpenDevices();
    /// Forgets everything.
    void Close();
    void Update();

    /// None when the game does not define the name.
    const State* Find(std::string_view name) const;

    bool IsHeld(Control control) const { return held[Index(control)]; }
    bool WentDown(Control control) const { return wentDown[Index(control)]; }
    bool WentUp(Control control) const { return wentUp[Index(control)]; }
    float GetValue(Control control) const { return values[Index(control)]; }
    /// What the player is typing, but has not yet chosen. It is shown where it will stand.
    const std::string& GetComposition() const { return composition; }
    // Of all keys and buttons
    bool IsAnyHeld() const { return HasAny(held, Control::A, Control::PadRight); }
    bool WentAnyDown() const { return HasAny(wentDown, Control::A, Control::PadRight); }

    /// In pixels from the bottom left. The first finger moves the pointer too, and holds the left mouse button.
    Vector2 GetPointerPosition() const { return pointerPosition; }
    const std::vector<Touch>& GetTouches() const { return touches; }

    void MovePointer(Vector2 position);
    /// Stands in for the mouse, at once: moves the pointer, and presses or releases the left button.
    void ActAsMouse(Vector2 position);
    void ActAsMouse(bool isLeftHeld);
    /// The mouse was what moved the pointer last, rather than a finger or what stands in for it.
    bool IsMouseInUse() const { return isMouseInUse; }
    /// A locked pointer stays where it is, and only its movement can be read.
    void LockPointer(bool shouldLock);
    bool IsPointerLocked() const { return isPointerLocked; }
    void ShowPointer(bool shouldShow);
    /// Replaces the system's arrow; none brings it back. The hot point is in pixels from the picture's top left.
    void SetPointerPicture(const Texture* picture, Vector2 hotPoint = {});

    /// In this frame, by the player or the system.
    bool WasQuitRequested() const { return wasQuitRequested; }

    /// Devices, scripts and tests all tell here what happens; it counts from the next `Update` on.
    ///     input.Report(ControlChange{Control::Space});
    void Report(InputEvent event) { events.push_back(std::move(event)); }

private:
    static constexpr std::size_t controlCount = static_cast<std::size_t>(Control::Count);
    using Controls = std::bitset<controlCount>;

    struct Named
    {
        NamedInput definition;
        State state;
        float smoothKeys = 0; ///< how far the keys have pushed the axis
    };
    struct Push
    {
        float ofKeys = 0;
        float ofSticks = 0; ///< and of all else that knows more than on and off
    };

    std::deque<InputEvent> events;
    std::vector<ControlChange> pushes; ///< of each device, those that aren't at rest
    std::array<float, controlCount> values = {};
    Controls held;
    Controls wentDown;
    Controls wentUp;
    std::map<std::string, Named, std::less<>> namedInputs;
    std::string composition;
    std::vector<Touch> touches;
    std::optional<int> pointerFinger;
    Vector2 pointerPosition;
    bool hasDevices = false;
    bool isPointerLocked = false;
    bool isMouseInUse = true;
    bool wasQuitRequested = false;
    SDL_Cursor* pointerPicture = nullptr;

    static std::size_t Index(Control control) { return static_cast<std::size_t>(control); }
    static bool HasAny(const Controls& controls, Control first, Control last);

    void StartFrame();
    void ReadDevices();
    void Read(const SDL_Event& event);
    void ReadTouch(const SDL_TouchFingerEvent& touch, TouchPhase phase);
    void ReadStick(const SDL_ControllerAxisEvent& event);
    void Release(int device);
    void SetValue(Control control, float value);
    float TakePush(const ControlChange& change);
    void TellGui(GuiEventKind kind, Control button);
    void TellGui(std::string_view key, char32_t character);
    void SetPointer(Vector2 position);
    void UpdateNamed(Named& input);
    Push Strongest(const std::vector<Control>& controls, float deadZone) const;

    // False when the event must wait for the next frame
    bool Apply(const ControlChange& change);
    bool Apply(const PointerMove& move);
    bool Apply(const TouchReport& report);
    bool BeginTouch(const TouchReport& report);
    bool Apply(const TypedText& typed);
    bool Apply(const Composition& newComposition);
    bool Apply(const FocusChange& change);
    bool Apply(const PauseChange& change);
    bool Apply(const QuitRequest& request);
};

extern Input input;

} // namespace engine
