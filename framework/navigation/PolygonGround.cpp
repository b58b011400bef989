/*
 * Stores walkable polygons with holes and finds the shortest way across one of them by an A*
 * search over the corners that stand out into the ground. SetPolygons passes each polygon that
 * differs to Change, which carries over matching areas, corners and legs. FindWay fills in the
 * rest on demand: GetLegs links corners that graze each other, while Touches and IsLineClear
 * settle whether a corner or leg can be used. Those answers stay in the mutable polygons, and
 * IsLineClear works in the shared list cuts, so const calls write to the object too and must not
 * run at the same time.
 */
#include "navigation/PolygonGround.h"
#include <algorithm>
#include <cmath>
#include <limits>
#include <queue>
#include <utility>

namespace Vel
{
namespace
{

// Projects the point onto the edge and clamps the fraction to its ends. For an edge from (0, 0) to
// (4, 0) and the point (5, 3), 20 / 16 = 1.25 becomes 1, which gives (4, 0).
engine::Vector2 ClosestOnEdge(engine::Vector2 from, engine::Vector2 to, engine::Vector2 point)
{
    const engine::Vector2 along = to - from;
    const float lengthSquared = along.LengthSquared();
    return lengthSquared == 0 ? from : from + along * engine::Clamp01(Dot(point - from, along) / lengthSquared);
}

} // namespace

// The box is taken from the region, so region must stay declared before center and extents. The
// extra 1e-4 lets points on the box's border pass in spite of rounding.
PolygonGround::Area::Area(const Path& path)
    : path(path),
      region({path}),
      center((region.Min() + region.Max()) / 2),
      extents((region.Max() - region.Min()) / 2 + engine::Vector2(1e-4f, 1e-4f))
{
}

// Looks for an axis that separates the line from the box grown by reach: x, then y, then the
// line's normal. When both ends are the same point, the last test is 0 <= 0 and only the box
// counts.
bool PolygonGround::Area::IsNear(engine::Vector2 from, engine::Vector2 to, float reach) const
{
    const engine::Vector2 half = (to - from) / 2;
    const engine::Vector2 between = center - from - half;
    if (std::abs(between.x) > std::abs(half.x) + extents.x + reach) return false;
    if (std::abs(between.y) > std::abs(half.y) + extents.y + reach) return false;
    // Rejects lines that pass a box diagonally. From (0, 0) to (4, 4) with center (4, 0) and
    // extents (1, 1), x and y both pass with 2 <= 3, but here 8 > 4.
    return std::abs(Cross(half, between)) <=
           std::abs(half.x) * (extents.y + reach) + std::abs(half.y) * (extents.x + reach);
}

bool PolygonGround::Area::IsDeepInside(engine::Vector2 point, float depth) const
{
    // Starting from the last point makes the edge that closes the path the first one tested.
    engine::Vector2 start = path.back();
    for (const engine::Vector2 end : path)
    {
        if ((ClosestOnEdge(std::exchange(start, end), end, point) - point).LengthSquared() <= depth * depth)
            return false;
    }
    return region.Contains(point);
}

// --- Its changes ---

void PolygonGround::SetPolygons(const std::vector<std::vector<Path>>& newPolygons)
{
    // Polygons are matched by index alone, so one that moves to another index is compared with
    // what stood there before.
    polygons.resize(newPolygons.size());
    for (std::size_t index = 0; index < polygons.size(); ++index)
    {
        Polygon& polygon = polygons[index];
        if (!std::ranges::equal(polygon.areas, newPolygons[index], {}, &Area::path))
            Change(polygon, newPolygons[index]);
    }
}

/// Keeps what is known of those paths that are as they were, except near the others.
void PolygonGround::Change(Polygon& polygon, const std::vector<Path>& paths) const
{
    Polygon old = std::exchange(polygon, {});
    // Leads from an old area's index to its new one; -1 marks an area that is gone.
    std::vector<int> newIndices(old.areas.size(), -1);
    std::vector<Area> changes;
    std::vector<int> addedAreas;
    for (const Path& path : paths)
    {
        const int index = static_cast<int>(polygon.areas.size());
        // The outline is the first one.
        const std::size_t first = index == 0 ? 0 : 1;
        // The outline is matched only with the old outline and holes only with old holes, because
        // AddCorners picks opposite corners for the two.
        const std::size_t last = index == 0 ? std::min<std::size_t>(1, old.areas.size()) : old.areas.size();
        std::size_t known = first;
        // An area that is already taken is passed over: its path has been moved out, and two equal
        // holes need an area each.
        while (known < last && (newIndices[known] >= 0 || old.areas[known].path != path))
            ++known;
        if (known < last)
        {
            newIndices[known] = index;
            polygon.areas.push_back(std::move(old.areas[known]));
            continue;
        }
        polygon.areas.emplace_back(path);
        changes.push_back(polygon.areas.back());
        addedAreas.push_back(index);
    }
    for (std::size_t index = 0; index < old.areas.size(); ++index)
    {
        // Areas that went count as changes like those that came, since losing a hole can open a
        // line just as a new one can block it.
        if (newIndices[index] < 0) changes.push_back(std::move(old.areas[index]));
    }

    // Corners that stay
    const auto isChanged = [&](engine::Vector2 from, engine::Vector2 to)
    { return std::ranges::any_of(changes, [&](const Area& area) { return area.IsNear(from, to, 2 * margin); }); };
    std::vector<int> newCorners(old.corners.size(), -1);
    for (std::size_t index = 0; index < old.corners.size(); ++index)
    {
        Corner& corner = old.corners[index];
        corner.area = newIndices[corner.area];
        if (corner.area < 0) continue;

        // FindWay tests isFree with a circle of radius margin, so a change within twice that
        // distance makes the answer unknown again.
        if (isChanged(corner.place, corner.place)) corner.isFree.reset();
        newCorners[index] = static_cast<int>(polygon.corners.size());
        polygon.corners.push_back(std::move(corner));
    }
    const int keptCorners = static_cast<int>(polygon.corners.size());
    for (const int area : addedAreas)
        AddCorners(polygon, area);

    // Their legs, and those to new corners
    for (int index = 0; index < keptCorners; ++index)
    {
        Corner& corner = polygon.corners[index];
        // Corners without a list are left alone, as GetLegs builds theirs from all corners when it
        // is first needed.
        if (!corner.legs) continue;

        for (Leg& leg : *corner.legs)
        {
            // If corner 1 of 0, 1 and 2 is gone, newCorners is {0, -1, 1}: a leg to 2 now leads to
            // 1, and a leg to 1 is erased below.
            leg.to = newCorners[leg.to];
            if (leg.to >= 0 && isChanged(corner.place, polygon.corners[leg.to].place)) leg.isClear.reset();
        }
        std::erase_if(*corner.legs, [](const Leg& leg) { return leg.to < 0; });
        // GetLegs returns an existing list as it is, so the new corners have to be added here, by
        // the same test as there.
        for (int added = keptCorners; added < std::ssize(polygon.corners); ++added)
        {
            const Corner& other = polygon.corners[added];
            if (Grazes(corner, other.place) && Grazes(other, corner.place))
                corner.legs->push_back({added, Distance(corner.place, other.place), {}});
        }
    }
}

void PolygonGround::AddCorners(Polygon& polygon, int area)
{
    const Path& path = polygon.areas[area].path;
    if (path.size() < 3) return;

    // Adds up to twice the signed area, of which only the sign is used: it tells which way round
    // the path runs.
    float size = 0;
    for (std::size_t corner = 0; corner < path.size(); ++corner)
        size += Cross(path[corner], path[(corner + 1) % path.size()]);

    // A hole stands out where it is convex, the outline where it isn't.
    const float outward = (size > 0) == (area > 0) ? 1 : -1;
    for (std::size_t corner = 0; corner < path.size(); ++corner)
    {
        const engine::Vector2 previous = path[(corner + path.size() - 1) % path.size()];
        const engine::Vector2 place = path[corner];
        const engine::Vector2 next = path[(corner + 1) % path.size()];
        // The square (0, 0), (4, 0), (4, 4), (0, 4) has a size of 32, and each turn gives 16. As
        // an outline its outward is -1 and no corner counts; as a hole it is 1 and all four do. A
        // straight corner gives 0 and is left out.
        const bool standsOut = Cross(place - previous, next - place) * outward > 0;
        if (standsOut) polygon.corners.push_back({place, previous, next, area, {}, {}});
    }
}

// --- What is ground ---

bool PolygonGround::Contains(engine::Vector2 point, std::size_t polygon) const
{
    const std::vector<Area>& areas = polygons[polygon].areas;
    if (areas.empty() || !areas.front().Contains(point)) return false;
    return std::none_of(areas.begin() + 1, areas.end(), [&](const Area& hole) { return hole.Contains(point); });
}

bool PolygonGround::IsOnGround(engine::Vector2 point) const
{
    for (std::size_t polygon = 0; polygon < polygons.size(); ++polygon)
    {
        if (Contains(point, polygon)) return true;
    }
    return false;
}

bool PolygonGround::Touches(engine::Vector2 point, float radius) const
{
    for (std::size_t polygon = 0; polygon < polygons.size(); ++polygon)
    {
        if (Touches(point, radius, polygon)) return true;
    }
    return false;
}

bool PolygonGround::Touches(engine::Vector2 point, float radius, std::size_t polygon) const
{
    if (Contains(point, polygon)) return true;

    // An edge counts where there is ground on one of its sides.
    const float aside = 0.01f * radius;
    for (const Area& area : polygons[polygon].areas)
    {
        if (!area.IsNear(point, radius)) continue;
        for (std::size_t corner = 0; corner < area.path.size(); ++corner)
        {
            const engine::Vector2 from = area.path[corner];
            const engine::Vector2 to = area.path[(corner + 1) % area.path.size()];
            engine::Vector2 closest = ClosestOnEdge(from, to, point);
            if ((closest - point).LengthSquared() > radius * radius) continue;

            const engine::Vector2 along = (to - from).Normalized();
            const engine::Vector2 normal = engine::Vector2(-along.y, along.x) * aside;
            // With a radius of 1, the place moves 0.02 towards the edge's middle and is then tried
            // 0.01 to either side. A hole's edge that runs outside the outline finds no ground on
            // either side and doesn't count.
            closest += ((from + to) / 2 - closest).Normalized() * (2 * aside); // beside a corner, not beyond it
            if (Contains(closest + normal, polygon) || Contains(closest - normal, polygon)) return true;
        }
    }
    return false;
}

const engine::Region& PolygonGround::GetRegion(Polygon& polygon)
{
    // Built on first use. Change replaces the whole polygon, which unsets the region, so it can't
    // outlive the paths it was made from.
    if (!polygon.region)
    {
        std::vector<Path> paths;
        for (const Area& area : polygon.areas)
            paths.push_back(area.path);
        polygon.region.emplace(paths);
    }
    return *polygon.region;
}

engine::Vector2 PolygonGround::ClosestPoint(engine::Vector2 point, std::size_t polygon) const
{
    // A point up to half the margin beyond the edge is returned unchanged rather than pulled onto
    // it.
    return Touches(point, margin / 2, polygon) ? point : GetRegion(polygons[polygon]).ClosestPoint(point);
}

bool PolygonGround::IsLineClear(engine::Vector2 from, engine::Vector2 to) const
{
    const engine::Vector2 way = to - from;
    const float length = way.Length();
    if (length <= 0) return true;

    // Between two places where it meets an edge, the line stays inside or outside.
    constexpr float tolerance = 1e-3f;
    // Cross(way, p - from) is the distance of p from the line times the line's length, so the
    // tolerance is scaled by that length too.
    const float slack = tolerance * length;
    cuts.assign({0, 1});
    for (const Polygon& polygon : polygons)
    {
        for (const Area& area : polygon.areas)
        {
            if (!area.IsNear(from, to, tolerance)) continue;

            const std::size_t before = cuts.size();
            const Path& path = area.path;
            engine::Vector2 start = path.back();
            float sideOfStart = Cross(way, start - from);
            for (const engine::Vector2 end : path)
            {
                const engine::Vector2 edge = end - start;
                const float sideOfEnd = Cross(way, end - from);
                const bool isAside =
                    (sideOfStart > slack && sideOfEnd > slack) || (sideOfStart < -slack && sideOfEnd < -slack);
                const float across = isAside ? 0 : Cross(way, edge);
                // The fraction of the way at which it meets the edge's line. From (0, 0) to (10,
                // 0), the edge from (4, -1) to (4, 1) gives 8 / 20 = 0.4. Edges that are parallel
                // or wholly to one side get 0 and add no cut.
                const float place = across == 0 ? 0 : Cross(start - from, edge) / across;
                if (place > 0 && place < 1) cuts.push_back(place);
                start = end;
                sideOfStart = sideOfEnd;
            }
            // Most lines end at the first hole that they cross.
            const bool isCrossed = polygons.size() == 1 && &area != &polygon.areas.front() && cuts.size() == before + 2;
            // Holds for a single polygon only, since another one could be ground across the hole.
            // If the middle between the two cuts is farther than the margin from each edge of the
            // hole, no ground is near enough for the sampling below to succeed.
            if (isCrossed && area.IsDeepInside(from + way * ((cuts[before] + cuts[before + 1]) / 2), margin))
                return false;
        }
    }
    std::ranges::sort(cuts);

    for (std::size_t cut = 1; cut < cuts.size(); ++cut)
    {
        const float start = cuts[cut - 1];
        const float extent = cuts[cut] - start;
        // The middle speaks for the whole stretch, and stretches shorter than the tolerance are
        // let through.
        if (extent * length < tolerance || IsOnGround(from + way * (start + extent / 2))) continue;

        // Outside: it must not leave the edge, along which it may run.
        const int samples = static_cast<int>(extent * length / (margin / 4)) + 1;
        // With a margin of 0.5, a stretch of length 1 gets 1 / 0.125 + 1 = 9 samples. They lie
        // closer together than the radius that Touches is given, so the circles overlap.
        for (int sample = 0; sample < samples; ++sample)
        {
            const float part = start + extent * (static_cast<float>(sample) + 0.5f) / static_cast<float>(samples);
            if (!Touches(from + way * part, margin * 3 / 8)) return false;
        }
    }
    return true;
}

// --- Ways ---

bool PolygonGround::Grazes(const Corner& corner, engine::Vector2 from) const
{
    // Who stands a little beyond an edge goes along it.
    const float slack = margin / 2;
    const engine::Vector2 way = corner.place - from;
    const auto getSide = [&](engine::Vector2 end)
    {
        const engine::Vector2 edge = end - corner.place;
        // Divided by the edge's length, this is how far from lies off the edge's line. With a
        // margin of 1, a corner at (0, 0), its neighbour at (4, 0) and from at (-3, 0.4), 1.6 is
        // within 0.5 * 4 and counts as 0.
        const float side = Cross(way, edge);
        return std::abs(side) <= slack * edge.Length() ? 0 : side;
    };
    // Neighbours on opposite sides give a negative product: the line would run between the two
    // edges. Going along either edge gives 0 and passes.
    return getSide(corner.previous) * getSide(corner.next) >= 0;
}

std::vector<PolygonGround::Leg>& PolygonGround::GetLegs(Polygon& polygon, int index) const
{
    Corner& corner = polygon.corners[index];
    if (corner.legs) return *corner.legs;

    corner.legs.emplace();
    for (int other = 0; other < std::ssize(polygon.corners); ++other)
    {
        const Corner& next = polygon.corners[other];
        // Both ends are tested, because a line that grazes one corner may cut into the other.
        // Whether anything lies in between stays open until FindWay asks.
        if (other != index && Grazes(next, corner.place) && Grazes(corner, next.place))
            corner.legs->push_back({other, Distance(corner.place, next.place), {}});
    }
    return *corner.legs;
}

std::vector<engine::Vector2> PolygonGround::FindWay(engine::Vector2 from, engine::Vector2 to, std::size_t index) const
{
    Polygon& polygon = polygons[index];
    std::vector<Corner>& corners = polygon.corners;

    // Negative values can't clash with corner indices, so previous can hold them side by side.
    constexpr int start = -1;
    constexpr int end = -2;
    constexpr int unknown = -3;
    struct Step
    {
        float estimate = 0; ///< of the whole way
        float length = 0;   ///< of the way to its end
        int from = start;
        int to = end;
        int leg = unknown; ///< among those of the corner

        // A priority_queue puts its greatest element on top; the reversed comparison brings out
        // the lowest estimate instead.
        bool operator<(const Step& other) const { return estimate > other.estimate; }
    };
    std::priority_queue<Step> steps;
    // Also marks which corners are settled: an entry other than unknown is not changed again.
    std::vector<int> previous(corners.size(), unknown);
    std::vector<float> known(corners.size(), std::numeric_limits<float>::infinity()); ///< of a clear way to each
    const auto add = [&](float lengthBefore, float length, int last, int next, int leg)
    {
        // The straight distance is never more than what is really left, so a longer way can't be
        // taken before a shorter one that is still waiting.
        const float left = next == end ? 0 : Distance(corners[next].place, to);
        steps.push({lengthBefore + length + left, lengthBefore + length, last, next, leg});
    };
    add(0, Distance(from, to), start, end, unknown);
    for (int next = 0; next < std::ssize(corners); ++next)
    {
        if (Grazes(corners[next], from)) add(0, Distance(from, corners[next].place), start, next, unknown);
    }

    // Whether a leg is clear takes time to tell. It is asked only when no other could be shorter.
    while (!steps.empty())
    {
        const Step step = steps.top();
        steps.pop();
        if (step.to != end && previous[step.to] != unknown) continue;
        if (step.to != end)
        {
            Corner& corner = corners[step.to];
            if (!corner.isFree) corner.isFree = Touches(corner.place, margin, index);
            if (!*corner.isFree) continue;
        }

        const engine::Vector2 before = step.from == start ? from : corners[step.from].place;
        const engine::Vector2 place = step.to == end ? to : corners[step.to].place;
        if (step.leg == unknown)
        {
            if (!IsLineClear(before, place)) continue;
        }
        else
        {
            // A leg's answer is kept for later searches. Lines from the start or to the end are
            // tested anew, as those places belong to this call.
            std::optional<bool>& isClear = (*corners[step.from].legs)[step.leg].isClear;
            if (!isClear) isClear = IsLineClear(before, place);
            if (!*isClear) continue;
        }

        if (step.to == end)
        {
            std::vector<engine::Vector2> way{to};
            // Follows previous back to the start, so the list is built in reverse. A way that is
            // found has at least two points, even when from equals to, which sets it apart from
            // the empty result.
            for (int corner = step.from; corner != start; corner = previous[corner])
                way.push_back(corners[corner].place);
            way.push_back(from);
            std::ranges::reverse(way);
            return way;
        }
        previous[step.to] = step.from;

        // The shortest way is taut: at a corner it turns towards what lies behind it.
        const Corner& corner = corners[step.to];
        const engine::Vector2 arrival = place - before;
        // The sign tells on which side the corner's edges lie. Arriving along (1, 0) with
        // neighbours at (0, -2) and (-2, 0) from the corner, side is -2: going on by (1, -1) is
        // kept, by (1, 1) dropped.
        const float side = Cross(arrival, corner.previous - place) + Cross(arrival, corner.next - place);
        const auto staysTaut = [&](engine::Vector2 next)
        { return Cross(arrival, next - place) * (side < 0 ? -1 : 1) >= -1e-4f; };
        if (Grazes(corner, to) && staysTaut(to)) add(step.length, Distance(place, to), step.to, end, unknown);
        const std::vector<Leg>& legs = GetLegs(polygon, step.to);
        for (int index = 0; index < std::ssize(legs); ++index)
        {
            const Leg& leg = legs[index];
            const float length = step.length + leg.length;
            const bool isOpen = leg.isClear.value_or(true) && previous[leg.to] == unknown && length < known[leg.to];
            if (!isOpen || !staysTaut(corners[leg.to].place)) continue;
            // Only a leg known to be clear may shut out longer ones. An untested one may prove
            // blocked, and then a longer way to the same corner is still needed.
            if (leg.isClear) known[leg.to] = length;
            add(step.length, leg.length, step.to, leg.to, index);
        }
    }
    return {};
}

std::vector<engine::Vector2> PolygonGround::FindWayNear(engine::Vector2 from, engine::Vector2 to,
                                                        std::size_t polygon) const
{
    std::vector<engine::Vector2> places;
    for (const auto& [start, end] : GetRegion(polygons[polygon]).GetOutline())
        places.push_back(ClosestOnEdge(start, end, to));
    std::ranges::sort(places, {}, [&](engine::Vector2 place) { return (place - to).LengthSquared(); });
    // When a corner is closest to the target, both of its edges yield it. Without this, a search
    // that fails there would be run twice.
    const auto repeated = std::ranges::unique(places);
    places.erase(repeated.begin(), repeated.end());
    for (const engine::Vector2 place : places)
    {
        std::vector<engine::Vector2> way = FindWay(from, place, polygon);
        if (!way.empty()) return way;
    }
    // If no place can be reached the result is the start alone, not an empty list as from FindWay.
    return {from};
}

} // namespace Vel
