// By keys, sticks and free aim
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "characters/PlayerMovement.h"
#include "engine/core/Clock.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "navigation/Paths.h"

namespace Vel
{

void PlayerMovement::DirectControl(Player& player, bool isFirstPerson, engine::Vector2 moveKeys)
{
    // A player under direct control must not be sent along a newly calculated way in the meantime.
    player.CancelPathfindRecalculations();
    const bool isTank = KickStarter::settingsManager()->directMovementType == DirectMovementType::TankControls;
    const engine::Ref<engine::Transform> target = player.directMovementTargetLock;
    // A path keeps priority over the keys, but the turn towards a locked target below goes on even
    // then.
    const bool isSteered = !player.IsOnItsWay();
    if (isSteered && !isTank) MoveRelativeToCamera(player, isFirstPerson, moveKeys);
    else if (isSteered && !target) MoveLikeTank(player, isFirstPerson, moveKeys);
    if (!target) return;

    const engine::Vector3 way = target->GetPosition() - player.GetTransform().GetPosition();
    // Comes after the steering, so the target decides where the player looks while the keys decide
    // where it goes.
    player.SetLookDirection(Char::GetFacing(way), true);
}

// --- As the camera sees it ---

/// In a 2D scene z leads up the screen, as it does for all directions that a character faces.
engine::Vector3 PlayerMovement::GetWorldInput(const Player& player, bool isFirstPerson, engine::Vector2 moveKeys) const
{
    const MainCamera* mainCamera = KickStarter::mainCamera();
    const engine::Transform* camera = KickStarter::CameraMainTransform();
    // The keys are used as they are: up, which is (0, 1), becomes (0, 0, 1). A missing camera is
    // handled in the same way.
    if (SceneSettings::IsTopDown() || SceneSettings::IsEngine2D() || !mainCamera || !camera)
        return {moveKeys.x, 0, moveKeys.y};

    const bool isPerspective = KickStarter::settingsManager()->directMovementPerspective &&
                               SceneSettings::CameraPerspective() == CameraPerspective::ThreeD;
    if (isPerspective && !isFirstPerson && !player.directMovementTargetLock)
    {
        const engine::Vector3 away = (player.GetTransform().GetPosition() - camera->GetPosition()).Normalized();
        // Directions are taken from the line between camera and player, not from the camera's own
        // view. With away at (0, 0, 1) and up at (0, 1, 0) the cross product is (-1, 0, 0), so the
        // minus turns a key to the right into (1, 0, 0).
        return moveKeys.y * away - moveKeys.x * Cross(away, camera->GetUp());
    }
    return moveKeys.y * mainCamera->ForwardVector() + moveKeys.x * mainCamera->RightVector();
}

/// While the player faces something else.
void PlayerMovement::SetMoveDirection(Player& player, engine::Vector2 moveKeys)
{
    const engine::Transform* camera = KickStarter::CameraMainTransform();
    const bool isFlat = SceneSettings::IsEngine2D() && camera;
    const engine::Vector3 direction =
        isFlat ? moveKeys.y * camera->GetUp() + moveKeys.x * camera->GetRight() : cameraAlignedInput;
    player.SetMoveDirection(direction, KickStarter::settingsManager()->firstPersonMovementSmoothing);
}

void PlayerMovement::MoveRelativeToCamera(Player& player, bool isFirstPerson, engine::Vector2 moveKeys)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const PlayerInput& input = *KickStarter::playerInput();
    const bool facesElsewhere = isFirstPerson || player.directMovementTargetLock;
    if (moveKeys == engine::Vector2())
    {
        // A walk to a hotspot also shows as moving. It needs no keys, so their absence must not
        // slow it down.
        if (player.charState != CharState::Move || player.IsMovingToHotspot()) return;
        // Drops what is left of a turn, so that the player slows down the way it faces now.
        if (settings.stopTurningWhenReleaseInput && !facesElsewhere)
        {
            player.StopTurning();
            player.SetMoveDirectionAsForward();
        }
        player.charState = CharState::Decelerate;
        return;
    }

    // The two keys of a diagonal are never let go in the same frame: the player would turn away at the end.
    const bool wasReleased =
        (moveKeys.x == 0 && lastFrameMoveKeys.x != 0) || (moveKeys.y == 0 && lastFrameMoveKeys.y != 0);
    lastFrameMoveKeys = moveKeys;
    // From (1, 1) to (0, 1) the old heading stays for one frame. If (0, 0) follows, the player
    // stops facing diagonally; if (0, 1) stays, the next frame turns it. The claim has to be
    // renewed here because the walk below is skipped.
    if (wasReleased) return KeepLeading();

