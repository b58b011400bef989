#pragma once
#include "camera/GameCameraData.h"
#include "engine/core/Ref.h"
#include "engine/math/Curve.h"
#include "scripting/MoveMethod.h"
#include <optional>

namespace Vel
{

class _Camera;

/// The smooth way from one view to the next.
class CameraTransition
{
public:
    /// Where the next one begins. The camera that is left behind may move on meanwhile.
    void SetStart(_Camera* camera, const GameCameraData& view, bool keepsMoving);
    _Camera* StartCamera() const { return startCamera; }

    /// It may also lead to the same camera.
    void Begin(float newDuration, MoveMethod newMethod, const engine::Curve& newCurve, bool isToOtherCamera);
    void Stop() { duration = timer = 0; }
    bool IsRunning() const { return timer > 0; }
    _Camera* FromCamera() const { return IsRunning() && isToOther ? startCamera.Get() : nullptr; }

    /// What is seen in this frame; none when the way is over.
    std::optional<GameCameraData> Advance(_Camera& target);

private:
    engine::Ref<_Camera> startCamera;
    GameCameraData startView;
    bool startKeepsMoving = false;
    bool isToOther = false;
    MoveMethod method = MoveMethod::Linear;
    engine::Curve curve;
    float duration = 0;
    float timer = 0; ///< what is left of it
};

} // namespace Vel
