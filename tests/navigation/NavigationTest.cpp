/*
 * Asks the navigation engines for ways over small grounds whose answers can be worked out by hand,
 * and compares the points. Most scenes put a hole between (-3, 1) and (3, 1), so that one point
 * means a straight walk and more points mean a detour. Where the polygon method must give exact
 * corners, the grid method is held to looser bounds. Some tests go below the engine and use
 * PolygonGround or the grid directly. Open has to come before FindWay, which reads the engine from
 * the navigation manager.
 */
#include "engine/core/Random.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/SpriteRenderer.h"
#include "navigation/NavigationEngine_AStar2D.h"
#include "navigation/PolygonGround.h"
#include "tests/navigation/GroundTest.h"

using namespace Vel;
using engine::Vector2;
using engine::Vector3;
using Points = std::vector<Vector3>;

class NavigationTest : public GroundTest
{
protected:
    // The points returned leave out the start and end with the place that is reached, so a
    // straight way has a single point.
    static Points FindWay(Vector2 from, Vector2 to, const Char* character = nullptr)
    {
        return KickStarter::navigationManager()->navigationEngine->GetPointsArray(from, Vector3(to), character);
    }

    static float LengthOf(Vector2 from, const Points& way)
    {
        float length = 0;
        for (const Vector3& point : way)
            length += Distance(from, std::exchange(from, Vector2(point)));
        return length;
    }
};

TEST_F(NavigationTest, TheShortestWayLeadsAroundHoles)
{
    AddHole(Box({}, 1, 2));
    Open();
    // The hole covers x from -1 to 1 and y from -2 to 2. At y = 3 the straight line passes above
    // it; at y = 1 it doesn't, and over the top is shorter than underneath.
    EXPECT_EQ(FindWay({-3, 3}, {3, 3}), Points({{3, 3}}));
    EXPECT_EQ(FindWay({-3, 1}, {3, 1}), Points({{-1, 2}, {1, 2}, {3, 1}}));

    // Along the edge of a hole it is free, also where two of them meet.
    EXPECT_EQ(FindWay({-3, 2}, {3, 2}), Points({{3, 2}}));
    // This hole reaches from y = 2, the top of the first one, to y = 5, the edge of the ground.
    // The way over the top is closed and the one underneath remains.
    AddHole(Box({0, 3.5f}, 1, 1.5f));
    // The ground is open already, so the longer list has to be taken in explicitly.
    ground->ResetHoles();
    EXPECT_EQ(FindWay({-3, 1}, {3, 1}), Points({{-1, -2}, {1, -2}, {3, 1}}));

    // Beside the ground, the nearest place is meant.
    const Points way = FindWay({-3, 1}, {0, 0.5f});
    ASSERT_FALSE(way.empty());
    // (0, 0.5) lies in the hole, 1 from its left and right sides but 1.5 from its top. Either side
    // will do, hence the absolute value.
    EXPECT_NEAR(std::abs(way.back().x), 1, 1e-3);
}

TEST_F(NavigationTest, WhoStandsAHairBeyondAnEdgeGoesAlongIt)
{
    // It spans y from 0.5 to 5.5 and so cuts through the upper edge of the ground at 5.
    AddHole(Box({0, 3}, 1, 2.5f)); // a notch
    Open();
    // At 0.005 both ends lie inside the notch, at -0.005 just outside it. In each case the way
    // goes down one side, across below and up the other, which makes three points.
    for (const float beyond : {-0.005f, 0.0f, 0.005f})
        EXPECT_EQ(FindWay({-1 + beyond, 4}, {1 - beyond, 4}).size(), 3u) << beyond;
}

