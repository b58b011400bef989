#pragma once
#include "engine/shapes/Collider2D.h"

namespace engine
{

/// A circle about the offset. It stays one under an uneven scale and takes the larger side.
class CircleCollider : public Collider2D
{
    REFLECT(CircleCollider, Collider2D, radius)

public:
    /// In the object's own units.
    float GetRadius() const { return radius; }
    void SetRadius(float newRadius);

protected:
    Region MakeRegion(const Matrix4& localToWorld) const override;

private:
    float radius = 0.5f;
};

} // namespace engine
