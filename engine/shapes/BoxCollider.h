#pragma once
#include "engine/shapes/Collider2D.h"

namespace engine
{

/// A rectangle about the offset; it turns and shears with its object.
class BoxCollider : public Collider2D
{
    REFLECT(BoxCollider, Collider2D, size)

public:
    Vector2 GetSize() const { return size; }
    void SetSize(Vector2 newSize);

protected:
    Region MakeRegion(const Matrix4& localToWorld) const override;

private:
    Vector2 size{1, 1};
};

} // namespace engine
