/*
 * Measures how fast a character moves forward and turns between two timeline frames, and writes
 * both, scaled and smoothed, to float parameters of its animator. ProcessFrame keeps the position
 * and forward direction of the last frame, and Approach takes each parameter part of the way to
 * its target.
 */
#include "characters/animation/CharacterAnimation3DTrack.h"
#include "characters/Char.h"
#include "engine/animation/Animator.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Register.h"
#include "kernel/VelDebug.h"
#include <algorithm>

REGISTER_TYPE(Vel::CharacterAnimation3DTrack)
REGISTER_TYPE(Vel::CharacterAnimation3DShot)
REGISTER_TYPE(Vel::CharacterAnimation3DBehaviour)

namespace Vel
{

std::shared_ptr<engine::TimelineBehaviour>
CharacterAnimation3DShot::CreateBehaviour(engine::TimelineDirector& /*director*/)
{
    auto behaviour = std::make_shared<CharacterAnimation3DBehaviour>();
    behaviour->Init(this, moveScaleFactor, turnScaleFactor);
    return behaviour;
}

void CharacterAnimation3DBehaviour::Init(CharacterAnimation3DShot* shot, float newMoveScaleFactor,
                                         float newTurnScaleFactor)
{
    activeShot = shot;
    // With a shot factor of 1, a forward speed of 2 gives a parameter target of 1, and so does a
    // turn of 50 a second.
    moveScaleFactor = newMoveScaleFactor * 0.5f;
    turnScaleFactor = newTurnScaleFactor * 0.02f;
}

void CharacterAnimation3DBehaviour::ProcessFrame(const engine::TimelineFrame& frame)
{
    const engine::Animator* animator = FindCharacter(frame) ? character->GetAnimator() : nullptr;
    if (!animator) return;
    if (animator->applyRootMotion)
    {
        return VelDebug::LogWarning("The Character Animation 3D Track is not intended for characters that use Root "
                                    "Motion - its effects wil be disabled for " +
                                        character->ToString(),
                                    character);
    }
    SetOverrideState(true);
    if (frame.frameTime <= 0) return;

    const engine::Vector3 position = character->GetTransform().GetPosition();
    const engine::Vector3 forward = character->TransformForward();
    if (lastFramePosition.LengthSquared() > 0)
    {
        // Backward movement gives a negative speed, and sideways movement counts for nothing.
        const float speed = Dot(position - lastFramePosition, forward) / frame.frameTime;
        // The swapped directions and the negated axis cancel out: this is the turn from the last
        // forward to the current one about the up axis.
        const float turn = SignedAngle(forward, lastFrameForward, -character->UpDirection()) / frame.frameTime;
        Approach(character->moveSpeedParameter, speed * moveScaleFactor, frame.frameTime);
        Approach(character->turnParameter, turn * turnScaleFactor, frame.frameTime);
    }
    lastFramePosition = position;
    lastFrameForward = forward;
}

void CharacterAnimation3DBehaviour::Approach(const std::string& parameter, float target, float frameTime) const
{
    constexpr float lerpFactor = 5;
    constexpr float maxFrameDiff = 0.4f;
    constexpr float minThreshold = 0.0003f;
    if (parameter.empty()) return;

    engine::Animator& animator = *character->GetAnimator();
    const float current = animator.GetFloat(parameter);
    // Takes the share frameTime * 5 of the gap. From 0 to a target of 1, a frame of 0.02 adds 0.1;
    // one of 0.2 would add 1 and is held to 0.4.
    const float change = (target - current) * engine::Clamp01(frameTime * lerpFactor);
    const float value = current + std::clamp(change, -maxFrameDiff, maxFrameDiff);
    // Easing would only creep towards 0, so tiny values are set to it.
    animator.SetFloat(parameter, std::abs(value) < minThreshold ? 0 : value);
}

} // namespace Vel
