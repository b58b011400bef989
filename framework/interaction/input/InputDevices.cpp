#include "interaction/input/InputDevices.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include <algorithm>

namespace Vel
{
namespace
{

using State = engine::Input::State;

// Gates the button reads and InputGetAxis. The raw axis, the mouse and the touches don't pass
// through here.
bool CanReceiveInput()
{
    const StateHandler* stateHandler = KickStarter::stateHandler();
    return stateHandler->CanReceiveInput();
}

// The member pointer picks wentDown, wentUp or isHeld, so one lookup serves the three button
// reads.
bool ReadButton(std::string_view name, bool State::*state)
{
    const State* input = engine::input.Find(name);
    return input && input->*state;
}

// Tiny values come back as exactly 0, so callers may compare with zero directly.
float ReadAxis(std::string_view name, float State::*value)
{
    const State* input = engine::input.Find(name);
    return input && !engine::Approximately(input->*value, 0) ? input->*value : 0;
}

/// None when no such finger is on the screen.
const engine::Touch* FindTouch(int index, int count)
{
    const std::vector<engine::Touch>& touches = engine::input.GetTouches();
    // The count can come from a delegate and exceed the engine's list, hence both bounds. If a
    // delegate reports 2 touches while one finger is down, index 1 gives null.
    return index >= 0 && index < count && index < std::ssize(touches) ? &touches[index] : nullptr;
}

/// The mouse may only act through the named inputs.
bool AreMouseButtonsRead()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    return settings->inputMethod != InputMethod::MouseAndKeyboard || settings->defaultMouseClicks;
}

} // namespace

// --- Buttons ---

bool InputDevices::InputGetButtonDown(std::string_view axis, bool showError)
{
    if (axis.empty() || !CanReceiveInput()) return false;
    // Comes after the gate: a press simulated while input is refused isn't used up here, but it
    // still ages.
    if (TakeSimulatedButton(axis)) return true;
    if (InputGetButtonDownDelegate) return InputGetButtonDownDelegate(axis);

    const SettingsManager* settings = KickStarter::settingsManager();
    const bool isAssumed = settings->assumeInputsDefined;
    // The name is stored last, once the other conditions hold, so a query without showError
    // doesn't use up the single warning for that name.
    if (showError && !isAssumed && !engine::input.Find(axis) && reportedInputs.emplace(axis).second)
    {
        VelDebug::LogWarning("Cannot find Input button '" + std::string(axis) +
                             "' - please define it in the 'inputs' of the game's project.json.");
    }
    return ReadButton(axis, &State::wentDown);
}

// Simulated buttons have no release, so this skips their list and can stay const.
bool InputDevices::InputGetButtonUp(std::string_view axis) const
{
    if (axis.empty() || !CanReceiveInput()) return false;
    return InputGetButtonUpDelegate ? InputGetButtonUpDelegate(axis) : ReadButton(axis, &State::wentUp);
}

// Draws on the same simulated entries as InputGetButtonDown. Whichever of the two asks first
// removes the entry, and the other then sees the delegate or the device.
bool InputDevices::InputGetButton(std::string_view axis)
{
    if (axis.empty() || !CanReceiveInput()) return false;
    if (TakeSimulatedButton(axis)) return true;
    return InputGetButtonDelegate ? InputGetButtonDelegate(axis) : ReadButton(axis, &State::isHeld);
}

bool InputDevices::InputAnyKeyDown() const
{
    // Simulated axes count as well as buttons, and nothing is used up by asking. With no entries,
    // all_of is true and the devices decide.
    return !std::ranges::all_of(simulatedInputs, &SimulatedInput::IsOver) || engine::input.WentAnyDown();
}

// --- Axes ---

float InputDevices::InputGetAxis(std::string_view axis) const
{
    if (axis.empty() || !CanReceiveInput()) return 0;
    if (const SimulatedInput* simulated = FindSimulatedAxis(axis)) return simulated->value;
    return InputGetAxisDelegate ? InputGetAxisDelegate(axis) : ReadAxis(axis, &State::value);
}

float InputDevices::InputGetAxisRaw(std::string_view axis) const
{
    if (axis.empty()) return 0;
    if (const SimulatedInput* simulated = FindSimulatedAxis(axis)) return simulated->value;
    // One delegate serves both axis reads, so with it set the raw and the ordinary value differ
    // just by the gate.
    return InputGetAxisDelegate ? InputGetAxisDelegate(axis) : ReadAxis(axis, &State::rawValue);
}

engine::Vector2 InputDevices::InputGetFreeAim(bool isLocked, float scaleFactor) const
{
    // The delegate's result is returned unscaled; scaleFactor applies to the two cursor axes
    // alone.
    if (InputGetFreeAimDelegate) return InputGetFreeAimDelegate(isLocked);
    if (!isLocked) return {};
    return engine::Vector2(InputGetAxis("CursorHorizontal"), InputGetAxis("CursorVertical")) * scaleFactor;
}

