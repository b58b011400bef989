/*
 * Turns colliders into what Bullet needs: a shape, the transform to put it at, and a small value
 * to compare forms by. `MakeBodyShape` sends flat and mesh colliders to their own builders and
 * sizes the rest from a `BodyForm`. World scale goes into the shape itself, since the transforms
 * from `PlaceOf` hold just a rotation and a position. A shape is built around the origin that
 * `PlaceOf` gives for the same collider, so the two have to change together.
 */
#include "engine/bodies/BodyShapes.h"
#include "engine/bodies/BoxCollider3D.h"
#include "engine/bodies/CapsuleCollider.h"
#include "engine/bodies/CharacterController.h"
#include "engine/bodies/MeshCollider.h"
#include "engine/bodies/SphereCollider.h"
#include "engine/graphics/Mesh.h"
#include "engine/scene/Transform.h"
#include "engine/shapes/PolygonCollider.h"
#include <btBulletCollisionCommon.h>

namespace engine
{

namespace
{

/// How far a shape reaches beyond its surface.
constexpr float skin = 0.005f;

/// What has no extent touches nothing.
std::unique_ptr<btCollisionShape> MakeHull(const std::vector<Vector3>& points)
{
    if (points.empty()) return std::make_unique<btEmptyShape>();

    auto hull = std::make_unique<btConvexHullShape>();
    for (const Vector3& point : points)
        hull->addPoint(ToBullet(point), false);
    // The `false` above puts off the bounds, so they are worked out once here; without this the
    // hull would keep bounds that miss its points.
    hull->recalcLocalAabb();
    hull->setMargin(skin);
    return hull;
}

// The shape keeps a bare pointer to the triangles, so both travel together. `BodyShape` declares
// the triangles first, which destroys them after the shape.
BodyShape MakeTriangles(std::unique_ptr<btTriangleMesh> triangles)
{
    if (triangles->getNumTriangles() == 0) return {nullptr, std::make_unique<btEmptyShape>()};

    auto shape = std::make_unique<btBvhTriangleMeshShape>(triangles.get(), true);
    shape->setMargin(skin);
    return {std::move(triangles), std::move(shape)};
}

BodyShape MakeMesh(const MeshCollider& collider, bool isConvex)
{
    // The collider's `center` is left out of the points because `PlaceOf` already puts the origin
    // there.
    const Vector3 scale = collider.GetTransform().GetWorldScale();
    if (!collider.mesh) return {nullptr, std::make_unique<btEmptyShape>()};
    if (isConvex)
    {
        std::vector<Vector3> points = collider.mesh->vertices;
        for (Vector3& point : points)
            point = point * scale;
        return {nullptr, MakeHull(points)};
    }

    auto triangles = std::make_unique<btTriangleMesh>();
    collider.mesh->ForEachTriangle(
        [&](const Vector3& a, const Vector3& b, const Vector3& c)
        { triangles->addTriangle(ToBullet(a * scale), ToBullet(b * scale), ToBullet(c * scale)); });
    return MakeTriangles(std::move(triangles));
}

/// A prism through the plane, or walls along the edges where it may have hollows.
BodyShape MakeFlat(const Collider2D& collider, bool isConvex)
{
    const Region& region = collider.GetRegion();
    if (region.GetRadius() > 0) return {nullptr, std::make_unique<btSphereShape>(region.GetRadius())};

    constexpr float depth = 1;
    // Corners come in world space, so the collider's own place is undone: with the object at (3,
    // 0) and not turned, the corner (4, 1) becomes (1, 1).
    const btTransform toLocal = PlaceOf(collider).inverse();
    const auto place = [&](Vector2 point, float z) { return toLocal * btVector3(point.x, point.y, z); };
    if (isConvex || !Cast<PolygonCollider>(&collider))
    {
        std::vector<Vector3> points;
        for (const auto& [from, to] : region.GetOutline())
            for (const float z : {-depth, depth})
                points.push_back(FromBullet(place(from, z)));
        return {nullptr, MakeHull(points)};
    }

    auto walls = std::make_unique<btTriangleMesh>();
    for (const auto& [from, to] : region.GetOutline())
    {
        // Two triangles make one wall. Walls reach from -2 to 2 where prisms reach from -1 to 1,
        // so a prism meets a wall's face and not its end.
        walls->addTriangle(place(from, -2 * depth), place(to, -2 * depth), place(to, 2 * depth));
        walls->addTriangle(place(from, -2 * depth), place(to, 2 * depth), place(from, 2 * depth));
    }
    return MakeTriangles(std::move(walls));
}

} // namespace

btTransform PlaceOf(const Transform& transform, bool isFlat)
{
    const Vector3 position = transform.GetPosition();
    if (!isFlat) return btTransform(ToBullet(transform.GetRotation()), ToBullet(position));

    // Tilt about x and y is dropped, or a flat shape would leave its plane.
    const Quaternion rotation = Quaternion::AngleAxis(transform.GetEuler().z, Vector3::Forward);
    return btTransform(ToBullet(rotation), {position.x, position.y, 0});
}

btTransform PlaceOf(const Collider& collider)
{
    const Transform& transform = collider.GetTransform();
    if (const auto* flat = Cast<Collider2D>(&collider))
    {
        btTransform place = PlaceOf(transform, true);
        const Region& region = flat->GetRegion();
        const Vector2 middle = (region.Min() + region.Max()) / 2;
        // A Bullet sphere is centred on its origin, so a round region moves the origin to its
        // middle: for (1, 2) to (3, 4) that is (2, 3).
        if (region.GetRadius() > 0) place.setOrigin({middle.x, middle.y, 0});
        return place;
    }

    const Vector3 center = transform.ToWorld(static_cast<const Collider3D&>(collider).center);
    const bool isUpright = Cast<CharacterController>(&collider);
    return btTransform(ToBullet(isUpright ? Quaternion::Identity : transform.GetRotation()), ToBullet(center));
}

// What `size` holds depends on the type, and `MakeBodyShape` reads it the same way. An unscaled
// capsule of radius 0.5 and height 2 along Y gives (0.5, 0.5, 1): radius, half line and axis
// number, so another axis also makes another form.
BodyForm::BodyForm(const Collider& collider) : type(&collider.GetType())
{
    if (const auto* box = Cast<BoxCollider3D>(&collider)) size = box->GetWorldSize();
    else if (const auto* sphere = Cast<SphereCollider>(&collider)) size.x = sphere->GetWorldRadius();
    else if (const auto* capsule = Cast<CapsuleCollider>(&collider))
        size = {capsule->GetWorldRadius(), capsule->GetWorldHalfLine().Length(), static_cast<float>(capsule->axis)};
    else if (const auto* controller = Cast<CharacterController>(&collider))
        size = {controller->GetWorldRadius(), controller->GetWorldHeight()};
    else size = collider.GetTransform().GetWorldScale();

    // Meshes compare by address and flat shapes by version, as `size` holds no more than the scale
    // for them.
    if (const auto* meshCollider = Cast<MeshCollider>(&collider)) mesh = meshCollider->mesh;
    if (const auto* flat = Cast<Collider2D>(&collider)) version = flat->GetShapeVersion();
}

BodyShape MakeBodyShape(const Collider& collider, bool isConvex)
{
    if (const auto* flat = Cast<Collider2D>(&collider)) return MakeFlat(*flat, isConvex);
    if (const auto* mesh = Cast<MeshCollider>(&collider)) return MakeMesh(*mesh, isConvex);

    const Vector3 size = BodyForm(collider).size;
    // A capsule's z is its axis number and no extent, so z counts for boxes alone.
    const bool hasExtent = size.x > 0 || size.y > 0 || (size.z > 0 && Cast<BoxCollider3D>(&collider));
    if (!hasExtent) return {nullptr, std::make_unique<btEmptyShape>()};

    // Bullet takes half the size of a box, but for a capsule the whole distance between the
    // centres of its round ends: a controller of radius 0.5 and height 2 gives 1.
    if (Cast<BoxCollider3D>(&collider)) return {nullptr, std::make_unique<btBoxShape>(ToBullet(size / 2))};
    if (Cast<SphereCollider>(&collider)) return {nullptr, std::make_unique<btSphereShape>(size.x)};
    if (Cast<CharacterController>(&collider))
        return {nullptr, std::make_unique<btCapsuleShape>(size.x, std::max(0.0f, size.y - 2 * size.x))};

    const auto* capsule = Cast<CapsuleCollider>(&collider);
    if (!capsule) return {nullptr, std::make_unique<btEmptyShape>()};
    switch (capsule->axis)
    {
    case CapsuleAxis::X: return {nullptr, std::make_unique<btCapsuleShapeX>(size.x, size.y * 2)};
    case CapsuleAxis::Z: return {nullptr, std::make_unique<btCapsuleShapeZ>(size.x, size.y * 2)};
    case CapsuleAxis::Y: break;
    }
    return {nullptr, std::make_unique<btCapsuleShape>(size.x, size.y * 2)};
}

} // namespace engine
