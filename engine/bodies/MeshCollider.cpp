/*
 * Answers questions about a mesh in the world by going through its vertices or triangles one by
 * one, so the cost grows with the mesh. The closest point is the best one over all triangles, each
 * solved by `ClosestOnTriangle`, which falls back on `ClosestOnEdge`. `center` is added to a
 * vertex before the object's transform, so it is scaled and turned along with the mesh.
 */
#include "engine/bodies/MeshCollider.h"
#include "engine/graphics/Mesh.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"
#include <limits>

REGISTER_TYPE(engine::MeshCollider)

namespace engine
{

namespace
{

Vector3 ClosestOnEdge(const Vector3& from, const Vector3& to, const Vector3& point)
{
    const Vector3 along = to - from;
    const float lengthSquared = along.LengthSquared();
    // The clamp keeps the result between the ends. An edge without length would divide by zero, so
    // it counts as a point.
    return lengthSquared > 0 ? from + along * Clamp01(Dot(point - from, along) / lengthSquared) : from;
}

Vector3 ClosestOnTriangle(const Vector3& a, const Vector3& b, const Vector3& c, const Vector3& point)
{
    const Vector3 normal = Cross(b - a, c - a);
    // Whether the point is on the inner side of an edge. It works for either winding, as `normal`
    // comes from the same order of corners.
    const auto isInside = [&](const Vector3& from, const Vector3& to)
    { return Dot(Cross(to - from, point - from), normal) >= 0; };
    // Straight onto the plane. `normal` isn't of length 1, so its squared length is divided out:
    // for (0, 0, 0), (2, 0, 0), (0, 2, 0) it is (0, 0, 4), and (0.5, 0.5, 3) moves by 12 / 16 of
    // it, to (0.5, 0.5, 0). A triangle without area has no normal and goes by its edges.
    if (normal.LengthSquared() > 0 && isInside(a, b) && isInside(b, c) && isInside(c, a))
        return point - normal * (Dot(point - a, normal) / normal.LengthSquared());

    Vector3 closest = ClosestOnEdge(a, b, point);
    for (const Vector3& other : {ClosestOnEdge(b, c, point), ClosestOnEdge(c, a, point)})
    {
        if ((other - point).LengthSquared() < (closest - point).LengthSquared()) closest = other;
    }
    return closest;
}

} // namespace

Bounds MeshCollider::GetBounds() const
{
    if (!mesh || mesh->vertices.empty()) return {GetWorldCenter(), {}};

    // Starts at a real vertex, or the box would also take in a place where the mesh has nothing.
    Bounds bounds = {GetTransform().ToWorld(center + mesh->vertices.front()), {}};
    for (const Vector3& vertex : mesh->vertices)
        bounds.Encapsulate(GetTransform().ToWorld(center + vertex));
    return bounds;
}

Vector3 MeshCollider::ClosestPoint(const Vector3& point) const
{
    if (!mesh) return point;

    Vector3 closest = point;
    float leastSquared = std::numeric_limits<float>::infinity();
    mesh->ForEachTriangle(
        [&](const Vector3& a, const Vector3& b, const Vector3& c)
        {
            // The corners are compared in world space because an uneven scale would change which
            // one is nearest.
            const Matrix4& toWorld = GetTransform().GetLocalToWorld();
            const Vector3 candidate =
                ClosestOnTriangle(toWorld.MultiplyPoint(center + a), toWorld.MultiplyPoint(center + b),
                                  toWorld.MultiplyPoint(center + c), point);
            const float distanceSquared = (candidate - point).LengthSquared();
            // The first triangle wins a tie.
            if (distanceSquared >= leastSquared) return;

            closest = candidate;
            leastSquared = distanceSquared;
        });
    return closest;
}

/// Both sides can be stood on, so all of them look up.
void MeshCollider::CollectTriangles(std::vector<Vector3>& corners) const
{
    if (!mesh) return;

    const Matrix4& toWorld = GetTransform().GetLocalToWorld();
    mesh->ForEachTriangle(
        [&](const Vector3& first, const Vector3& second, const Vector3& third)
        {
            const Vector3 a = toWorld.MultiplyPoint(center + first);
            const Vector3 b = toWorld.MultiplyPoint(center + second);
            const Vector3 c = toWorld.MultiplyPoint(center + third);
            // Judged after the transform, so a mirrored scale is covered too. With a = (0, 0, 0),
            // b = (1, 0, 0) and c = (0, 0, 1) the cross product is (0, -1, 0), so b and c swap.
            // Upright triangles keep their order.
            const bool looksUp = Cross(b - a, c - a).y >= 0;
            corners.insert(corners.end(), {a, looksUp ? b : c, looksUp ? c : b});
        });
}

} // namespace engine
