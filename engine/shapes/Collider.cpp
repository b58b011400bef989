#include "engine/shapes/Collider.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"
#include "engine/shapes/Shapes.h"

REGISTER_TYPE(engine::Collider)

namespace engine
{

void Collider::OnCreated()
{
    shapes.Add(*this);
}

void Collider::SetOffset(Vector2 newOffset)
{
    offset = newOffset;
    MarkChanged();
}

void Collider::MarkChanged()
{
    regionStamp = never;
    shapes.MarkChanged();
}

const Region& Collider::GetRegion() const
{
    const std::uint64_t stamp = GetTransform().GetStamp();
    if (regionStamp != stamp)
    {
        region = MakeRegion(GetTransform().GetLocalToWorld());
        regionStamp = stamp;
    }
    return region;
}

Bounds Collider::GetBounds() const
{
    const float z = GetTransform().GetPosition().z;
    const Vector2 min = GetRegion().Min();
    const Vector2 max = GetRegion().Max();
    return Bounds::FromMinMax({min.x, min.y, z}, {max.x, max.y, z});
}

Vector2 Collider::ToWorld(const Matrix4& localToWorld, Vector2 point) const
{
    return Vector2(localToWorld.MultiplyPoint(offset + point));
}

} // namespace engine
