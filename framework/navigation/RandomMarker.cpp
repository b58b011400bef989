#include "navigation/RandomMarker.h"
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
    const auto place = [&](engine::Vector2 point)
    {
        const engine::Vector3 position = transform.ToWorld(point);
        return engine::Vector3(position.x, position.y, transform.GetPosition().z);
    };
    if (const auto* box = GetComponent<engine::BoxCollider>())
    {
        const engine::Vector2 half = box->GetSize() / 2;
        return place(box->GetOffset() +
                     engine::Vector2(engine::random.Range(-half.x, half.x), engine::random.Range(-half.y, half.y)));
    }
    if (const auto* circle = GetComponent<engine::CircleCollider>())
    {
        const float angle = engine::random.Range(0.0f, 2 * std::numbers::pi_v<float>);
        const float distance = circle->GetRadius() * std::sqrt(engine::random.Value());
        return place(circle->GetOffset() + engine::Vector2(std::cos(angle), std::sin(angle)) * distance);
    }
    VelDebug::LogWarning("RandomMaker " + GetName() +
                             " cannot get a random position - a BoxCollider, BoxCollider2D, SphereCollider or "
                             "CircleCollider2D is required.",
                         this);
    return Marker::Position();
}

} // namespace Vel
