/*
 * Runs one timed input challenge at a time, from its start to a win or a loss. Each Start method
 * checks its arguments, stores what its own kind needs and hands over to Begin, which sets the
 * shared state and announces the start. UpdateQTE, meant to run each frame, checks the time limit
 * first and then passes control to the method for the current kind. These methods read the input,
 * keep the progress and finish through Win or Lose, which both go through End.
 */
#include "interaction/input/PlayerQTE.h"
#include "engine/animation/Animator.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/input/MouseState.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "scripting/AdvGame.h"

REGISTER_TYPE(Vel::PlayerQTE)

namespace Vel
{

// --- Beginning ---

std::string PlayerQTE::OrTouch(std::string name)
{
    // An empty name becomes touchScreenTap on a touch screen, and the update methods then watch
    // for touches instead of a button. With other input it stays empty, and the callers refuse to
    // start.
    const SettingsManager* settings = KickStarter::settingsManager();
    const bool isTouch = settings->inputMethod == InputMethod::TouchScreen;
    return name.empty() && isTouch ? touchScreenTap : name;
}

void PlayerQTE::Begin(QTEType type, std::string name, float newDuration, engine::Animator* newAnimator,
                      bool newWrongKeyFails)
{
    qteState = QTEState::Running;
    qteType = type;
    inputName = std::move(name);
    animator = newAnimator;
    wrongKeyFails = newWrongKeyFails;
    startTime = engine::clock.GetTime();
    duration = newDuration;
    // Called last so that listeners find the state complete. For the same reason the Start methods
    // set their own fields before they call Begin.
    EventManager::Call_OnQTEBegin(qteType, inputName, duration);
}

void PlayerQTE::StartSinglePressQTE(std::string name, float newDuration, engine::Animator* newAnimator,
                                    bool newWrongKeyFails)
{
    name = OrTouch(std::move(name));
    if (!name.empty()) Begin(QTEType::SingleKeypress, std::move(name), newDuration, newAnimator, newWrongKeyFails);
}

void PlayerQTE::StartSingleAxisQTE(std::string name, float newDuration, float newAxisThreshold,
                                   engine::Animator* newAnimator, bool newWrongKeyFails)
{
    // An axis has no counterpart in a tap, so an empty name is refused on touch screens too.
    if (name.empty()) return;

    axisThreshold = newAxisThreshold;
    Begin(QTEType::SingleAxis, std::move(name), newDuration, newAnimator, newWrongKeyFails);
}

void PlayerQTE::StartHoldKeyQTE(std::string name, float newDuration, float newHoldDuration,
                                QTEHoldReleaseBehaviour newHoldReleaseBehaviour, engine::Animator* newAnimator,
                                bool newWrongKeyFails)
{
    name = OrTouch(std::move(name));
    if (name.empty()) return;

    qteHoldReleaseBehaviour = newHoldReleaseBehaviour;
    // The hold is cut to the time available, as it could not be won otherwise: 5 seconds within a
    // duration of 3 become 3. A negative duration leaves it uncut.
    holdDuration = newDuration < 0 ? newHoldDuration : std::min(newHoldDuration, newDuration);
    heldTime = 0;
    Begin(QTEType::HoldKey, std::move(name), newDuration, newAnimator, newWrongKeyFails);
}

void PlayerQTE::StartButtonMashQTE(std::string name, float newDuration, int newTargetPresses, bool newDoCooldown,
                                   float newCooldownTime, engine::Animator* newAnimator, bool newWrongKeyFails)
{
    name = OrTouch(std::move(name));
    if (name.empty()) return;

    targetPresses = newTargetPresses;
    doCooldown = newDoCooldown;
    cooldownTime = newCooldownTime;
    numPresses = 0;
    lastPressTime = 0;
    Begin(QTEType::ButtonMash, std::move(name), newDuration, newAnimator, newWrongKeyFails);
}

void PlayerQTE::StartThumbstickRotationQTE(std::string horizontalName, std::string verticalName, float newDuration,
                                           float newTargetRotations, bool newRotationIsClockwise,
                                           engine::Animator* newAnimator, bool wrongDirectionFails)
{
    // This kind needs a positive duration. The positive target also keeps GetProgress from
    // dividing by zero.
    if (horizontalName.empty() || verticalName.empty() || newDuration <= 0 || newTargetRotations <= 0) return;

    verticalInputName = std::move(verticalName);
    rotationIsClockwise = newRotationIsClockwise;
    targetRotations = newTargetRotations;
    currentRotations = maxRotation = 0;
    lastFrameRotationInput = {};
    // The horizontal axis travels as inputName, and only the vertical one has a field of its own.
    Begin(QTEType::ThumbstickRotation, std::move(horizontalName), newDuration, newAnimator, wrongDirectionFails);
}

// --- Ending ---

void PlayerQTE::End(QTEState result, const char* animatorState)
{
    // The result is stored before the event goes out, so a listener that asks for the state
    // already sees it.
    qteState = result;
    if (animator) animator->Play(animatorState);
    EventManager::Call_OnQTEEnd(qteType, result == QTEState::Win);
}

void PlayerQTE::Win()
{
    End(QTEState::Win, "Win");
}

void PlayerQTE::Lose()
{
    End(QTEState::Lose, "Lose");
}

float PlayerQTE::GetRemainingTimeFactor() const
{
    // Falls from 1 to 0 over the duration: after 3 of 4 seconds it is 0.25. Without a time limit,
    // or when nothing is active, it stays at 1.
    if (!QTEIsActive() || !HasTimeLimit()) return 1;

    const auto passed = static_cast<float>(engine::clock.GetTime() - startTime);
    return passed < duration ? 1 - passed / duration : 0;
}

float PlayerQTE::GetProgress() const
{
    // Once finished, a loss reports 1 just as a win does, so this value alone cannot tell them
    // apart.
    if (qteState != QTEState::Running) return qteState == QTEState::None ? 0 : 1;

    switch (qteType)
    {
    case QTEType::HoldKey: return holdDuration > 0 ? heldTime / holdDuration : 0;
    case QTEType::ButtonMash: return targetPresses > 0 ? static_cast<float>(numPresses) / targetPresses : 0;
    // Turning the wrong way can make currentRotations negative, hence the clamp. A single press or
    // axis has no partial progress and stays at 0 while it runs.
    case QTEType::ThumbstickRotation: return std::clamp(currentRotations / targetRotations, 0.0f, 1.0f);
    default: return 0;
    }
}

// --- The frame ---

void PlayerQTE::UpdateQTE()
{
    if (!QTEIsActive() || !KickStarter::playerInput()) return;
    // Time is checked before input, so a correct press in the first frame after the limit comes
    // too late.
    if (HasTimeLimit() && engine::clock.GetTime() > startTime + duration) return Lose();

    switch (qteType)
    {
    case QTEType::SingleKeypress: return UpdateSingleKeypress();
    case QTEType::HoldKey: return UpdateHoldKey();
    case QTEType::ButtonMash: return UpdateButtonMash();
    case QTEType::SingleAxis: return UpdateSingleAxis();
    case QTEType::ThumbstickRotation: return UpdateThumbstickRotation();
    }
}

/// A finger that already lay there means nothing.
bool PlayerQTE::WasTouched()
{
    return std::ranges::find(engine::input.GetTouches(), engine::TouchPhase::Began, &engine::Touch::phase) !=
           engine::input.GetTouches().end();
}

void PlayerQTE::UpdateSingleKeypress()
{
    PlayerInput& input = *KickStarter::playerInput();
    // Taps have no wrong key, so this branch can win but leaves losing to the time limit.
    if (inputName == touchScreenTap)
    {
        if (WasTouched()) Win();
        return;
    }
    if (input.InputGetButtonDown(inputName)) return Win();

    // Input from the mouse does not count as a wrong key: the mouse state has to be Normal for a
    // press to lose.
    const bool isWrongKey = input.InputAnyKeyDown() && input.GetMouseState(true) == MouseState::Normal;
    if (wrongKeyFails && isWrongKey) Lose();
}

void PlayerQTE::UpdateHoldKey()
{
    const bool isTouch = inputName == touchScreenTap;
    const bool isHeld =
        isTouch ? !engine::input.GetTouches().empty() : KickStarter::playerInput()->InputGetButton(inputName);
    // Other keys lose only while the right one is up; held along with it they do no harm.
    if (!isHeld && !isTouch && wrongKeyFails && engine::input.IsAnyHeld()) return Lose();

    if (isHeld)
    {
        heldTime += engine::clock.GetFrameTime();
        if (heldTime >= holdDuration) return Win();
    }
    else if (heldTime > 0)
    {
        // This is reached only after some progress, so not having pressed yet never triggers Fail.
        // Preserve lets separate holds add up, and Cooldown drains the time as fast as holding
        // fills it, down to zero.
        switch (qteHoldReleaseBehaviour)
        {
        case QTEHoldReleaseBehaviour::Reset: heldTime = 0; break;
        case QTEHoldReleaseBehaviour::Preserve: break;
        case QTEHoldReleaseBehaviour::Cooldown:
            heldTime = std::max(heldTime - engine::clock.GetFrameTime(), 0.0f);
            break;
        case QTEHoldReleaseBehaviour::Fail: return Lose();
        }
    }
    // Follows the stored time and not the key, so under Preserve it stays true after the release.
    if (animator) animator->SetBool("Held", heldTime > 0);
}

void PlayerQTE::UpdateButtonMash()
{
    const double now = engine::clock.GetTime();
    const bool isTouch = inputName == touchScreenTap;
    const bool isPressed = isTouch ? WasTouched() : KickStarter::playerInput()->InputGetButtonDown(inputName);
    if (!isPressed && !isTouch && wrongKeyFails && engine::input.WentAnyDown()) return Lose();

    // A button needs a frame without a press before it counts again, which canMash records.
    // Touches are exempt, so taps that begin in successive frames all count.
    if (isPressed && (canMash || isTouch))
    {
        numPresses++;
        lastPressTime = now;
        if (animator) animator->Play("Hit", 0, 0.0f);
    }
    else if (!isPressed && doCooldown && numPresses > 0 && now > lastPressTime + cooldownTime)
    {
        // Restarting the timer makes presses drain one by one. With a cooldownTime of 0.5 and the
        // last press at 10, one is lost after 10.5 and the next another half second later.
        numPresses--;
        lastPressTime = now;
    }
    canMash = !isPressed;
    if (numPresses >= targetPresses) Win();
}

void PlayerQTE::UpdateSingleAxis()
{
    // The sign of the threshold selects the winning side, and multiplying by it lets one
    // comparison serve both. With -0.5, an axis at -0.7 gives a push of 0.7 and wins, while 0.7
    // gives -0.7 and loses if wrong input fails.
    const float direction = axisThreshold < 0 ? -1.0f : 1.0f;
    const float push = direction * KickStarter::playerInput()->InputGetAxis(inputName);
    const float threshold = std::abs(axisThreshold);
    // A zero threshold names no side, so input can then neither win nor lose.
    if (threshold == 0) return;

    if (push > threshold) Win();
    else if (wrongKeyFails && push < -threshold) Lose();
}

void PlayerQTE::UpdateThumbstickRotation()
{
    constexpr float centredLengthSquared = 0.2f;
    // Measured in whole turns, so 0.15 is 54 degrees. Having reached 0.5, a player who slips back
    // to 0.3 has lost 0.2 and fails if the wrong direction counts.
    constexpr float toleratedTurnBack = 0.15f;

    const PlayerInput& input = *KickStarter::playerInput();
    const engine::Vector2 stick(input.InputGetAxis(inputName), input.InputGetAxis(verticalInputName));
    // The limit is a squared length, so the stick counts as centred up to about 0.45. Letting it
    // return there wipes all rotation so far, and the turns must be made without a break.
    if (stick.LengthSquared() <= centredLengthSquared)
    {
        currentRotations = maxRotation = 0;
        lastFrameRotationInput = {};
        return;
    }
    const engine::Vector2 before = std::exchange(lastFrameRotationInput, stick);
    // The first reading away from the centre has nothing to be compared with and only serves as
    // the start for the next frame.
    if (before == engine::Vector2::Zero) return;

    // Each frame adds the angle since the last one as a fraction of a turn, so 90 degrees add
    // 0.25.
    const float clockwise = AdvGame::SignedAngle(stick, before) / 360;
    currentRotations += rotationIsClockwise ? clockwise : -clockwise;
    maxRotation = std::max(maxRotation, currentRotations);

    if (currentRotations > targetRotations) Win();
    else if (wrongKeyFails && maxRotation - currentRotations > toleratedTurnBack) Lose();
}

} // namespace Vel
