/*
 * Sends characters with random settings over a floor with random gaps and checks after each frame
 * that they are on the floor, near the ground, not too fast and not stuck. For each seed the test
 * picks a mover, then MakeScene lays the tiles and wakes the navigation, AddWalker builds the
 * character, ChooseOptions varies it and Walk moves it up to four times. These steps draw from one
 * generator that MakeScene seeds, so a change in the order or number of draws changes what a seed
 * stands for. The tiles and the mover are shared state and must be set before AddWalker.
 */
#include "characters/NPC.h"
#include "characters/animation/AnimationEngine.h"
#include "engine/animation/Animator.h"
#include "engine/bodies/Body3D.h"
#include "engine/bodies/CapsuleCollider.h"
#include "engine/bodies/CharacterController.h"
#include "engine/bodies/MeshCollider.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/graphics/Mesh.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavMesh.h"
#include "engine/navigation/NavMeshSurface.h"
#include "kernel/NavigationManager.h"
#include "kernel/SceneSettings.h"
#include "navigation/NavigationAgentIntegration.h"
#include "navigation/NavigationMesh.h"
#include "navigation/Paths.h"
#include "tests/support/FrameworkTest.h"
#include "tests/support/RandomOptions.h"
#include "tests/support/Rounds.h"

using namespace Vel;
using engine::Vector2;
using engine::Vector3;

// The test turns a seed into one of these by its remainder, so the order counts: Agent must stay
// last to be left out where the remainder is taken by 5. A new value needs its name in the list
// below and a larger divisor in the test.
enum class SolidMover
{
    Itself,
    KinematicBody,
    FreeBody,
    Controller,
    Animation,
    Agent ///< only on the engine's own mesh
};
ENUM_NAMES(SolidMover, Itself, KinematicBody, FreeBody, Controller, Animation, Agent)

/// Characters walk between random places of a solid floor of square tiles, some of which are missing. Every step is
/// checked. WALK is the only floor that is tried.
class SolidWalkTest : public FrameworkTest, public testing::WithParamInterface<Vel_NavigationMethod>
{
protected:
    static constexpr int side = 7;
    static constexpr float tile = 1.6f;

    engine::Random random;
    // Holds just the tiles that have triangles in the mesh, so the checks against the floor agree
    // with what the walker stands on.
    std::vector<Vector2> tiles; ///< their lower corners
    SolidMover mover = SolidMover::Itself;

