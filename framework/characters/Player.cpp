#include "characters/Player.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Lifecycle.h"
#include "engine/shapes/PolygonCollider.h"
#include "events/EventManager.h"
#include "interaction/hotspots/DetectHotspots.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/MovementMethod.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "navigation/NavigationMesh.h"
#include "navigation/Paths.h"

REGISTER_TYPE(Vel::Player)

namespace Vel
{

std::string Player::ToString() const
{
    return (IsActivePlayer() ? "Active Player " : "Player ") + (speechLabel.empty() ? GetName() : speechLabel);
}

void Player::OnCreated()
{
    if (!hotspotDetector) hotspotDetector = Owner().GetComponentInChildren<DetectHotspots>();
    NPC::OnCreated();
}

bool Player::IsActivePlayer() const
{
    return KickStarter::player() == this;
}

bool Player::CanBeDirectControlled() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const StateHandler* state = KickStarter::stateHandler();
    if (!settings || !state || state->gameState() != GameState::Normal) return false;
    if (settings->movementMethod != MovementMethod::Direct && settings->movementMethod != MovementMethod::FirstPerson)
        return false;
    return !upMovementLocked && !downMovementLocked && !leftMovementLocked && !rightMovementLocked;
}

bool Player::IsMovingToHotspot() const
{
    const PlayerInteraction* interaction = KickStarter::playerInteraction();
    return interaction && interaction->GetHotspotMovingTo();
}

void Player::_Update()
{
    if (!IsActivePlayer()) return NPC::_Update();

    if (hotspotDetector) hotspotDetector->_Update();
    if (IsMovingAlongPath())
    {
        if (!IsTurningBeforeWalking())
        {
            if (FollowsPath()) charState = CharState::Move;
        }
        else if (charState == CharState::Custom) charState = CharState::Idle;
        else if (charState == CharState::Move) StartDecelerating();
    }
    else if (!activePath && charState == CharState::Move)
    {
        const StateHandler* state = KickStarter::stateHandler();
        if (state && !state->IsInGameplay() && !state->IsPaused()) StartDecelerating();
    }
    BaseUpdate();
}

/// By itself; elsewhere the player's own movement leads it.
bool Player::FollowsPath() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const StateHandler* state = KickStarter::stateHandler();
    if (!settings || IsMovingToHotspot()) return true;
    if (state && state->IsInCutscene() && !lockedPath) return true;

    switch (settings->movementMethod)
    {
    case MovementMethod::PointAndClick:
    case MovementMethod::None: return true;
    case MovementMethod::StraightToCursor: return settings->singleTapStraight || PathfindUpdateFrequency() > 0;
    default: return false;
    }
}

void Player::_LateUpdate()
{
    NPC::_LateUpdate();
    const StateHandler* state = KickStarter::stateHandler();
    if (autoStickToNavMesh && state && state->IsInGameplay()) StickToNavMesh();
}

void Player::StickToNavMesh()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const SceneSettings* scene = KickStarter::sceneSettings();
    if (IsMovingAlongPath() || !SceneSettings::IsEngine2D() || !scene || !scene->navMesh) return;
    if (!settings || settings->movementMethod == MovementMethod::PointAndClick) return;
    if (scene->navMesh->PolygonCollider2Ds().empty()) return;

    const engine::Vector2 position(GetTransform().GetPosition());
    const engine::Vector2 nearest = scene->navMesh->PolygonCollider2Ds().front()->ClosestPoint(position);
    if (!(nearest == position)) Teleport(nearest);
}

void Player::Accelerate()
{
    if (!IsActivePlayer()) return NPC::Accelerate();

    float targetSpeed = GetTargetSpeed();
    if (AccurateDestination() && WillStopAtNextNode()) return AccurateAcc(targetSpeed, false);

    const SettingsManager* settings = KickStarter::settingsManager();
    const StateHandler* state = KickStarter::stateHandler();
    const PlayerInput* input = KickStarter::playerInput();
    if (settings && settings->magnitudeAffectsDirect && settings->movementMethod == MovementMethod::Direct && input &&
        state && state->IsInGameplay() && !IsMovingToHotspot())
        targetSpeed -= (1 - input->GetMoveKeys().Length()) / 2;
    moveSpeed = moveSpeedLerp.Update(moveSpeed, targetSpeed, acceleration);
}

// --- Turning like a tank ---

void Player::TankTurnRight(float intensity)
{
    const float degrees = intensity * turnSpeed * 60 * engine::clock.GetFrameTime();
    SetTransformRotation(TransformRotation() * engine::Quaternion::AngleAxis(degrees, engine::Vector3::Up));
    tankTurnFloat = turnFloat = intensity;
    tankTurning = true;
}

void Player::TankTurnLeft(float intensity)
{
    TankTurnRight(-intensity);
}

void Player::StopTankTurning()
{
    lookDirection = TransformForward();
    tankTurning = false;
}

float Player::GetTurnFloat() const
{
    return tankTurning ? tankTurnFloat : NPC::GetTurnFloat();
}

void Player::SetHeadTurnTarget(engine::Transform* newHeadTurnTarget, const engine::Vector3& newOffset, bool isInstant,
                               HeadFacing newHeadFacing)
{
    if (IsActivePlayer() && newHeadFacing == HeadFacing::Hotspot && LockHotspotHeadTurning)
        return ClearHeadTurnTarget(false, HeadFacing::Hotspot);
    NPC::SetHeadTurnTarget(newHeadTurnTarget, newOffset, isInstant, newHeadFacing);
}

engine::Transform* Player::FirstPersonCamera()
{
    return firstPersonCameraTransform;
}

// --- Its ways ---

void Player::EndPath()
{
    if (lockedPath)
    {
        if (activePath) activePath->pathType = lockedPathType;
        lockedPath = false;
    }
    NPC::EndPath();
}

void Player::RemoveFromScene(bool immediately)
{
    if (EventManager* events = KickStarter::eventManager()) events->Call_OnPlayerRemove(this);

    if (immediately) engine::DestroyNow(&Owner());
    else engine::Destroy(&Owner());
}

} // namespace Vel
