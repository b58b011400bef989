#pragma once
#include "engine/math/Vector3.h"
#include "navigation/Grid2D.h"
#include "navigation/Heap.h"
#include <vector>

namespace Vel::AStar2D
{

/// Finds ways over the cells of a grid, straight and aslant.
class Pathfinding
{
public:
    /// The middles of the cells where the way bends, and of the last one. Empty when there is no way, or no need for
    /// one. It can lead as near as one gets to what can't be reached.
    std::vector<engine::Vector3> FindPath(engine::Vector2 startPosition, engine::Vector2 targetPosition, Grid2D& grid,
                                          bool goesNear = false);

    /// Whether every cell that the line between the middles of the two touches can be walked on.
    static bool PathIsClear(const Grid2D& grid, const Node& start, const Node& end);

private:
    int searches = 0;

    static int GetDistance(const Node& a, const Node& b);
    static std::vector<engine::Vector3> NodesToPoints(const Grid2D& grid, engine::Vector2 startPosition, Node& start,
                                                      Node& end);
    static void PullStrings(const Grid2D& grid, std::vector<const Node*>& nodes);
};

} // namespace Vel::AStar2D
