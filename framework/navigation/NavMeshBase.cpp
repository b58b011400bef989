/*
 * Registers a navigation shape with the state handler while it is enabled, and controls whether it
 * is seen and whether it blocks others. Each of these steps is skipped when the component or
 * handler it needs is absent.
 */
#include "navigation/NavMeshBase.h"
#include "engine/bodies/Bodies.h"
#include "engine/bodies/MeshCollider.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"

REGISTER_TYPE(Vel::NavMeshBase)

namespace Vel
{

void NavMeshBase::OnCreated()
{
    if (disableRenderer) Hide();
}

void NavMeshBase::Hide()
{
    if (auto* renderer = GetComponent<engine::MeshRenderer>()) renderer->SetEnabled(false);
}

void NavMeshBase::Show()
{
    auto* renderer = GetComponent<engine::MeshRenderer>();
    if (!renderer) return;

    renderer->SetEnabled(true);
    const auto* collider = GetComponent<engine::MeshCollider>();
    // The renderer takes over the collider's mesh, so that what is shown is the shape that counts.
    if (collider && collider->mesh) renderer->mesh = collider->mesh;
}

void NavMeshBase::IgnoreNavMeshCollisions(const std::vector<engine::Collider3D*>& colliders) const
{
    const auto* own = GetComponent<engine::Collider3D>();
    // A missing, inactive or trigger collider blocks nobody, so there is no pair to exempt.
    if (!ignoreCollisions || !own || !own->IsActiveAndEnabled() || own->isTrigger) return;

    for (const engine::Collider3D* collider : colliders)
    {
        const bool isSolid = collider->IsActiveAndEnabled() && !collider->isTrigger;
        if (isSolid && collider != own) engine::bodies.IgnoreCollision(*own, *collider);
    }
}

void NavMeshBase::OnEnabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
}

void NavMeshBase::OnStarted()
{
    // Repeated so that a state handler that was null in OnEnabled still learns of this shape.
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
}

void NavMeshBase::OnDisabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Unregister(this);
}

} // namespace Vel
