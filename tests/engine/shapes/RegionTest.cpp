/*
 * Checks Region, an area given by an outline with holes or by a circle, against slow but simple
 * calculations and against cases worked out by hand. The helpers decide by winding angles whether
 * a point is covered, and the random test compares containment, closest points, reach and rays
 * with them. The other tests cover paths without area, holes that touch and signed distances
 * between two regions. In a list of paths the first is the outline and the rest are holes.
 */
#include "engine/shapes/Region.h"
#include "engine/core/Random.h"
#include <gtest/gtest.h>
#include <numbers>

using namespace engine;

namespace
{

using Paths = std::vector<Region::Path>;

// Goes counter-clockwise from the lower left corner. The first corner isn't repeated, as the last
// one joins up with it.
Region::Path Box(float left, float bottom, float right, float top)
{
    return {{left, bottom}, {right, bottom}, {right, top}, {left, top}};
}

/// By the turns that the corners make about the point.
bool IsEnclosed(const Region::Path& path, Vector2 point)
{
    // Each step adds the signed angle between two neighbouring corners as seen from the point.
    // Around a point outside they cancel out to 0, around one inside a plain box they make a full
    // turn.
    double sum = 0;
    for (std::size_t index = 0; index < path.size(); ++index)
    {
        const Vector2 from = path[index] - point;
        const Vector2 to = path[(index + 1) % path.size()] - point;
        sum += std::atan2(Cross(from, to), Dot(from, to));
    }
    // An odd number of turns counts as inside, so the middle of a star that is wound twice is
    // outside. Clockwise paths give -1, which is odd as well. An empty path gives 0.
    return std::lround(sum / (2 * std::numbers::pi)) % 2 != 0;
}

bool IsCovered(const Paths& paths, Vector2 point)
{
    // Needs at least one path, since the first is read without a check.
    return IsEnclosed(paths.front(), point) &&
           std::none_of(paths.begin() + 1, paths.end(), [&](const auto& hole) { return IsEnclosed(hole, point); });
}

/// Whether something right beside the point is covered, be it only a thin tip.
bool IsAtEdge(const Paths& paths, Vector2 point)
{
    constexpr float goldenAngle = 2.3999632f; // spreads evenly, however many it takes
    // The steps are about 0.018 degrees apart on average, fine enough to find a narrow tip. The
    // search ends at the first hit, so the full count is spent just on failures.
    for (int step = 0; step < 20000; ++step)
    {
        const float angle = static_cast<float>(step) * goldenAngle;
        if (IsCovered(paths, point + Vector2(std::cos(angle), std::sin(angle)) * 0.001f)) return true;
    }
    return false;
}

/// An outline that may cross itself, and holes that may overlap it and each other.
Paths MakeRandomPaths(Random& random)
{
    // At least 1, so that there is an outline for IsCovered to read.
    Paths paths(static_cast<std::size_t>(random.Range(1, 5)));
    for (Region::Path& path : paths)
    {
        const bool isOutline = &path == &paths.front();
        const Vector2 center =
            isOutline ? Vector2::Zero : Vector2(random.Range(-5.0f, 5.0f), random.Range(-5.0f, 5.0f));
        // Hole centers lie within 5 and reach 3 further, so holes and outline alike stay within 8
        // of the origin, which the grid of the test relies on.
        const float reach = isOutline ? 8 : 3;
        path.resize(static_cast<std::size_t>(random.Range(3, 12)));
        for (Vector2& corner : path)
        {
            corner = center + Vector2(random.Range(-reach, reach), random.Range(-reach, reach));
        }
    }
    return paths;
}

} // namespace

TEST(Region, AgreesWithASlowSearchOnRandomPolygons)
{
    // A fixed seed gives the same polygons in each run, so the round number in a failure is enough
    // to find the case again.
    Random random(3);
    for (int round = 0; round < 60; ++round)
    {
        SCOPED_TRACE(round);
        const Paths paths = MakeRandomPaths(random);
        const Region region(paths);

        std::vector<Vector2> covered;
        // Starts just outside the reach of 8 and takes 65 steps each way. The covered points are
        // kept to measure distances against.
        for (float x = -8.03f; x < 8; x += 0.25f)
        {
            for (float y = -8.03f; y < 8; y += 0.25f)
            {
                const Vector2 point(x, y);
                ASSERT_EQ(region.Contains(point), IsCovered(paths, point)) << x << ", " << y;
                if (region.Contains(point)) covered.push_back(point);
            }
        }
        for (int query = 0; query < 40; ++query)
        {
            const Vector2 point(random.Range(-10.0f, 10.0f), random.Range(-10.0f, 10.0f));
            const Vector2 closest = region.ClosestPoint(point);
            const float distance = Distance(point, closest);
            // A covered point is its own closest point, and the checks below are for points
            // outside.
            if (region.Contains(point))
            {
                EXPECT_EQ(distance, 0);
                continue;
            }
            // The region may be empty, or so thin that it slips between the grid points, and then
            // there is nothing to compare with.
            if (covered.empty()) continue;

            // This and the loop below belong together: the loop shows that the answer isn't too
            // far away, and this shows that it isn't too near, because the region really begins
            // there.
            EXPECT_TRUE(IsAtEdge(paths, closest));
            for (const Vector2 other : covered)
                ASSERT_LE(distance, Distance(point, other) + 1e-4f);
            EXPECT_TRUE(region.Touches(point, distance + 1e-4f));
            EXPECT_FALSE(region.Touches(point, distance - 1e-4f));

            const Vector2 direction = Vector2(random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f)).Normalized();
            const auto contact = region.CastRay(point, direction, 12);
            // Without a contact the whole length of 12 must be free.
            const float free = contact ? contact->distance : 12;
            // Walks along the ray in small steps and stops just short of the contact, where
            // rounding could decide either way.
            for (float passed = 0; passed < free - 1e-3f; passed += 0.02f)
            {
                ASSERT_FALSE(IsCovered(paths, point + direction * passed));
            }
            if (!contact) continue;
            EXPECT_TRUE(IsAtEdge(paths, point + direction * free));
            // The normal faces against the ray, or at most stands square to it.
            EXPECT_LE(Dot(contact->normal, direction), 0);
        }
    }
}

