/*
 * Turns the state of keys, controllers, fingers and mouse into events on scene objects, once for
 * each call of `Process`. Keys come first: the selected object hears the update event, and its
 * answer decides how much navigation may follow. Fingers and mouse buttons then each use a
 * `Pointer` from the map, which carries a press from frame to frame through hover, press, drag and
 * release. Handlers may disable the module in the middle of this, so stored state is cleared
 * before the last events of a press are sent.
 */
#include "engine/canvas/InputModule.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/EventHandlers.h"
#include "engine/canvas/EventSystem.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::InputModule)

namespace engine
{
namespace
{

/// A finger never lies quite still.
float GetDragDistance()
{
    // On a screen 1080 pixels high a pointer must move 15 pixels before its press becomes a drag.
    return static_cast<float>(Screen::GetHeight()) / 72;
}

PressState FindState(Control button)
{
    // A quick tap can go down and up within one frame; both are reported together so that neither
    // is lost.
    if (input.WentDown(button)) return input.WentUp(button) ? PressState::PressedAndReleased : PressState::Pressed;
    return input.WentUp(button) ? PressState::Released : PressState::NotChanged;
}

/// From the object up to its root.
std::vector<SceneObject*> PathOf(SceneObject* object)
{
    std::vector<SceneObject*> path;
    for (; object; object = object->GetParent())
        path.push_back(object);
    return path;
}

bool WentAnyDown(std::initializer_list<Control> controls)
{
    return std::ranges::any_of(controls, [](Control control) { return input.WentDown(control); });
}

bool IsAnyButtonChanged()
{
    return std::ranges::any_of(std::array{Control::MouseLeft, Control::MouseRight, Control::MouseMiddle},
                               [](Control button) { return input.WentDown(button) || input.WentUp(button); });
}

float Strongest(std::initializer_list<Control> controls)
{
    float strongest = 0;
    for (const Control control : controls)
        strongest = std::max(strongest, input.GetValue(control));
    return strongest;
}

} // namespace

EventSystem& InputModule::GetEventSystem() const
{
    return *GetComponent<EventSystem>();
}

void InputModule::OnDisabled()
{
    // Nothing stays pressed or lit up that will hear no more. One of the pointers may be what disables this.
    for (auto& [id, pointer] : pointers)
    {
        // The entry is emptied but stays in the map, so this loop and references held further up
        // the call stack remain valid, and a handler that leads back here finds nothing left to
        // end.
        Pointer last = std::exchange(pointer, {});
        EndPress(last);
        Hover(last.event, nullptr);
    }
}

void InputModule::Process()
{
    ProcessKeys();
    ProcessPointers();
}

// --- Keys and sticks ---

/// What is selected, unless its canvas is switched off.
SceneObject* InputModule::FindKeyReceiver() const
{
    SceneObject* selected = GetEventSystem().GetSelected();
    return selected && Canvases::IsHidden(*selected) ? nullptr : selected;
}

bool InputModule::SendUpdateEvent()
{
    return Send(FindKeyReceiver(), &UpdateSelectedHandler::OnUpdateSelected);
}

void InputModule::ProcessKeys()
{
    const bool isTyping = SendUpdateEvent();
    // A move that was taken ends the key handling of this frame, and so does typing, so Return and
    // Space reach a text without also submitting. With `sendsNavigation` off, only the update
    // event is sent.
    if (!GetEventSystem().sendsNavigation || SendMoveEvent(isTyping) || isTyping) return;
    SendSubmitOrCancelEvent();
}

/// A text keeps the keys to itself, but a controller can't type, and leads on.
bool InputModule::SendMoveEvent(bool isTyping)
{
    using enum Control;
    Vector2 push(Strongest({PadRight, LeftStickRight}) - Strongest({PadLeft, LeftStickLeft}),
                 Strongest({PadUp, LeftStickUp}) - Strongest({PadDown, LeftStickDown}));
    if (!isTyping)
        push += Vector2(input.GetValue(Right) - input.GetValue(Left), input.GetValue(Up) - input.GetValue(Down));
    Vector2 direction;
    if (std::max(std::abs(push.x), std::abs(push.y)) > 0.6f)
    {
        // Only the stronger axis counts: a stick at (0.7, 0.65) gives (1, 0), and a tie goes to
        // the vertical one.
        direction = std::abs(push.x) > std::abs(push.y) ? Vector2(std::copysign(1.0f, push.x), 0)
                                                        : Vector2(0, std::copysign(1.0f, push.y));
    }

    // A direction that is held moves again and again, after a pause.
    constexpr double firstPause = 0.5, pause = 0.1;
    const bool isNew = !(direction == moveDirection);
    // Stored before the early return, so that letting go is remembered and the next push counts as
    // new. A held direction moves at once, again after 0.5 seconds and then every 0.1 seconds, as
    // far as the frames allow.
    moveDirection = direction;
    if (direction == Vector2::Zero || (!isNew && clock.GetRealTime() < nextMove)) return false;

    nextMove = clock.GetRealTime() + (isNew ? firstPause : pause);
    return Send(FindKeyReceiver(), &MoveHandler::OnMove, direction);
}

bool InputModule::SendSubmitOrCancelEvent()
{
    using enum Control;
    SceneObject* selected = FindKeyReceiver();
    // Submit goes first: when both were pressed in one frame, cancel isn't tried, even if nobody
    // took the submit.
    if (WentAnyDown({Return, KeypadEnter, Space, ButtonSouth})) return Send(selected, &SubmitHandler::OnSubmit);
    if (WentAnyDown({Escape, ButtonEast})) return Send(selected, &CancelHandler::OnCancel);
    return false;
}

// --- Pointers ---

const MousePointer& InputModule::GetMousePointerEventData(int /*id*/)
{
    using enum Control;
    mouse.position = input.GetPointerPosition();
    mouse.scroll = {input.GetValue(WheelRight) - input.GetValue(WheelLeft),
                    input.GetValue(WheelUp) - input.GetValue(WheelDown)};
    mouse.buttons = {FindState(MouseLeft), FindState(MouseRight), FindState(MouseMiddle)};
    return mouse;
}

void InputModule::ProcessPointers()
{
    if (input.GetTouches().empty())
    {
        // Where the last finger was, no mouse lies on what it tapped.
        const bool hasMouse = !lastTouch || !(*lastTouch == input.GetPointerPosition()) || IsAnyButtonChanged();
        // The pointer still lies where the finger left it and no button changed, so hovering now
        // would light up what was just tapped.
        if (!hasMouse) return;

        lastTouch.reset();
        return ProcessMouse();
    }
    Hover(pointers[{PointerEvent::mouse, PointerButton::Left}].event, nullptr);
    ProcessTouches();
    lastTouch = input.GetPointerPosition();
}

void InputModule::ProcessTouches()
{
    // A copy: what hears of one finger may change anything.
    const std::vector<Touch> touches = input.GetTouches();
    for (const Touch& touch : touches)
    {
        const std::pair id(touch.finger, PointerButton::Left);
        const bool hasEnded = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
        Pointer& pointer = pointers[id];
        pointer.event.pointer = touch.finger;
        // Cleared before the release below, so a cancelled touch still ends its press but makes no
        // click.
        if (touch.phase == TouchPhase::Canceled) pointer.clicked = nullptr;
        Process(pointer, touch.position,
                hasEnded                           ? PressState::Released
                : touch.phase == TouchPhase::Began ? PressState::Pressed
                                                   : PressState::NotChanged);
        if (!hasEnded) continue;

        // Looked up again after the handlers have run. A lifted finger hovers over nothing, and
        // without its entry a later touch of the same number starts with no movement.
        Hover(pointers[id].event, nullptr);
        pointers.erase(id);
    }
}

void InputModule::ProcessMouse()
{
    const MousePointer now = GetMousePointerEventData(PointerEvent::mouse);
    for (const PointerButton button : {PointerButton::Left, PointerButton::Right, PointerButton::Middle})
    {
        Pointer& pointer = pointers[{PointerEvent::mouse, button}];
        pointer.event.button = button;
        // The wheel belongs to one button's pointer, or a notch would be sent up to three times.
        pointer.event.scroll = button == PointerButton::Left ? now.scroll : Vector2();
        Process(pointer, now.position, now.buttons[static_cast<std::size_t>(button)]);
    }
}

void InputModule::Process(Pointer& pointer, Vector2 position, PressState state)
{
    PointerEvent& event = pointer.event;
    // A new pointer has no earlier position, so its first movement is zero instead of a jump from
    // the origin.
    event.movement = std::exchange(pointer.isKnown, true) ? position - event.position : Vector2();
    event.position = position;

    const bool isPress = state == PressState::Pressed || state == PressState::PressedAndReleased;
    const bool isRelease = state == PressState::Released || state == PressState::PressedAndReleased;
    const bool isIdle = event.button != PointerButton::Left && !isPress && !isRelease && !event.pressed;
    if (isIdle) return;

    const std::vector<PointerHit> hits = EventSystem::Raycast(position);
    const Ref<SceneObject> over = hits.empty() ? nullptr : hits.front().object;
    if (event.button == PointerButton::Left) Hover(event, over);
    event.over = over;

    const bool isScrolled = !(event.scroll == Vector2::Zero);
    if (isScrolled) Send(FindHandler<ScrollHandler>(over), &ScrollHandler::OnScroll, event);
    // Press, drag and release in this order let a tap within one frame run its whole course. The
    // press sets `pressPosition` to the current position, so the movement of that same frame
    // starts no drag.
    if (isPress) Press(pointer, hits.empty() ? Ref<Camera>() : hits.front().camera);
    if (!(event.movement == Vector2::Zero)) Drag(pointer);
    if (isRelease) Release(pointer);
}

/// The object below the pointer and all its parents count as entered.
void InputModule::Hover(PointerEvent& event, SceneObject* over)
{
    SceneObject* before = event.over;
    if (before == over) return;

    // Parents common to both paths hear nothing: going from one button to another on the same
    // panel, the panel is neither left nor entered. `event.over` already names the new object when
    // the exits are sent.
    const std::vector<SceneObject*> left = PathOf(before), entered = PathOf(over);
    event.over = over;
    for (SceneObject* object : left)
    {
        if (std::ranges::find(entered, object) == entered.end())
            Send(object, &PointerExitHandler::OnPointerExit, event);
    }
    for (SceneObject* object : entered)
    {
        if (std::ranges::find(left, object) == left.end()) Send(object, &PointerEnterHandler::OnPointerEnter, event);
    }
}

void InputModule::Press(Pointer& pointer, const Ref<Camera>& camera)
{
    PointerEvent& event = pointer.event;
    SceneObject* over = event.over;
    event.pressPosition = event.position;
    event.pressCamera = camera;
    pointer.hasMoved = false;

    // A press beside what is selected ends the selection.
    SceneObject* selectable = FindHandler<SelectHandler>(over);
    // This runs before the pointer down is sent, so a handler that selects itself there isn't
    // undone.
    if (selectable != GetEventSystem().GetSelected()) GetEventSystem().SetSelected(nullptr);

    pointer.clicked = FindHandler<PointerClickHandler>(over);
    event.dragged = FindHandler<DragHandler>(over);
    SceneObject* receiver = FindHandler<PointerDownHandler>(over);
    event.pressed = receiver ? receiver : pointer.clicked.Get();
    Send(receiver, &PointerDownHandler::OnPointerDown, event);
}

void InputModule::Drag(Pointer& pointer)
{
    PointerEvent& event = pointer.event;
    if (!event.dragged) return;

    if (!pointer.hasMoved)
    {
        if (Distance(event.position, event.pressPosition) < GetDragDistance()) return;

        pointer.hasMoved = true;
        // A button in a scrolled list loses its press and click here, and the list gets the drag.
        // Where one object takes both, it stays pressed and may still be clicked.
        if (event.pressed.Get() != event.dragged.Get())
        {
            // It was no tap after all.
            Send(event.pressed, &PointerUpHandler::OnPointerUp, event);
            event.pressed = nullptr;
            pointer.clicked = nullptr;
        }
    }
    Send(event.dragged, &DragHandler::OnDrag, event);
}

void InputModule::Release(Pointer& pointer)
{
    // The handlers may disable this module, which forgets all pointers.
    Pointer last = pointer;
    // Cleared on the stored pointer before anything is sent, or `OnDisabled` would end the same
    // press twice; `last` keeps what the events need.
    pointer.event.pressed = pointer.event.dragged = pointer.clicked = nullptr;

    EndPress(last);
    // The click handler found at the press must be found again below the pointer now, so sliding
    // off a button and letting go doesn't click it.
    const bool isClick = last.clicked && last.clicked.Get() == FindHandler<PointerClickHandler>(last.event.over);
    if (isClick) Send(last.clicked, &PointerClickHandler::OnPointerClick, last.event);
}

void InputModule::EndPress(Pointer& pointer)
{
    Send(pointer.event.pressed, &PointerUpHandler::OnPointerUp, pointer.event);
    if (pointer.hasMoved) Send(pointer.event.dragged, &DragHandler::OnDragEnd, pointer.event);
}

} // namespace engine
