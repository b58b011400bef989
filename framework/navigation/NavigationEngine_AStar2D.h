#pragma once
#include "navigation/NavigationEngine.h"
#include "navigation/Pathfinding.h"
#include <list>

namespace Vel
{

/// Finds ways over a grid of cells. The larger the area's accuracy, the larger they are.
class NavigationEngine_AStar2D : public NavigationEngine
{
    REFLECT(NavigationEngine_AStar2D, NavigationEngine)

public:
    void OnReset(NavigationMesh* navMesh) override;
    /// Empty when there is no need to move.
    std::vector<engine::Vector3> GetPointsArray(const engine::Vector3& startPosition,
                                                const engine::Vector3& targetPosition, const Char* character) override;
    using NavigationEngine::GetPointsArray;
    engine::Vector2 GetClosestPoint(engine::Vector2 point) const override;
    void TurnOn(NavigationMesh* navMesh) override;
    void ResetHoles(NavigationMesh* navMesh) override;
    bool RequiresNavMeshSceneObject() const override { return true; }

    /// None when it belongs to no area that was turned on.
    AStar2D::Grid2D* GetGrid(const engine::Collider2D* collider);

private:
    std::list<AStar2D::Grid2D> grids;
    AStar2D::Pathfinding pathfinding;

    /// None when the area has no collider.
    static const engine::Collider2D* FindNearest(NavigationMesh& area, engine::Vector2 point);
    /// False when there are none.
    static bool AddCharHoles(AStar2D::Grid2D& grid, const Char* charToExclude, const NavigationMesh& area);
};

} // namespace Vel
