#pragma once
#include "scripting/ActionCheck.h"

namespace Vel
{

class _Camera;

/// Whether the player sees the scene from this game camera.
class ActionCameraCheck : public ActionCheck
{
    REFLECT(ActionCameraCheck, ActionCheck, cameraToCheck, constantID, parameterID, detectedCameraParameterID)
    STEP(Camera, "Check active", "Checks the active GameCamera.")

public:
    engine::Ref<_Camera> cameraToCheck;
    int constantID = 0;
    int parameterID = -1;
    int detectedCameraParameterID = -1; ///< takes up the active one

    static std::shared_ptr<ActionCameraCheck> CreateNew(_Camera* cameraToCheck);

    void AssignValues(const ActionParameters& parameters) override;
    bool CheckCondition() override;

private:
    engine::Ref<_Camera> runtimeCameraToCheck;
    engine::Ref<ActionParameter> detectedCameraParameter;
};

} // namespace Vel
