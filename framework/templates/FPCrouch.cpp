/*
 * Switches the player between standing and crouching by changing its speed, collider height and
 * camera height. SetCrouching sets the speeds at once, while SetPosture only sets target heights,
 * which MoveToTargets approaches frame by frame. OnCreated has to note the normal speeds and
 * OnStarted the standing heights before any posture is worked out from them. After loading, the
 * posture is read back from the walking speed.
 */
#include "templates/FPCrouch.h"
#include "characters/Player.h"
#include "engine/animation/Animator.h"
#include "engine/bodies/Bodies.h"
#include "engine/bodies/CharacterController.h"
#include "engine/core/Clock.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"

REGISTER_TYPE(Vel::Templates::FirstPersonPlayer::FPCrouch)

namespace Vel::Templates::FirstPersonPlayer
{

void FPCrouch::OnCreated()
{
    player = GetComponent<Player>();
    if (!player) return;

    // As designed: a saved game may change them before the first frame.
    normalWalkSpeed = player->walkSpeedScale;
    normalRunSpeed = player->runSpeedScale;
}

void FPCrouch::OnEnabled()
{
    Listen(EventManager::OnFinishLoading, &FPCrouch::OnFinishLoading);
}

void FPCrouch::OnStarted()
{
    if (!player || !characterController)
    {
        VelDebug::LogWarning("To crouch, " + GetName() + " needs a Player and a CharacterController.", this);
        return SetEnabled(false);
    }
    radius = characterController->radius;
    standingHeight = characterController->height;
    if (cameraParent) cameraStandingHeight = cameraParent->GetLocalPosition().y;
    TakePostureFromSpeed();
}

void FPCrouch::OnFinishLoading(int /*saveID*/)
{
    // targetHeight is 0 until OnStarted has measured the standing heights. A load that finishes
    // earlier is passed over, as OnStarted takes the posture from the speed itself.
    const bool isStarted = targetHeight > 0;
    if (isStarted) TakePostureFromSpeed();
}

/// A saved game knows the character's speed, but not its height.
void FPCrouch::TakePostureFromSpeed()
{
    const float difference = player->walkSpeedScale - normalWalkSpeed * speedReduction;
    // With a normal speed of 2 and a reduction of 0.6, a speed of 1.2 means crouching, give or
    // take rounding. With a reduction of 1 both postures have the same speed, so standing is
    // assumed.
    SetPosture(speedReduction != 1 && std::abs(difference) < 1e-4f);
    // A part of 1 goes the whole way at once, so a loaded game doesn't begin with a visible change
    // of height.
    MoveToTargets(1);
}

void FPCrouch::OnFrame()
{
    PlayerInput* input = KickStarter::playerInput();
    const bool isInGameplay = KickStarter::stateHandler()->IsInGameplay();
    if (isInGameplay && input && input->InputGetButtonDown(inputButton))
    {
        if (isCrouching) Stand(false);
        else Crouch(false);
    }
    // Runs outside gameplay too, so a change that has begun is finished. At 0.02 seconds and speed
    // 5, each frame covers a tenth of what is left; the clamp keeps a long frame from
    // overshooting.
    MoveToTargets(std::clamp(engine::clock.GetFrameTime() * transitionSpeed, 0.0f, 1.0f));
}

void FPCrouch::MoveToTargets(float part)
{
    if (cameraParent)
    {
        engine::Vector3 position = cameraParent->GetLocalPosition();
        position.y += (targetCameraHeight - position.y) * part;
        cameraParent->SetLocalPosition(position);
    }
    if (!characterController) return;

    characterController->height += (targetHeight - characterController->height) * part;
    // The centre stays at half the height, so the collider shrinks from the top and its feet stay
    // at the object's origin.
    characterController->center = {0, characterController->height / 2, 0};
}

void FPCrouch::Crouch(bool force)
{
    if (force || CanCrouch()) SetCrouching(true);
}

void FPCrouch::Stand(bool force)
{
    if (force || CanStand()) SetCrouching(false);
}

void FPCrouch::SetCrouching(bool shouldCrouch)
{
    if (!player) return;

    const float speed = shouldCrouch ? speedReduction : 1;
    // Worked out from the normal speed, not the current one, so crouching twice doesn't slow the
    // player twice.
    player->walkSpeedScale = normalWalkSpeed * speed;
    player->runSpeedScale = normalRunSpeed * speed;
    if (preventRunning) player->runningLocked = shouldCrouch ? PlayerMoveLock::AlwaysWalk : PlayerMoveLock::Free;
    SetPosture(shouldCrouch);
}

void FPCrouch::SetPosture(bool shouldCrouch)
{
    isCrouching = shouldCrouch;
    const float height = isCrouching ? heightReduction : 1;
    targetHeight = standingHeight * height;
    targetCameraHeight = cameraStandingHeight * height;
    if (animator && !isCrouchingBool.empty()) animator->SetBool(isCrouchingBool, isCrouching);
}

bool FPCrouch::CanCrouch() const
{
    const Player* active = KickStarter::player();
    return active && active->IsGrounded();
}

bool FPCrouch::CanStand() const
{
    const engine::Vector3 feet = GetTransform().GetPosition();
    // Tests only the space that standing up would add. With a height of 2, a factor of 0.6 and a
    // radius of 0.3, the sphere centres lie at 0.9 and 1.7, so the capsule reaches from 0.6 up to
    // 2.
    const engine::Vector3 crouchingHead = feet + engine::Vector3(0, standingHeight * heightReduction - radius, 0);
    const engine::Vector3 standingHead = feet + engine::Vector3(0, standingHeight - radius, 0);
    return engine::bodies.OverlapCapsule(crouchingHead, standingHead, radius, standLayerMask).empty();
}

} // namespace Vel::Templates::FirstPersonPlayer
