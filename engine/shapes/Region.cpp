/*
 * Tells what a polygon with holes or a circle covers, how far it is from points and other regions,
 * and where a ray meets it. The edges of the paths, looked up by height, serve the inside test
 * alone. Distances and rays work on the boundary, which `Boundary` derives from those edges on
 * first demand. A circle is a boundary edge without length plus a radius, so it shares the
 * distance code. Const methods may fill the boundary, so the first such call must not run on two
 * threads at once.
 */
#include "engine/shapes/Region.h"
#include <algorithm>
#include <limits>

namespace engine
{

namespace
{

constexpr float endless = std::numeric_limits<float>::infinity();

/// Whether the edge passes the point's height to the right of it. The lower end of an edge counts, the upper one does
/// not, and what a float can tell apart is told apart.
bool IsRightOf(Vector2 point, Vector2 from, Vector2 to)
{
    const bool isRising = to.y > point.y;
    // Level edges end here too, as both their ends are on the same side of the height.
    if ((from.y > point.y) == isRising) return false;

    // For the point (1, 1) and the edge from (2, 0) to (2, 2), this is 0 * 1 - (-1) * 2 = 2: a
    // rising edge to the right. The same edge falling gives -2.
    const double side = (static_cast<double>(to.x) - from.x) * (static_cast<double>(point.y) - from.y) -
                        (static_cast<double>(point.x) - from.x) * (static_cast<double>(to.y) - from.y);
    return isRising ? side > 0 : side < 0;
}

} // namespace

// `boundary` has to stay declared before `boundaryByHeight`, which is initialised from it. `edges`
// stays empty, so `IsInPaths` is false for a circle.
Region::Region(Vector2 center, float radius)
    : min(center - Vector2(radius, radius)),
      max(center + Vector2(radius, radius)),
      radius(radius),
      isBoundaryKnown(true),
      boundary{{center, center}},
      boundaryByHeight(SortByHeight(boundary))
{
}

Region::Region(const std::vector<Path>& paths)
{
    if (paths.empty() || paths.front().empty()) return;

    // The first path alone sets the box, since later ones only take away from it.
    min = max = paths.front().front();
    for (const Vector2 corner : paths.front())
    {
        min = {std::min(min.x, corner.x), std::min(min.y, corner.y)};
        max = {std::max(max.x, corner.x), std::max(max.y, corner.y)};
    }
    for (std::uint32_t index = 0; index < paths.size(); ++index)
    {
        const Path& path = paths[index];
        for (std::size_t corner = 0; corner < path.size(); ++corner)
        {
            // The remainder closes the path: of four corners, the last edge runs from corner 3 to
            // corner 0.
            edges.push_back({path[corner], path[(corner + 1) % path.size()], index});
        }
    }
    edgesByHeight = SortByHeight(edges);
}

Bands Region::SortByHeight(const std::vector<Edge>& edges)
{
    std::vector<Range> heights;
    heights.reserve(edges.size());
    for (const Edge& edge : edges)
    {
        heights.push_back({std::min(edge.from.y, edge.to.y), std::max(edge.from.y, edge.to.y)});
    }
    Bands bands;
    bands.Build(heights);
    return bands;
}

// --- What it covers ---

bool Region::Contains(Vector2 point) const
{
    if (radius > 0) return (point - boundary.front().from).LengthSquared() < radius * radius;
    return IsInPaths(point);
}

bool Region::IsInPaths(Vector2 point) const
{
    if (point.x < min.x || point.x > max.x || point.y < min.y || point.y > max.y) return false;

    // The edges come path by path: the point must lie inside the first one and outside all others.
    std::uint32_t path = 0;
    bool isInside = false;
    for (const std::uint32_t index : edgesByHeight.At(point.y))
    {
        const Edge& edge = edges[index];
        if (edge.path != path)
        {
            // Judges the path just finished: outside the first or inside a later one settles it. A
            // height that the first path does not reach fails here as well, because `isInside` is
            // still false. This relies on edges of one path coming together.
            if (isInside != (path == 0)) return false;
            path = edge.path;
            isInside = false;
        }
        if (IsRightOf(point, edge.from, edge.to)) isInside = !isInside;
    }
    // The last path has had no successor to judge it. With no edges at this height the answer is
    // false.
    return isInside == (path == 0);
}

// --- Where it ends ---

const std::vector<Region::Edge>& Region::Boundary() const
{
    if (isBoundaryKnown) return boundary;

    // Edges that lie nearer than this are one, as their corners may come out of different calculations.
    const float farthest = std::max({std::abs(min.x), std::abs(min.y), std::abs(max.x), std::abs(max.y)});
    // The thickness grows with the distance from the origin, as the steps between floats do: 0.004
    // for a region that reaches out to 1000.
    for (const Edge& edge : edges)
        AddBoundaryOf(edge, farthest * 4e-6f);
    boundaryByHeight = SortByHeight(boundary);
    isBoundaryKnown = true;
    return boundary;
}

std::vector<std::pair<Vector2, Vector2>> Region::GetOutline() const
{
    std::vector<std::pair<Vector2, Vector2>> outline;
    if (radius > 0) return outline;

    for (const Edge& edge : Boundary())
        outline.emplace_back(edge.from, edge.to);
    return outline;
}

// Cuts the edge wherever another touches or crosses it and keeps the pieces with cover on one side
// only.
void Region::AddBoundaryOf(const Edge& edge, float thickness) const
{
    const Vector2 along = edge.to - edge.from;
    const float length = along.Length();
    if (length == 0) return;

    // Between two cuts, nothing changes on either side.
    std::vector<float> cuts{0, 1};
    const auto cut = [&](Vector2 point)
    {
        const float place = Dot(point - edge.from, along) / (length * length);
        if (place > 0 && place < 1) cuts.push_back(place);
    };
    const float bottom = std::min(edge.from.y, edge.to.y) - thickness;
    const float top = std::max(edge.from.y, edge.to.y) + thickness;
    for (const std::uint32_t index : edgesByHeight.Between(bottom, top))
    {
        const Edge& other = edges[index];
        const float sideOfFrom = Cross(along, other.from - edge.from) / length;
        const float sideOfTo = Cross(along, other.to - edge.from) / length;
        if (std::abs(sideOfFrom) <= thickness) cut(other.from);
        if (std::abs(sideOfTo) <= thickness) cut(other.to);
        if ((sideOfFrom < 0) != (sideOfTo < 0))
        {
            // Sides of 1 and -3 put the crossing at 1 / (1 + 3) = 0.25 of the other edge. The
            // divisor is not 0, since just one side is negative. `cut` drops a crossing beyond the
            // ends of this edge.
            cut(LerpUnclamped(other.from, other.to, sideOfFrom / (sideOfFrom - sideOfTo)));
        }
    }
    std::ranges::sort(cuts);

    const Vector2 aside = Vector2(-along.y, along.x) * (thickness / length);
    for (std::size_t index = 1; index < cuts.size(); ++index)
    {
        const Vector2 from = Lerp(edge.from, edge.to, cuts[index - 1]);
        const Vector2 to = Lerp(edge.from, edge.to, cuts[index]);
        const Vector2 middle = (from + to) / 2;
        // One test in the middle speaks for the whole piece. Where two holes overlap, the edge of
        // one inside the other has no cover on either side and is dropped.
        if (IsInPaths(middle + aside) != IsInPaths(middle - aside)) boundary.push_back({from, to});
    }
}

// --- Distances ---

Vector2 Region::ClosestPoint(const Edge& edge, Vector2 point)
{
    const Vector2 along = edge.to - edge.from;
    const float lengthSquared = along.LengthSquared();
    // The edge of a circle is such a point; the division below would be 0 / 0.
    if (lengthSquared == 0) return edge.from;

    return edge.from + along * Clamp01(Dot(point - edge.from, along) / lengthSquared);
}

float Region::DistanceSquared(const Edge& a, const Edge& b)
{
    const auto isCrossed = [](const Edge& line, const Edge& by)
    {
        const Vector2 along = line.to - line.from;
        const float sideOfFrom = Cross(along, by.from - line.from);
        const float sideOfTo = Cross(along, by.to - line.from);
        return (sideOfFrom < 0 && sideOfTo > 0) || (sideOfFrom > 0 && sideOfTo < 0);
    };
    // Edges that do not cross are nearest at an end of one of them, so four distances are enough.
    // Ends that merely touch come out as 0 there.
    if (isCrossed(a, b) && isCrossed(b, a)) return 0;

    const auto distance = [](const Edge& edge, Vector2 point)
    { return (ClosestPoint(edge, point) - point).LengthSquared(); };
    return std::min({distance(a, b.from), distance(a, b.to), distance(b, a.from), distance(b, a.to)});
}

Vector2 Region::ClosestPoint(Vector2 point) const
{
    if (Contains(point)) return point;

    Vector2 closest = point;
    float leastSquared = endless;
    for (const Edge& edge : Boundary())
    {
        const Vector2 candidate = ClosestPoint(edge, point);
        const float distanceSquared = (candidate - point).LengthSquared();
        if (distanceSquared >= leastSquared) continue;

        closest = candidate;
        leastSquared = distanceSquared;
    }
    // For a circle, `closest` is the centre so far: radius 2 about (0, 0) and the point (5, 0)
    // give (2, 0). For a polygon the radius is 0 and adds nothing.
    return closest + (point - closest).Normalized() * radius;
}

bool Region::Touches(Vector2 center, float circleRadius) const
{
    // Deep inside a polygon no edge may be within reach, so this has to be asked first.
    if (IsInPaths(center)) return true;

    // Called to fill `boundaryByHeight`, which is read below.
    Boundary();
    const float reach = circleRadius + radius;
    for (const std::uint32_t index : boundaryByHeight.Between(center.y - reach, center.y + reach))
    {
        const Vector2 closest = ClosestPoint(boundary[index], center);
        if ((closest - center).LengthSquared() <= reach * reach) return true;
    }
    return false;
}

bool Region::Touches(const Region& other) const
{
    return GapTo(other) <= radius + other.radius;
}

float Region::DistanceTo(const Region& other) const
{
    const float gap = GapTo(other);
    // Circles of radius 2 with centres 3 apart have a gap of 3 and a distance of 3 - 4 = -1.
    // `DepthIn` is needed only where the gap itself is 0.
    return gap > 0 ? gap - radius - other.radius : -DepthIn(other);
}

/// Between the two without their thickness; 0 when they overlap.
float Region::GapTo(const Region& other) const
{
    float leastSquared = endless;
    for (const Edge& edge : Boundary())
    {
        // A region wholly within the other crosses none of its edges, so corners are tested too,
        // here and the other way round below.
        if (other.IsInPaths(edge.from)) return 0;
        for (const Edge& otherEdge : other.Boundary())
        {
            leastSquared = std::min(leastSquared, DistanceSquared(edge, otherEdge));
        }
    }
    for (const Edge& edge : other.Boundary())
    {
        if (IsInPaths(edge.from)) return 0;
    }
    return std::sqrt(leastSquared);
}

/// The shortest way out of each other, straight away from one of the edges.
float Region::DepthIn(const Region& other) const
{
    float depth = endless;
    for (const Region* region : {this, &other})
    {
        for (const Edge& edge : region->Boundary())
        {
            const Vector2 along = (edge.to - edge.from).Normalized();
            if (along.LengthSquared() == 0) continue;

            const Vector2 axis(-along.y, along.x);
            const Range own = Project(axis);
            const Range others = other.Project(axis);
            // Ranges of 0 to 4 and 3 to 8 can part by 4 - 3 = 1 one way or 8 - 0 = 8 the other;
            // the smaller counts.
            depth = std::min({depth, own.to - others.from, others.to - own.from});
        }
    }
    // Circles have no edge with a direction. Their gap is 0 when the centres coincide, so the way
    // out is both radii.
    const bool areCircles = depth == endless;
    return areCircles ? radius + other.radius : depth;
}

Range Region::Project(Vector2 axis) const
{
    Range range{endless, -endless};
    for (const Edge& edge : Boundary())
    {
        const float place = Dot(edge.from, axis);
        range = {std::min(range.from, place), std::max(range.to, place)};
    }
    return {range.from - radius, range.to + radius};
}

// --- Rays ---

std::optional<Region::RayContact> Region::CastRay(Vector2 origin, Vector2 direction, float length) const
{
    if (Contains(origin)) return RayContact{0, -direction};

    std::optional<RayContact> nearest;
    const auto meet = [&](float distance, Vector2 normal)
    {
        // Drops what lies behind the origin or past the end; of equal distances the first one met
        // stays.
        if (distance < 0 || distance > length || (nearest && nearest->distance <= distance)) return;
        nearest = RayContact{distance, normal};
    };
    if (radius > 0)
    {
        const Vector2 toCenter = boundary.front().from - origin;
        const float aside = Cross(direction, toCenter);
        if (std::abs(aside) > radius) return std::nullopt;

        // With radius 5, a centre 10 ahead and 3 aside, the ray enters at 10 - sqrt(25 - 9) = 6.
        // The check above keeps the root from being negative.
        const float distance = Dot(direction, toCenter) - std::sqrt(radius * radius - aside * aside);
        meet(distance, (direction * distance - toCenter).Normalized());
        return nearest;
    }
    for (const Edge& edge : Boundary())
    {
        // Neighbours judge their common corner alike, so that no ray slips through between them.
        const float sideOfFrom = Cross(direction, edge.from - origin);
        const float sideOfTo = Cross(direction, edge.to - origin);
        const bool isMet = (sideOfFrom <= 0 && sideOfTo >= 0) || (sideOfFrom >= 0 && sideOfTo <= 0);
        // Equal sides are both 0 here: the edge lies along the ray, or the direction is 0.
        // Dividing by their difference would fail.
        if (!isMet || sideOfFrom == sideOfTo) continue;

        const Vector2 point = LerpUnclamped(edge.from, edge.to, sideOfFrom / (sideOfFrom - sideOfTo));
        const Vector2 along = (edge.to - edge.from).Normalized();
        const Vector2 normal(-along.y, along.x);
        meet(Dot(direction, point - origin), Dot(normal, direction) > 0 ? -normal : normal);
    }
    return nearest;
}

} // namespace engine