    SolidWalkTest()
    {
        WriteFile("assets/WalkClip.json", R"({"type": "AnimationClip", "loop": true,
            "tracks": [{"field": "position.z", "curve": {"keys": [[0, 0, 2, 2], [1, 2, 2, 2]]}}]})");
        // The controller reacts to Speed alone: above 0.1 it goes from Stand to Walk, below 0.1
        // back again. Only Walk has a clip, and that clip changes position.z, which the animator
        // applies as root motion.
        WriteFile("assets/Walker.json", R"({"type": "AnimatorController",
            "parameters": [{"name": "Speed"}, {"name": "Turn"}],
            "layers": [{"states": [
                {"name": "Stand",
                 "transitions": [{"to": "Walk", "conditions": [{"parameter": "Speed", "test": "Above", "value": 0.1}]}]},
                {"name": "Walk", "clip": "WalkClip",
                 "transitions": [{"to": "Stand", "conditions": [{"parameter": "Speed", "test": "Below", "value": 0.1}]}]}]}]})");
        OpenProject();
        engine::layers.SetNames({"Default", "Ignore Raycast", "NavMesh"});
        settings->cameraPerspective = CameraPerspective::ThreeD;
    }

    // Seeding comes before the first draw, so that a floor can be made again from its number. The
    // area and the method are in the scene settings before OnAwake, which wakes the navigation
    // with them.
    void MakeScene(int seed)
    {
        random.Seed(seed);
        OpenScene("Empty");
        tiles.clear();
        auto& mesh = engine::resources.Create<engine::Mesh>();
        for (int x = 0; x <= side; ++x)
        {
            // Each column adds side + 1 = 8 vertices, so the one at x, y has the index 8 * x + y.
            // The y of the grid is z in the world.
            for (int y = 0; y <= side; ++y)
                mesh.vertices.emplace_back(x * tile, 0, y * tile);
        }
        for (int x = 0; x < side; ++x)
        {
            for (int y = 0; y < side; ++y)
            {
                // About a quarter of the tiles are left out. Their corners stay in the mesh, but
                // no triangle is made for them.
                if (random.Value() < 0.25f) continue;
                tiles.emplace_back(x * tile, y * tile);
                const int corner = x * (side + 1) + y;
                const int next = corner + side + 1;
                // For x = 1 and y = 2, corner is 10 and next is 18, which gives the triangles 10,
                // 11, 18 and 18, 11, 19. Both wind the same way.
                for (const int index : {corner, corner + 1, next, next, corner + 1, next + 1})
                    mesh.triangles.push_back(index);
            }
        }
        auto& floor = Add<engine::MeshCollider>("Floor");
        floor.mesh = &mesh;
        auto& area = floor.Owner().AddComponent<NavigationMesh>();
        SceneSettings& scene = *KickStarter::sceneSettings();
        scene.navMesh = &area;
        scene.navigationMethod = GetParam();
        if (IsEnginesOwn()) Add<engine::NavMeshSurface>();
        KickStarter::navigationManager()->OnAwake(&area);
        Run(0.1);
    }

    bool IsEnginesOwn() const { return GetParam() == Vel_NavigationMethod::EngineNavigation; }

    /// Where there is room for an agent. The engine's own mesh leaves out islands of a single tile.
    Vector3 PlaceOnFloor()
    {
        // Draws until a place is accepted, so there must be at least one tile, and on the engine's
        // own mesh one that the mesh covers. With the other method the first draw is taken.
        for (;;)
        {
            const Vector2 corner = tiles[static_cast<std::size_t>(random.Range(0, static_cast<int>(tiles.size())))];
            // Half a unit is kept from each edge, more than the radius of 0.3 that the bodies
            // have. On a tile of 1.6 the offset lies between 0.5 and 1.1.
            const Vector3 place{corner.x + random.Range(0.5f, tile - 0.5f), 0,
                                corner.y + random.Range(0.5f, tile - 0.5f)};
            if (!IsEnginesOwn() || engine::navMesh.FindNearest(place, 0.3f)) return place;
        }
    }

    // Clamping the place to a tile gives the nearest point of that tile, so the result is 0 on the
    // floor. For a tile from 0 to 1.6, a place at x = 2 beside it is 0.4 away. Height is left out,
    // as Walk checks it separately.
    float DistanceFromFloor(const Vector3& place) const
    {
        float least = 100;
        for (const Vector2& corner : tiles)
        {
            const Vector2 nearest(std::clamp(place.x, corner.x, corner.x + tile),
                                  std::clamp(place.z, corner.y, corner.y + tile));
            least = std::min(least, Distance(nearest, {place.x, place.z}));
        }
        return least;
    }

    // Adds what the chosen mover needs; for Itself that is the NPC alone. The bodies and the agent
    // are on the object before the NPC is added.
    NPC& AddWalker()
    {
        engine::SceneObject& object = AddObject("Walker");
        object.transform.SetPosition(PlaceOnFloor());
        const bool hasBody = mover == SolidMover::KinematicBody || mover == SolidMover::FreeBody;
        if (hasBody)
        {
            auto& shape = object.AddComponent<engine::CapsuleCollider>();
            // With a height of 1.6 around 1 the capsule begins 0.2 above the ground, whereas the
            // controller below reaches from 0 to 1.8.
            shape.center = {0, 1, 0};
            shape.radius = 0.3f;
            shape.height = 1.6f;
            object.AddComponent<engine::Body3D>().isKinematic = mover == SolidMover::KinematicBody;
        }
        if (mover == SolidMover::Controller)
        {
            auto& shape = object.AddComponent<engine::CharacterController>();
            shape.center = {0, 0.9f, 0};
            shape.radius = 0.3f;
            shape.height = 1.8f;
        }
        if (mover == SolidMover::Agent) object.AddComponent<engine::NavAgent>();
        NPC& walker = object.AddComponent<NPC>();
        // Set for the kinematic body as well as for the free one.
        walker.useRigidbodyForMovement = hasBody;
        if (mover == SolidMover::Animation)
        {
            auto& animator = object.AddComponent<engine::Animator>();
            animator.SetController(engine::resources.Load<engine::AnimatorController>("Walker"));
            animator.applyRootMotion = true;
            walker.SetAnimEngine(AnimationEngine::StateMachine);
        }
        if (mover == SolidMover::Agent)
        {
            auto& integration = object.AddComponent<NavigationAgentIntegration>();
            integration.useVelForSpeedValues = true;
            integration.useVelForTurning = random.Value() < 0.5f;
        }
        return walker;
    }

    // Changes the walker and the settings and returns the names of what was chosen, for the trace
    // of a failure. The settings outlive a round, so both outcomes of such an option assign a
    // value; the walker is new each time.
    std::string ChooseOptions(NPC& walker)
    {
        RandomOptions options(random, engine::NameOf(mover));
        walker.retroPathfinding = options.Choose("retroPathfinding");
        walker.turnBeforeWalking = options.Choose("turnBeforeWalking");
        settings->experimentalAccuracy = options.Choose("experimentalAccuracy");
        settings->destinationAccuracy = options.Choose("destinationAccuracy") ? 1 : 0.8f;
        settings->pathfindUpdateFrequency = options.Choose("pathfindUpdateFrequency") ? 0.4f : 0;
        // The option is drawn before the mover is looked at, so the draw happens for Animation
        // too. That mover keeps its state machine, because its steps come from the clip.
        if (options.Choose("no sprite") && mover != SolidMover::Animation)
            walker.SetAnimEngine(AnimationEngine::Legacy);
        if (options.Choose("turnSpeed")) walker.turnSpeed = 2;
        return options.chosen;
    }

    void Walk(NPC& walker);
};

