#pragma once
#include "engine/shapes/Region.h"
#include <optional>
#include <vector>

namespace Vel
{

/// Walkable polygons with their holes, and the shortest ways across them. They bend only at corners that stand out into
/// the ground. What was found out about the ground is kept until something changes there.
class PolygonGround
{
public:
    using Path = engine::Region::Path;

    /// The margin is how far a way may lie beyond the edge.
    explicit PolygonGround(float margin = 0) : margin(margin) {}

    /// For each polygon its outline, then its holes, in the world.
    void SetPolygons(const std::vector<std::vector<Path>>& newPolygons);

    std::size_t GetPolygonCount() const { return polygons.size(); }
    bool Contains(engine::Vector2 point, std::size_t polygon) const;
    /// Whether a small circle there touches the ground, or one of its polygons.
    bool Touches(engine::Vector2 point, float radius) const;
    bool Touches(engine::Vector2 point, float radius, std::size_t polygon) const;
    bool IsLineClear(engine::Vector2 from, engine::Vector2 to) const;
    /// Of the polygon with this index; the point itself when it is on it.
    engine::Vector2 ClosestPoint(engine::Vector2 point, std::size_t polygon) const;
    /// From the first point to the last, both on this polygon; empty when there is none.
    std::vector<engine::Vector2> FindWay(engine::Vector2 from, engine::Vector2 to, std::size_t polygon) const;
    /// As near to the target as one gets from the first point.
    std::vector<engine::Vector2> FindWayNear(engine::Vector2 from, engine::Vector2 to, std::size_t polygon) const;

private:
    /// What a path encloses.
    struct Area
    {
        Path path;
        engine::Region region;
        engine::Vector2 center; ///< of the box around it
        engine::Vector2 extents;

        explicit Area(const Path& path);
        bool Contains(engine::Vector2 point) const { return IsNear(point, 0) && region.Contains(point); }
        bool IsNear(engine::Vector2 point, float reach) const
        {
            return std::abs(point.x - center.x) <= extents.x + reach &&
                   std::abs(point.y - center.y) <= extents.y + reach;
        }
        /// Whether the line comes near its box.
        bool IsNear(engine::Vector2 from, engine::Vector2 to, float reach) const;
        bool IsDeepInside(engine::Vector2 point, float depth) const;
    };
    /// Between two corners, where a way could graze both.
    struct Leg
    {
        int to = 0;
        float length = 0;
        std::optional<bool> isClear; ///< unknown until it was needed
    };
    struct Corner
    {
        engine::Vector2 place;
        engine::Vector2 previous; ///< along the edge
        engine::Vector2 next;
        int area = 0;
        std::optional<bool> isFree; ///< no other hole covers it
        std::optional<std::vector<Leg>> legs;
    };
    struct Polygon
    {
        std::vector<Area> areas; ///< the outline, then the holes
        std::vector<Corner> corners;
        std::optional<engine::Region> region;
    };

    mutable std::vector<Polygon> polygons;
    float margin = 0;
    mutable std::vector<float> cuts; ///< of the line that is being looked at

    void Change(Polygon& polygon, const std::vector<Path>& paths) const;
    static void AddCorners(Polygon& polygon, int area);
    bool IsOnGround(engine::Vector2 point) const;
    std::vector<Leg>& GetLegs(Polygon& polygon, int corner) const;
    static const engine::Region& GetRegion(Polygon& polygon);
    /// Whether a way from there passes the corner without cutting into it.
    bool Grazes(const Corner& corner, engine::Vector2 from) const;
};

} // namespace Vel
