/*
 * Checks the navigation mesh built from the scene's colliders, and the agents that walk on it. The
 * fixture sets up a floor, a wall and a surface; the tests then ask the shared navMesh for paths,
 * rays and nearest points, or run frames and watch where agents go. The mesh keeps its result
 * between questions, so a test that changes the scene after asking has to call MarkChanged before
 * it asks again.
 */
#include "engine/navigation/NavMesh.h"
#include "engine/bodies/BoxCollider3D.h"
#include "engine/core/Background.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavMeshSurface.h"
#include "engine/scene/Transform.h"
#include "tests/support/SceneTest.h"

using namespace engine;

/// A floor of 10 by 10 with a wall across it that leaves a gap at one end.
class NavMeshTest : public SceneTest
{
protected:
    BoxCollider3D& wall = AddWall();

    static BoxCollider3D& AddBox(Vector3 position, Vector3 size)
    {
        auto& box = Add<BoxCollider3D>();
        box.size = size;
        box.GetTransform().SetPosition(position);
        return box;
    }

    static BoxCollider3D& AddWall()
    {
        AddBox({0, -0.5f, 0}, {10, 1, 10});
        // The wall covers x from -5 to 3, which leaves the gap between 3 and 5. The floor is
        // centred half a unit down, so that its top is at 0.
        BoxCollider3D& wall = AddBox({-1, 1, 0}, {8, 2, 0.5f});
        Add<NavMeshSurface>();
        return wall;
    }

    static NavAgent& AddAgent(Vector3 position)
    {
        auto& agent = AddObject("Agent").AddComponent<NavAgent>();
        agent.Warp(position);
        return agent;
    }
};

TEST_F(NavMeshTest, FindsTheWayAroundAWall)
{
    const std::vector<Vector3> way = navMesh.FindPath({-3, 0, -3}, {-3, 0, 3});
    ASSERT_GE(way.size(), 4u);
    EXPECT_LT(Distance(way.front(), {-3, 0, -3}), 0.15f);
    EXPECT_LT(Distance(way.back(), {-3, 0, 3}), 0.15f);
    // The wall ends at 3, and the corner of the path keeps a distance from it for the agent's
    // body.
    EXPECT_GT(way[1].x, 3.1f); // clear of the wall's end

    EXPECT_TRUE(navMesh.FindPath({-3, 0, -3}, {20, 0, 0}).empty());

    const auto blocked = navMesh.CastRay({-3, 0, -3}, {-3, 0, 3});
    ASSERT_TRUE(blocked);
    // The wall's face is at -0.25 and the mesh ends about 0.3 before it. The same margin makes the
    // floor's edge 4.7 instead of 5 below.
    EXPECT_NEAR(blocked->z, -0.55f, 0.15f);
    EXPECT_FALSE(navMesh.CastRay({-3, 0, -3}, {3, 0, -3}));

    const auto nearest = navMesh.FindNearest({0, 0, 6}, 2);
    ASSERT_TRUE(nearest);
    EXPECT_NEAR(nearest->z, 4.7f, 0.15f);
    // From 9 to the edge of the mesh is more than 4, beyond the allowed 2.
    EXPECT_FALSE(navMesh.FindNearest({0, 0, 9}, 2));

    wall.SetEnabled(false);
    navMesh.MarkChanged();
    // Two points are just the start and the end, so nothing is in the way any more.
    EXPECT_EQ(navMesh.FindPath({-3, 0, -3}, {-3, 0, 3}).size(), 2u);
}

TEST_F(NavMeshTest, AWallForOneBodyIsInNobodysWay)
{
    wall.isForOneBody = true;
    EXPECT_EQ(navMesh.FindPath({-3, 0, -3}, {-3, 0, 3}).size(), 2u);
}

TEST_F(NavMeshTest, AnAgentWalksToItsDestination)
{
    NavAgent& agent = AddAgent({-3, 0, -3});
    ASSERT_TRUE(agent.IsOnMesh());
    agent.SetDestination({-3, 0, 3});
    Run(1);
    EXPECT_GT(agent.GetVelocity().Length(), 2);
    Run(7);
    EXPECT_LT(Distance(agent.GetTransform().GetPosition(), {-3, 0, 3}), 0.2f);
    // An agent drops its destination once it has arrived.
    EXPECT_FALSE(agent.GetDestination());

    // A move far beyond the floor stops at the edge of the mesh, while a warp to a place with no
    // mesh near it fails.
    agent.Move({20, 0, 0});
    EXPECT_NEAR(agent.GetTransform().GetPosition().x, 4.7f, 0.2f);
    EXPECT_FALSE(agent.Warp({40, 0, 0}));
    agent.SetEnabled(false);
    EXPECT_FALSE(agent.IsOnMesh());
}

TEST_F(NavMeshTest, AnAgentThatIsMovedSlidesAlongAWallAndAroundItsEnd)
{
    NavAgent& agent = AddAgent({-3, 0, -1});
    for (int frame = 0; frame < 200; ++frame)
    {
        // Every frame pushes diagonally into the wall, so only the part along it can count.
        // Getting from -3 past the wall's end at 3 takes about 150 of the 200 frames.
        agent.Move({0.04f, 0, 0.04f});
        RunFrame();
        const Vector3 place = agent.GetTransform().GetPosition();
        // Until it is past the wall's end, the agent has to stay in front of the wall's face at
        // -0.25.
        ASSERT_TRUE(place.x > 3 || place.z < -0.25f) << frame;
    }
    EXPECT_GT(agent.GetTransform().GetPosition().z, 1);
}

