#pragma once
#include "engine/scene/Component.h"
#include "navigation/Pathfinding.h"
#include <optional>

namespace Vel::AStar2D
{

/// Finds ways over one collider, without a walkable area.
class AStar : public engine::Component
{
    REFLECT(AStar, engine::Component, cellWidth, navMesh)

public:
    float cellWidth = 0.2f; ///< and height
    engine::Ref<engine::Collider2D> navMesh;

    std::vector<engine::Vector3> FindPath(const engine::Vector3& startPosition, const engine::Vector3& targetPosition);
    Grid2D* Grid() { return grid ? &*grid : nullptr; }

protected:
    void OnStarted() override;

private:
    Pathfinding pathfinding;
    std::optional<Grid2D> grid;
};

} // namespace Vel::AStar2D
