#pragma once
#include "engine/math/Bounds.h"
#include "engine/scene/Component.h"
#include "engine/shapes/Region.h"
#include <limits>
#include <string>

namespace engine
{

struct Matrix4;

/// A part of the plane that belongs to an object: it can be hit, stood on and, as a trigger, entered.
/// Its geometry answers also while it is disabled; `Shapes` finds only what is enabled on an active object.
class Collider : public Component
{
    REFLECT(Collider, Component, offset, isTrigger, material)

public:
    /// Queries find all colliders of a scene as soon as its first component is created.
    static constexpr int callbackOrder = std::numeric_limits<int>::min();

    bool isTrigger = false;
    std::string material; ///< the name of what it is made of, for footsteps; may be empty

    Vector2 GetOffset() const { return offset; }
    void SetOffset(Vector2 newOffset);

    // All in the world.
    Bounds GetBounds() const;
    bool ContainsPoint(Vector2 point) const { return GetRegion().Contains(point); }
    /// The point itself when it lies inside.
    Vector2 ClosestPoint(Vector2 point) const { return GetRegion().ClosestPoint(point); }
    /// Negative when they overlap.
    float DistanceTo(const Collider& other) const { return GetRegion().DistanceTo(other.GetRegion()); }
    const Region& GetRegion() const;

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
    mutable Region region;
    mutable std::uint64_t regionStamp = never; ///< the transform's when the region was made
};

} // namespace engine