    // While the camera lock is snapped, the last world direction stays in use, so a changed view
    // doesn't bend a walk under held keys.
    if (!input.IsCameraLockSnapped()) cameraAlignedInput = GetWorldInput(player, isFirstPerson, moveKeys);
    // Only in first person does the player step back. Otherwise it turns round and runs forwards.
    const bool isBackwards = isFirstPerson && moveKeys.y < 0;
    Walk(player, input.IsPlayerControlledRunning() && (!isBackwards || player.canRunInReverse));
    if (facesElsewhere) return SetMoveDirection(player, moveKeys);

    player.SetLookDirection(cameraAlignedInput, settings.directTurnMode == DirectTurnMode::Snap);
    // In independent mode the player goes where the keys point while its body is still turning. In
    // the others it moves the way it faces, which makes it walk a curve.
    if (settings.directTurnMode == DirectTurnMode::Independent) SetMoveDirection(player, moveKeys);
    else player.SetMoveDirectionAsForward();
}

// --- Like a tank ---

void PlayerMovement::MoveLikeTank(Player& player, bool isFirstPerson, engine::Vector2 moveKeys)
{
    const PlayerInput& input = *KickStarter::playerInput();
    // Turning on the spot needs the claim too, as the walk below is reached only with a forward or
    // backward key.
    if (moveKeys != engine::Vector2()) Lead(player);
    if (player.motionControl != MotionControl::Manual)
    {
        const bool isGradual = KickStarter::settingsManager()->magnitudeAffectsDirect || isFirstPerson;
        // Without gradual input a stick at 0.2 does nothing and one at 0.5 turns at the full rate
        // of 1. With it, 0.2 turns at 0.2.
        const float threshold = isGradual ? 0 : 0.3f;
        if (moveKeys.x < -threshold) player.TankTurnLeft(isGradual ? -moveKeys.x : 1);
        else if (moveKeys.x > threshold) player.TankTurnRight(isGradual ? moveKeys.x : 1);
        else player.StopTankTurning();
    }

    if (moveKeys.y == 0)
    {
        if (player.charState != CharState::Move) return;
        player.charState = CharState::Decelerate;
        // Slowing down keeps the direction of the walk, so a player that was backing away doesn't
        // lurch forwards.
        player.IsReversing() ? player.SetMoveDirectionAsBackward() : player.SetMoveDirectionAsForward();
        return;
    }
    const bool isBackwards = moveKeys.y < 0;
    Walk(player, input.IsPlayerControlledRunning() && (!isBackwards || player.canRunInReverse));
    isBackwards ? player.SetMoveDirectionAsBackward() : player.SetMoveDirectionAsForward();
}

// --- Along a path ---

void PlayerMovement::PathLockedControl(Player& player, engine::Vector2 moveKeys)
{
    if (moveKeys == engine::Vector2())
    {
        if (player.charState == CharState::Move) player.StartDecelerating();
        return;
    }
    // Reversing, or pushing sideways to the path, returns without a walk, and control must not end
    // in those frames.
    KeepLeading();
    // At the end of the path it stands on its target: the way there is the one that it has come.
    const Paths& path = *player.GetPath();
    const bool isAtEnd = player.GetTargetNode() == player.LockedEndIndex();
    // On a path that ends at node 3 the way is that from node 2 to 3; in reverse, with the end at
    // 0, it is that from 1 to 0. A step below node 0 wraps to a huge index and fails the size
    // test, and the player's own position is used.
    const std::size_t before = player.GetTargetNode() + (path.pathType == Vel_PathType::ReverseOnly ? 1 : -1);
    const bool knowsWay = isAtEnd && before < path.nodes.size();
    const engine::Vector3 from = knowsWay ? path.nodes[before] : player.GetTransform().GetPosition();
    const engine::Vector3 way = Char::GetFacing(player.GetTargetPosition() - from);

    // For level input of length 1 this is the cosine of the angle to the path. Up to 60 degrees
    // off, the player goes on; beyond 120 it turns back; between them the input changes nothing.
    const float agreement = Dot(GetWorldInput(player, false, moveKeys), way.Normalized());
    if (agreement < -0.5f) return player.ReverseDirectPathDirection();
    if (agreement <= 0.5f) return;
    // Tested after the reversal, so that the player can still leave the end the way it came.
    if (isAtEnd)
    {
        if (player.charState == CharState::Move) player.StartDecelerating();
        return;
    }
    Walk(player, KickStarter::playerInput()->IsPlayerControlledRunning());
}

// --- With the player's own eyes ---

void PlayerMovement::FirstPersonControl(Player& player)
{
    // The frame time makes the limit one of speed: a threshold of 5 at 0.02 seconds allows 3. An
    // aim of length 5 is then cut to 3 and keeps its direction.
    const float limit = KickStarter::settingsManager()->dragWalkThreshold * 30 * engine::clock.GetFrameTime();
    engine::Vector2 freeAim = KickStarter::playerInput()->GetFreeAim();
    if (freeAim.Length() > limit) freeAim = freeAim.Normalized() * limit;
    player.LookAround(freeAim);
}

} // namespace Vel
