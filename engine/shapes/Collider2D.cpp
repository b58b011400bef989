/*
 * Keeps the region of a flat collider in world space and answers bounds and closest points from
 * it. The region is made on demand and made again once the transform's stamp differs from the
 * noted one. A change of the shape itself does not show in that stamp, so it has to go through
 * `MarkChanged`.
 */
#include "engine/shapes/Collider2D.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"
#include "engine/shapes/Shapes.h"

REGISTER_TYPE(engine::Collider2D)

namespace engine
{

void Collider2D::OnCreated()
{
    shapes.Add(*this);
}

void Collider2D::SetOffset(Vector2 newOffset)
{
    offset = newOffset;
    MarkChanged();
}

void Collider2D::MarkChanged()
{
    // Makes the next `GetRegion` build anew even if the object has not moved.
    regionStamp = never;
    ++shapeVersion;
    shapes.MarkChanged();
}

const Region& Collider2D::GetRegion() const
{
    const std::uint64_t stamp = GetTransform().GetStamp();
    if (regionStamp != stamp)
    {
        region = MakeRegion(GetTransform().GetLocalToWorld());
        regionStamp = stamp;
    }
    // This refers to the cache, so a later call may overwrite what the caller holds.
    return region;
}

Bounds Collider2D::GetBounds() const
{
    const float z = GetTransform().GetPosition().z;
    const Vector2 min = GetRegion().Min();
    const Vector2 max = GetRegion().Max();
    return Bounds::FromMinMax({min.x, min.y, z}, {max.x, max.y, z});
}

Vector3 Collider2D::ClosestPoint(const Vector3& point) const
{
    const Vector2 closest = ClosestPoint(Vector2(point));
    return {closest.x, closest.y, point.z};
}

Vector2 Collider2D::ToWorld(const Matrix4& localToWorld, Vector2 point) const
{
    return Vector2(localToWorld.MultiplyPoint(offset + point));
}

} // namespace engine
