#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/scene/Component.h"
#include "interaction/input/QTEHoldReleaseBehaviour.h"
#include "interaction/input/QTEState.h"
#include "interaction/input/QTEType.h"
#include <string>

namespace engine
{
class Animator;
}

namespace Vel
{

/// Runs quick-time events, one at a time: the player has to do one thing with an input, mostly in some time. How the
/// last one ended can be asked until the next begins.
///
/// A duration below 0 is no limit. On a touch screen, no input name means any touch. The animator, which may be none,
/// plays the states "Win", "Lose" and "Hit", and has a flag "Held". An event that can't be done doesn't begin.
class PlayerQTE : public engine::Component
{
    REFLECT(PlayerQTE, engine::Component)

public:
    void StartSinglePressQTE(std::string inputName, float duration, engine::Animator* animator = nullptr,
                             bool wrongKeyFails = false);
    /// Beyond the threshold, which may be negative.
    void StartSingleAxisQTE(std::string inputName, float duration, float axisThreshold,
                            engine::Animator* animator = nullptr, bool wrongKeyFails = false);
    void StartHoldKeyQTE(std::string inputName, float duration, float holdDuration,
                         QTEHoldReleaseBehaviour qteHoldReleaseBehaviour, engine::Animator* animator = nullptr,
                         bool wrongKeyFails = false);
    /// With a cooldown, one press is taken back each time that so many seconds pass without any.
    void StartButtonMashQTE(std::string inputName, float duration, int targetPresses, bool doCooldown,
                            float cooldownTime, engine::Animator* animator = nullptr, bool wrongKeyFails = false);
    /// Always with a limit.
    void StartThumbstickRotationQTE(std::string horizontalInputName, std::string verticalInputName, float duration,
                                    float targetRotations, bool rotationIsClockwise,
                                    engine::Animator* animator = nullptr, bool wrongDirectionFails = false);

    QTEState GetState() const { return qteState; }
    bool QTEIsActive() const { return qteState == QTEState::Running; }
    /// Counts as won, without a word to anybody.
    void SkipQTE() { qteState = QTEState::Win; }
    void KillQTE() { qteState = QTEState::None; }

    // From 0 to 1
    float GetRemainingTimeFactor() const;
    float GetProgress() const;

    /// Once a frame, unless the game is paused.
    void UpdateQTE();
    virtual void Win();
    virtual void Lose();

private:
    static constexpr const char* touchScreenTap = "TOUCHSCREENTAP"; ///< the name of any touch

    QTEState qteState = QTEState::None;
    QTEType qteType = QTEType::SingleKeypress;
    std::string inputName;
    engine::Ref<engine::Animator> animator;
    bool wrongKeyFails = false;
    double startTime = 0; ///< in game time, as all times here
    float duration = 0;

    QTEHoldReleaseBehaviour qteHoldReleaseBehaviour = QTEHoldReleaseBehaviour::Reset;
    float holdDuration = 0;
    float heldTime = 0; ///< seconds that count

    int targetPresses = 0;
    int numPresses = 0;
    bool doCooldown = false;
    float cooldownTime = 0;
    double lastPressTime = 0;
    bool canMash = true; ///< the button was up since the last press

    float axisThreshold = 0;
    std::string verticalInputName;
    float targetRotations = 0; ///< turns in the wanted direction, as the others
    float currentRotations = 0;
    float maxRotation = 0; ///< the furthest so far
    bool rotationIsClockwise = true;
    engine::Vector2 lastFrameRotationInput; ///< zero while the stick is centred

    static std::string OrTouch(std::string name);
    void Begin(QTEType type, std::string name, float newDuration, engine::Animator* newAnimator, bool newWrongKeyFails);
    void End(QTEState result, const char* animatorState);
    bool HasTimeLimit() const { return duration >= 0; }

    static bool WasTouched();
    void UpdateSingleKeypress();
    void UpdateHoldKey();
    void UpdateButtonMash();
    void UpdateSingleAxis();
    void UpdateThumbstickRotation();
};

} // namespace Vel
