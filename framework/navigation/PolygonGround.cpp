#include "navigation/PolygonGround.h"
#include "engine/scene/Transform.h"
#include "engine/shapes/PolygonCollider.h"
#include "navigation/NavigationMesh.h"
#include <algorithm>
#include <limits>
#include <queue>

namespace Vel
{

PolygonGround::PolygonGround(NavigationMesh& area, float margin) : margin(margin)
{
    for (const auto& collider : area.PolygonCollider2Ds())
    {
        if (collider) AddPolygon(*collider);
    }
}

void PolygonGround::AddPolygon(const engine::PolygonCollider& collider)
{
    Polygon& polygon = polygons.emplace_back();
    polygon.region = collider.GetRegion();

    for (std::size_t index = 0; index < collider.GetPathCount(); ++index)
    {
        engine::Region::Path path = collider.GetPath(index);
        if (path.size() < 3) continue;

        for (engine::Vector2& corner : path)
            corner = engine::Vector2(collider.GetTransform().ToWorld(corner + collider.GetOffset()));
        float area = 0;
        for (std::size_t corner = 0; corner < path.size(); ++corner)
            area += Cross(path[corner], path[(corner + 1) % path.size()]);

        // A hole stands out where it is convex, the outline where it isn't.
        const float outward = (area > 0) == (index > 0) ? 1 : -1;
        for (std::size_t corner = 0; corner < path.size(); ++corner)
        {
            const engine::Vector2 previous = path[(corner + path.size() - 1) % path.size()];
            const engine::Vector2 place = path[corner];
            const engine::Vector2 next = path[(corner + 1) % path.size()];
            edges.push_back({place, next});
            const bool standsOut = Cross(place - previous, next - place) * outward > 0;
            if (standsOut && polygon.region.Touches(place, margin)) polygon.corners.push_back({place, previous, next});
        }
    }
}

// --- What is ground ---

bool PolygonGround::Touches(engine::Vector2 point, float radius) const
{
    return std::ranges::any_of(polygons, [&](const Polygon& polygon) { return polygon.region.Touches(point, radius); });
}

bool PolygonGround::IsOnGround(engine::Vector2 point) const
{
    return std::ranges::any_of(polygons, [&](const Polygon& polygon) { return polygon.region.Contains(point); });
}

engine::Vector2 PolygonGround::ClosestPoint(engine::Vector2 point, std::size_t polygon) const
{
    const engine::Region& region = polygons[polygon].region;
    return region.Touches(point, margin / 2) ? point : region.ClosestPoint(point);
}

bool PolygonGround::IsLineClear(engine::Vector2 from, engine::Vector2 to) const
{
    const engine::Vector2 way = to - from;
    const float length = way.Length();
    if (length <= 0) return true;

    // Between two places where it meets an edge, the line stays inside or outside.
    constexpr float tolerance = 1e-3f;
    std::vector<float> cuts{0, 1};
    for (const Edge& edge : edges)
    {
        const float sideOfFrom = Cross(way, edge.from - from);
        const float sideOfTo = Cross(way, edge.to - from);
        const float slack = tolerance * length;
        if ((sideOfFrom > slack && sideOfTo > slack) || (sideOfFrom < -slack && sideOfTo < -slack)) continue;

        const engine::Vector2 along = edge.to - edge.from;
        const float across = Cross(way, along);
        if (across == 0) continue;
        const float place = Cross(edge.from - from, along) / across;
        if (place > 0 && place < 1) cuts.push_back(place);
    }
    std::ranges::sort(cuts);

    for (std::size_t cut = 1; cut < cuts.size(); ++cut)
    {
        const float start = cuts[cut - 1];
        const float extent = cuts[cut] - start;
        if (extent * length < tolerance || IsOnGround(from + way * (start + extent / 2))) continue;

        // Outside: it must not leave the edge, along which it may run.
        const int samples = static_cast<int>(extent * length / margin) + 1;
        for (int sample = 0; sample < samples; ++sample)
        {
            if (!Touches(from + way * (start + extent * (sample + 0.5f) / samples), margin)) return false;
        }
    }
    return true;
}

// --- Ways ---

bool PolygonGround::Grazes(const Corner& corner, engine::Vector2 from)
{
    constexpr float tolerance = 1e-4f;
    const engine::Vector2 way = corner.place - from;
    const float before = Cross(way, corner.previous - corner.place);
    const float after = Cross(way, corner.next - corner.place);
    return before * after >= -tolerance;
}

std::vector<engine::Vector2> PolygonGround::FindWay(engine::Vector2 from, engine::Vector2 to, std::size_t polygon) const
{
    // The ends, then the corners
    const std::vector<Corner>& corners = polygons[polygon].corners;
    std::vector<engine::Vector2> places{from, to};
    for (const Corner& corner : corners)
        places.push_back(corner.place);

    struct Leg
    {
        float estimate = 0; ///< of the whole way
        float length = 0;   ///< of the way to its end
        int from = 0;
        int to = 0;

        bool operator<(const Leg& other) const { return estimate > other.estimate; }
    };
    constexpr int unknown = -1;
    std::priority_queue<Leg> legs;
    std::vector<int> previous(places.size(), unknown);

    // Whether a leg is clear takes time to tell. It is asked only when no other could be shorter.
    legs.push({});
    while (!legs.empty())
    {
        const Leg leg = legs.top();
        legs.pop();
        if (previous[leg.to] != unknown) continue;
        if (leg.to != 0 && !IsLineClear(places[leg.from], places[leg.to])) continue;

        previous[leg.to] = leg.from;
        if (leg.to == 1) break;

        const engine::Vector2 place = places[leg.to];
        for (int next = 1; next < static_cast<int>(places.size()); ++next)
        {
            if (previous[next] != unknown) continue;
            if (next > 1 && !Grazes(corners[next - 2], place)) continue;
            if (leg.to > 1 && !Grazes(corners[leg.to - 2], places[next])) continue;

            const float length = leg.length + Distance(place, places[next]);
            legs.push({length + Distance(places[next], to), length, leg.to, next});
        }
    }
    if (previous[1] == unknown) return {};

    std::vector<engine::Vector2> way{to};
    for (int place = 1; place != 0; place = previous[place])
        way.push_back(places[previous[place]]);
    std::ranges::reverse(way);
    return way;
}

} // namespace Vel
