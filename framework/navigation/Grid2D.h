#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/shapes/Bands.h"
#include "engine/shapes/Collider2D.h"
#include <utility>
#include <vector>

namespace Vel::AStar2D
{

/// A cell of the ground.
struct Node
{
    engine::Vector2 Position; ///< its middle, in the world
    int GridX = 0;
    int GridY = 0;
    bool isWalkable = false;
    bool evadeCharacter = false; ///< somebody is in the way
    int knownSteps = 0;          ///< bits for those neighbours about which `CanStep` was asked
    int clearSteps = 0;

    // Of the last search that came here
    Node* parent = nullptr;
    int gCost = 0; ///< from the start
    int hCost = 0; ///< to the end, at least
    int heapIndex = 0;
    int openedBy = 0; ///< the number of the search
    int closedBy = 0;

    bool IsWalkable() const { return isWalkable && !evadeCharacter; }
    int FCost() const { return gCost + hCost; }
    /// The more promising one comes first.
    bool operator<(const Node& other) const
    {
        return FCost() != other.FCost() ? FCost() < other.FCost() : hCost < other.hCost;
    }
};

/// The ground that a collider covers, as cells. A cell is part of it when its middle is.
class Grid2D
{
public:
    Grid2D(engine::Collider2D& collider, float cellWidth, float cellHeight);

    /// After every change of the collider. Forgets the places of characters.
    void Rebuild();

    int SizeX() const { return gridSizeX; }
    int SizeY() const { return gridSizeY; }
    engine::Collider2D* Collider() const { return collider; }
    Node& GridToNode(int x, int y) { return nodes[static_cast<std::size_t>(x) * gridSizeY + y]; }
    /// Outside of the grid, there is nothing to walk on.
    bool IsWalkable(int x, int y) const;
    int PositionToGridX(engine::Vector2 position) const;
    int PositionToGridY(engine::Vector2 position) const;
    /// The one that can be walked on and is near the position; none when there is none.
    Node* PositionToNode(engine::Vector2 position);
    Node* GetNearestOnMesh(Node& node);
    /// Whether no edge of the ground lies between the two places.
    bool IsLineClear(engine::Vector2 from, engine::Vector2 to) const;
    /// The same from the middle of a cell to that of its neighbour.
    bool CanStep(Node& from, const Node& to) const;

    /// Whether the point lies on the line between the two.
    static bool IntersectLineSegment2D(engine::Vector2 point, engine::Vector2 start, engine::Vector2 end);
    /// Where the second line meets the first one, from 0 to 1 along it; -1 when they don't meet. Of a part that they
    /// share, it is the middle.
    static float IntersectLineSegments2D(engine::Vector2 start, engine::Vector2 end, engine::Vector2 otherStart,
                                         engine::Vector2 otherEnd);

    void ClearCharHoles();
    /// A diamond around the place.
    void AddCharHole(engine::Vector2 centre, float radius, float yScale);

private:
    engine::Ref<engine::Collider2D> collider;
    float cellWidth;
    float cellHeight;
    int gridSizeX = 0;
    int gridSizeY = 0;
    engine::Vector2 bottomLeft;
    std::vector<Node> nodes; ///< column by column
    std::vector<std::pair<engine::Vector2, engine::Vector2>> edges;
    engine::Bands edgesByHeight;

    bool IsInside(int x, int y) const { return x >= 0 && x < gridSizeX && y >= 0 && y < gridSizeY; }
    void Block(int x, int fromY, int toY);
    Node* FindNodeBeside(engine::Vector2 position);
};

} // namespace Vel::AStar2D
