/*
 * Finds paths in two dimensions, on a grid that is built once from navMesh at the start.
 */
#include "navigation/AStar.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::AStar2D::AStar)

namespace Vel::AStar2D
{

void AStar::OnStarted()
{
    if (navMesh) grid.emplace(*navMesh, cellWidth, cellWidth);
}

std::vector<engine::Vector3> AStar::FindPath(const engine::Vector3& startPosition,
                                             const engine::Vector3& targetPosition)
{
    // Without a navMesh, or before the start, the path is empty.
    if (!grid) return {};
    return pathfinding.FindPath(engine::Vector2(startPosition), engine::Vector2(targetPosition), *grid);
}

} // namespace Vel::AStar2D
