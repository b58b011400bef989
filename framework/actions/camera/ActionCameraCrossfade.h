#pragma once
#include "engine/math/Curve.h"
#include "scripting/Action.h"

namespace Vel
{

class _Camera;

/// Lets the view of another game camera show through the last picture.
class ActionCameraCrossfade : public Action
{
    REFLECT(ActionCameraCrossfade, Action, linkedCamera, constantID, parameterID, transitionTime,
            transitionTimeParameterID, fadeCurve, returnToLast)
    STEP(Camera, "Crossfade", "Crossfades the camera from its current GameCamera to a new one, over a specified time.")

public:
    engine::Ref<_Camera> linkedCamera;
    int constantID = 0;
    int parameterID = -1;
    float transitionTime = 0; ///< seconds
    int transitionTimeParameterID = -1;
    engine::Curve fadeCurve = engine::Curve::Linear();
    bool returnToLast = false; ///< to the last one of gameplay

    static std::shared_ptr<ActionCameraCrossfade> CreateNew(_Camera* newCamera, float transitionTime = 1,
                                                            bool waitUntilFinish = true);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    void Skip() override;
    float SkippedTime() const override { return willWait ? transitionTime : 0; }

private:
    engine::Ref<_Camera> runtimeLinkedCamera;

    /// False when it is there already.
    bool PrepareCamera() const;
};

} // namespace Vel
