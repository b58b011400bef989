/*
 * Describes one change to a third-person camera: a target to look at, the end of such a target, a
 * turn to given angles or a snap to the main camera's view. The method field decides which of the
 * other fields count. AssignValues must come before Run and Skip, because Turn reads the resolved
 * newRotation and not the two angles.
 */
#pragma once
#include "engine/math/Vector3.h"
#include "engine/scene/Transform.h"
#include "scripting/Action.h"

namespace Vel
{

class GameCameraThirdPerson;

/// Turns the camera that goes round the player.
class ActionCameraTP : public Action
{
public:
    enum class NewTPCamMethod
    {
        SetLookAtOverride,
        ClearLookAtOverride,
        MoveToRotation,
        SnapToMainCamera
    };

private:
    REFLECT(ActionCameraTP, Action, thirdPersonCamera, thirdPersonCameraConstantID, thirdPersonCameraParameterID,
            method, lookAtOverride, lookAtOverrideConstantID, lookAtOverrideParameterID, transitionTime,
            transitionTimeParameterID, newSpinAngle, newPitchAngle, newRotation, newRotationParameterID,
            isRelativeToTarget)
    STEP(Camera, "Rotate third-person", "Manipulates the new third-person camera")

public:
    engine::Ref<GameCameraThirdPerson> thirdPersonCamera;
    int thirdPersonCameraConstantID = 0;
    int thirdPersonCameraParameterID = -1;
    NewTPCamMethod method = NewTPCamMethod::MoveToRotation;
    engine::Ref<engine::Transform> lookAtOverride;
    int lookAtOverrideConstantID = 0;
    int lookAtOverrideParameterID = -1;
    // Ignored by SnapToMainCamera, and a reason to wait only for MoveToRotation.
    float transitionTime = 0;
    int transitionTimeParameterID = -1;
    float newSpinAngle = 0; ///< in degrees
    float newPitchAngle = 0;
    engine::Vector3 newRotation; ///< both, from a parameter or from those two
    int newRotationParameterID = -1;
    bool isRelativeToTarget = false;

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    bool CanFinish() const override;
    void Skip() override;

private:
    // Expects thirdPersonCamera to be set; Run and Skip check that before they call it.
    void Turn(float time);
};
// A new method needs its name here and a case in Turn, whose switch has no default and would do
// nothing for it.
ENUM_NAMES(ActionCameraTP::NewTPCamMethod, SetLookAtOverride, ClearLookAtOverride, MoveToRotation, SnapToMainCamera)

} // namespace Vel
