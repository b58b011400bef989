/*
 * Fades from the present view to another game camera. AssignValues settles the target,
 * PrepareCamera checks it and makes it ready, and Run starts the fade on its first call and ends
 * the step on the next. Skip makes the same change without a fade.
 */
#include "actions/camera/ActionCameraCrossfade.h"
#include "camera/GameCameraAnimated.h"
#include "camera/MainCamera.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionCameraCrossfade)

namespace Vel
{

std::shared_ptr<ActionCameraCrossfade> ActionCameraCrossfade::CreateNew(_Camera* newCamera, float transitionTime,
                                                                        bool waitUntilFinish)
{
    const auto step = Action::CreateNew<ActionCameraCrossfade>();
    step->linkedCamera = newCamera;
    step->transitionTime = transitionTime;
    step->willWait = waitUntilFinish;
    return step;
}

void ActionCameraCrossfade::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeLinkedCamera, linkedCamera, constantID, parameterID);
    bind(transitionTime, transitionTimeParameterID);

    const MainCamera* mainCamera = KickStarter::mainCamera();
    // Comes after the binding so that the last gameplay camera replaces whatever linkedCamera or
    // its parameter gave.
    if (returnToLast && mainCamera) runtimeLinkedCamera = mainCamera->GetLastGameplayCamera();
}

// Returns false when there is nothing to change to, including when the target is already attached;
// the callers then leave the main camera alone.
bool ActionCameraCrossfade::PrepareCamera() const
{
    const MainCamera* mainCamera = KickStarter::mainCamera();
    if (!mainCamera || !runtimeLinkedCamera || runtimeLinkedCamera == mainCamera->attachedCamera()) return false;

    if (auto* animated = engine::Cast<GameCameraAnimated>(runtimeLinkedCamera.Get())) animated->PlayClip();
    // Puts the camera where it belongs before it is shown, so the fade does not begin with an
    // outdated view.
    runtimeLinkedCamera->MoveCameraInstant();
    return true;
}

float ActionCameraCrossfade::Run()
{
    isRunning = !isRunning;
    if (!isRunning) return 0;

    if (PrepareCamera()) KickStarter::mainCamera()->Crossfade(transitionTime, runtimeLinkedCamera, fadeCurve);
    // The whole time is returned in one go instead of being polled. A negative time counts as
    // none: 2.5 gives 2.5 and -1 gives 0.
    return willWait ? std::max(transitionTime, 0.0f) : 0;
}

void ActionCameraCrossfade::Skip()
{
    // A fade in progress is stopped before the camera is set directly.
    if (isRunning) KickStarter::mainCamera()->StopCrossfade();
    if (PrepareCamera()) KickStarter::mainCamera()->SetGameCamera(runtimeLinkedCamera);
}

} // namespace Vel
