#pragma once
#include "engine/math/Curve.h"
#include "scripting/Action.h"
#include "scripting/MoveMethod.h"

namespace Vel
{

class GameCameraAnimated;
class _Camera;

/// Changes to another game camera, at once or on a smooth way.
class ActionCamera : public Action
{
    REFLECT(ActionCamera, Action, linkedCamera, constantID, parameterID, transitionTime, transitionTimeParameterID,
            moveMethod, timeCurve, returnToLast, retainPreviousSpeed, waitForAnimation)
    STEP(Camera, "Switch",
         "Moves the MainCamera to the position, rotation and field of view of a specified GameCamera. Can be "
         "instantaneous or transition over time.")

public:
    engine::Ref<_Camera> linkedCamera;
    int constantID = 0;
    int parameterID = -1;
    float transitionTime = 0; ///< seconds
    int transitionTimeParameterID = -1;
    MoveMethod moveMethod = MoveMethod::Linear;
    engine::Curve timeCurve = engine::Curve::EaseInOut();
    bool returnToLast = false;        ///< to the last one of gameplay
    bool retainPreviousSpeed = false; ///< the camera that is left behind moves on meanwhile
    bool waitForAnimation = false;    ///< of an animated camera, rather than for the way to it

    static std::shared_ptr<ActionCamera> CreateNew(_Camera* newCamera, float duration = 0, bool waitUntilFinish = true,
                                                   MoveMethod moveMethod = MoveMethod::Linear);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    bool CanFinish() const override;
    void Skip() override;
    float SkippedTime() const override { return willWait ? transitionTime : 0; }

private:
    engine::Ref<_Camera> runtimeLinkedCamera;

    _Camera* GetTarget() const;
    bool IsOnItsWay() const;
};

} // namespace Vel
