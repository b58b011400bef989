/*
 * Picks a random point inside the collider on the marker's object. The first collider found
 * decides, in the order 3D box, sphere, flat box, circle, and the point is drawn in local space
 * and then taken to the world. Without any of them it logs a warning and falls back to Marker's
 * own position.
 */
#include "navigation/RandomMarker.h"
#include "engine/bodies/BoxCollider3D.h"
#include "engine/bodies/SphereCollider.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/BoxCollider.h"
#include "engine/shapes/CircleCollider.h"
#include "kernel/VelDebug.h"
#include <numbers>

REGISTER_TYPE(Vel::RandomMarker)

namespace Vel
{

engine::Vector3 RandomMarker::Position() const
{
    const engine::Transform& transform = GetTransform();
    const auto spread = [](float half) { return engine::random.Range(-half, half); };
    const auto makeDirection = [](float angle) { return engine::Vector2(std::cos(angle), std::sin(angle)); };
    // Drawn before the shape is known, so boxes use up a random number here too.
    const float angle = engine::random.Range(0.0f, 2 * std::numbers::pi_v<float>);

    if (const auto* box = GetComponent<engine::BoxCollider3D>())
    {
        const engine::Vector3 half = box->size / 2;
        return transform.ToWorld(box->center + engine::Vector3(spread(half.x), spread(half.y), spread(half.z)));
    }
    if (const auto* sphere = GetComponent<engine::SphereCollider>())
    {
        // Each height of a sphere's surface is as likely as another.
        const float height = spread(1);
        // Narrows the ring to the sphere's width at that height: at 0.6 it is 0.8.
        const engine::Vector2 around = makeDirection(angle) * std::sqrt(1 - height * height);
        // Volume grows with the cube of the distance, so the cube root keeps points from crowding
        // at the center: a draw of 0.125 gives half the radius.
        const float distance = sphere->radius * std::cbrt(engine::random.Value());
        return transform.ToWorld(sphere->center + engine::Vector3(around.x, height, around.y) * distance);
    }

    const auto place = [&](engine::Vector2 point)
    {
        const engine::Vector3 position = transform.ToWorld(point);
        // Flat colliders say nothing about depth, so z stays that of the object.
        return engine::Vector3(position.x, position.y, transform.GetPosition().z);
    };
    if (const auto* box = GetComponent<engine::BoxCollider>())
    {
        const engine::Vector2 half = box->GetSize() / 2;
        return place(box->GetOffset() + engine::Vector2(spread(half.x), spread(half.y)));
    }
    // Area grows with the square of the distance, hence the square root: a draw of 0.25 gives half
    // the radius.
    if (const auto* circle = GetComponent<engine::CircleCollider>())
        return place(circle->GetOffset() +
                     makeDirection(angle) * (circle->GetRadius() * std::sqrt(engine::random.Value())));

    VelDebug::LogWarning("RandomMaker " + GetName() +
                             " cannot get a random position - a BoxCollider, BoxCollider2D, SphereCollider or "
                             "CircleCollider2D is required.",
                         this);
    return Marker::Position();
}

} // namespace Vel
