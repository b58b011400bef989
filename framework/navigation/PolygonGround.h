#pragma once
#include "engine/shapes/Region.h"
#include <vector>

namespace engine
{
class PolygonCollider;
}

namespace Vel
{

class NavigationMesh;

/// The ground of a walkable area as it was when this was made, and the shortest ways across it. They bend only at
/// corners that stand out into the ground.
class PolygonGround
{
public:
    PolygonGround() = default;
    /// The margin is how far a way may lie beyond the edge.
    PolygonGround(NavigationMesh& area, float margin);

    /// Whether a small circle there touches the ground.
    bool Touches(engine::Vector2 point, float radius) const;
    bool IsLineClear(engine::Vector2 from, engine::Vector2 to) const;
    /// Of the polygon with this index; the point itself when it is on it.
    engine::Vector2 ClosestPoint(engine::Vector2 point, std::size_t polygon) const;
    /// From the first point to the last, both on this polygon; empty when there is none.
    std::vector<engine::Vector2> FindWay(engine::Vector2 from, engine::Vector2 to, std::size_t polygon) const;

private:
    struct Edge
    {
        engine::Vector2 from;
        engine::Vector2 to;
    };
    struct Corner
    {
        engine::Vector2 place;
        engine::Vector2 previous; ///< along the edge
        engine::Vector2 next;
    };
    struct Polygon
    {
        engine::Region region;
        std::vector<Corner> corners; ///< where ways may bend
    };

    std::vector<Polygon> polygons;
    std::vector<Edge> edges; ///< of all polygons
    float margin = 0;

    void AddPolygon(const engine::PolygonCollider& collider);
    bool IsOnGround(engine::Vector2 point) const;
    /// Whether a way from there passes the corner without cutting into it.
    static bool Grazes(const Corner& corner, engine::Vector2 from);
};

} // namespace Vel
