/*
 * Works out a sphere's world radius, bounds and closest point. Rotation matters just for where
 * `center` ends up.
 */
#include "engine/bodies/SphereCollider.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"

REGISTER_TYPE(engine::SphereCollider)

namespace engine
{

float SphereCollider::GetWorldRadius() const
{
    const Vector3 scale = GetTransform().GetWorldScale();
    // Absolute values, so that a mirrored scale still gives a radius of 0 or more.
    return std::abs(radius) * std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
}

Bounds SphereCollider::GetBounds() const
{
    return {GetWorldCenter(), Vector3::One * GetWorldRadius()};
}

Vector3 SphereCollider::ClosestPoint(const Vector3& point) const
{
    const Vector3 away = point - GetWorldCenter();
    const float worldRadius = GetWorldRadius();
    // Gives the same point back for `ContainsPoint`, and keeps the centre itself, which has no
    // direction, from being normalized.
    if (away.LengthSquared() <= worldRadius * worldRadius) return point;
    return GetWorldCenter() + away.Normalized() * worldRadius;
}

} // namespace engine
