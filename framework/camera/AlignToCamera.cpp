/*
 * Turns an object to match a camera when it is created or when Align is called, then optionally
 * moves it to a fixed distance and scales it to suit. The rotation comes first, then the position,
 * then the scale, which is worked out from the distance just set.
 */
#include "camera/AlignToCamera.h"
#include "camera/_Camera.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"

REGISTER_TYPE(Vel::AlignToCamera)

namespace Vel
{

void AlignToCamera::Align()
{
    if (!cameraToAlignTo) return;

    engine::Transform& transform = GetTransform();
    const engine::Transform& camera = cameraToAlignTo->GetTransform();
    if (alignType == AlignType::CopyFullRotation) transform.SetRotation(camera.GetRotation());
    else
    {
        const engine::Vector3 angles = transform.GetEuler();
        transform.SetEuler({angles.x, camera.GetEuler().y, angles.z});
    }
    if (lockDistance) KeepDistance();
    if (!lockScale) scaleFactor = {};
}

void AlignToCamera::KeepDistance()
{
    engine::Transform& transform = GetTransform();
    const engine::Transform& camera = cameraToAlignTo->GetTransform();
    const engine::Vector3 way = transform.GetPosition() - camera.GetPosition();
    const float distance = way.Length();
    if (distanceToCamera <= 0)
    {
        // A distance of 0 is measured now and used from the next call on, so this call neither
        // moves nor scales.
        distanceToCamera = distanceToCamera == 0 ? distance : 0;
        return;
    }
    if (!engine::Approximately(distance, distanceToCamera))
    {
        // At the camera's own position there is no direction to keep, and dividing by 0 is
        // avoided.
        const engine::Vector3 direction = distance == 0 ? camera.GetForward() : way / distance;
        transform.SetPosition(camera.GetPosition() + direction * distanceToCamera);
    }
    if (!lockScale) return;

    CalculateScale();
    if (!(scaleFactor == engine::Vector2()))
        transform.SetLocalScale({distanceToCamera * scaleFactor.x, distanceToCamera * scaleFactor.y, 0});
}

void AlignToCamera::CalculateScale()
{
    // Measured once: a scale of 2 at distance 10 gives 0.2, hence a scale of 1 at distance 5.
    if (scaleFactor == engine::Vector2() && distanceToCamera != 0)
        scaleFactor = engine::Vector2(GetTransform().GetLocalScale()) / distanceToCamera;
}

} // namespace Vel
