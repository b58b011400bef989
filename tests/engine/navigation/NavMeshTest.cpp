#include "engine/navigation/NavMesh.h"
#include "engine/bodies/BoxCollider3D.h"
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
    EXPECT_GT(way[1].x, 3.1f); // clear of the wall's end

    EXPECT_TRUE(navMesh.FindPath({-3, 0, -3}, {20, 0, 0}).empty());

    const auto blocked = navMesh.CastRay({-3, 0, -3}, {-3, 0, 3});
    ASSERT_TRUE(blocked);
    EXPECT_NEAR(blocked->z, -0.55f, 0.15f);
    EXPECT_FALSE(navMesh.CastRay({-3, 0, -3}, {3, 0, -3}));

    const auto nearest = navMesh.FindNearest({0, 0, 6}, 2);
    ASSERT_TRUE(nearest);
    EXPECT_NEAR(nearest->z, 4.7f, 0.15f);
    EXPECT_FALSE(navMesh.FindNearest({0, 0, 9}, 2));

    wall.SetEnabled(false);
    navMesh.MarkChanged();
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
    EXPECT_FALSE(agent.GetDestination());

    agent.Move({20, 0, 0});
    EXPECT_NEAR(agent.GetTransform().GetPosition().x, 4.7f, 0.2f);
    EXPECT_FALSE(agent.Warp({40, 0, 0}));
    agent.SetEnabled(false);
    EXPECT_FALSE(agent.IsOnMesh());
}

TEST_F(NavMeshTest, AgentsGoAroundEachOther)
{
    NavAgent& first = AddAgent({-4, 0, -3});
    NavAgent& second = AddAgent({4, 0, -3});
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
