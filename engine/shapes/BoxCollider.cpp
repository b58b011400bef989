/*
 * Makes a four-cornered region in the world from a size and the object's transform.
 */
#include "engine/shapes/BoxCollider.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::BoxCollider)

namespace engine
{

void BoxCollider::SetSize(Vector2 newSize)
{
    size = newSize;
    MarkChanged();
}

Region BoxCollider::MakeRegion(const Matrix4& localToWorld) const
{
    const Vector2 half = size / 2;
    // A size of (4, 2) gives (-2, -1), (2, -1), (2, 1), (-2, 1): in turn round the box, as
    // `Region` joins neighbours.
    Region::Path corners{-half, {half.x, -half.y}, half, {-half.x, half.y}};
    for (Vector2& corner : corners)
        corner = ToWorld(localToWorld, corner);
    return Region({corners});
}

} // namespace engine
