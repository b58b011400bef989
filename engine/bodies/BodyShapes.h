#pragma once
#include "engine/math/Quaternion.h"
#include <BulletCollision/CollisionShapes/btCollisionShape.h>
#include <BulletCollision/CollisionShapes/btTriangleMesh.h>
#include <LinearMath/btTransform.h>
#include <memory>

/// Our geometry as the physics library takes it. Only the sources of this folder may include this.
namespace engine
{

class Collider;
class Mesh;
class Transform;
class Type;

inline btVector3 ToBullet(const Vector3& vector)
{
    return {vector.x, vector.y, vector.z};
}
inline btQuaternion ToBullet(const Quaternion& rotation)
{
    return {rotation.x, rotation.y, rotation.z, rotation.w};
}
inline Vector3 FromBullet(const btVector3& vector)
{
    return {vector.x(), vector.y(), vector.z()};
}
inline Quaternion FromBullet(const btQuaternion& rotation)
{
    return {rotation.x(), rotation.y(), rotation.z(), rotation.w()};
}

/// Where an object is for the physics. All flat ones are at the same depth.
btTransform PlaceOf(const Transform& transform, bool isFlat);
/// Where the shape of a collider is.
btTransform PlaceOf(const Collider& collider);

/// All that a collider's shape is made from, but for its place.
struct BodyForm
{
    const Type* type = nullptr;
    Vector3 size;
    const Mesh* mesh = nullptr;
    std::uint64_t version = 0; ///< of a flat shape

    explicit BodyForm(const Collider& collider);
    bool operator==(const BodyForm&) const = default;
};

struct BodyShape
{
    std::unique_ptr<btTriangleMesh> triangles; ///< of a mesh, which only refers to them
    std::unique_ptr<btCollisionShape> shape;
};

/// What moves, and what others can be inside of, must be convex.
BodyShape MakeBodyShape(const Collider& collider, bool isConvex);

} // namespace engine
