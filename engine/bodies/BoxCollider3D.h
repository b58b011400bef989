/*
 * Declares a box collider whose `size` is in the object's own units, while `GetWorldSize` gives it
 * scaled and never negative.
 */
#pragma once
#include "engine/bodies/Collider3D.h"

namespace engine
{

class BoxCollider3D : public Collider3D
{
    REFLECT(BoxCollider3D, Collider3D, size)

public:
    Vector3 size = Vector3::One;

    Vector3 GetWorldSize() const;

    Bounds GetBounds() const override;
    Vector3 ClosestPoint(const Vector3& point) const override;
    void CollectTriangles(std::vector<Vector3>& corners) const override;
};

} // namespace engine
