/*
 * Compares the camera attached to the main camera with a chosen one and can hand the attached one
 * on through a parameter. AssignValues must run first, as it resolves both the camera and the
 * output parameter that CheckCondition uses.
 */
#include "actions/camera/ActionCameraCheck.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionCameraCheck)

namespace Vel
{

std::shared_ptr<ActionCameraCheck> ActionCameraCheck::CreateNew(_Camera* cameraToCheck)
{
    const auto step = Action::CreateNew<ActionCameraCheck>();
    step->cameraToCheck = cameraToCheck;
    return step;
}

void ActionCameraCheck::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeCameraToCheck, cameraToCheck, constantID, parameterID);
    bind.Output(detectedCameraParameter, detectedCameraParameterID, ParameterType::SceneObject);
}

bool ActionCameraCheck::CheckCondition()
{
    const MainCamera* mainCamera = KickStarter::mainCamera();
    // With either camera missing, the answer is false and the output parameter keeps its old
    // value.
    if (!runtimeCameraToCheck || !mainCamera) return false;

    const _Camera* attached = mainCamera->attachedCamera();
    // The parameter is of type SceneObject, so it receives the owner of the camera and not the
    // camera itself. It is set whether or not the cameras match.
    if (detectedCameraParameter && attached) detectedCameraParameter->SetValue(&attached->Owner());
    return attached == runtimeCameraToCheck;
}

} // namespace Vel
