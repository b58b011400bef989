#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Bounds.h"
#include "engine/scene/Component.h"
#include <limits>
#include <string>

namespace engine
{

class Body;

/// The part of the world that an object takes up: it can be hit, stood on and, as a trigger, entered. It is either flat
/// (`Collider2D`) or solid (`Collider3D`), and the two kinds never meet.
/// Its geometry answers also while it is disabled; queries find only what is enabled on an active object.
class Collider : public Component
{
    REFLECT(Collider, Component, isTrigger, material, isForOneBody, onlyBody)

public:
    /// Queries find all colliders of a scene as soon as its first component is created.
    static constexpr int callbackOrder = std::numeric_limits<int>::min();

    bool isTrigger = false;
    std::string material;      ///< the name of what it is made of, for footsteps; may be empty
    bool isForOneBody = false; ///< `onlyBody` meets it; queries, ways and everybody else pass it by
    Ref<Body> onlyBody;

    bool ExistsFor(const Body* visitor) const { return !isForOneBody || (visitor && visitor == onlyBody); }

    // All in the world. A flat one has every depth: a point keeps its z.

    virtual Bounds GetBounds() const = 0;
    virtual bool ContainsPoint(const Vector3& point) const = 0;
    /// The point itself when it lies inside.
    virtual Vector3 ClosestPoint(const Vector3& point) const = 0;
};

} // namespace engine
