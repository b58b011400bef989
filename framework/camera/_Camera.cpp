/*
 * Gives the main camera a view to take: what to follow, where forwards is, and an engine camera to
 * copy from. That engine camera is switched off on creation and draws only between SetSplitScreen
 * and RemoveSplitScreen. The stored target and its character change together in SwitchTarget,
 * while Target asks for the player anew at each call. The view is registered with the state
 * handler while it is enabled.
 */
#include "camera/_Camera.h"
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"

REGISTER_TYPE(Vel::_Camera)

namespace Vel
{

engine::Camera* _Camera::Camera()
{
    // Searched for again at each call until one is found, but isCameraMissed lets the warning out
    // only once.
    if (!ownCamera) ownCamera = Owner().GetComponentInChildren<engine::Camera>(true);
    if (!ownCamera && !std::exchange(isCameraMissed, true))
        VelDebug::LogWarning(GetName() + " has no Camera component!", this);
    return ownCamera;
}

engine::Transform& _Camera::CameraTransform()
{
    const engine::Camera* camera = Camera();
    return camera ? camera->GetTransform() : GetTransform();
}

// --- Its life ---

void _Camera::OnCreated()
{
    engine::Camera* camera = Owner().GetComponentInChildren<engine::Camera>(true);
    const MainCamera* mainCamera = KickStarter::mainCamera();
    if (camera && mainCamera)
    {
        // The main camera's own engine camera has to go on drawing, so it is left on and only
        // reported.
        if (camera != mainCamera->Camera()) camera->SetEnabled(false);
        else
            VelDebug::LogWarning("The MainCamera's object carries a " + std::string(GetType().GetName()) +
                                     " component. It must be on a separate object.",
                                 this);
    }
    // A target that came from the data has no character yet; this looks it up.
    SwitchTarget(target);
}

void _Camera::OnEnabled()
{
    if (StateHandler* stateHandler = KickStarter::stateHandler()) stateHandler->Register(this);
}

void _Camera::OnStarted()
{
    // Tried again for the case that there was no state handler yet in OnEnabled.
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
}

void _Camera::OnDisabled()
{
    if (StateHandler* stateHandler = KickStarter::stateHandler()) stateHandler->Unregister(this);
}

// --- What it follows ---

void _Camera::SwitchTarget(engine::Transform* newTarget)
{
    target = newTarget;
    targetChar = newTarget ? newTarget->GetComponent<Char>() : nullptr;
}

void _Camera::ResetTarget()
{
    // A view with a target of its own, or a scene without a player, keeps the target it has.
    Player* player = targetIsPlayer ? KickStarter::player() : nullptr;
    if (player) SwitchTarget(&player->GetTransform());
}

engine::Transform* _Camera::Target() const
{
    if (!targetIsPlayer) return target;

    const Player* player = KickStarter::player();
    return player ? &player->GetTransform() : nullptr;
}

engine::Vector3 _Camera::TargetForward() const
{
    // Goes by the stored target, not by Target(), so a new player counts here only after
    // ResetTarget.
    if (targetChar) return targetChar->TransformForward();
    return target ? target->GetForward() : engine::Vector3::Zero;
}

float _Camera::GetLerpSpeed(float speed) const
{
    const float time = updateWhilePaused ? engine::clock.GetRealFrameTime() : engine::clock.GetFrameTime();
    // Makes the pace independent of the frame rate. With a speed of 0.9, half a second covers 1 -
    // 0.1^0.5 = 0.68 of the way, and a second such step leaves 0.1 of it.
    return 1 - std::pow(1 - engine::Clamp01(speed), time);
}

float _Camera::ConstrainAxis(float desired, engine::Vector2 range, bool isAngle)
{
    // With a range of 20 to -30, low is -30 and high is 20. An angle of 350 is more than 200,
    // becomes -10 and stays; without the turn it would be clamped to 20.
    const auto [low, high] = std::minmax(range.x, range.y);
    if (isAngle && desired > high + 180) desired -= 360;
    else if (isAngle && desired < low - 180) desired += 360;
    return std::clamp(desired, low, high);
}

// --- In the scene ---

engine::DepthSorting _Camera::TransparencySortMode()
{
    const engine::Camera* camera = Camera();
    return camera && camera->isOrthographic ? engine::DepthSorting::Orthographic : engine::DepthSorting::Perspective;
}

bool _Camera::IsActive() const
{
    const MainCamera* mainCamera = KickStarter::mainCamera();
    return mainCamera && mainCamera->attachedCamera() == this;
}

void _Camera::MakeActive()
{
    if (MainCamera* mainCamera = KickStarter::mainCamera()) mainCamera->SetGameCamera(this);
    else VelDebug::LogWarning("Cannot find a MainCamera in the scene!");
}

engine::Vector3 _Camera::ForwardVector() const
{
    // Not normalised: the steeper the camera looks down, the shorter it gets, half as long at 60
    // degrees and zero straight down.
    const engine::Vector3 forward = GetTransform().GetForward();
    return {forward.x, 0, forward.z};
}

engine::Vector3 _Camera::RightVector() const
{
    return GetTransform().GetRight();
}

engine::Vector3 _Camera::PositionRelativeToCamera(const engine::Vector3& position) const
{
    return ForwardVector() * position.x + RightVector() * position.z;
}

void _Camera::SetSplitScreen()
{
    engine::Camera* camera = Camera();
    MainCamera* mainCamera = KickStarter::mainCamera();
    if (!camera || !mainCamera) return;

    camera->SetEnabled(true);
    camera->viewport = mainCamera->GetSplitScreenRect(false);
}

void _Camera::RemoveSplitScreen()
{
    engine::Camera* camera = Camera();
    // A camera that is off already has nothing to give back, so its viewport is left alone.
    if (!camera || !camera->IsEnabled()) return;

    camera->viewport = {0, 0, 1, 1};
    camera->SetEnabled(false);
}

} // namespace Vel
