/*
 * Answers where a turned and scaled box is, which point of it is nearest and which triangles cover
 * it. All of it starts from `GetWorldSize` and the directions of the object, so the box turns with
 * its object.
 */
#include "engine/bodies/BoxCollider3D.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"

REGISTER_TYPE(engine::BoxCollider3D)

namespace engine
{

Vector3 BoxCollider3D::GetWorldSize() const
{
    const Vector3 scaled = size * GetTransform().GetWorldScale();
    // A mirrored scale would give negative sides, and the clamps in `ClosestPoint` need the lower
    // limit below the upper one.
    return {std::abs(scaled.x), std::abs(scaled.y), std::abs(scaled.z)};
}

Bounds BoxCollider3D::GetBounds() const
{
    const Vector3 half = GetWorldSize() / 2;
    const Vector3 right = GetTransform().GetRight() * half.x;
    const Vector3 up = GetTransform().GetUp() * half.y;
    const Vector3 forward = GetTransform().GetForward() * half.z;
    // Adds up how far the three turned half sides reach along each world axis: a cube of side 2
    // turned by 45 degrees about z reaches 0.71 + 0.71 = 1.41 along x.
    return {GetWorldCenter(),
            {std::abs(right.x) + std::abs(up.x) + std::abs(forward.x),
             std::abs(right.y) + std::abs(up.y) + std::abs(forward.y),
             std::abs(right.z) + std::abs(up.z) + std::abs(forward.z)}};
}

Vector3 BoxCollider3D::ClosestPoint(const Vector3& point) const
{
    const Vector3 half = GetWorldSize() / 2;
    const Quaternion rotation = GetTransform().GetRotation();
    const Vector3 local = rotation.Inverse() * (point - GetWorldCenter());
    const Vector3 closest = {std::clamp(local.x, -half.x, half.x), std::clamp(local.y, -half.y, half.y),
                             std::clamp(local.z, -half.z, half.z)};
    // Inside, the very same point goes back, since `ContainsPoint` compares exactly and the way
    // through local space would round it.
    return closest == local ? point : GetWorldCenter() + rotation * closest;
}

void BoxCollider3D::CollectTriangles(std::vector<Vector3>& corners) const
{
    const Vector3 half = GetWorldSize() / 2;
    AddBoxTriangles(corners, GetWorldCenter(), GetTransform().GetRight() * half.x, GetTransform().GetUp() * half.y,
                    GetTransform().GetForward() * half.z);
}

} // namespace engine
