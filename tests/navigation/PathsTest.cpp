/*
 * Checks how a path chooses the node after the current one, how it measures and splits its legs,
 * and how it takes over a way that was found. The fixture adds one path per test and SetNodes
 * fills it, so nodes must be set before a query. In the answers, -1 stands for the end of the
 * path.
 */
#include "navigation/Paths.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;
using engine::Vector3;

class PathsTest : public FrameworkTest
{
protected:
    Paths& path = Add<Paths>("Path");

    // Nodes lie 1 apart on the x axis, so the index of a node is also its x.
    void SetNodes(std::size_t count)
    {
        path.nodes.clear();
        for (std::size_t index = 0; index < count; ++index)
            path.nodes.emplace_back(static_cast<float>(index), 0.0f);
    }
};

TEST_F(PathsTest, TheNextNodeFollowsFromTheType)
{
    struct Case
    {
        Vel_PathType type;
        int current, previous, next;
    };
    SetNodes(4);
    // In PingPong the previous node tells the direction: at 2, coming from 3, the next is 1. At an
    // end it turns round, so 3 leads back to 2.
    for (const auto& [type, current, previous, next] : std::vector<Case>{{Vel_PathType::Loop, 2, 1, 3},
                                                                         {Vel_PathType::Loop, 3, 2, 0},
                                                                         {Vel_PathType::PingPong, 1, 0, 2},
                                                                         {Vel_PathType::PingPong, 3, 2, 2},
                                                                         {Vel_PathType::PingPong, 2, 3, 1},
                                                                         {Vel_PathType::PingPong, 0, 1, 1},
                                                                         {Vel_PathType::ForwardOnly, 3, 2, -1},
                                                                         {Vel_PathType::ReverseOnly, 1, 2, 0},
                                                                         {Vel_PathType::ReverseOnly, 0, 1, -1}})
    {
        path.pathType = type;
        EXPECT_EQ(path.GetNextNode(current, previous), next) << engine::NameOf(type) << " at " << current;
    }

    // A player who is locked to it: the type that the path had decides about the ends.
    path.pathType = Vel_PathType::ForwardOnly;
    // Forward from the last node, Loop leads on to 0, whereas ForwardOnly ends there. In reverse,
    // Loop leads from 0 to 3.
    EXPECT_EQ(path.GetNextNode(3, 2, true, Vel_PathType::Loop), 0);
    EXPECT_EQ(path.GetNextNode(3, 2, true, Vel_PathType::ForwardOnly), -1);
    path.pathType = Vel_PathType::ReverseOnly;
    EXPECT_EQ(path.GetNextNode(0, 1, true, Vel_PathType::Loop), 3);

    path.pathType = Vel_PathType::IsRandom;
    std::vector<int> seen(4);
    for (int index = 0; index < 200; ++index)
        seen[path.GetNextNode(1, 0)]++;
    // The current node is left out of the draw, while the three others must each turn up within
    // 200 draws.
    EXPECT_EQ(seen[1], 0);
    EXPECT_GT(std::min({seen[0], seen[2], seen[3]}), 0);

    SetNodes(1);
    // A single node has no successor.
    EXPECT_EQ(path.GetNextNode(0, 0), -1);
}

TEST_F(PathsTest, LongLegsAreSplitEvenly)
{
    // 10 / 3 needs four legs, each of 10 / 4 = 2.5. A maximum of -1 leaves the leg whole.
    EXPECT_EQ(Paths::SetMaxDistances({{0, 0}, {10, 0}}, 3),
              std::vector<Vector3>({{0, 0}, {2.5f, 0}, {5, 0}, {7.5f, 0}, {10, 0}}));
    EXPECT_EQ(Paths::SetMaxDistances({{0, 0}, {10, 0}}, -1).size(), 2u);

    SetNodes(4);
    EXPECT_FLOAT_EQ(path.GetTotalLength(), 3);
    // The order of the two nodes doesn't matter: from 3 back to 1 is 2.
    EXPECT_FLOAT_EQ(path.GetLengthBetweenNodes(3, 1), 2);
    EXPECT_EQ(path.GetNearestNode({1.6f, 5}), 2);
}

TEST_F(PathsTest, AFoundWayBeginsAtTheObject)
{
    path.nodePause = 2;
    // The first point is so close to the object, at (0, 0), that it is replaced by the object's
    // place. At 0.01 it remains a node of its own, which makes three.
    path.BuildNavPath({{0.0005f, 0}, {1, 0}});
    EXPECT_EQ(path.nodes, std::vector<Vector3>({{0, 0}, {1, 0}}));
    EXPECT_EQ(path.nodePause, 0);
    path.BuildNavPath({{0.01f, 0}, {1, 0}});
    EXPECT_EQ(path.nodes.size(), 3u);
    // An empty way is ignored and the nodes of the last one stay.
    path.BuildNavPath({});
    EXPECT_EQ(path.nodes.size(), 3u);
}