TEST_F(NavigationTest, TheWayToWhatCannotBeReachedEndsNearIt)
{
    // With a half height of 6 on a ground of 5, the hole cuts the ground into two separate parts.
    AddHole(Box({}, 1, 6));
    Open();
    engine::LogCapture log;
    // The walker stays on the left part, where (-1, 1) is the closest place to the target.
    EXPECT_EQ(FindWay({-3, 1}, {3, 1}), Points({{-1, 1}}));
    EXPECT_TRUE(log.Contains("Pathfinding error - cannot build spanning tree from (-3.00, 1.00) to (3.00, 1.00)"));

    Open(Vel_NavigationMethod::AStar2D);
    const Points way = FindWay({-3, 1}, {3, 1});
    ASSERT_EQ(way.size(), 1u);
    // The grid answers with places of cells, so it need not hit the edge itself.
    EXPECT_LT(Distance(way.front(), {-1, 1}), 0.1f);
}

TEST_F(NavigationTest, WhatIsKnownOfTheGroundFollowsItsChanges)
{
    // Each hole moves in turn. A ground that never knew another place must lead along the same ways.
    engine::Random random;
    const auto anyPlace = [&] { return Vector2(random.Range(-9.0f, 9.0f), random.Range(-4.0f, 4.0f)); };
    std::vector<PolygonGround::Path> paths{Box({}, 10, 5)};
    for (int hole = 0; hole < 12; ++hole)
        paths.push_back(Box(anyPlace(), random.Range(0.2f, 1.5f), random.Range(0.2f, 1.5f)));
    // This ground is kept through all changes, so whatever it remembers from earlier polygons
    // would show as a difference from the fresh one.
    PolygonGround known(0.02f);
    for (int change = 0; change < 100; ++change)
    {
        // Index 0 is the outline of the ground, which has to stay; holes begin at 1.
        const int moved = random.Range(1, static_cast<int>(paths.size()));
        // One hole goes at changes 9, 19 and so on, and one comes at 4, 14 and so on, so the
        // number of holes swings between 12 and 13 and its changes are covered too.
        if (change % 10 == 9) paths.erase(paths.begin() + moved);
        else paths[moved] = Box(anyPlace(), random.Range(0.2f, 1.5f), random.Range(0.2f, 1.5f));
        if (change % 10 == 4) paths.push_back(Box(anyPlace(), 0.5f, 0.5f));
        known.SetPolygons({paths});
        PolygonGround fresh(0.02f);
        fresh.SetPolygons({paths});
        for (int way = 0; way < 5; ++way)
        {
            // Both grounds get the same two ends, already brought onto the floor, so a difference
            // can only come from the search.
            const Vector2 from = known.ClosestPoint(anyPlace(), 0);
            const Vector2 to = known.ClosestPoint(anyPlace(), 0);
            ASSERT_EQ(known.FindWay(from, to, 0), fresh.FindWay(from, to, 0)) << "after change " << change;
        }
    }
}

TEST_F(NavigationTest, HolesComeAndGo)
{
    NavigationMesh& other = AddGround(Box({0, 20}, 10, 5));
    // The second path makes a hole in the middle of the other ground that belongs to its own
    // outline, not to its list of holes.
    other.GetComponent<engine::PolygonCollider>()->SetPathCount(2);
    other.GetComponent<engine::PolygonCollider>()->SetPath(1, Box({0, 20}, 1, 1));
    for (const Vel_NavigationMethod method : {Vel_NavigationMethod::PolygonCollider, Vel_NavigationMethod::AStar2D})
    {
        Open(method);
        engine::PolygonCollider& hole = AddPolygon("Hole", Box({}, 1, 2));
        engine::LogCapture log;
        ground->AddHole(&hole);
        EXPECT_TRUE(log.Contains("holes will not be saved because it has no RememberNavMesh2D script"));
        EXPECT_GT(FindWay({-3, 1}, {3, 1}).size(), 1u);

        // Another area has its own holes.
        other.AddHole(&AddPolygon("Elsewhere", Box({4, 20}, 1, 1)));
        EXPECT_GT(FindWay({-3, 1}, {3, 1}).size(), 1u);
        // Adding a hole at (4, 20) must not cost the other ground the one it had at (0, 20).
        EXPECT_FALSE(other.IsOnFloor({0, 20}));

        ground->RemoveHole(&hole);
        // Without the hole the line is straight again. The scene is thereby back in order for the
        // second method.
        EXPECT_EQ(FindWay({-3, 1}, {3, 1}).size(), 1u);
    }
}

