/*
 * Treats a capsule as a line swollen by a radius. `GetWorldHalfLine` gives half of that line as a
 * turned vector, and the bounds and the closest point are both worked out from it and
 * `GetWorldRadius`.
 */
#include "engine/bodies/CapsuleCollider.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"

REGISTER_TYPE(engine::CapsuleCollider)

namespace engine
{

float CapsuleCollider::GetWorldRadius() const
{
    const Vector3 scale = GetTransform().GetWorldScale();
    const float x = std::abs(scale.x), y = std::abs(scale.y), z = std::abs(scale.z);
    // The round ends stay round under an uneven scale: the larger of the two scales across the
    // axis counts, and the one along it does not.
    const float widest = axis == CapsuleAxis::X   ? std::max(y, z)
                         : axis == CapsuleAxis::Y ? std::max(x, z)
                                                  : std::max(x, y);
    return std::abs(radius) * widest;
}

Vector3 CapsuleCollider::GetWorldHalfLine() const
{
    const Vector3 scale = GetTransform().GetWorldScale();
    // `height` includes the round ends, so the radius comes off: radius 0.5 and height 2 leave
    // 0.5, or 2.5 if scaled by 3 along the axis. At 0 the capsule is a sphere.
    const auto halfLine = [&](float along) { return std::max(0.0f, std::abs(height * along) / 2 - GetWorldRadius()); };
    switch (axis)
    {
    case CapsuleAxis::X: return GetTransform().GetRight() * halfLine(scale.x);
    case CapsuleAxis::Y: return GetTransform().GetUp() * halfLine(scale.y);
    case CapsuleAxis::Z: return GetTransform().GetForward() * halfLine(scale.z);
    }
    return {};
}

Bounds CapsuleCollider::GetBounds() const
{
    const Vector3 half = GetWorldHalfLine();
    const Vector3 reach = Vector3::One * GetWorldRadius();
    return {GetWorldCenter(), Vector3(std::abs(half.x), std::abs(half.y), std::abs(half.z)) + reach};
}

Vector3 CapsuleCollider::ClosestPoint(const Vector3& point) const
{
    const Vector3 half = GetWorldHalfLine();
    const Vector3 fromCenter = point - GetWorldCenter();
    const float lengthSquared = half.LengthSquared();
    // Runs from -1 at one end of the line to 1 at the other. A line without length would divide by
    // zero, so its centre is used.
    const float along = lengthSquared > 0 ? std::clamp(Dot(fromCenter, half) / lengthSquared, -1.0f, 1.0f) : 0;
    const Vector3 onLine = GetWorldCenter() + half * along;
    const Vector3 away = point - onLine;
    const float worldRadius = GetWorldRadius();
    // Also catches a point right on the line, which has no direction to normalize below.
    if (away.LengthSquared() <= worldRadius * worldRadius) return point;
    return onLine + away.Normalized() * worldRadius;
}

} // namespace engine
