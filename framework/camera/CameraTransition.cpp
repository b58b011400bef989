/*
 * Blends from a start view to a target camera's view over a set time. SetStart has to come before
 * Begin, and Advance then returns a mix in each frame until the time runs out.
 */
#include "camera/CameraTransition.h"
#include "camera/_Camera.h"
#include "engine/core/Clock.h"
#include "scripting/AdvGame.h"

namespace Vel
{

void CameraTransition::SetStart(_Camera* camera, const GameCameraData& view, bool keepsMoving)
{
    // A start taken in the middle of a running transition is itself a mix that no single camera
    // gives, so it stays fixed.
    startKeepsMoving = keepsMoving && !IsRunning();
    startCamera = camera;
    startView = view;
}

void CameraTransition::Begin(float newDuration, MoveMethod newMethod, const engine::Curve& newCurve,
                             bool isToOtherCamera)
{
    method = newMethod;
    curve = newMethod == MoveMethod::CustomCurve ? newCurve : engine::Curve();
    duration = timer = newDuration;
    isToOther = isToOtherCamera;
}

std::optional<GameCameraData> CameraTransition::Advance(_Camera& target)
{
    timer -= engine::clock.GetFrameTime();
    if (timer <= 0)
    {
        Stop();
        return std::nullopt;
    }
    if (startKeepsMoving && startCamera) startView = GameCameraData(*startCamera);
    const float weight = AdvGame::Interpolate(1 - timer / duration, method, curve);
    return startView.CreateMix(GameCameraData(target), weight, method == MoveMethod::Curved);
}

} // namespace Vel
