#pragma once
#include "engine/shapes/Collider.h"
#include "engine/shapes/Region.h"

namespace engine
{

struct Matrix4;

/// A part of the plane that belongs to an object. `Shapes` finds it.
class Collider2D : public Collider
{
    REFLECT(Collider2D, Collider, offset)

public:
    Vector2 GetOffset() const { return offset; }
    void SetOffset(Vector2 newOffset);

    // All in the world.
    Bounds GetBounds() const override;
    bool ContainsPoint(const Vector3& point) const override { return GetRegion().Contains(Vector2(point)); }
    Vector3 ClosestPoint(const Vector3& point) const override;
    Vector2 ClosestPoint(Vector2 point) const { return GetRegion().ClosestPoint(point); }
    /// Negative when they overlap.
    float DistanceTo(const Collider2D& other) const { return GetRegion().DistanceTo(other.GetRegion()); }
    const Region& GetRegion() const;
    /// Another number after every change of the shape itself.
    std::uint64_t GetShapeVersion() const { return shapeVersion; }

protected:
    void OnCreated() override;

    /// The region with the object's transform.
    virtual Region MakeRegion(const Matrix4& localToWorld) const = 0;
    /// After every change of the shape.
    void MarkChanged();
    /// For points relative to the offset.
    Vector2 ToWorld(const Matrix4& localToWorld, Vector2 point) const;

private:
    static constexpr std::uint64_t never = ~std::uint64_t(0);

    Vector2 offset;
    std::uint64_t shapeVersion = 0;
    mutable Region region;
    mutable std::uint64_t regionStamp = never; ///< the transform's when the region was made
};

} // namespace engine
