#include "engine/bodies/Body.h"
#include "engine/bodies/Bodies.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"

REGISTER_TYPE(engine::Body)

namespace engine
{

void Body::OnCreated()
{
    center = GetTransform().GetPosition();
    bodies.MarkChanged();
}

void Body::AddForceAt(const Vector3& added, const Vector3& point)
{
    force += added;
    torque += Cross(point - center, added);
}

std::vector<BodyHit> Body::Sweep(const Vector3& direction, float distance, bool includeTriggers) const
{
    return bodies.Sweep(*this, direction, distance, includeTriggers);
}

} // namespace engine
