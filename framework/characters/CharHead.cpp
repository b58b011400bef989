#include "characters/Char.h"
#include "characters/IKLimbController.h"
#include "characters/animation/AnimEngine.h"
#include "engine/animation/Animator.h"
#include "engine/bodies/CapsuleCollider.h"
#include "engine/bodies/CharacterController.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include <algorithm>
#include <utility>

namespace Vel
{

void Char::SetHeadTurnTarget(engine::Transform* newHeadTurnTarget, const engine::Vector3& newOffset, bool isInstant,
                             HeadFacing newHeadFacing)
{
    // What a script chose wins.
    if (newHeadFacing == HeadFacing::Hotspot && headFacing == HeadFacing::Manual) return;

    const bool isNew =
        headTurnTarget != newHeadTurnTarget || !(headTurnTargetOffset == newOffset) || headFacing == HeadFacing::None;
    headTurnTarget = newHeadTurnTarget;
    headTurnTargetOffset = newOffset;
    headFacing = newHeadFacing;
    if (isInstant)
    {
        CalculateHeadTurn();
        SnapHeadMovement();
    }
    if ((isNew || isInstant)) EventManager::Call_OnSetHeadTurnTarget(this, newHeadTurnTarget, newOffset, isInstant);
}

void Char::ClearHeadTurnTarget(bool isInstant, HeadFacing oldHeadFacing)
{
    if (headFacing == oldHeadFacing) ClearHeadTurnTarget(isInstant);
}

void Char::ClearHeadTurnTarget(bool isInstant)
{
    headFacing = HeadFacing::None;
    if (isInstant)
    {
        targetHeadAngles = {};
        SnapHeadMovement();
        headTurnWeight = 0;
    }
    EventManager::Call_OnClearHeadTurnTarget(this, isInstant);
}

void Char::SnapHeadMovement()
{
    actualHeadAngles = targetHeadAngles;
    headTurnWeight = 1;
    AnimateHeadTurn();
}

engine::Vector3 Char::GetHeadTurnTarget() const
{
    if (headFacing == HeadFacing::None || !headTurnTarget) return {};
    return headTurnTarget->GetPosition() + headTurnTargetOffset;
}

bool Char::IsMovingHead() const
{
    const engine::Vector2 left = actualHeadAngles - targetHeadAngles;
    return std::abs(left.x) >= 0.01f || std::abs(left.y) >= 0.01f;
}

void Char::CalculateHeadTurn()
{
    if (headFacing == HeadFacing::None || !headTurnTarget)
    {
        targetHeadAngles = targetHeadAnglesLerp.Update(targetHeadAngles, {}, headTurnSpeed);
        headTurnWeight = headTurnWeightLerp.Update(headTurnWeight, 0, headTurnSpeed);
        return;
    }
    headTurnWeight = headTurnWeightLerp.Update(headTurnWeight, 1, headTurnSpeed);

    const engine::Vector3 position = GetTransform().GetPosition();
    const engine::Vector3 forward = TransformForward();
    engine::Vector3 way = headTurnTarget->GetPosition() - position;
    if (SceneSettings::IsEngine2D()) way = {way.x, 0, way.y};
    way += headTurnTargetOffset;

    const engine::Vector3 across = Flatten3D(way);
    float yaw = std::min(Angle(forward, across), animEngine && animEngine->isSpriteBased ? 100.0f : 70.0f);
    if (Cross(forward, across).y < 0) yaw = -yaw;

    const engine::Vector3 gaze = way - (GetHeadPosition() - position);
    float pitch = std::min(Angle(gaze, Flatten3D(gaze)), 50.0f);
    if (GetUpAmount(gaze) < 0) pitch = -pitch;

    targetHeadAngles = {yaw, pitch};
    if (ikHeadTurning) return;

    // As the animation's parameters
    targetHeadAngles.x /= 60;
    targetHeadAngles.y *= (0.5f * Dot(forward, way.Normalized()) + 0.5f) / 30;
}

void Char::AnimateHeadTurn()
{
    if (!ikHeadTurning && animEngine) animEngine->TurnHead(actualHeadAngles);

    const StateHandler* state = KickStarter::stateHandler();
    const bool turnsBack = engine::Approximately(headTurnWeight, 0) && state->IsInGameplay();
    actualHeadAngles =
        actualHeadAnglesLerp.Update(actualHeadAngles, targetHeadAngles, headTurnSpeed * (turnsBack ? 0.75f : 1.25f));
}

// --- Where an animator makes it look ---

engine::Vector3 Char::GetHeadPosition() const
{
    constexpr float partOfHeight = 0.8f;
    if (neckBone) return neckBone->GetPosition();
    return GetTransform().GetPosition() + upDirection * (GetBodyHeight() * partOfHeight);
}

float Char::GetBodyHeight() const
{
    const float scale = GetTransform().GetLocalScale().y;
    if (_characterController) return _characterController->height * scale;

    const auto* capsule = engine::Cast<engine::CapsuleCollider>(_collider.Get());
    return capsule ? capsule->height * scale : 0;
}

engine::Vector3 Char::CalculateIKHeadTurnPosition() const
{
    const engine::Vector2 angles = actualHeadAngles * engine::degreesToRadians;
    return GetHeadPosition() + TransformForward() * std::cos(angles.x) + TransformRight() * std::sin(angles.x) +
           upDirection * std::asin(std::clamp(angles.y, -1.0f, 1.0f));
}

void Char::OnAnimatorIK(int layerIndex)
{
    // What is set holds for all layers.
    if (layerIndex != 0 || !_animator || !animEngine || !animEngine->IKEnabled()) return;

    engine::Goals& goals = _animator->goals;
    if (timelineHeadTurnOverride && timelineHeadTurnTarget)
    {
        goals.SetLookAt(timelineHeadTurnTarget->ToWorld(timelineHeadTurnTargetOffset), timelineHeadTurnWeight,
                        bodyIKTurnFactor, headIKTurnFactor, eyesIKTurnFactor);
    }
    else if (ikHeadTurning && headTurnWeight > 0 && headTurnTarget)
    {
        goals.SetLookAt(CalculateIKHeadTurnPosition(), headTurnWeight, bodyIKTurnFactor, headIKTurnFactor,
                        eyesIKTurnFactor);
    }
    leftHandIKController->OnAnimatorIK(*_animator, engine::Goal::LeftHand);
    rightHandIKController->OnAnimatorIK(*_animator, engine::Goal::RightHand);
}

// --- Timelines ---

void Char::SetTimelineHeadTurnOverride(engine::Transform* target, const engine::Vector3& offset, float weight)
{
    if (!target) return ReleaseTimelineHeadTurnOverride();

    const bool isNew = timelineHeadTurnTarget != target || !timelineHeadTurnOverride;
    timelineHeadTurnOverride = true;
    timelineHeadTurnTarget = target;
    timelineHeadTurnTargetOffset = offset;
    timelineHeadTurnWeight = weight;
    if (!isNew) return;

    EventManager::Call_OnSetHeadTurnTarget(this, target, offset, false);
    const AnimEngine* engine = GetAnimEngine();
    if (engine && engine->IKEnabled()) return;
    VelDebug::LogWarning("Character " + GetName(0) +
                             " will not be able to respond to the head-turning Timeline track because they do not have "
                             "IK head-turning enabled.",
                         this);
}

void Char::ReleaseTimelineHeadTurnOverride()
{
    if (!timelineHeadTurnOverride) return;

    timelineHeadTurnOverride = false;
    timelineHeadTurnTarget = nullptr;
    EventManager::Call_OnClearHeadTurnTarget(this, false);
}

void Char::OnEnterTimeline(engine::TimelineDirector* director, int trackIndex)
{
    if (std::exchange(isUnderTimelineControl, true)) return;
    EventManager::Call_OnCharacterTimeline(this, director, trackIndex, true);
}

void Char::OnExitTimeline(engine::TimelineDirector* director, int trackIndex)
{
    if (!std::exchange(isUnderTimelineControl, false)) return;
    EventManager::Call_OnCharacterTimeline(this, director, trackIndex, false);
}

} // namespace Vel
