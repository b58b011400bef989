/*
 * Holds what the solid colliders share: they make themselves known to `bodies`, and they have a
 * box for a surface unless they override `CollectTriangles`. `AddBoxTriangles` serves both that
 * default and turned boxes.
 */
#include "engine/bodies/Collider3D.h"
#include "engine/bodies/Bodies.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"

REGISTER_TYPE(engine::Collider3D)

namespace engine
{

void Collider3D::OnCreated()
{
    bodies.Add(*this);
}

void Collider3D::OnEnabled()
{
    bodies.MarkChanged();
}

void Collider3D::CollectTriangles(std::vector<Vector3>& corners) const
{
    const Bounds bounds = GetBounds();
    const Vector3& half = bounds.extents;
    // The bounds lie along the world's axes, so this box doesn't turn with the object.
    AddBoxTriangles(corners, bounds.center, {half.x, 0, 0}, {0, half.y, 0}, {0, 0, half.z});
}

void Collider3D::AddBoxTriangles(std::vector<Vector3>& corners, const Vector3& middle, const Vector3& right,
                                 const Vector3& up, const Vector3& forward)
{
    // `Cross(a, b)` must point along `outward`, or the triangles look inward. For the top that is
    // forward x right = up, which is why the order of the two differs from side to side.
    const auto addSide = [&](const Vector3& outward, const Vector3& a, const Vector3& b)
    {
        const Vector3 side = middle + outward;
        const std::array<Vector3, 4> around = {side - a - b, side + a - b, side + a + b, side - a + b};
        // Corners 0, 1, 2 and 0, 2, 3 split the side in two, so a box adds 36 corners.
        for (const std::size_t corner : {0, 1, 2, 0, 2, 3})
            corners.push_back(around[corner]);
    };
    addSide(up, forward, right);
    addSide(-up, right, forward);
    addSide(right, up, forward);
    addSide(-right, forward, up);
    addSide(forward, right, up);
    addSide(-forward, up, right);
}

Vector3 Collider3D::GetWorldCenter() const
{
    return GetTransform().ToWorld(center);
}

} // namespace engine