TEST_F(NavMeshTest, AgentsGoAroundEachOther)
{
    NavAgent& first = AddAgent({-4, 0, -3});
    NavAgent& second = AddAgent({4, 0, -3});
    // Both walk the same line in opposite directions, so they would meet in the middle if neither
    // gave way.
    first.SetDestination({4, 0, -3});
    second.SetDestination({-4, 0, -3});
    float nearest = 10;
    for (int frame = 0; frame < 300; ++frame)
    {
        RunFrame();
        nearest = std::min(nearest, Distance(first.GetTransform().GetPosition(), second.GetTransform().GetPosition()));
    }
    EXPECT_GT(nearest, 0.4f);
    EXPECT_LT(Distance(first.GetTransform().GetPosition(), {4, 0, -3}), 0.3f);
}

TEST_F(NavMeshTest, EveryOneOfManyAgentsWalks)
{
    std::vector<NavAgent*> agents;
    for (int i = 0; i < 150; ++i)
    {
        // Fifteen columns and ten rows fill x from -4.2 to 4.2 and z from -4.6 to -1, all on one
        // side of the wall, with the destination on the other.
        agents.push_back(
            &AddAgent({static_cast<float>(i % 15) * 0.6f - 4.2f, 0, static_cast<float>(i / 15) * 0.4f - 4.6f}));
        agents.back()->radius = 0.1f;
        agents.back()->SetDestination({4, 0, 4});
    }
    Run(0.5);
    // Half a second is too short to arrive, so an agent without a destination would be one that
    // had given up.
    EXPECT_EQ(std::ranges::count_if(agents, [](const NavAgent* agent) { return !agent->IsOnMesh(); }), 0);
    EXPECT_EQ(std::ranges::count_if(agents, [](const NavAgent* agent) { return !agent->GetDestination(); }), 0);
}

TEST_F(NavMeshTest, WhatStandsFarAwayChangesNothing)
{
    const std::vector<Vector3> way = navMesh.FindPath({-3, 0, -3}, {-3, 0, 3});
    for (const Vector3 place :
         {Vector3(2000, 0, 0), Vector3(0, 0, -1e6f), Vector3(3, 1e6f, 3), Vector3(INFINITY, 0, 0)})
    {
        // The boxes stay, so each round adds to the ones before. Huge and infinite places must
        // neither change the path nor stretch the mesh.
        AddBox(place, {1, 1, 1});
        navMesh.MarkChanged();
        EXPECT_EQ(navMesh.FindPath({-3, 0, -3}, {-3, 0, 3}), way) << place.x;
    }
}

TEST_F(NavMeshTest, AWideLandIsWorkedOutInTiles)
{
    // This strip reaches from z -10 to 70. At x 3.5 the straight line just clears the wall's end,
    // so the long path needs only two points.
    AddBox({0, -0.5f, 30}, {8, 1, 80});
    const std::vector<Vector3> way = navMesh.FindPath({3.5f, 0, -3}, {3.5f, 0, 65});
    ASSERT_EQ(way.size(), 2u);
    EXPECT_LT(Distance(way.back(), {3.5f, 0, 65}), 0.15f);

    // Beside the game, a question waits for what it needs alone.
    background.isAwaited = false;
    wall.SetEnabled(false);
    navMesh.MarkChanged();
    EXPECT_EQ(navMesh.FindPath({-3, 0, -3}, {-3, 0, 3}).size(), 2u);
    EXPECT_EQ(navMesh.FindPath({3.5f, 0, -3}, {3.5f, 0, 65}).size(), 2u);
}

TEST_F(NavMeshTest, NoValueOfTheSurfaceIsTooMuch)
{
    const float wrong[] = {0, -1, 1e9f, -1e9f, INFINITY, NAN};
    float NavMeshSurface::*const fields[] = {&NavMeshSurface::agentRadius, &NavMeshSurface::agentHeight,
                                             &NavMeshSurface::agentClimb, &NavMeshSurface::agentSlope,
                                             &NavMeshSurface::cellSize};
    const LogCapture log;
    auto* surface = scenes.FindFirst<NavMeshSurface>();
    for (const auto field : fields)
    {
        for (const float value : wrong)
        {
            // The usual value is kept and put back after each round, so only one field is wrong at
            // a time.
            const float usual = std::exchange(surface->*field, value);
            navMesh.MarkChanged();
            // The path itself doesn't matter here, only that the search comes to an end with such
            // a value.
            navMesh.FindPath({-3, 0, -3}, {-3, 0, 3});
            surface->*field = usual;
        }
    }
    EXPECT_TRUE(log.Contains("can't have 'agentRadius' -1, so it is 0"));
    // The last mesh was built with a wrong value, so it has to be made anew before the usual path
    // can be expected.
    navMesh.MarkChanged();
    EXPECT_GE(navMesh.FindPath({-3, 0, -3}, {-3, 0, 3}).size(), 4u);
}
