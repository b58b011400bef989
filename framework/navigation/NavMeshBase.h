#pragma once
#include "engine/scene/Component.h"
#include <vector>

namespace engine
{
class Collider;
}

namespace Vel
{

/// A shape that characters find their way by.
class NavMeshBase : public engine::Component
{
    REFLECT(NavMeshBase, engine::Component)

public:
    void IgnoreNavMeshCollisions(const std::vector<engine::Collider*>& /*colliders*/) {}

protected:
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;
};

} // namespace Vel
