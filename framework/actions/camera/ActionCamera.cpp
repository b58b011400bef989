/*
 * Switches the main camera to another game camera and, if wanted, waits for the move or for the
 * clip of an animated camera. AssignValues resolves the camera and the time, GetTarget chooses
 * between that camera and the last one of gameplay, and Run starts the switch. Later calls of Run
 * poll IsOnItsWay, while Skip puts the camera in place without a transition.
 */
#include "actions/camera/ActionCamera.h"
#include "camera/GameCamera25D.h"
#include "camera/GameCameraAnimated.h"
#include "camera/MainCamera.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionCamera)

namespace Vel
{

std::shared_ptr<ActionCamera> ActionCamera::CreateNew(_Camera* newCamera, float duration, bool waitUntilFinish,
                                                      MoveMethod moveMethod)
{
    const auto step = Action::CreateNew<ActionCamera>();
    step->linkedCamera = newCamera;
    step->transitionTime = duration;
    step->willWait = waitUntilFinish;
    step->moveMethod = moveMethod;
    return step;
}

void ActionCamera::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeLinkedCamera, linkedCamera, constantID, parameterID);
    bind(transitionTime, transitionTimeParameterID);
}

// Needs a main camera when returnToLast is set; Run and Skip both check for one before they call
// this.
_Camera* ActionCamera::GetTarget() const
{
    return returnToLast ? KickStarter::mainCamera()->GetLastGameplayCamera() : runtimeLinkedCamera.Get();
}

float ActionCamera::Run()
{
    MainCamera* mainCamera = KickStarter::mainCamera();
    if (!mainCamera) return 0;
    if (isRunning)
    {
        isRunning = IsOnItsWay();
        return isRunning ? defaultPauseTime : 0;
    }
    _Camera* target = GetTarget();
    // A switch to the camera that is already attached would change nothing, so the step ends
    // without replaying its clip.
    if (!target || target == mainCamera->attachedCamera()) return 0;

    auto* animated = engine::Cast<GameCameraAnimated>(target);
    if (animated) animated->PlayClip();
    // Only a transition that takes time is refused here. The switch is still made, but at once,
    // and the step does not wait.
    if (transitionTime > 0 && engine::Cast<GameCamera25D>(target))
    {
        mainCamera->SetGameCamera(target);
        LogWarning("Switching to a 2.5D camera (" + target->GetName() + ") must be instantaneous.", target);
        return 0;
    }
    mainCamera->SetGameCamera(target, transitionTime, moveMethod, timeCurve, retainPreviousSpeed);
    // A transition of 2 seconds is worth waiting for. With a time of 0, the step waits only for an
    // animated camera whose clip is to be awaited.
    isRunning = willWait && (transitionTime > 0 || (animated && waitForAnimation));
    return isRunning ? defaultPauseTime : 0;
}

bool ActionCamera::CanFinish() const
{
    // The way to a camera that stands still has an end, too.
    const bool isThere = waitForAnimation ? IsDriven(runtimeLinkedCamera) : runtimeLinkedCamera != nullptr;
    return IsDriven(KickStarter::mainCamera()) && (returnToLast || isThere);
}

bool ActionCamera::IsOnItsWay() const
{
    auto* animated = engine::Cast<GameCameraAnimated>(runtimeLinkedCamera.Get());
    // The clip takes the place of the transition as the measure, so the wait may outlast the move
    // or end before it.
    if (animated && waitForAnimation) return animated->IsPlaying();

    const MainCamera& mainCamera = *KickStarter::mainCamera();
    // If something else attaches another camera during the move, the wait ends, since the
    // transition is no longer the one begun here.
    return runtimeLinkedCamera && mainCamera.IsInTransition() && mainCamera.attachedCamera() == runtimeLinkedCamera;
}

void ActionCamera::Skip()
{
    MainCamera* mainCamera = KickStarter::mainCamera();
    if (!mainCamera) return;

    // What has begun ends where it leads. The last camera is another one since.
    mainCamera->SetGameCamera(isRunning && returnToLast ? mainCamera->attachedCamera() : GetTarget());
}

} // namespace Vel
