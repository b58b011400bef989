// What a player sees with its own eyes
#include "camera/FirstPersonCamera.h"
#include "characters/Player.h"
#include "engine/scene/SceneObject.h"

namespace Vel
{

FirstPersonCamera* Player::FirstPersonCameraComponent()
{
    if (!firstPersonCamera) firstPersonCamera = Owner().GetComponentInChildren<Vel::FirstPersonCamera>();
    return firstPersonCamera;
}

engine::Transform* Player::FirstPersonCamera()
{
    if (!firstPersonCameraTransform && FirstPersonCameraComponent())
        firstPersonCameraTransform = &firstPersonCamera->GetTransform();
    return firstPersonCameraTransform;
}

bool Player::IsTilting()
{
    const Vel::FirstPersonCamera* camera = FirstPersonCameraComponent();
    return camera && camera->IsTilting();
}

float Player::GetTilt()
{
    const Vel::FirstPersonCamera* camera = FirstPersonCameraComponent();
    return camera ? camera->GetTilt() : 0;
}

void Player::SetTilt(const engine::Vector3& lookAtPosition, bool isInstant)
{
    const engine::Transform* view = FirstPersonCamera();
    if (!view || !FirstPersonCameraComponent()) return;

    const engine::Vector3 direction = (lookAtPosition - view->GetPosition()).Normalized();
    SetTilt(-std::asin(std::clamp(direction.y, -1.0f, 1.0f)) * engine::radiansToDegrees, isInstant);
}

void Player::SetTilt(float pitchAngle, bool isInstant)
{
    if (Vel::FirstPersonCamera* camera = FirstPersonCameraComponent()) camera->SetPitch(pitchAngle, isInstant);
}

} // namespace Vel
