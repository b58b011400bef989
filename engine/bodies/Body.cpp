/*
 * Gathers what is asked of a body between physics steps, and works out its next speeds. Forces,
 * torque and targets stay until a step uses and clears them. That step is `MoveFreely` here, or
 * one in `BodyActor`, which shares the two functions for the next speeds. Sweeps go on to
 * `bodies`, where a body enters itself when created.
 */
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
    bodies.Add(*this);
}

void Body::AddForceAt(const Vector3& added, const Vector3& point)
{
    force += added;
    // A push of (0, 1, 0) at one unit along x from the centre gives a torque of (0, 0, 1).
    torque += Cross(point - center, added);
}

Vector3 Body::GetNextVelocity(float seconds, const Vector3& gravity) const
{
    const Vector3 next = velocity + (force / std::max(mass, 1e-4f) + gravity * gravityScale) * seconds;
    // With a drag of 0.5, a speed of 10 becomes 9.9 after 0.02 seconds. The bound at 0 keeps a
    // strong drag from turning the movement round.
    return frozenPosition.RemoveFrom(next) * std::max(0.0f, 1 - drag * seconds);
}

Vector3 Body::GetNextAngularVelocity(float seconds, const Vector3& acceleration) const
{
    const Vector3 next = frozenRotation.RemoveFrom(angularVelocity + acceleration * seconds);
    const Vector3 slowed = next * std::max(0.0f, 1 - angularDrag * seconds);
    const float spin = slowed.Length();
    return spin > maxAngularVelocity ? slowed * (maxAngularVelocity / spin) : slowed;
}

void Body::MoveFreely(float seconds, const Vector3& gravity)
{
    Transform& transform = GetTransform();
    const Vector3 position = transform.GetPosition();
    if (!isKinematic)
    {
        velocity = GetNextVelocity(seconds, gravity);
        // There is no shape here to take an inertia from, so the mass stands in for it.
        angularVelocity = GetNextAngularVelocity(seconds, torque / std::max(mass, 1e-4f));
        if (IsFlat()) angularVelocity = {0, 0, angularVelocity.z};
        // A target that was set wins over the speed, which is kept.
        if (!target && velocity != Vector3()) target = position + velocity * seconds;
        if (!targetRotation && angularVelocity != Vector3())
        {
            const Quaternion turn =
                Quaternion::AngleAxis(angularVelocity.Length() * seconds * radiansToDegrees, angularVelocity);
            targetRotation = turn * transform.GetRotation();
        }
    }
    if (target) transform.SetPosition({target->x, target->y, IsFlat() ? position.z : target->z});
    if (targetRotation && !IsFlat()) transform.SetRotation(*targetRotation);
    else if (targetRotation)
    {
        const Vector3 angles = transform.GetEuler();
        transform.SetEuler({angles.x, angles.y, targetRotation->ToEuler().z});
    }
    force = torque = {};
    target = {};
    targetRotation = {};
    center = transform.GetPosition();
}

std::vector<BodyHit> Body::Sweep(const Vector3& direction, float distance, bool includeTriggers) const
{
    return bodies.Sweep(*this, direction, distance, includeTriggers);
}

} // namespace engine
