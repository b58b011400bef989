/*
 * Moves characters by NavAgent components over a baked 3D floor and checks where they get to. The
 * fixture builds floor, wall and surface, wakes the navigation manager without a 2D mesh and lets
 * a few frames pass; a test then adds its walkers and gives them a moment before it sends them
 * off. From there on the tests step frame by frame, because much of what they check, such as a
 * walk through the wall, shows only on the way and not at the end.
 */
#include "characters/NPC.h"
#include "characters/Player.h"
#include "engine/bodies/BoxCollider3D.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavMeshSurface.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "kernel/NavigationManager.h"
#include "kernel/SceneSettings.h"
#include "navigation/Marker.h"
#include "navigation/NavigationAgentIntegration.h"
#include "navigation/Paths.h"
#include "scripting/Interaction.h"
#include "tests/support/FrameworkTest.h"
#include "tests/support/TestStep.h"
#include <set>

using namespace Vel;
using engine::Vector3;

/// Characters whom the engine's agents move over a floor with a wall in its middle.
class NavigationAgentTest : public FrameworkTest
{
protected:
    NavigationAgentTest()
    {
        settings->cameraPerspective = CameraPerspective::ThreeD;
        // The floor is 1 thick with its center at -0.5, so its top lies at y = 0, where the
        // walkers are placed. It reaches from -6 to 6 in x and z.
        AddBox({0, -0.5f, 0}, {12, 1, 12});
        // The wall covers x from -0.5 to 0.5 and z from -3 to 3, which leaves a passage 3 wide at
        // either end.
        AddBox({0, 1, 0}, {1, 2, 6});
        Add<engine::NavMeshSurface>();

        SceneSettings& scene = *KickStarter::sceneSettings();
        scene.navigationMethod = Vel_NavigationMethod::EngineNavigation;
        KickStarter::navigationManager()->OnAwake(nullptr);
        Run(0.1);
    }

    static void AddBox(const Vector3& position, const Vector3& size)
    {
        auto& box = Add<engine::BoxCollider3D>();
        box.size = size;
        box.GetTransform().SetPosition(position);
    }

    static NPC& AddWalker(const Vector3& position, bool turnsByItself)
    {
        engine::SceneObject& object = AddObject("Walker");
        object.transform.SetPosition(position);
        object.AddComponent<Paths>();
        object.AddComponent<engine::NavAgent>();
        auto& walker = object.AddComponent<NPC>();
        object.AddComponent<NavigationAgentIntegration>().useVelForTurning = turnsByItself;
        return walker;
    }

    static Vector3 Place(const NPC& walker) { return walker.GetTransform().GetPosition(); }
};

TEST_F(NavigationAgentTest, AnAgentWalksTheCharacterAroundAWall)
{
    // The first walker stays at (4, 0, 4) while the second one is tried.
    for (const bool turnsByItself : {true, false})
    {
        SCOPED_TRACE(turnsByItself);
        NPC& walker = AddWalker({-4, 0, 0}, turnsByItself);
        Run(0.2);
        walker.MoveToPoint({4, 0, 0}, false, true);
        float farthest = 0;
        for (int frame = 0; frame < 10 * 60; ++frame)
        {
            RunFrame();
            const Vector3 place = Place(walker);
            farthest = std::max(farthest, std::abs(place.z));
            // These are the bounds of the wall, so a single frame inside it ends the test.
            ASSERT_FALSE(std::abs(place.x) < 0.5f && std::abs(place.z) < 3);
        }
        // The ends of the wall are at z = 3 and z = -3. Whoever got across without passing 3 went
        // through it.
        EXPECT_GT(farthest, 3);
        EXPECT_NEAR(Distance(Place(walker), {4, 0, 0}), 0, 0.4f);
        EXPECT_EQ(walker.charState, CharState::Idle);
        // The agent has to take over the new place too. If it kept the old one, it could pull the
        // character back within the half second that follows.
        walker.Teleport({4, 0, 4});
        Run(0.5);
        EXPECT_NEAR(Distance(Place(walker), {4, 0, 4}), 0, 0.2f);
    }
}

