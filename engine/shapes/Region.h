#pragma once
#include "engine/math/Vector2.h"
#include "engine/shapes/Bands.h"
#include <optional>
#include <vector>

namespace engine
{

/// The part of the plane that a collider covers: a polygon with holes, or a circle.
/// Of two polygons that share an edge, only one contains a point on it. A distance to an edge is exact.
class Region
{
public:
    using Path = std::vector<Vector2>;

    struct RayContact
    {
        float distance = 0;
        Vector2 normal; ///< against the ray where it begins inside
    };

    /// Covers nothing.
    Region() = default;
    Region(Vector2 center, float radius);
    /// What the first path encloses, less what any of the others does. Paths of fewer than three points enclose
    /// nothing.
    explicit Region(const std::vector<Path>& paths);

    /// The corners of the box around it.
    Vector2 Min() const { return min; }
    Vector2 Max() const { return max; }

    float GetRadius() const { return radius; } ///< 0 for what is no circle
    /// The edges where it really ends; a circle has none.
    std::vector<std::pair<Vector2, Vector2>> GetOutline() const;

    bool Contains(Vector2 point) const;
    /// Whether a circle touches the region.
    bool Touches(Vector2 center, float circleRadius) const;
    bool Touches(const Region& other) const;
    /// The point itself when it lies inside, or when the region covers nothing.
    Vector2 ClosestPoint(Vector2 point) const;
    /// Endless when one of them covers nothing. When they overlap, minus how far one has to be moved to be clear of the
    /// other's outline.
    float DistanceTo(const Region& other) const;
    /// The direction has the length 1. With a length and a direction of 0 it asks for the origin alone.
    std::optional<RayContact> CastRay(Vector2 origin, Vector2 direction, float length) const;

private:
    struct Edge
    {
        Vector2 from;
        Vector2 to;
        std::uint32_t path = 0;
    };

    Vector2 min;
    Vector2 max;
    float radius = 0;        ///< A circle is a boundary of one point, made this thick.
    std::vector<Edge> edges; ///< of all paths in turn
    Bands edgesByHeight;

    // The edges where the region really ends: not those inside of holes or between two that meet. Only distances and
    // rays ask for them, so they wait for the first that does.
    mutable bool isBoundaryKnown = false;
    mutable std::vector<Edge> boundary;
    mutable Bands boundaryByHeight;

    const std::vector<Edge>& Boundary() const;
    void AddBoundaryOf(const Edge& edge, float thickness) const;
    bool IsInPaths(Vector2 point) const;
    float GapTo(const Region& other) const;
    float DepthIn(const Region& other) const;
    Range Project(Vector2 axis) const;

    static Bands SortByHeight(const std::vector<Edge>& edges);
    static Vector2 ClosestPoint(const Edge& edge, Vector2 point);
    static float DistanceSquared(const Edge& a, const Edge& b);
};

} // namespace engine
