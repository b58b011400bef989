#pragma once
#include "engine/shapes/Collider.h"
#include <vector>

namespace engine
{

/// A solid part of the world. `Bodies` finds it. It turns and scales with its object, but doesn't shear.
class Collider3D : public Collider
{
    REFLECT(Collider3D, Collider, center)

public:
    Vector3 center; ///< in the object's own units

    bool ContainsPoint(const Vector3& point) const override { return ClosestPoint(point) == point; }

    /// Adds three corners for each triangle of its surface, or of a box around it: `Cross(b - a, c - a)` looks outward.
    virtual void CollectTriangles(std::vector<Vector3>& corners) const;

protected:
    void OnCreated() override;
    void OnEnabled() override;

    Vector3 GetWorldCenter() const;
    static void AddBoxTriangles(std::vector<Vector3>& corners, const Vector3& middle, const Vector3& right,
                                const Vector3& up, const Vector3& forward);
};

} // namespace engine
