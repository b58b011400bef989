/*
 * Drives a camera at the player's eyes: it tilts up and down, bobs with the steps and zooms with
 * the mouse wheel. The player calls _UpdateFPCamera twice a frame; the early call handles tilt,
 * animator and zoom, and the late one the built-in bobbing. SetPitch and IncreasePitch only change
 * the angles, which the next early call applies. The player is looked up again whenever a scene is
 * initialised.
 */
#include "camera/FirstPersonCamera.h"
#include "characters/Player.h"
#include "engine/animation/Animator.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include <numbers>

REGISTER_TYPE(Vel::FirstPersonCamera)

namespace Vel
{

void FirstPersonCamera::OnCreated()
{
    _Camera::OnCreated();
    FindParts();
}

void FirstPersonCamera::OnEnabled()
{
    _Camera::OnEnabled();
    Listen(EventManager::OnInitialiseScene, &FirstPersonCamera::FindParts);
}

void FirstPersonCamera::FindParts()
{
    if (!headBobTransform) headBobTransform = &GetTransform();
    // Only once: later the head may be in the middle of a step.
    if (!std::exchange(isHeightKnown, true)) height = headBobTransform->GetLocalPosition().y;
    player = Owner().GetComponentInParents<Player>();
    if (!headBobAnimator) headBobAnimator = GetComponent<engine::Animator>();
}

void FirstPersonCamera::_UpdateFPCamera(bool fromLateUpdate)
{
    if (fromLateUpdate)
    {
        if (headBob && headBobMethod == FirstPersonHeadBobMethod::BuiltIn) Bob();
        return;
    }
    if (actualTilt != targetTilt) actualTilt = tiltLerp.Update(actualTilt, targetTilt, player ? player->turnSpeed : 7);
    ApplyTilt();
    if (headBob && headBobMethod == FirstPersonHeadBobMethod::CustomAnimation && headBobAnimator) UpdateAnimator();
    UpdateZoom();
}

// --- Looking up and down ---

void FirstPersonCamera::ApplyTilt()
{
    actualTilt = ConstrainAxis(actualTilt, {minY, maxY}, false);
    GetTransform().SetLocalEuler({actualTilt, 0, 0});
}

void FirstPersonCamera::SetPitch(float angle, bool isInstant)
{
    targetTilt = angle;
    if (isInstant) actualTilt = angle;
}

void FirstPersonCamera::IncreasePitch(float increase)
{
    // Starts from the actual tilt and sets both angles, which ends a smooth tilt under way. With a
    // sensitivity of 15, an increase of 0.1 tilts 1.5 degrees down.
    actualTilt = targetTilt = actualTilt + sensitivity.y * increase;
}

// --- Walking ---

float FirstPersonCamera::GetHeadBobSpeed() const
{
    return player && player->IsGrounded() ? std::abs(player->GetMoveSpeed()) : 0;
}

void FirstPersonCamera::Bob()
{
    if (!headBobTransform) return;

    constexpr float wholeTurn = 2 * std::numbers::pi_v<float>;
    const float rise = std::sin(bobTimer);
    const float speed = player ? std::abs(player->GetMoveSpeed()) : 0;
    // The phase grows with the distance walked: at speed 2 and 0.02 seconds a frame it gains 0.2
    // radians with a factor of 1. It goes on in the air too, but there GetHeadBobSpeed is 0 and
    // the head rests at its height.
    bobTimer += builtInSpeedFactor * speed * engine::clock.GetFrameTime() * 5;
    if (bobTimer > wholeTurn) bobTimer -= wholeTurn;

    engine::Vector3 place = headBobTransform->GetLocalPosition();
    place.y = height + rise * engine::Clamp01(GetHeadBobSpeed()) * bobbingAmount;
    headBobTransform->SetLocalPosition(place);
}

void FirstPersonCamera::UpdateAnimator()
{
    const bool isGrounded = player && player->IsGrounded();
    const auto update = [&](const std::string& parameter, const engine::Vector3& direction)
    {
        if (parameter.empty()) return;

        // Signed by direction: walking backwards gives a negative forward speed. In the air or
        // without a player it is 0.
        float speed = isGrounded ? player->GetMoveSpeed() * Dot(direction, player->GetMoveDirection()) : 0;
        // The animator's present value is the start of each step, so the smoothed speed needs no
        // field of its own.
        if (headBobLerpSpeed > 0)
            speed = engine::Lerp(headBobAnimator->GetFloat(parameter), speed,
                                 engine::clock.GetFrameTime() * headBobLerpSpeed);
        headBobAnimator->SetFloat(parameter, speed);
    };
    update(headBobSpeedParameter, player ? player->TransformForward() : engine::Vector3::Zero);
    update(headBobSpeedSideParameter, player ? player->TransformRight() : engine::Vector3::Zero);
}

void FirstPersonCamera::UpdateZoom()
{
    const StateHandler* stateHandler = KickStarter::stateHandler();
    const PlayerInput* input = KickStarter::playerInput();
    if (!allowMouseWheelZooming || !input || stateHandler->gameState() != GameState::Normal) return;

    engine::Camera* camera = Camera();
    if (!camera || !IsActive()) return;

    constexpr float step = 3;
    const float turn = input->InputGetAxis("Mouse ScrollWheel");
    // Moves by a fixed step in each frame in which the wheel turns, however far: with the minimum
    // at 13, a field of view of 14 goes to 13, not 11.
    if (turn > 0) camera->fieldOfView = std::max(camera->fieldOfView - step, minimumZoom);
    else if (turn < 0) camera->fieldOfView = std::min(camera->fieldOfView + step, maximumZoom);
}

} // namespace Vel