// --- The mouse ---

bool InputDevices::InputGetMouseButton(int button) const
{
    if (InputGetMouseButtonDelegate) return InputGetMouseButtonDelegate(button);
    // The number is an offset from MouseLeft. A delegate has already answered by now, whatever the
    // settings say about default clicks.
    return AreMouseButtonsRead() && engine::input.IsHeld(engine::Control::MouseLeft + button);
}

bool InputDevices::InputGetMouseButtonDown(int button) const
{
    if (InputGetMouseButtonDownDelegate) return InputGetMouseButtonDownDelegate(button);
    return AreMouseButtonsRead() && engine::input.WentDown(engine::Control::MouseLeft + button);
}

engine::Vector2 InputDevices::InputMousePosition(bool isLocked) const
{
    if (InputMousePositionDelegate) return InputMousePositionDelegate(isLocked);
    return isLocked ? LockedCursorPosition() : engine::input.GetPointerPosition();
}

// --- Touches ---

int InputDevices::InputTouchCount() const
{
    if (InputTouchCountDelegate) return InputTouchCountDelegate();
    return static_cast<int>(engine::input.GetTouches().size());
}

int InputDevices::InputTouchFinger(int index) const
{
    if (InputTouchFingerDelegate) return InputTouchFingerDelegate(index);
    // With a delegate for the count, the engine's list needn't match the touches being counted, so
    // the index itself serves as the finger's id.
    const engine::Touch* touch = InputTouchCountDelegate ? nullptr : FindTouch(index, InputTouchCount());
    return touch ? touch->finger : index;
}

engine::Vector2 InputDevices::InputTouchPosition(int index) const
{
    if (InputTouchPositionDelegate) return InputTouchPositionDelegate(index);
    const engine::Touch* touch = FindTouch(index, InputTouchCount());
    return touch ? touch->position : engine::Vector2();
}

engine::Vector2 InputDevices::InputTouchDeltaPosition(int index) const
{
    if (InputTouchDeltaPositionDelegate) return InputTouchDeltaPositionDelegate(index);
    const engine::Touch* touch = FindTouch(index, InputTouchCount());
    if (!touch) return {};

    const StateHandler* stateHandler = KickStarter::stateHandler();
    if (stateHandler->gameState() == GameState::Paused) return touch->movement * 1.7f;
    // Converts the movement from the touch's own time to that of the frame: 6 pixels in 0.01 at a
    // frame time of 0.02 become 12. The paused branch uses a fixed factor instead, so 10 pixels
    // give 17.
    return touch->movement * engine::clock.GetFrameTime() / touch->time;
}

engine::TouchPhase InputDevices::InputTouchPhase(int index) const
{
    if (InputGetTouchPhaseDelegate) return InputGetTouchPhaseDelegate(index);
    const engine::Touch* touch = FindTouch(index, InputTouchCount());
    // A missing finger reads as Canceled, which can't be taken for a new press.
    return touch ? touch->phase : engine::TouchPhase::Canceled;
}

// --- Simulated inputs ---

bool InputDevices::SimulatedInput::IsOver() const
{
    // An entry made in frame 10 has lastFrame 11 and is over from frame 12. A reader that had
    // already run in frame 10 still finds it in the next.
    return engine::clock.GetFrameCount() > lastFrame;
}

void InputDevices::SimulateInput(SimulateInputType inputType, std::string name, float value)
{
    // Expired entries stay in the list until this sweep. An empty name sweeps but adds nothing.
    std::erase_if(simulatedInputs, [](const SimulatedInput& input) { return input.IsOver(); });
    if (!name.empty())
        simulatedInputs.push_back({std::move(name), value, inputType, engine::clock.GetFrameCount() + 1});
}

// Removes the first live match even if its value isn't above 0; the caller then goes on to the
// delegate or device. Two presses of one name satisfy two reads.
bool InputDevices::TakeSimulatedButton(std::string_view name)
{
    const auto found = std::ranges::find_if(
        simulatedInputs, [&](const SimulatedInput& input)
        { return input.inputType == SimulateInputType::Button && input.name == name && !input.IsOver(); });
    if (found == simulatedInputs.end()) return false;

    const bool isPressed = found->value > 0;
    simulatedInputs.erase(found);
    return isPressed;
}

// A simulated value of 0 is passed over, so the device still answers. The pointer leads into the
// vector and must not be kept across a call that adds or removes entries.
const InputDevices::SimulatedInput* InputDevices::FindSimulatedAxis(std::string_view name) const
{
    const auto found = std::ranges::find_if(simulatedInputs,
                                            [&](const SimulatedInput& input) {
                                                return input.inputType == SimulateInputType::Axis &&
                                                       input.name == name && input.value != 0 && !input.IsOver();
                                            });
    return found == simulatedInputs.end() ? nullptr : &*found;
}

} // namespace Vel
