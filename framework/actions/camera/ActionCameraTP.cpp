/*
 * Applies one of four changes to a third-person camera and, for a turn to given angles, can wait
 * until it is done. AssignValues resolves the camera, the target and the angles; Run and Skip then
 * both go through Turn, which picks the call by method. While the step waits, Run only polls the
 * camera.
 */
#include "actions/camera/ActionCameraTP.h"
#include "camera/GameCameraThirdPerson.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionCameraTP)

namespace Vel
{

void ActionCameraTP::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(thirdPersonCamera, thirdPersonCamera, thirdPersonCameraConstantID, thirdPersonCameraParameterID);
    bind(lookAtOverride, lookAtOverride, lookAtOverrideConstantID, lookAtOverrideParameterID);
    bind(transitionTime, transitionTimeParameterID);
    // Without a parameter, a spin of 90 and a pitch of 20 give (90, 20, 0); Turn drops the third
    // number and passes (90, 20).
    newRotation = AssignVector3(parameters, newRotationParameterID, {newSpinAngle, newPitchAngle, 0});
}

float ActionCameraTP::Run()
{
    if (isRunning) isRunning = thirdPersonCamera->IsAutoMoving();
    else if (thirdPersonCamera)
    {
        Turn(transitionTime);
        // Just this method is waited for. With a time of 0 there is no movement to wait for, so
        // the step ends at once.
        isRunning = method == NewTPCamMethod::MoveToRotation && transitionTime > 0 && willWait;
    }
    return isRunning ? defaultPauseTime : 0;
}

bool ActionCameraTP::CanFinish() const
{
    return IsDriven(thirdPersonCamera);
}

void ActionCameraTP::Skip()
{
    if (thirdPersonCamera) Turn(0);
}

void ActionCameraTP::Turn(float time)
{
    const engine::Transform* view = KickStarter::CameraMainTransform();
    switch (method)
    {
    case NewTPCamMethod::SetLookAtOverride: return thirdPersonCamera->SetLookAtOverride(lookAtOverride, time);
    case NewTPCamMethod::ClearLookAtOverride: return thirdPersonCamera->ClearLookAtOverride(time);
    case NewTPCamMethod::MoveToRotation:
        return thirdPersonCamera->BeginAutoMove(time, engine::Vector2(newRotation), isRelativeToTarget);
    case NewTPCamMethod::SnapToMainCamera:
        // The snap takes no time, and without a main camera view there is no direction to copy, so
        // nothing happens.
        if (view) thirdPersonCamera->SnapToDirection(view->GetForward(), view->GetRight());
        return;
    }
}

} // namespace Vel
