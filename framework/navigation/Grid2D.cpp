/*
 * Lays a collider out as cells, column by column, keeps its outline as edges, and answers from the
 * two which cell belongs to a place and whether a straight line crosses the border. Rebuild fills
 * both, and the queries read what it left. Walkability has two layers: isWalkable comes from the
 * collider, while evadeCharacter is laid over it by AddCharHole and lifted by ClearCharHoles. Node
 * pointers handed out earlier dangle after Rebuild, since it empties the vector that owns them.
 */
#include "navigation/Grid2D.h"
#include "engine/core/Log.h"
#include <algorithm>
#include <array>
#include <cstdio>

namespace Vel::AStar2D
{

namespace
{

// A distance in some tests and a bare bound on a cross product in others, so a change shifts them
// all.
constexpr float lineTolerance = 1e-4f;

} // namespace

Grid2D::Grid2D(engine::Collider2D& collider, float cellWidth, float cellHeight)
    : collider(&collider), cellWidth(cellWidth), cellHeight(cellHeight)
{
    Rebuild();
}

void Grid2D::Rebuild()
{
    nodes.clear();
    // Sizes go to zero before the check, so without a collider or a positive cell size IsWalkable
    // is false for whatever is asked.
    gridSizeX = gridSizeY = 0;
    if (!collider || cellWidth <= 0 || cellHeight <= 0) return;

    const engine::Bounds bounds = collider->GetBounds();
    bottomLeft = engine::Vector2(bounds.Min());
    // Rounded to the nearest count: a width of 1.1 with cells of 0.3 gives 3.67, so 4 columns, the
    // last with its middle at 1.05. A collider narrower than half a cell gets no column.
    gridSizeX = engine::RoundToInt(bounds.Size().x / cellWidth);
    gridSizeY = engine::RoundToInt(bounds.Size().y / cellHeight);
    nodes.reserve(static_cast<std::size_t>(gridSizeX) * gridSizeY);
    // The nesting must match the index x * gridSizeY + y that GridToNode and IsWalkable use.
    for (int x = 0; x < gridSizeX; ++x)
    {
        for (int y = 0; y < gridSizeY; ++y)
        {
            Node& node = nodes.emplace_back();
            node.Position = bottomLeft + engine::Vector2((x + 0.5f) * cellWidth, (y + 0.5f) * cellHeight);
            node.GridX = x;
            node.GridY = y;
            node.isWalkable = collider->ContainsPoint(node.Position);
        }
    }

    // Range i describes edge i; IsLineClear uses the indices it gets from edgesByHeight directly
    // on edges.
    edges = collider->GetRegion().GetOutline();
    std::vector<engine::Range> heights;
    for (const auto& [from, to] : edges)
        heights.push_back({std::min(from.y, to.y), std::max(from.y, to.y)});
    edgesByHeight.Build(heights);
}

bool Grid2D::IsWalkable(int x, int y) const
{
    return IsInside(x, y) && nodes[static_cast<std::size_t>(x) * gridSizeY + y].IsWalkable();
}

// --- From places to cells ---

int Grid2D::PositionToGridX(engine::Vector2 position) const
{
    // A place outside lands in the border cell. From a left border of 2 with cells of 0.5, x = 3.3
    // gives 2.6 and so column 2. The inner max keeps the upper limit from falling below the lower
    // one when the grid is empty, which std::clamp doesn't allow.
    return std::clamp(static_cast<int>(std::floor((position.x - bottomLeft.x) / cellWidth)), 0,
                      std::max(gridSizeX - 1, 0));
}

int Grid2D::PositionToGridY(engine::Vector2 position) const
{
    return std::clamp(static_cast<int>(std::floor((position.y - bottomLeft.y) / cellHeight)), 0,
                      std::max(gridSizeY - 1, 0));
}

Node* Grid2D::PositionToNode(engine::Vector2 position)
{
    if (nodes.empty()) return nullptr;
    // A cell in plain sight of the place is preferred; the wider search after it pays no heed to
    // edges.
    if (Node* node = FindNodeBeside(position)) return node;
    return GetNearestOnMesh(GridToNode(PositionToGridX(position), PositionToGridY(position)));
}

/// From which nothing separates the place.
Node* Grid2D::FindNodeBeside(engine::Vector2 position)
{
    if (!collider) return nullptr;

    const engine::Vector2 place = collider->ClosestPoint(position);
    const int middleX = PositionToGridX(place);
    const int middleY = PositionToGridY(place);
    Node* nearest = nullptr;
    for (int x = middleX - 1; x <= middleX + 1; ++x)
    {
        for (int y = middleY - 1; y <= middleY + 1; ++y)
        {
            if (!IsWalkable(x, y)) continue;
            Node& node = GridToNode(x, y);
            // Distance is compared first, so the costlier line test runs only for a cell that
            // would win.
            const bool isNearer = !nearest || Distance(node.Position, place) < Distance(nearest->Position, place);
            if (isNearer && IsLineClear(place, node.Position)) nearest = &node;
        }
    }
    return nearest;
}

Node* Grid2D::GetNearestOnMesh(Node& node)
{
    if (node.IsWalkable()) return &node;

    constexpr std::array<std::array<int, 2>, 8> directions{
        {{0, 1}, {1, 0}, {0, -1}, {-1, 0}, {1, 1}, {1, -1}, {-1, -1}, {-1, 1}}};
    // Widens along eight rays, straight before diagonal because those are closer. From (5, 5),
    // distance 2 tests (5, 7) and (7, 7) but not (6, 7).
    for (int distance = 1; distance <= std::max(gridSizeX, gridSizeY); ++distance)
    {
        for (const auto& [x, y] : directions)
        {
            const int gridX = node.GridX + x * distance;
            const int gridY = node.GridY + y * distance;
            if (IsWalkable(gridX, gridY)) return &GridToNode(gridX, gridY);
        }
    }
    std::array<char, 160> text{};
    std::snprintf(text.data(), text.size(), "Error cannot find nearest node to position (%.2f, %.2f)", node.Position.x,
                  node.Position.y);
    engine::LogWarning(text.data());
    return nullptr;
}

// --- Lines ---

bool Grid2D::IsLineClear(engine::Vector2 from, engine::Vector2 to) const
{
    const engine::Vector2 way = to - from;
    for (const std::uint32_t index : edgesByHeight.Between(std::min(from.y, to.y), std::max(from.y, to.y)))
    {
        const auto& [start, end] = edges[index];
        // A corner belongs to one side of the line, and who stands on an edge to both sides of it.
        if ((Cross(way, start - from) < 0) == (Cross(way, end - from) < 0)) continue;

        const engine::Vector2 edge = end - start;
        // The cross product is the distance from the edge times its length, so this scaling makes
        // the tolerance the same distance for short and long edges. Touching an edge within it
        // doesn't block. From (0, 0) to (4, 0), an edge from (2, -1) to (2, 1) gives sides 4 and
        // -4 against a slack of 0.0002: blocked.
        const float slack = lineTolerance * edge.Length();
        const float sideOfFrom = Cross(edge, from - start);
        const float sideOfTo = Cross(edge, to - start);
        if ((sideOfFrom < -slack && sideOfTo > slack) || (sideOfFrom > slack && sideOfTo < -slack)) return false;
    }
    return true;
}

// Remembers each answer in the node, one bit for each offset: one column right and one row down is
// 2 * 3 + 0 = bit 6. Only direct neighbours may be asked about, as two rows up would also be bit
// 6. Characters don't matter here, so the bits outlive ClearCharHoles; Rebuild drops them with the
// nodes.
bool Grid2D::CanStep(Node& from, const Node& to) const
{
    const int step = 1 << ((to.GridX - from.GridX + 1) * 3 + to.GridY - from.GridY + 1);
    if (!(from.knownSteps & step))
    {
        from.knownSteps |= step;
        if (IsLineClear(from.Position, to.Position)) from.clearSteps |= step;
    }
    return from.clearSteps & step;
}

bool Grid2D::IntersectLineSegment2D(engine::Vector2 point, engine::Vector2 start, engine::Vector2 end)
{
    if (point == start || point == end) return true;

    const auto [left, right] = std::minmax(start.x, end.x);
    const auto [bottom, top] = std::minmax(start.y, end.y);
    if (point.x < left || point.x > right || point.y < bottom || point.y > top) return false;
    // In so thin a box, lying inside is enough, and the division below never sees a width near
    // zero.
    if (right - left < lineTolerance || top - bottom < lineTolerance) return true;

    const float height = start.y + (point.x - start.x) * (end.y - start.y) / (end.x - start.x);
    return std::abs(height - point.y) < lineTolerance;
}

float Grid2D::IntersectLineSegments2D(engine::Vector2 start, engine::Vector2 end, engine::Vector2 otherStart,
                                      engine::Vector2 otherEnd)
{
    if (start == otherStart || start == otherEnd) return 0;
    if (end == otherStart || end == otherEnd) return 1;

    const engine::Vector2 along = end - start;
    const engine::Vector2 otherAlong = otherEnd - otherStart;
    const engine::Vector2 between = otherStart - start;
    const auto isPart = [](float place) { return place >= 0 && place <= 1; };
    const float across = Cross(along, otherAlong);
    if (std::abs(across) >= lineTolerance)
    {
        // For (0, 0) to (4, 0) and (1, -1) to (1, 1), across is 8 and place is 2 / 8 = 0.25.
        const float place = Cross(between, otherAlong) / across;
        return isPart(place) && isPart(Cross(between, along) / across) ? place : -1;
    }
    if (std::abs(Cross(between, along)) >= lineTolerance || along == engine::Vector2()) return -1;

    // Both lie on one line here. For 0 to 4 and 2 to 6 the ends fall at 0.5 and 1.5, the shared
    // part is 0.5 to 1, and the result 0.75.
    const float one = Dot(between, along) / along.LengthSquared();
    const float two = Dot(otherEnd - start, along) / along.LengthSquared();
    const auto [first, last] = std::minmax(one, two);
    return first > 1 || last < 0 ? -1 : (std::max(first, 0.0f) + std::min(last, 1.0f)) / 2;
}

// --- Characters ---

void Grid2D::ClearCharHoles()
{
    for (Node& node : nodes)
        node.evadeCharacter = false;
}

void Grid2D::Block(int x, int fromY, int toY)
{
    for (int y = fromY; y <= toY; ++y)
    {
        if (IsInside(x, y)) GridToNode(x, y).evadeCharacter = true;
    }
}

void Grid2D::AddCharHole(engine::Vector2 centre, float radius, float yScale)
{
    // The cross is centred on a cell that is still walkable, so a character standing in an earlier
    // hole is moved to a cell beside it, or gets no hole when none is found.
    const Node* node = PositionToNode(centre);
    if (!node) return;

    const engine::Vector2 width{radius, 0};
    const engine::Vector2 height{0, radius * yScale};
    const int left = PositionToGridX(centre - width);
    const int right = PositionToGridX(centre + width);
    const int middle = PositionToGridY(centre);
    const int bottom = PositionToGridY(centre - height);
    const int top = PositionToGridY(centre + height);

    for (int x = left; x <= right; ++x)
        Block(x, node->GridY, node->GridY);
    Block(node->GridX, bottom, top);

    // Each half narrows from the middle column to its tip.
    const auto blockHalf = [&](int tip)
    {
        for (int x = std::min(tip, node->GridX); x <= std::max(tip, node->GridX); ++x)
        {
            // From 0 at the tip to 1 at the middle column. With tip 2, column 6, middle 10, bottom
            // 7 and top 13, column 4 gets 0.5 and blocks rows 8 to 11.
            const float part = engine::InverseLerp(tip, node->GridX, x);
            Block(x, engine::TruncateToInt(engine::Lerp(middle, bottom, part)),
                  engine::TruncateToInt(engine::Lerp(middle, top, part)));
        }
    };
    if (left != node->GridX) blockHalf(left);
    if (node->GridX < right) blockHalf(right);
}

} // namespace Vel::AStar2D
