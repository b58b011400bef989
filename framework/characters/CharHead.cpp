#include "characters/Char.h"
#include "characters/animation/AnimEngine.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/StateHandler.h"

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
    EventManager* events = KickStarter::eventManager();
    if (events && (isNew || isInstant)) events->Call_OnSetHeadTurnTarget(this, newHeadTurnTarget, newOffset, isInstant);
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
    if (EventManager* events = KickStarter::eventManager()) events->Call_OnClearHeadTurnTarget(this, isInstant);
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

    const engine::Vector3 toHead = neckBone ? neckBone->GetPosition() - position : engine::Vector3();
    const engine::Vector3 gaze = way - toHead;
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
    const bool turnsBack = engine::Approximately(headTurnWeight, 0) && state && state->IsInGameplay();
    actualHeadAngles =
        actualHeadAnglesLerp.Update(actualHeadAngles, targetHeadAngles, headTurnSpeed * (turnsBack ? 0.75f : 1.25f));
}

} // namespace Vel
