#include "templates/FPCrouch.h"
#include "characters/Player.h"
#include "engine/animation/Animator.h"
#include "engine/bodies/Bodies.h"
#include "engine/bodies/CharacterController.h"
#include "engine/core/Clock.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"

REGISTER_TYPE(Vel::Templates::FirstPersonPlayer::FPCrouch)

namespace Vel::Templates::FirstPersonPlayer
{

void FPCrouch::OnStarted()
{
    player = GetComponent<Player>();
    if (!player || !characterController)
    {
        VelDebug::LogWarning("To crouch, " + GetName() + " needs a Player and a CharacterController.", this);
        return SetEnabled(false);
    }
    normalWalkSpeed = player->walkSpeedScale;
    normalRunSpeed = player->runSpeedScale;
    radius = characterController->radius;
    standingHeight = characterController->height;
    if (cameraParent) cameraStandingHeight = cameraParent->GetLocalPosition().y;
    Stand();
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
    MoveToTargets();
}

void FPCrouch::MoveToTargets()
{
    const float part = std::clamp(engine::clock.GetFrameTime() * transitionSpeed, 0.0f, 1.0f);
    if (cameraParent)
    {
        engine::Vector3 position = cameraParent->GetLocalPosition();
        position.y += (targetCameraHeight - position.y) * part;
        cameraParent->SetLocalPosition(position);
    }
    if (!characterController) return;

    characterController->height += (targetHeight - characterController->height) * part;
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

    isCrouching = shouldCrouch;
    const float speed = isCrouching ? speedReduction : 1;
    player->walkSpeedScale = normalWalkSpeed * speed;
    player->runSpeedScale = normalRunSpeed * speed;

    const float height = isCrouching ? heightReduction : 1;
    targetHeight = standingHeight * height;
    targetCameraHeight = cameraStandingHeight * height;

    if (preventRunning) player->runningLocked = isCrouching ? PlayerMoveLock::AlwaysWalk : PlayerMoveLock::Free;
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
    const engine::Vector3 crouchingHead = feet + engine::Vector3(0, standingHeight * heightReduction - radius, 0);
    const engine::Vector3 standingHead = feet + engine::Vector3(0, standingHeight - radius, 0);
    return engine::bodies.OverlapCapsule(crouchingHead, standingHead, radius, standLayerMask).empty();
}

} // namespace Vel::Templates::FirstPersonPlayer
