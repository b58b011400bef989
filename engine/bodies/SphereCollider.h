#pragma once
#include "engine/bodies/Collider3D.h"

namespace engine
{

/// It stays a sphere under an uneven scale and takes the largest side.
class SphereCollider : public Collider3D
{
    REFLECT(SphereCollider, Collider3D, radius)

public:
    float radius = 0.5f; ///< in the object's own units

    float GetWorldRadius() const;

    Bounds GetBounds() const override;
    Vector3 ClosestPoint(const Vector3& point) const override;
};

} // namespace engine
