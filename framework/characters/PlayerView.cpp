// What a player sees with its own eyes
#include "camera/FirstPersonCamera.h"
#include "characters/Player.h"
#include "engine/scene/SceneObject.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"

namespace Vel
{

void Player::WarnOfMissingView()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // The warning concerns first-person movement alone, and a camera on either this player or the
    // active one is enough to prevent it.
    if (FirstPersonCameraComponent() || settings->movementMethod != MovementMethod::FirstPerson) return;

    Player* active = KickStarter::player();
    if (active && active->FirstPersonCameraComponent()) return;
    VelDebug::LogWarning("Could not find a FirstPersonCamera script on the Player - one is necessary for first-person "
                         "movement.",
                         active);
}

void Player::UpdateOwnView(bool fromLateUpdate)
{
    const StateHandler* state = KickStarter::stateHandler();
    // This reads the field and doesn't search, so a camera that hasn't been looked up yet isn't
    // updated here.
    if (firstPersonCamera && state->MovementSystemIsEnabled()) firstPersonCamera->_UpdateFPCamera(fromLateUpdate);
}

void Player::LookAround(engine::Vector2 freeAim)
{
    constexpr float sensitivityWithoutView = 15;
    const float sensitivity = firstPersonCamera ? firstPersonCamera->sensitivity.x : sensitivityWithoutView;
    // The aim turns the whole body sideways, while up and down moves only the camera. An aim of 2
    // without a camera turns by 2 * 15 = 30.
    SetRotation(TransformRotation() * engine::Quaternion::AngleAxis(freeAim.x * sensitivity, engine::Vector3::Up));
    if (firstPersonCamera) firstPersonCamera->IncreasePitch(-freeAim.y);
    turnFloat = freeAim.x * 2;
}

FirstPersonCamera* Player::FirstPersonCameraComponent()
{
    // A camera that was found is kept; while there is none, each call searches the children again.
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
    // The direction has length 1, so its y is the sine of the elevation. A target as far up as it
    // is away gives 0.707, thus 45 degrees and a pitch of -45: looking up is negative. The clamp
    // catches rounding beyond 1, for which asin would return NaN.
    SetTilt(-std::asin(std::clamp(direction.y, -1.0f, 1.0f)) * engine::radiansToDegrees, isInstant);
}

void Player::SetTilt(float pitchAngle, bool isInstant)
{
    if (Vel::FirstPersonCamera* camera = FirstPersonCameraComponent()) camera->SetPitch(pitchAngle, isInstant);
}

} // namespace Vel