TEST(Region, PathsWithoutAnAreaEncloseNothing)
{
    // In turn: no paths, an outline without corners, a hole without an outline to cut, a line of
    // two corners, and an outline swallowed by its hole.
    const Paths empty[] = {{}, {{}}, {{}, Box(0, 0, 1, 1)}, {{{0, 0}, {2, 2}}}, {Box(0, 0, 2, 2), Box(-1, -1, 3, 3)}};
    for (const Paths& paths : empty)
    {
        const Region region(paths);
        EXPECT_FALSE(region.Contains({1, 1}));
        EXPECT_FALSE(region.Touches({1, 1}, 5));
        EXPECT_FALSE(region.CastRay({-5, 1}, {1, 0}, 20));
        // With nothing to be close to, the point itself comes back.
        EXPECT_EQ(region.ClosestPoint({7, 1}), Vector2(7, 1));
    }
    // Here the holes are what has no area. They must take nothing away, not even at (1, 1), which
    // lies right on the line.
    const Region pierced({Box(0, 0, 2, 2), {}, {{0, 0}, {2, 2}}});
    EXPECT_TRUE(pierced.Contains({1, 1}));
    EXPECT_FLOAT_EQ(pierced.CastRay({-5, 1}, {1, 0}, 20)->distance, 5);
}

TEST(Region, HolesThatMeetLeaveNoGap)
{
    // The second hole begins where the first one ends, but for rounding.
    const float seam = std::nextafter(5.1f, 6.0f);
    const Region region({Box(0, 0, 10, 10), Box(2, 2, 5.1f, 8), Box(seam, 2, 8, 8)});
    // The strip is 0.01 away and within the radius of 0.02, yet it must not count. The ray below
    // likewise passes over it and stops at 8, the far side of the second hole.
    EXPECT_FALSE(region.Touches({5.11f, 5}, 0.02f));
    EXPECT_FLOAT_EQ(region.CastRay({5, 5}, {1, 0}, 20)->distance, 3);

    // Along the edge of a hole, the region is still within reach.
    EXPECT_TRUE(region.Touches({2, 5}, 0.02f));
    // The edge of the hole is at x = 2, so this point is 0.01 into the hole and within reach,
    // while the next one is 0.03 in and beyond it.
    EXPECT_TRUE(region.Touches({2.01f, 5}, 0.02f));
    EXPECT_FALSE(region.Touches({2.03f, 5}, 0.02f));
}

TEST(Region, DistanceIsNegativeForWhatOverlaps)
{
    const Region box({Box(0, 0, 4, 4)});
    const Region ring({Box(-5, -5, 9, 9), Box(-2, -2, 6, 6)});
    const struct
    {
        const char* what;
        Region a;
        Region b;
        // For an overlap, the shortest move that parts the two, as a negative number. The cross
        // covers x from 1 to 2 of a box that begins at 0, so moving it left by 2 is enough,
        // however tall it is.
        float distance;
    } cases[] = {
        {"side by side", box, Region({Box(7, 1, 8, 2)}), 3},
        {"corner to corner", box, Region({Box(7, 8, 9, 9)}), 5},
        {"half a unit in", box, Region({Box(3.5f, 1, 8, 3)}), -0.5f},
        {"a cross", box, Region({Box(1, -3, 2, 9)}), -2},
        {"inside", box, Region({Box(1, 1, 2, 2)}), -2},
        {"the same", box, box, -4},
        {"in a hole", box, ring, 2},
        {"circle beside a box", box, Region({7, 2}, 1), 2},
        {"circle over an edge", box, Region({4.5f, 2}, 1), -0.5f},
        {"circle in a box", box, Region({3, 2}, 1), -2},
        {"circles", Region({0, 0}, 1), Region({3, 4}, 2), 2},
        {"circles that overlap", Region({0, 0}, 4), Region({3, 4}, 2), -1},
        {"one circle", Region({0, 0}, 1), Region({0, 0}, 1), -2},
    };
    for (const auto& [what, a, b, distance] : cases)
    {
        SCOPED_TRACE(what);
        // Distance must be the same from both sides, and Touches must agree with its sign.
        EXPECT_FLOAT_EQ(a.DistanceTo(b), distance);
        EXPECT_FLOAT_EQ(b.DistanceTo(a), distance);
        EXPECT_EQ(a.Touches(b), distance <= 0);
        EXPECT_EQ(b.Touches(a), distance <= 0);
    }
    // An empty region is infinitely far from everything, so it touches nothing.
    EXPECT_TRUE(std::isinf(box.DistanceTo(Region())));
}
