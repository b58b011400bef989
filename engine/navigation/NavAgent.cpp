/*
 * Passes an agent's destination to the shared `navMesh` and carries the movement back to its
 * transform. Each enabled agent calls `MoveAgents` in its frame, but the first call moves them
 * all, and `navMesh` then hands every walker its new place through `Follow`. That also turns the
 * agent and drops a destination once it is reached.
 */
#include "engine/navigation/NavAgent.h"
#include "engine/core/Clock.h"
#include "engine/navigation/NavMesh.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"

REGISTER_TYPE(engine::NavAgent)

namespace engine
{

void NavAgent::OnEnabled()
{
    navMesh.Add(*this);
}

void NavAgent::OnDisabled()
{
    navMesh.Remove(*this);
    velocity = {};
}

void NavAgent::OnFrame()
{
    navMesh.MoveAgents();
}

void NavAgent::SetDestination(const Vector3& point)
{
    const bool isAlreadyThere = Distance(point, GetTransform().GetPosition()) <= stoppingDistance;
    if (isAlreadyThere) return ResetPath();
    // Points that differ only by rounding count as equal, so setting the same goal in each frame
    // doesn't start a new search.
    if (destination && *destination == point) return;

    destination = point;
    navMesh.Send(*this);
}

void NavAgent::ResetPath()
{
    if (!destination) return;

    destination = {};
    navMesh.Send(*this);
}

void NavAgent::Move(const Vector3& offset)
{
    const Vector3 start = GetTransform().GetPosition();
    Warp(navMesh.Slide(start, start + offset));
}

bool NavAgent::Warp(const Vector3& position)
{
    const std::optional<Vector3> ground = navMesh.FindNearest(position, height);
    if (!ground) return false;

    GetTransform().SetPosition(*ground);
    if (!IsActiveAndEnabled()) return true;

    // The crowd keeps a position of its own, so the agent enters anew at the one just set. Its
    // velocity and destination go with it.
    navMesh.Remove(*this);
    navMesh.Add(*this);
    return true;
}

bool NavAgent::IsOnMesh() const
{
    return number >= 0;
}

void NavAgent::Follow(const Vector3& position, const Vector3& newVelocity)
{
    Transform& transform = GetTransform();
    velocity = newVelocity;
    if (Distance(position, transform.GetPosition()) > 0) transform.SetPosition(position);

    const Vector3 direction = {velocity.x, 0, velocity.z};
    if (turnSpeed > 0 && direction.Length() > 0.05f)
    {
        // At 120 degrees per second, a frame of 0.02 seconds turns it by at most 2.4 degrees.
        const float wanted = Quaternion::LookRotation(direction).ToEuler().y;
        const float most = turnSpeed * clock.GetFrameTime();
        transform.SetEuler({0, MoveTowardsAngle(transform.GetEuler().y, wanted, most), 0});
    }
    if (!destination) return;

    // The ground is known only roughly, so its height doesn't count.
    const Vector3 missing = *destination - position;
    if (Vector2(missing.x, missing.z).Length() <= std::max(stoppingDistance, 0.1f)) ResetPath();
}

} // namespace engine
