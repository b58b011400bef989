#pragma once
#include "engine/bodies/Collider3D.h"
#include "engine/reflect/EnumNames.h"

namespace engine
{

enum class CapsuleAxis
{
    X,
    Y,
    Z
};
ENUM_NAMES(CapsuleAxis, X, Y, Z)

/// A cylinder with round ends.
class CapsuleCollider : public Collider3D
{
    REFLECT(CapsuleCollider, Collider3D, radius, height, axis)

public:
    // In the object's own units
    float radius = 0.5f;
    float height = 2; ///< with the round ends
    CapsuleAxis axis = CapsuleAxis::Y;

    float GetWorldRadius() const;
    /// From the centre to where the round ends begin.
    Vector3 GetWorldHalfLine() const;

    Bounds GetBounds() const override;
    Vector3 ClosestPoint(const Vector3& point) const override;
};

} // namespace engine
