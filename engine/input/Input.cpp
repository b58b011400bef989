/*
 * Turns a queue of reported events into the state that the game reads for one frame. `Update`
 * clears what lasts a frame, lets the script and the devices add to the queue, and then applies
 * events from the front until an `Apply` returns false. That event and those behind it wait for
 * the next frame. Controls change through `SetValue`, which keeps value, held, went-down and
 * went-up in step and tells the GUI about mouse buttons. Named inputs come last, as they are
 * worked out from the finished controls.
 */
#include "engine/input/Input.h"
#include "engine/audio/Audio.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/gui/Gui.h"
#include "engine/math/Numbers.h"
#include "engine/scene/Lifecycle.h"

namespace engine
{

Input input;

static bool HasEnded(TouchPhase phase)
{
    return phase == TouchPhase::Ended || phase == TouchPhase::Canceled;
}

/// What a frame adds to the time since a touch was reported.
static float TouchFrameTime()
{
    // At least a millisecond, so that the time of a touch is above zero even when a frame took
    // none.
    return std::max(clock.GetRealFrameTime(), 0.001f);
}

void Input::Define(const std::vector<NamedInput>& inputs)
{
    namedInputs.clear();
    for (const NamedInput& definition : inputs)
    {
        // The first definition of a name wins: `try_emplace` leaves an existing entry as it is,
        // and the later one is logged.
        const bool isNew = namedInputs.try_emplace(definition.name, Named{definition, {}, 0}).second;
        if (!isNew) LogError("The input '" + definition.name + "' is defined twice");
    }
}

void Input::Update()
{
    StartFrame();
    script.Play(clock.GetRealTime());
    ReadDevices();

    const auto apply = [this](const auto& event) { return Apply(event); };
    // An event is removed once it has been applied, so one that must wait also holds back what
    // follows it and the order survives. If Space is pressed and released between two frames, the
    // press is applied now and the release in the next frame.
    while (!events.empty() && std::visit(apply, events.front()))
        events.pop_front();

    for (auto& [name, named] : namedInputs)
        UpdateNamed(named);
}

void Input::StartFrame()
{
    wentDown.reset();
    wentUp.reset();
    wasQuitRequested = false;
    // From the wheel to the end of the enum, values are amounts of one frame and start again at 0.
    // This has to follow the resets above: a wheel that was turned a whole notch counts as held,
    // and here it gets its went-up for the new frame.
    for (Control control = Control::WheelUp; control != Control::Count; control = control + 1)
        SetValue(control, 0);

    // An ended touch stays in the list for the frame in which it ended, and goes here.
    std::erase_if(touches, [](const Touch& touch) { return HasEnded(touch.phase); });
    for (Touch& touch : touches)
    {
        // The time counts from the last report. With frames of 0.02 s, a touch that moved in the
        // last frame now has 0.02, and 0.04 a frame later if it rests.
        if (touch.phase != TouchPhase::Stationary) touch.time = 0;
        touch.phase = TouchPhase::Stationary;
        touch.movement = {};
        touch.time += TouchFrameTime();
    }
}

const Input::State* Input::Find(std::string_view name) const
{
    const auto found = namedInputs.find(name);
    // The pointer leads into the map, so it holds until `Define` or `Close` empties that.
    return found == namedInputs.end() ? nullptr : &found->second.state;
}

bool Input::HasAny(const Controls& controls, Control first, Control last)
{
    for (Control control = first; control <= last; control = control + 1)
    {
        if (controls[Index(control)]) return true;
    }
    return false;
}

void Input::SetValue(Control control, float value)
{
    const std::size_t index = Index(control);
    const bool wasHeld = held[index];
    values[index] = value;
    held[index] = value >= 0.5f;
    // Half a push is the border. From 0.3 to 0.6 a control goes down; from 0.6 to 0.8 just its
    // value changes.
    if (held[index] == wasHeld) return;

    (held[index] ? wentDown : wentUp).set(index);
    if (IsMouseButton(control)) TellGui(held[index] ? GuiEventKind::PointerDown : GuiEventKind::PointerUp, control);
}

void Input::TellGui(GuiEventKind kind, Control button)
{
    GuiEvent event;
    event.kind = kind;
    event.pointer = Gui::FromScreen(pointerPosition);
    event.button = static_cast<int>(button) - static_cast<int>(Control::MouseLeft);
    gui.AddEvent(event);
}

void Input::TellGui(std::string_view key, char32_t character)
{
    GuiEvent event;
    event.kind = GuiEventKind::KeyDown;
    event.key = key;
    event.character = character;
    event.isShiftHeld = IsHeld(Control::LeftShift) || IsHeld(Control::RightShift);
    gui.AddEvent(event);
}

void Input::SetPointer(Vector2 position)
{
    // Taken before the position is overwritten. From (100, 50) to (90, 55) adds 10 to PointerLeft
    // and 5 to PointerUp.
    const Vector2 movement = position - pointerPosition;
    pointerPosition = position;
    TellGui(GuiEventKind::PointerMoved, Control::MouseLeft);
    Apply(Movement(Control::PointerRight, Control::PointerLeft, movement.x));
    Apply(Movement(Control::PointerUp, Control::PointerDown, movement.y));
}

void Input::ActAsMouse(Vector2 position)
{
    isMouseInUse = false;
    if (!(position == pointerPosition)) SetPointer(position);
}

void Input::ActAsMouse(bool isLeftHeld)
{
    SetValue(Control::MouseLeft, isLeftHeld ? 1 : 0);
}

// --- What was reported ---

bool Input::Apply(const ControlChange& change)
{
    // Keys and buttons without a control of ours arrive as None and are dropped here.
    if (change.control == Control::None) return true;

    const std::size_t index = Index(change.control);
    if (IsMovement(change.control))
    {
        // Several movements in one frame add up.
        SetValue(change.control, values[index] + change.value);
        return true;
    }

    // A button changes once a frame at most; otherwise a quick press and release would cancel out
    // before the game could see either.
    const bool hasChanged = wentDown[index] || wentUp[index];
    if (IsButton(change.control) && hasChanged) return false;

    // A held key reports again and again. That only counts where it moves or deletes in a text.
    isMouseInUse |= IsMouseButton(change.control);
    const bool isRepeated = held[index];
    SetValue(change.control, TakePush(change));
    if (!held[index] || (isRepeated && !IsEditingKey(change.control))) return true;

    if (IsKey(change.control)) TellGui(NameOf(change.control), 0);
    if (change.control == Control::Backspace) screenKeyboard.EraseLast();
    if (change.control == Control::Return) screenKeyboard.Close();
    return true;
}

/// The strongest of all devices.
float Input::TakePush(const ControlChange& change)
{
    // Each device has at most one push per control, and a new one replaces it. If controllers 1
    // and 2 both hold ButtonSouth and 1 lets go, the push of 2 remains and the button stays held.
    std::erase_if(pushes, [&](const ControlChange& push)
                  { return push.control == change.control && push.device == change.device; });
    if (change.value > 0) pushes.push_back(change);

    float strongest = 0;
    for (const ControlChange& push : pushes)
    {
        if (push.control == change.control) strongest = std::max(strongest, push.value);
    }
    return strongest;
}

bool Input::Apply(const PointerMove& move)
{
    // A move after a click waits, so that the game still finds the pointer where the click was
    // made.
    const bool hasClicked = HasAny(wentDown | wentUp, Control::MouseLeft, Control::MouseForward);
    if (hasClicked) return false;

    isMouseInUse = true;
    SetPointer(move.position);
    return true;
}

bool Input::Apply(const TouchReport& report)
{
    if (report.phase == TouchPhase::Began) return BeginTouch(report);

    const auto touch = std::ranges::find(touches, report.finger, &Touch::finger);
    if (touch == touches.end() || HasEnded(touch->phase)) return true;
    // Began must be seen for a frame before another phase may replace it.
    if (touch->phase == TouchPhase::Began) return false;

    const Vector2 movement = report.position - touch->position;
    // A report without movement leaves the touch stationary, and its time runs on.
    if (!HasEnded(report.phase) && movement == Vector2::Zero) return true;

    touch->phase = report.phase;
    touch->position = report.position;
    touch->movement += movement;
    if (pointerFinger != report.finger) return true;

    SetPointer(report.position);
    if (HasEnded(report.phase))
    {
        // After `SetPointer`, so that the GUI gets the release at the place where the finger left.
        SetValue(Control::MouseLeft, 0);
        pointerFinger.reset();
    }
    return true;
}

bool Input::BeginTouch(const TouchReport& report)
{
    // Waiting until `StartFrame` has removed ended touches lets the same finger number begin
    // again, and keeps a new press out of the frame of the last release.
    const bool hasOneEnded = std::ranges::any_of(touches, HasEnded, &Touch::phase);
    if (hasOneEnded) return false;
    const bool isKnown = std::ranges::find(touches, report.finger, &Touch::finger) != touches.end();
    if (isKnown) return true;

    // Asked before the touch is added. While other fingers remain, a new one does not take over
    // the pointer.
    const bool isFirst = touches.empty();
    touches.push_back({report.finger, TouchPhase::Began, report.position, {}, TouchFrameTime()});
    if (!isFirst) return true;

    pointerFinger = report.finger;
    isMouseInUse = false;
    SetPointer(report.position);
    SetValue(Control::MouseLeft, 1);
    return true;
}

bool Input::Apply(const TypedText& typed)
{
    composition.clear();
    screenKeyboard.Type(typed.text);
    // `NextCodePoint` moves the position on, so the GUI gets one event per character, not per
    // byte.
    for (std::size_t position = 0; position < typed.text.size();)
        TellGui(NameOf(Control::None), NextCodePoint(typed.text, position));
    return true;
}

bool Input::Apply(const Composition& newComposition)
{
    composition = newComposition.text;
    return true;
}

bool Input::Apply(const FocusChange& change)
{
    lifecycle.SendFocus(change.hasFocus);
    return true;
}

bool Input::Apply(const PauseChange& change)
{
    audio.isSuspended = change.isPaused;
    lifecycle.SendPause(change.isPaused);
    return true;
}

bool Input::Apply(const QuitRequest&)
{
    wasQuitRequested = true;
    return true;
}

// --- Named inputs ---

static float Stronger(float a, float b)
{
    // Compares sizes but keeps the sign: of 0.4 and -0.7, it is -0.7. The first wins a tie.
    return std::abs(a) >= std::abs(b) ? a : b;
}

Input::Push Input::Strongest(const std::vector<Control>& controls, float deadZone) const
{
    Push strongest;
    for (const Control control : controls)
    {
        const float value = GetValue(control);
        // The dead zone applies to sticks and triggers alone. With one of 0.2, a value of 0.15
        // counts as 0, while 0.25 counts in full.
        if (IsButton(control)) strongest.ofKeys = std::max(strongest.ofKeys, value);
        else if (IsMovement(control) || value >= deadZone) strongest.ofSticks = std::max(strongest.ofSticks, value);
    }
    return strongest;
}

void Input::UpdateNamed(Named& named)
{
    const NamedInput& definition = named.definition;
    State& state = named.state;

    state = {};
    // The opposite controls push the axis, but do not count as held or pressed here.
    for (const Control control : definition.controls)
    {
        state.isHeld |= IsHeld(control);
        state.wentDown |= WentDown(control);
        state.wentUp |= WentUp(control);
    }

    const Push forth = Strongest(definition.controls, definition.deadZone);
    const Push back = Strongest(definition.opposite, definition.deadZone);
    const float keys = forth.ofKeys - back.ofKeys;
    const float sticks = (forth.ofSticks - back.ofSticks) * definition.scale;

    // A change of side starts from the middle.
    if (named.smoothKeys * keys < 0) named.smoothKeys = 0;
    // Sensitivity is the speed towards a held key, gravity the speed back to 0. At a sensitivity
    // of 3, a frame of 0.1 s takes the axis from 0 to 0.3.
    const float speed = keys == 0 ? definition.gravity : definition.sensitivity;
    named.smoothKeys = MoveTowards(named.smoothKeys, keys, speed * clock.GetRealFrameTime());

    state.value = Stronger(named.smoothKeys, sticks);
    state.rawValue = Stronger(keys, sticks);
}

} // namespace engine
