#pragma once
#include "engine/scene/Component.h"
#include <vector>

namespace engine
{
class Collider3D;
}

namespace Vel
{

/// A shape that characters find their way by.
class NavMeshBase : public engine::Component
{
    REFLECT(NavMeshBase, engine::Component, disableRenderer, ignoreCollisions)

public:
    bool disableRenderer = true;  ///< hides what shows it to the designers
    bool ignoreCollisions = true; ///< things pass through it

    void Hide();
    void Show();
    /// Lets these through it.
    void IgnoreNavMeshCollisions(const std::vector<engine::Collider3D*>& colliders) const;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;
};

} // namespace Vel
