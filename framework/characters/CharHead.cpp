/*
 * Turns a character's head towards a target and back to the front when there is none. Update works
 * out targetAngles and fades the weight; Animate passes the current angles on and eases them
 * towards targetAngles, so it relies on what Update left. With IK the angles are degrees and
 * SetGoals turns them into a place to look at; without it they are scaled to parameters for the
 * animation engine. The override of a timeline is stored apart from the target, which is therefore
 * still there after the release.
 */
#include "characters/CharHead.h"
#include "characters/Char.h"
#include "characters/animation/AnimEngine.h"
#include "engine/animation/Animator.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include <algorithm>

namespace Vel
{

void CharHead::SetTarget(engine::Transform* newTarget, const engine::Vector3& newOffset, bool isInstant,
                         HeadFacing newFacing)
{
    // What a script chose wins, while it is there.
    if (newFacing == HeadFacing::Hotspot && facing == HeadFacing::Manual && target) return;

    // Compared before the fields are overwritten. Setting the same target again raises no event
    // unless it is instant.
    const bool isNew = target != newTarget || !(targetOffset == newOffset) || facing == HeadFacing::None;
    target = newTarget;
    targetOffset = newOffset;
    facing = newFacing;
    if (isInstant)
    {
        // Snap copies targetAngles, so they must first be worked out for the new target.
        Update();
        Snap();
    }
    if (isNew || isInstant) EventManager::Call_OnSetHeadTurnTarget(&character, newTarget, newOffset, isInstant);
}

void CharHead::ClearTarget(bool isInstant)
{
    // The target itself is kept: SetGoals still needs it while the weight fades out.
    facing = HeadFacing::None;
    if (isInstant)
    {
        targetAngles = {};
        Snap();
        // After Snap, which sets the weight to 1.
        weight = 0;
    }
    EventManager::Call_OnClearHeadTurnTarget(&character, isInstant);
}

// --- Its turn ---

void CharHead::Snap()
{
    angles = targetAngles;
    weight = 1;
    Animate();
}

bool CharHead::IsMoving() const
{
    const engine::Vector2 left = angles - targetAngles;
    return std::abs(left.x) >= 0.01f || std::abs(left.y) >= 0.01f;
}

void CharHead::Update()
{
    const float speed = character.headTurnSpeed;
    if (!HasTarget())
    {
        targetAngles = targetAnglesLerp.Update(targetAngles, {}, speed);
        weight = weightLerp.Update(weight, 0, speed);
        return;
    }
    weight = weightLerp.Update(weight, 1, speed);

    const engine::Vector3 position = character.GetTransform().GetPosition();
    const engine::Vector3 forward = character.TransformForward();
    engine::Vector3 way = target->GetPosition() - position;
    // The height of a 2D scene becomes depth, so that yaw can be measured around the up axis: {3,
    // 4, 0} turns into {3, 0, 4}. The offset is added afterwards and is not swapped.
    if (SceneSettings::IsEngine2D()) way = {way.x, 0, way.y};
    way += targetOffset;

    const engine::Vector3 across = character.Flatten3D(way);
    const AnimEngine* animation = character.animEngine.get();
    // Angle has no sign, so the cross product supplies it. A target at a right angle gives 90 for
    // a sprite, but 70 for others.
    float yaw = std::min(Angle(forward, across), animation && animation->isSpriteBased ? 100.0f : 70.0f);
    if (Cross(forward, across).y < 0) yaw = -yaw;

    // Pitch is measured from the head, not from the character's position, and is negative for a
    // target below the head.
    const engine::Vector3 gaze = way - (GetPosition() - position);
    float pitch = std::min(Angle(gaze, character.Flatten3D(gaze)), 50.0f);
    if (character.GetUpAmount(gaze) < 0) pitch = -pitch;

    targetAngles = {yaw, pitch};
    if (character.ikHeadTurning) return;

    // As the animation's parameters
    targetAngles.x /= 60;
    // The factor in brackets is 1 where the way runs along forward, 0.5 at a right angle to it and
    // 0 straight behind, so a pitch of 30 becomes 1, 0.5 or 0.
    targetAngles.y *= (0.5f * Dot(forward, way.Normalized()) + 0.5f) / 30;
}

void CharHead::Animate()
{
    if (!character.ikHeadTurning && character.animEngine) character.animEngine->TurnHead(angles);

    const StateHandler* state = KickStarter::stateHandler();
    // Once the weight has run out during gameplay, the rest of the turn goes at the slower rate.
    const bool turnsBack = engine::Approximately(weight, 0) && state->IsInGameplay();
    angles = anglesLerp.Update(angles, targetAngles, character.headTurnSpeed * (turnsBack ? 0.75f : 1.25f));
}

// --- Where an animator makes it look ---

engine::Vector3 CharHead::GetPosition() const
{
    // Without a neck bone, a body of height 2 has its head at 1.6; one of unknown height, which is
    // 0, has it at its own position.
    constexpr float partOfHeight = 0.8f;
    if (character.neckBone) return character.neckBone->GetPosition();
    return character.GetTransform().GetPosition() + character.upDirection * (character.GetBodyHeight() * partOfHeight);
}

engine::Vector3 CharHead::GetPlaceToLookAt() const
{
    const engine::Vector2 radians = angles * engine::degreesToRadians;
    return GetPosition() + character.TransformForward() * std::cos(radians.x) +
           character.TransformRight() * std::sin(radians.x) +
           character.upDirection * std::asin(std::clamp(radians.y, -1.0f, 1.0f));
}

void CharHead::SetGoals(engine::Goals& goals) const
{
    const auto lookAt = [&](const engine::Vector3& place, float weightOfAll)
    {
        goals.SetLookAt(place, weightOfAll, character.bodyIKTurnFactor, character.headIKTurnFactor,
                        character.eyesIKTurnFactor);
    };
    // Asks for target and weight rather than HasTarget, so that a cleared head eases back instead
    // of jumping.
    if (isOverridden && overrideTarget) lookAt(overrideTarget->ToWorld(overrideOffset), overrideWeight);
    else if (character.ikHeadTurning && weight > 0 && target) lookAt(GetPlaceToLookAt(), weight);
}

// --- Timelines ---

void CharHead::SetOverride(engine::Transform* newTarget, const engine::Vector3& offset, float newWeight)
{
    if (!newTarget) return ReleaseOverride();

    // A timeline may call this repeatedly: offset and weight are renewed each time, the event and
    // the warning come only with a new target.
    const bool isNew = overrideTarget != newTarget || !isOverridden;
    isOverridden = true;
    overrideTarget = newTarget;
    overrideOffset = offset;
    overrideWeight = newWeight;
    if (!isNew) return;

    EventManager::Call_OnSetHeadTurnTarget(&character, newTarget, offset, false);
    const AnimEngine* animation = character.GetAnimEngine();
    if (animation && animation->IKEnabled()) return;
    VelDebug::LogWarning("Character " + character.GetName(0) +
                             " will not be able to respond to the head-turning Timeline track because they do not have "
                             "IK head-turning enabled.",
                         &character);
}

void CharHead::ReleaseOverride()
{
    if (!isOverridden) return;

    isOverridden = false;
    overrideTarget = nullptr;
    EventManager::Call_OnClearHeadTurnTarget(&character, false);
}

} // namespace Vel