TEST_F(NavigationAgentTest, APlayerUnderDirectControlReachesAHotspotBehindAWall)
{
    settings->movementMethod = MovementMethod::Direct;
    Player& player = AddPlayer({-4, 0});
    player.SetAnimEngine(AnimationEngine::Custom);
    player.Owner().AddComponent<engine::NavAgent>();
    player.Owner().AddComponent<NavigationAgentIntegration>();

    auto& chest = Add<Hotspot>("Chest");
    chest.walkToMarker = &Add<Marker>();
    chest.walkToMarker->GetTransform().SetPosition({2, 0, 0});
    Vel::Button& use = *chest.useButtons.emplace_back(std::make_shared<Vel::Button>());
    use.playerAction = PlayerAction::WalkToMarker;
    use.interaction = &Add<Interaction>();
    use.interaction->actions = {std::make_shared<TestStep>("opened")};

    // The marker is at x = 2 and these starts have x below -0.5 and z within the wall's length, so
    // the wall is between them in all 15 cases.
    for (const float x : {-1.0f, -2.5f, -5.0f})
    {
        for (const float z : {-2.5f, -1.0f, 0.0f, 1.5f, 2.8f})
        {
            // The walk of the round before is stopped and its log entry removed, or this round
            // could pass on what the last one did.
            player.Halt();
            player.Teleport({x, 0, z});
            Run(0.1);
            TestStep::log.clear();
            KickStarter::playerInteraction()->UseHotspot(&chest, &use);
            for (int frame = 0; frame < 8 * 60 && TestStep::log.empty(); ++frame)
                RunFrame();
            EXPECT_FALSE(TestStep::log.empty()) << "from " << x << ", " << z;
            EXPECT_LT(Distance(Place(player), {2, 0, 0}), 1) << "from " << x << ", " << z;
        }
    }
}

TEST_F(NavigationAgentTest, TwoWhoMeetGoAroundEachOther)
{
    // Both walk along z = 5 in opposite directions and would meet at x = 0, well clear of the
    // wall, which ends at z = 3.
    NPC& one = AddWalker({-4, 0, 5}, true);
    NPC& other = AddWalker({4, 0, 5}, true);
    Run(0.2);
    one.MoveToPoint({4, 0, 5}, false, true);
    other.MoveToPoint({-4, 0, 5}, false, true);
    float nearest = 10;
    for (int frame = 0; frame < 10 * 60; ++frame)
    {
        RunFrame();
        nearest = std::min(nearest, Distance(Place(one), Place(other)));
    }
    EXPECT_GT(nearest, 0.45f);
    EXPECT_GT(Place(one).x, 3.5f);
    EXPECT_LT(Place(other).x, -3.5f);
}

TEST_F(NavigationAgentTest, AGuardGoesRoundAllCornersOfHisPath)
{
    auto& path = Add<Paths>("Path");
    path.nodes = {{-4, 0, -4}, {-2, 0, -4}, {-2, 0, 4}, {-4, 0, 4}};
    path.pathType = Vel_PathType::Loop;
    // A copy, to show after the walk that following the path has left its nodes as they were.
    const std::vector<Vector3> corners = path.nodes;
    for (const bool turnsByItself : {true, false})
    {
        SCOPED_TRACE(turnsByItself);
        NPC& guard = AddWalker({-4, 0, -4}, turnsByItself);
        // This is more than the 0.6 within which a corner counts as reached. A guard who let the
        // agent stop short at each corner would fail.
        guard.GetComponent<engine::NavAgent>()->stoppingDistance = 1;
        guard.walkSpeedScale = 4;
        Run(0.2);
        guard.SetPath(&path);
        std::set<std::size_t> reached;
        for (int frame = 0; frame < 15 * 60; ++frame)
        {
            RunFrame();
            for (std::size_t corner = 0; corner < corners.size(); ++corner)
            {
                if (Distance(Place(guard), corners[corner]) < 0.6f) reached.insert(corner);
            }
        }
        EXPECT_EQ(reached.size(), 4u);
        EXPECT_EQ(path.nodes, corners);
        // The next guard starts from the same corner and must not find this one in his way.
        engine::DestroyNow(&guard.Owner());
    }
}

TEST_F(NavigationAgentTest, RunningEndsWhereTheAgentWouldStop)
{
    NPC& runner = AddWalker({-4, 0, 5}, true);
    runner.GetComponent<engine::NavAgent>()->stoppingDistance = 2;
    Run(0.2);
    runner.MoveToPoint({4, 0, 5}, true, true);
    // The second condition ends the loop for a runner who never changes to walking; the check
    // below then fails, as he is at 4 and not at 2.
    while (runner.isRunning && Place(runner).x < 4)
        RunFrame();
    // The target is at 4 and the stopping distance is 2, so running ends at 4 - 2 = 2. The rest of
    // the way is walked.
    EXPECT_NEAR(Place(runner).x, 2, 0.2f);
    Run(3);
    EXPECT_NEAR(Place(runner).x, 4, 0.4f);
    EXPECT_EQ(runner.charState, CharState::Idle);
}