TEST_F(NavigationTest, OthersAreWalkedAround)
{
    ground->characterEvasion = CharacterEvasion::OnlyStationaryCharacters;
    NPC& walker = AddCharacter({-3, 0}, 0.5f);
    // The other stands 0.1 above the straight line and, with a radius of 1, blocks it.
    NPC& other = AddCharacter({0, 0.1f}, 1);
    for (const Vel_NavigationMethod method : {Vel_NavigationMethod::PolygonCollider, Vel_NavigationMethod::AStar2D})
    {
        Open(method);
        const Points way = FindWay({-3, 0}, {3, 0}, &walker);
        ASSERT_GT(way.size(), 1u);
        EXPECT_LT(LengthOf({-3, 0}, way), 6.8f);

        // Evasion is set to stationary characters, so one who moves is no obstacle and the way is
        // straight. Idle is restored for the next method.
        other.charState = CharState::Move;
        EXPECT_EQ(FindWay({-3, 0}, {3, 0}, &walker).size(), 1u);
        other.charState = CharState::Idle;
    }
}

TEST_F(NavigationTest, OnlyItsMeshIsHidden)
{
    const auto& picture = ground->Owner().AddComponent<engine::SpriteRenderer>();
    const auto& mesh = ground->Owner().AddComponent<engine::MeshRenderer>();
    ground->Hide();
    EXPECT_TRUE(picture.IsEnabled());
    EXPECT_FALSE(mesh.IsEnabled());
    ground->Show();
    EXPECT_TRUE(mesh.IsEnabled());

    ground->characterEvasion = CharacterEvasion::AllCharacters;
    // The capture has to exist before Open, during which the warning is logged.
    const engine::LogCapture log;
    Open();
    EXPECT_TRUE(log.Contains("should be set to 'None' for best performance on mobile devices."));
}

TEST_F(NavigationTest, OthersAreWalkedAroundOnTurnedGround)
{
    ground->characterEvasion = CharacterEvasion::OnlyStationaryCharacters;
    // Turned by 90 degrees and moved by 1, the ground covers x from -4 to 6 and y from -10 to 10.
    // Places of characters must be converted to its own coordinates and back.
    ground->GetTransform().SetEuler({0, 0, 90});
    ground->GetTransform().SetPosition({1, 0});
    NPC& walker = AddCharacter({1, -3}, 0.5f);
    AddCharacter({1, 0}, 1);
    Open();
    const Points way = FindWay({1, -3}, {1, 3}, &walker);
    ASSERT_EQ(way.size(), 2u);
    // The way bends beside the other, at x = 0 or x = 2, which is his radius of 1 away from his
    // center.
    EXPECT_NEAR(std::abs(way.front().x - 1), 1, 1e-3f);
    EXPECT_NEAR(way.front().y, 0, 1e-3f);
}

TEST_F(NavigationTest, CoarseGroundIsNoTrap)
{
    ground->accuracy = 2;
    AddHole(Box({}, 1, 2));
    Open();
    // The same three points as on fine ground: two corners of the hole and the target.
    EXPECT_EQ(FindWay({-3, 1}, {3, 1}).size(), 3u);
    Open(Vel_NavigationMethod::AStar2D);
    EXPECT_GT(FindWay({-3, 1}, {3, 1}).size(), 1u);
}