// Gives one order to walk and runs frames until there is no path and the character is idle. A
// failed ASSERT leaves this method only, so the caller has to look for it.
void SolidWalkTest::Walk(NPC& walker)
{
    const auto& transform = walker.GetTransform();
    const Vector3 start = transform.GetPosition();
    const bool run = random.Value() < 0.3f;
    walker.MoveToPoint(PlaceOnFloor(), run, true);
    const float length = walker.activePath ? walker.activePath->GetTotalLength() : 0;
    // Three times the time the way takes at walking speed, and 10 seconds more. A way of 12 at a
    // speed of 2 may take 28 seconds.
    const double end = engine::clock.GetTime() + 3 * length / walker.walkSpeedScale + 10;
    const float topSpeed = run ? walker.runSpeedScale : walker.walkSpeedScale;
    // An animation goes on to the end of its stride.
    const float tolerance = mover == SolidMover::Animation ? 1.5f : 0.01f;
    // If no path is found this stays as it is, and the last check then expects the walker not to
    // have moved away.
    Vector3 destination = start;
    while (walker.activePath || walker.charState != CharState::Idle)
    {
        // Read anew in each frame, since the path may change on the way, and kept for the check
        // after the path is gone.
        if (walker.activePath && !walker.activePath->nodes.empty()) destination = walker.activePath->nodes.back();

        const Vector3 before = transform.GetPosition();
        // One frame in twenty or so lasts a quarter of a second, to show whether a long step
        // carries the walker over a gap or past a corner.
        application->RunFrame(random.Value() < 0.05f ? 0.25 : random.Range(1 / 144.0f, 1 / 25.0f));
        const Vector3 now = transform.GetPosition();
        const auto place = testing::Message() << " at " << now.x << ", " << now.z << " on the way from " << start.x
                                              << ", " << start.z << " to " << destination.x << ", " << destination.z;
        ASSERT_LT(engine::clock.GetTime(), end) << "stuck" << place;
        ASSERT_LE(DistanceFromFloor(now), tolerance) << "off the floor" << place;
        ASSERT_LT(std::abs(now.y), 0.3f) << "off the ground" << place;
        // Other movers may show a physics step's worth of movement beyond the frame's own time. At
        // a speed of 2, a frame of 0.04 and a step of 0.02 allow 0.12, plus a small margin for
        // rounding.
        const float time = engine::clock.GetFrameTime() + (mover == SolidMover::Itself ? 0 : engine::clock.physicsStep);
        ASSERT_LE(Distance(before, now), topSpeed * time * 1.01f + 1e-3f) << "leaps" << place;
    }
    const Vector3 stop = transform.GetPosition();
    EXPECT_LT(Vector2(stop.x - destination.x, stop.z - destination.z).Length(), 0.5f + tolerance);
}

TEST_P(SolidWalkTest, WhoeverMovesTheBodyItArrives)
{
    const char* only = std::getenv("WALK");
    const int first = only ? std::atoi(only) : 1;
    const int last = only ? first : Rounds(10);
    for (int seed = first; seed <= last; ++seed)
    {
        // Seed 1 is a KinematicBody on both meshes. Seed 5 is an Agent on the engine's own mesh
        // and Itself on the other.
        mover = static_cast<SolidMover>(seed % (IsEnginesOwn() ? 6 : 5));
        MakeScene(seed);
        NPC& walker = AddWalker();
        // ChooseOptions does more than give a text: it sets the walker up, so it must run before
        // the first frame and the walks.
        SCOPED_TRACE("floor " + std::to_string(seed) + ": " + ChooseOptions(walker));
        Run(0.1);
        // A fatal failure in Walk ends that walk alone, so it is asked for here before another
        // begins. The check below also stops the rounds after a milder failure.
        for (int walk = 0; walk < 4 && !HasFatalFailure(); ++walk)
            Walk(walker);
        if (HasFailure()) return;
    }
}

INSTANTIATE_TEST_SUITE_P(Navigation, SolidWalkTest,
                         testing::Values(Vel_NavigationMethod::meshCollider, Vel_NavigationMethod::EngineNavigation),
                         [](const auto& info) { return std::string(engine::NameOf(info.param)); });
