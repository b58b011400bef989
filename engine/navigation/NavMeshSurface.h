#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

namespace engine
{

/// Says that its scene can be walked on, and by whom. The ground and what stands in the way are the solid colliders on
/// these layers that are no triggers and belong to no `Body`.
class NavMeshSurface : public Component
{
    REFLECT(NavMeshSurface, Component, layers, agentRadius, agentHeight, agentClimb, agentSlope, cellSize)

public:
    LayerMask layers = allLayers;
    float agentRadius = 0.3f; ///< the way keeps this far from walls
    float agentHeight = 1.8f;
    float agentClimb = 0.4f; ///< the highest step
    float agentSlope = 45;   ///< the steepest ground, in degrees
    float cellSize = 0.1f;   ///< smaller is more exact, but takes longer to prepare

protected:
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;
};

} // namespace engine
