/*
 * Makes a round region in the world from a radius and the object's transform.
 */
#include "engine/shapes/CircleCollider.h"
#include "engine/math/Matrix4.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::CircleCollider)

namespace engine
{

void CircleCollider::SetRadius(float newRadius)
{
    radius = newRadius;
    MarkChanged();
}

Region CircleCollider::MakeRegion(const Matrix4& localToWorld) const
{
    const float width = Vector2(localToWorld.MultiplyVector({1, 0})).Length();
    const float height = Vector2(localToWorld.MultiplyVector({0, 1})).Length();
    // A radius of 0.5 under a scale of 2 by 3 becomes 0.5 * 3 = 1.5; a negative radius counts by
    // its size.
    return Region(ToWorld(localToWorld, {}), std::abs(radius) * std::max(width, height));
}

} // namespace engine
