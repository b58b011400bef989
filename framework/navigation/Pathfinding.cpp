/*
 * Searches a grid for a cheap way with A* and turns the cells it finds into a few points. FindPath
 * keeps costs and parents in the grid's own nodes and stamps them with the number of the search,
 * so nothing has to be cleared between calls. A grid should therefore stay with one Pathfinding
 * object, as each counts its own searches. NodesToPoints follows the parents back from the end,
 * and PullStrings removes the nodes that a straight line can skip, as judged by PathIsClear.
 */
#include "navigation/Pathfinding.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace Vel::AStar2D
{

std::vector<engine::Vector3> Pathfinding::FindPath(engine::Vector2 startPosition, engine::Vector2 targetPosition,
                                                   Grid2D& grid, bool goesNear)
{
    Node* start = grid.PositionToNode(startPosition);
    Node* end = grid.PositionToNode(targetPosition);
    if (!start || !end) return {};

    searches++;
    Heap<Node> open;
    start->gCost = 0;
    start->hCost = GetDistance(*start, *end);
    start->openedBy = searches;
    open.Add(start);
    Node* nearest = start;
    while (!open.IsEmpty())
    {
        Node* current = open.RemoveFirst();
        current->closedBy = searches;
        if (current == end) return NodesToPoints(grid, startPosition, *start, *end);
        // Measured to the real target position, not in grid steps. The start remains the nearest
        // until a closed node is strictly nearer.
        if (Distance(current->Position, targetPosition) < Distance(nearest->Position, targetPosition))
            nearest = current;

        for (int x = current->GridX - 1; x <= current->GridX + 1; ++x)
        {
            for (int y = current->GridY - 1; y <= current->GridY + 1; ++y)
            {
                // At the border the loops also reach cells outside the grid, so this test comes
                // before the node is fetched.
                if (!grid.IsWalkable(x, y)) continue;

                Node& next = grid.GridToNode(x, y);
                if (!grid.CanStep(*current, next)) continue;
                const int cost = current->gCost + GetDistance(*current, next);
                const bool isKnown = next.openedBy == searches;
                // An equal cost keeps the earlier parent. This also skips the current node itself,
                // which the loops include at a cost of 0.
                if (isKnown && cost >= next.gCost) continue;

                next.gCost = cost;
                next.hCost = GetDistance(next, *end);
                next.parent = current;
                next.openedBy = searches;
                if (isKnown && next.closedBy != searches) continue;

                // The first search has number 1, so 0 matches none, and a closed node that became
                // cheaper counts as open again.
                next.closedBy = 0;
                open.Add(&next);
            }
        }
    }
    return goesNear ? NodesToPoints(grid, startPosition, *start, *nearest) : std::vector<engine::Vector3>();
}

/// 10 for each straight step and 14 for each slanting one.
int Pathfinding::GetDistance(const Node& a, const Node& b)
{
    const int x = std::abs(a.GridX - b.GridX);
    const int y = std::abs(a.GridY - b.GridY);
    // For cells 5 columns and 2 rows apart that is 2 slanting and 3 straight steps: 28 + 30 = 58.
    return 14 * std::min(x, y) + 10 * (std::max(x, y) - std::min(x, y));
}

std::vector<engine::Vector3> Pathfinding::NodesToPoints(const Grid2D& grid, engine::Vector2 startPosition, Node& start,
                                                        Node& end)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const float threshold = settings->GetDestinationThreshold(0.1f);
    // Past this line the start and the end differ, so the list below has at least two nodes and
    // nodes[1] exists.
    if (&start == &end || (end.parent == &start && Distance(start.Position, end.Position) <= threshold)) return {};

    std::vector<const Node*> nodes;
    for (const Node* node = &end; node != &start; node = node->parent)
        nodes.push_back(node);
    nodes.push_back(&start);
    std::ranges::reverse(nodes);

    PullStrings(grid, nodes);
    std::vector<engine::Vector3> points;
    // The character may stand off the middle of its cell. That middle becomes the first point only
    // when the direct line to the next node is blocked.
    const bool isFree = grid.IsLineClear(startPosition, nodes[1]->Position);
    for (std::size_t index = isFree ? 1 : 0; index < nodes.size(); ++index)
        points.emplace_back(nodes[index]->Position);
    return points;
}

void Pathfinding::PullStrings(const Grid2D& grid, std::vector<const Node*>& nodes)
{
    // After a removal the index stays, so the same node is tried against the one after. From A B C
    // D, a clear A to C leaves A C D, and then A to D is tried. The first and last nodes are never
    // removed.
    for (std::size_t index = 0; index + 2 < nodes.size();)
    {
        if (PathIsClear(grid, *nodes[index], *nodes[index + 2])) nodes.erase(nodes.begin() + index + 1);
        else index++;
    }
}

bool Pathfinding::PathIsClear(const Grid2D& grid, const Node& start, const Node& end)
{
    if (!grid.IsLineClear(start.Position, end.Position)) return false;

    // The ends are put in order from left to right, so that the columns can be walked upwards. A
    // vertical line has width 0 and gets slope 0.
    const Node& left = start.GridX <= end.GridX ? start : end;
    const Node& right = start.GridX <= end.GridX ? end : start;
    const int width = right.GridX - left.GridX;
    const float slope = width > 0 ? static_cast<float>(right.GridY - left.GridY) / width : 0;
    const auto heightAt = [&](float x)
    { return left.GridY + slope * (std::clamp<float>(x, left.GridX, right.GridX) - left.GridX); };

    for (int x = left.GridX; x <= right.GridX; ++x)
    {
        // The line's heights where it enters and leaves the column
        float from = heightAt(x - 0.5f);
        // In a vertical line the single column has to span all rows up to the other end, which the
        // slope can't give.
        float to = width > 0 ? heightAt(x + 0.5f) : right.GridY;
        if (from > to) std::swap(from, to);
        constexpr float touch = 1e-3f; // a corner alone doesn't count
        // From (0, 0) to (2, 1) column 1 is crossed between the heights 0.25 and 0.75. Rows reach
        // half a cell to each side, so rows 0 and 1 are both tested there.
        for (int y = static_cast<int>(std::floor(from + 0.5f + touch)); y < to + 0.5f - touch; ++y)
        {
            if (!grid.IsWalkable(x, y)) return false;
        }
    }
    return true;
}

} // namespace Vel::AStar2D
