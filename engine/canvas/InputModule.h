#pragma once
#include "engine/canvas/PointerEvent.h"
#include "engine/scene/Component.h"
#include <array>
#include <map>
#include <optional>

namespace engine
{

class EventSystem;

enum class PressState
{
    NotChanged,
    Pressed,
    Released,
    PressedAndReleased
};

/// What the mouse, or something in its place, does in one frame.
struct MousePointer
{
    Vector2 position;
    Vector2 scroll;
    std::array<PressState, 3> buttons = {}; ///< by `PointerButton`
};

/// Turns the devices into events, on the object of an `EventSystem`. Fingers and mouse are pointers; arrow keys, pad
/// and stick move the selection, Return, Space and the south button submit, Escape and the east button cancel. A game
/// may derive its own and let another pointer take the mouse's place.
class InputModule : public Component
{
    REFLECT(InputModule, Component)

public:
    /// Once a frame.
    virtual void Process();

protected:
    /// With the mouse's number. Returns what lasts until the next call.
    virtual const MousePointer& GetMousePointerEventData(int id);

    // The parts of `Process`. Those that send return whether the selected object took the event.
    SceneObject* FindKeyReceiver() const;
    bool SendUpdateEvent();
    /// All that keys and controllers do, after the update event.
    void ProcessKeys();
    /// The fingers, or the mouse while nobody touches the screen.
    void ProcessPointers();
    /// As `GetMousePointerEventData` tells, whether there is a mouse or not.
    void ProcessMouse();

    EventSystem& GetEventSystem() const;

    void OnDisabled() override;

private:
    /// From the press until the release.
    struct Pointer
    {
        PointerEvent event;
        Ref<SceneObject> clicked; ///< what will hear the click, if the pointer is released over it
        bool hasMoved = false;    ///< so far that this is a drag
        bool isKnown = false;     ///< since an earlier frame
    };

    MousePointer mouse;
    std::map<std::pair<int, PointerButton>, Pointer> pointers;
    Vector2 moveDirection;
    double nextMove = 0;
    std::optional<Vector2> lastTouch; ///< until the mouse moves

    bool SendMoveEvent(bool isTyping);
    bool SendSubmitOrCancelEvent();
    void ProcessTouches();
    void Process(Pointer& pointer, Vector2 position, PressState state);
    void Hover(PointerEvent& event, SceneObject* over);
    void Press(Pointer& pointer, const Ref<Camera>& camera);
    void Drag(Pointer& pointer);
    void Release(Pointer& pointer);
    static void EndPress(Pointer& pointer);
};

} // namespace engine