TEST_F(NavigationTest, AGridSeesThinFences)
{
    // One cell wide and two high, with the ends of the line right beside it
    engine::PolygonCollider& area = AddPolygon("Grid", Box({1.5f, 1.5f}, 1.5f, 1.5f));
    area.SetPathCount(2);
    // The area is 3 by 3 cells. This path covers x from 1 to 2 and y from -1 to 2, which blocks
    // cells (1, 0) and (1, 1) and leaves the top row open.
    area.SetPath(1, Box({1.5f, 0.5f}, 0.5f, 1.5f));
    AStar2D::Grid2D grid(area, 1, 1);
    EXPECT_FALSE(AStar2D::Pathfinding::PathIsClear(grid, grid.GridToNode(0, 0), grid.GridToNode(2, 1)));
    EXPECT_FALSE(AStar2D::Pathfinding::PathIsClear(grid, grid.GridToNode(2, 0), grid.GridToNode(0, 0)));
    EXPECT_TRUE(AStar2D::Pathfinding::PathIsClear(grid, grid.GridToNode(0, 2), grid.GridToNode(2, 2)));
    AStar2D::Pathfinding pathfinding;
    // The way has to climb to the top row and come down again, so start and end alone can't be
    // enough.
    EXPECT_GT(pathfinding.FindPath({0.5f, 0.5f}, {2.5f, 0.5f}, grid).size(), 2u);
}

TEST_F(NavigationTest, ThePlaceOfACellBelongsToIt)
{
    // Also where the cells don't fit the ground exactly
    AStar2D::Grid2D grid(AddPolygon("Grid", Box({}, 20.23f, 5.02f)), 0.1f, 0.1f);
    // The width of 40.46 is no multiple of the cell size of 0.1. The row wraps around with the
    // column, so the samples are spread over the whole grid.
    for (int x = 0; x < grid.SizeX(); ++x)
    {
        AStar2D::Node& node = grid.GridToNode(x, x % grid.SizeY());
        // Addresses are compared: the place of a node must lead back to that very node.
        if (node.isWalkable) ASSERT_EQ(grid.PositionToNode(node.Position), &node);
    }
}

TEST_F(NavigationTest, APlaceNearbyIsOnTheGround)
{
    AddHole(Box({}, 1, 2));
    NavigationEngine& engine = Open();
    for (int index = 0; index < 100; ++index)
    {
        // The corner of the ground at (10, 5) is about 1.41 away, so much of the ring between 1
        // and 3 lies outside and such picks have to be brought back.
        const Vector3 near = engine.GetPointNear({9, 4}, 1, 3);
        const Vector2 place(near);
        EXPECT_LT(Distance(ground->PolygonCollider2Ds().front()->ClosestPoint(place), place), 0.07f);
        EXPECT_LE(Distance(near, {9, 4}), 3.001f);
    }
}

TEST(Grid2DTest, LinesMeetWhereTheyCross)
{
    using AStar2D::Grid2D;
    // The result is the fraction of the first segment at which the second meets it: x = 1 of 4 is
    // 0.25. Segments that don't meet give -1.
    EXPECT_FLOAT_EQ(Grid2D::IntersectLineSegments2D({0, 0}, {4, 0}, {1, -1}, {1, 3}), 0.25f);
    EXPECT_EQ(Grid2D::IntersectLineSegments2D({0, 0}, {4, 0}, {1, 1}, {1, 3}), -1);
    // On one line, the middle of the shared part counts: from 2 to 4 that is 3, and 3 / 4 = 0.75.
    EXPECT_FLOAT_EQ(Grid2D::IntersectLineSegments2D({0, 0}, {4, 0}, {2, 0}, {8, 0}), 0.75f);
    EXPECT_EQ(Grid2D::IntersectLineSegments2D({0, 0}, {4, 0}, {5, 0}, {8, 0}), -1);
    EXPECT_EQ(Grid2D::IntersectLineSegments2D({0, 0}, {4, 0}, {4, 0}, {8, 1}), 1);
    EXPECT_TRUE(Grid2D::IntersectLineSegment2D({1, 1}, {0, 0}, {2, 2}));
    EXPECT_FALSE(Grid2D::IntersectLineSegment2D({1, 1.5f}, {0, 0}, {2, 2}));
}
