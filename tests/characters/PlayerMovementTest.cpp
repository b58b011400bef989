/*
 * Checks how input and scripts move the player under the different movement methods, with clicks,
 * keys, drags and touches, on flat ground, along locked paths and in solid scenes with jumps. A
 * test chooses its settings first, gives input through the helpers of its base, lets time run and
 * compares Place, which starts at the origin and is brought back there by Return. The jumping
 * tests add a second player with a body of its own, hand it to the KickStarter and measure its
 * height.
 */
#include "characters/PlayerMovement.h"
#include "engine/bodies/Body3D.h"
#include "engine/bodies/BoxCollider3D.h"
#include "engine/bodies/CapsuleCollider.h"
#include "engine/bodies/CharacterController.h"
#include "engine/navigation/NavMeshSurface.h"
#include "events/EventManager.h"
#include "kernel/StateHandler.h"
#include "navigation/Paths.h"
#include "tests/characters/PlayerMovementTest.h"

using namespace Vel;
using engine::Control;
using engine::Vector2;
using engine::Vector3;

TEST_F(PlayerMovementTest, EachMethodHasItsOwnInput)
{
    const auto drag = [this]
    {
        // The cursor is in place for a moment before the button goes down, so the drag begins here
        // and leads 3 units to the right.
        Point({0, -1});
        Run(0.1);
        Press(Control::MouseLeft);
        Run(0.1);
        Point({3, -1});
        Run(1);
        Release(Control::MouseLeft);
    };
    const auto hold = [this]
    {
        Point({3, 0});
        Run(0.1);
        Hold(Control::MouseLeft, 1);
    };
    const auto useKey = [this] { Hold(Control::Right, 1); };

    struct Case
    {
        MovementMethod method;
        const char* input;
        std::function<void()> use;
    };
    for (const Case& test : {Case{MovementMethod::PointAndClick, "click",
                                  [this] {
                                      Click({3, 0});
                                  }},
                             {MovementMethod::Direct, "key", useKey},
                             {MovementMethod::Drag, "drag", drag},
                             {MovementMethod::StraightToCursor, "hold", hold}})
    {
        // Each method starts from the origin, so x alone tells how far it has led.
        Return();
        settings->movementMethod = test.method;
        test.use();
        Run(2.5);
        // The limits are wide because the methods don't cover the same distance. They only demand
        // a real walk to the right that doesn't run away.
        EXPECT_GT(Place().x, 0.8f) << test.input;
        EXPECT_LT(Place().x, 7) << test.input;
        // After 2.5 seconds without input the walk must have ended, whatever began it.
        EXPECT_EQ(player.charState, CharState::Idle) << test.input;
        EXPECT_EQ(player.GetSpriteDirectionSuffix(), "R") << test.input;
    }

    Return();
    settings->movementMethod = MovementMethod::None;
    // With no method neither the click nor the key moves the player at all, so the place is
    // compared exactly.
    Click({3, 0});
    useKey();
    EXPECT_EQ(Place(), Vector2());
}

TEST_F(PlayerMovementTest, AClickOnTheFloorOfASolidSceneLeadsThere)
{
    settings->cameraPerspective = CameraPerspective::ThreeD;
    auto& floor = Add<engine::BoxCollider3D>("Floor");
    floor.size = {10, 0.2f, 10};
    // The floor is 0.2 thick and centered at -0.1, so its top is at height 0, where the goal lies.
    floor.center = {0, -0.1f, 0};
    floor.Owner().layer = engine::layers.Find("NavMesh");
    Add<engine::NavMeshSurface>();
    KickStarter::sceneSettings()->navigationMethod = Vel_NavigationMethod::EngineNavigation;
    KickStarter::sceneSettings()->navMesh = nullptr;
    // Called by hand so that the manager takes up the navigation method that was just changed.
    KickStarter::navigationManager()->OnAwake(nullptr);
    engine::Camera& camera = *KickStarter::CameraMain();
    camera.isOrthographic = false;
    camera.GetTransform().SetPosition({0, 6, -8});
    // Tilted down by 35 degrees from a height of 6, the camera looks at z = -8 + 6 / tan(35) =
    // 0.6, which keeps the goal in view.
    camera.GetTransform().SetEuler({35, 0, 0});

    // The pixel is worked out only now, because it depends on where the camera stands and looks.
    const Vector3 goal(2, 0, 3), pixel = camera.WorldToScreen(goal);
    MoveTo(pixel.x, pixel.y);
    Run(0.1);
    Hold(Control::MouseLeft, 0.05);
    Run(3);
    EXPECT_LT(Distance(player.GetTransform().GetPosition(), goal), 0.3f);
    EXPECT_EQ(player.charState, CharState::Idle);
}

TEST_F(PlayerMovementTest, AClickBesideTheGroundLeadsToItsEdge)
{
    // The ground ends at y = 2, half a unit below the click, and the nearest point of it is taken.
    Click({3, 2.5f});
    Run(3);
    EXPECT_NEAR(Place().x, 3, 0.35f);
    EXPECT_NEAR(Place().y, 2, 0.35f);

    // Too far away
    Click({0, 4});
    // Without a Return the player still stands near (3, 2). The limits show that it hasn't set off
    // towards x = 0.
    Run(0.5);
    EXPECT_GT(Place().y, 1.6f);
    EXPECT_GT(Place().x, 2.6f);

    Return();
    // As high as the click that was too far away, but now the search goes down from the cursor and
    // meets the ground at x = 3.
    settings->navMeshSearchDirection = NavMeshSearchDirection::StraightDownFromCursor;
    Click({3, 4});
    Run(3);
    EXPECT_NEAR(Place().x, 3, 0.35f);
}

TEST_F(PlayerMovementTest, ADoubleClickRunsAsTheSettingsAllow)
{
    Click({3, 0});
    EXPECT_FALSE(player.isRunning);
    // The second click follows at once on the same place, so the two count as a double click.
    Click({3, 0});
    EXPECT_TRUE(player.isRunning);

    Return();
    // The pause keeps the next click from counting as the second of a pair.
    Run(1);
    player.runningLocked = PlayerMoveLock::AlwaysRun;
    Click({-3, 0});
    EXPECT_TRUE(player.isRunning);

    Return();
    Run(1);
    // Now a single click isn't enough even to walk, so no path begins.
    settings->doubleClickMovement = DoubleClickMovement::RequiredToWalk;
    Click({-3, 0});
    EXPECT_FALSE(player.activePath);
}

TEST_F(PlayerMovementTest, AListenerMayLeadThePlayerElsewhere)
{
    // The points come by reference, so the listener can replace the whole way before the player
    // sets off.
    EventManager::OnPointAndClick.Add(+[](std::vector<Vector3>& points, bool) { points = {{-2, 0}}; });
    Click({3, 0});
    Run(2.5);
    EXPECT_NEAR(Place().x, -2, 0.35f);

    Return();
    player.upMovementLocked = player.downMovementLocked = player.leftMovementLocked = player.rightMovementLocked = true;
    // The listener is still there, but with all four directions locked its points give no path
    // either.
    Click({3, 0});
    EXPECT_FALSE(player.activePath);
}

TEST_F(PlayerMovementTest, ATankTurnsAndWalksWhereItFaces)
{
    settings->movementMethod = MovementMethod::Direct;
    settings->directMovementType = DirectMovementType::TankControls;
    player.SetRotation(0);
    // Under tank controls this key only turns: the angle grows past 30 degrees and the place stays
    // at the origin.
    Hold(Control::Right, 0.2);
    const float facing = player.TransformRotation().ToEuler().y;
    EXPECT_GT(facing, 30);
    Run(0.5);
    // The turn ends with the key and doesn't run on to some target angle.
    EXPECT_NEAR(player.TransformRotation().ToEuler().y, facing, 0.5f);
    EXPECT_EQ(Place(), Vector2());

    player.SetRotation(90);
    // Facing 90 degrees is facing along x. The key for down walks backwards, so x falls below zero
    // while the player still faces the same way.
    Hold(Control::Down, 0.8);
    Run(1);
    EXPECT_LT(Place().x, -0.5f);
    EXPECT_NEAR(player.TransformRotation().ToEuler().y, 90, 0.5f);
}

TEST_F(PlayerMovementTest, ALockedPathIsFollowedByHand)
{
    auto& path = Add<Paths>("Path");
    path.nodes = {{0, 0}, {2, 0}, {2, 1}};
    path.pathType = Vel_PathType::PingPong;
    engine::LogCapture log;
    player.SetLockedPath(&path, true, PathSnapping::SnapToStart, 0);
    EXPECT_FALSE(player.IsLockedToPath()); // not with this method

    settings->movementMethod = MovementMethod::Direct;
    path.pathType = Vel_PathType::ForwardOnly;
    player.SetLockedPath(&path, true, PathSnapping::SnapToStart, 0);
    ASSERT_TRUE(player.IsLockedToPath());
    // The first stretch runs along x, so a key across it doesn't move the player at all.
    Hold(Control::Up, 0.5);
    EXPECT_EQ(Place(), Vector2());
    Hold(Control::Right, 2);
    Run(0.5);
    EXPECT_NEAR(Place().x, 2, 0.35f);
    // From the corner at (2, 0) the path turns upwards, and now it is this key that leads along
    // it.
    Hold(Control::Up, 2);
    Run(0.5);
    EXPECT_NEAR(Place().y, 1, 0.35f);
    EXPECT_TRUE(player.IsLockedToPath());
    // The keys also lead back along the path, although its type is ForwardOnly.
    Hold(Control::Down, 2);
    Hold(Control::Left, 2);
    Run(0.5);
    EXPECT_NEAR(Place().x, 0, 0.35f);

    player.EndPath();
    EXPECT_FALSE(player.IsLockedToPath());
    // Being locked to the path must leave no trace in the type of the path itself.
    EXPECT_EQ(path.pathType, Vel_PathType::ForwardOnly);

    // There is nowhere to go.
    path.nodes.resize(1);
    player.SetLockedPath(&path, true, PathSnapping::SnapToStart, 0);
    EXPECT_FALSE(player.IsLockedToPath());
    EXPECT_FALSE(player.activePath);
}

TEST_F(PlayerMovementTest, AScriptLeadsAwayFromALockedPath)
{
    auto& path = Add<Paths>("Path");
    path.nodes = {{0, 0}, {2, 0}};
    settings->movementMethod = MovementMethod::Direct;
    player.SetLockedPath(&path, true, PathSnapping::SnapToStart, 0);
    // In a cutscene the script leads, and its goal at (-2, 1) lies off the path, so the lock must
    // not hold the player back.
    KickStarter::stateHandler()->SetEnforceCutsceneMode(true);
    player.MoveToPoint({-2, 1}, false, true);
    Run(4);
    EXPECT_FALSE(player.activePath);
    EXPECT_LT(Distance(Place(), {-2, 1}), 0.4f);
}

TEST_F(PlayerMovementTest, AScriptSendsAPlayerWhoIsMovedDirectly)
{
    auto& path = Add<Paths>("Path");
    path.nodes = {{0, 0}, {2, 0}};
    path.pathType = Vel_PathType::ForwardOnly;
    // The pause at the nodes must not be taken for the end of the path.
    path.nodePause = 0.2f;
    for (const MovementMethod method : {MovementMethod::Direct, MovementMethod::FirstPerson, MovementMethod::Drag})
    {
        for (const auto type : {DirectMovementType::RelativeToCamera, DirectMovementType::TankControls})
        {
            settings->movementMethod = method;
            settings->directMovementType = type;
            player.MoveToPoint({-2, 1}, false, true);
            // No key is touched, so an untouched control must not cancel the way that a script has
            // given.
            Run(4);
            EXPECT_FALSE(player.activePath);
            EXPECT_LT(Distance(Place(), {-2, 1}), 0.4f);
            player.SetPath(&path);
            Run(5);
            EXPECT_FALSE(player.activePath);
            EXPECT_LT(Distance(Place(), {2, 0}), 0.4f);
            // The last check holds a key, which isn't what moves the player under this method.
            if (method == MovementMethod::Drag) continue;

            // Who is moved goes elsewhere.
            player.MoveToPoint({-2, 1}, false, true);
            // Far too short to arrive, so the path must still be active before the key interrupts
            // it.
            Run(0.3);
            EXPECT_TRUE(player.activePath);
            Hold(Control::Up, 0.2);
            EXPECT_FALSE(player.activePath);
        }
    }

    // Also along the path that the player can't leave
    settings->movementMethod = MovementMethod::Direct;
    player.SetLockedPath(&path, true, PathSnapping::SnapToStart, 0);
    // The lock alone doesn't set the player in motion; only SetPath on the same path does.
    Run(1);
    EXPECT_EQ(Place(), Vector2());
    player.SetPath(&path);
    Run(3);
    EXPECT_FALSE(player.activePath);
    EXPECT_LT(Distance(Place(), {2, 0}), 0.4f);

    // Who is no longer the player's own goes on.
    player.MoveToPoint({-2, 1}, false, true);
    Run(0.3);
    // From here the key belongs to the new player, so it must not interrupt the way of the former
    // one.
    KickStarter::SetPlayer(&AddPlayer({0, -1}));
    Hold(Control::Up, 0.2);
    Run(4);
    EXPECT_LT(Distance(Place(), {-2, 1}), 0.4f);
}

TEST_F(PlayerMovementTest, APlayerWithABodyJumpsAndLands)
{
    settings->cameraPerspective = CameraPerspective::ThreeD;
    settings->movementMethod = MovementMethod::Direct;
    auto& floor = Add<engine::BoxCollider3D>("Floor");
    floor.size = {20, 1, 20};
    // One unit thick and centered at -0.5, the floor has its top at height 0.
    floor.GetTransform().SetPosition({0, -0.5f, 0});

    engine::SceneObject& object = AddObject("Jumper");
    // Slightly above the floor, so that the two shapes don't overlap at the start.
    object.transform.SetPosition({0, 0.01f, 0});
    auto& shape = object.AddComponent<engine::BoxCollider3D>();
    shape.size = {0.5f, 1, 0.5f};
    shape.center = {0, 0.5f, 0};
    object.AddComponent<engine::Body3D>();
    auto& jumper = object.AddComponent<Player>();
    KickStarter::SetPlayer(&jumper);
    Run(0.5);
    // These end the test at once, since without them the heights below would mean nothing.
    ASSERT_TRUE(jumper.IsCapableOfJumping());
    ASSERT_TRUE(jumper.IsGrounded());

    float highest = 0;
    const auto jump = [&]
    {
        highest = 0;
        // The key stays down for all 90 frames, so a held key must not start another jump after
        // the landing.
        Press(Control::J);
        for (int frame = 0; frame < 90; ++frame)
        {
            RunFrame();
            highest = std::max(highest, object.transform.GetPosition().y);
        }
        Release(Control::J);
        RunFrame();
    };
    jump();
    // Rising at 4 units per second gives 4 * 4 / (2 * 9.81) = 0.8.
    EXPECT_NEAR(highest, 0.8f, 0.25f); // 4 units per second against gravity
    EXPECT_FALSE(jumper.IsJumping());
    EXPECT_NEAR(object.transform.GetPosition().y, 0, 0.1f);

    jumper.jumpingLocked = true;
    jump();
    EXPECT_LT(highest, 0.1f);
}

/// A player with a solid body on a floor that may lean.
class JumpingTest : public PlayerMovementTest
{
protected:
    engine::SceneObject& object = AddObject("Jumper");
    // Empty until AddJumper has run, so a test must call that before it uses the jumper.
    engine::Ref<Player> jumper;

    JumpingTest()
    {
        settings->cameraPerspective = CameraPerspective::ThreeD;
        settings->movementMethod = MovementMethod::Direct;
        AddFloor(0);
    }

    // The top of the floor passes through the origin at any slope, because the box hangs half a
    // unit below the point it turns around. The negative angle makes it rise towards positive z.
    static void AddFloor(float slope)
    {
        auto& floor = Add<engine::BoxCollider3D>("Floor");
        floor.size = {20, 1, 40};
        floor.center = {0, -0.5f, 0};
        floor.GetTransform().SetEuler({-slope, 0, 0});
    }

    void AddJumper(const Vector3& position, bool freezesWhenIdle)
    {
        object.transform.SetPosition(position);
        auto& shape = object.AddComponent<engine::CapsuleCollider>();
        shape.height = 1.6f;
        shape.radius = 0.3f;
        // Half of the height of 1.6, so the feet are at the position of the object and Height
        // reads 0 on the floor.
        shape.center = {0, 0.8f, 0};
        object.AddComponent<engine::Body3D>();
        jumper = &object.AddComponent<Player>();
        jumper->freezeRigidbodyWhenIdle = freezesWhenIdle;
        jumper->SetAnimEngine(AnimationEngine::Custom);
        KickStarter::SetPlayer(jumper);
        // Time to settle before a test measures anything.
        Run(0.5);
    }

    float Height() const { return object.transform.GetPosition().y; }
    // Holds the key for one frame and lets another pass after the release, so that each call
    // counts as a new press.
    void PressJump()
    {
        Press(Control::J);
        RunFrame();
        Release(Control::J);
        RunFrame();
    }
};

TEST_F(JumpingTest, AJumpEndsOnTheGround)
{
    AddJumper({0, 0.01f, 0}, false);
    for (const bool freezesWhenIdle : {false, true})
    {
        SCOPED_TRACE(freezesWhenIdle);
        jumper->freezeRigidbodyWhenIdle = freezesWhenIdle;
        PressJump();
        float highest = 0;
        int framesInAir = 0;
        // The limit of 200 frames ends the loop if the jump never does; the count is then far
        // outside the expected range.
        for (; jumper->IsJumping() && framesInAir < 200; ++framesInAir)
        {
            RunFrame();
            highest = std::max(highest, Height());
        }
        EXPECT_NEAR(highest, 0.8f, 0.25f);
        // Up and down again takes 2 * 4 / 9.81 = 0.82 seconds, or about 49 frames at 60 a second.
        EXPECT_NEAR(framesInAir, 48, 8);
        // The jump may end slightly before the feet rest, hence the wider margin here and the
        // closer one after 0.2 seconds.
        EXPECT_NEAR(Height(), 0, 0.15f);
        Run(0.2);
        EXPECT_NEAR(Height(), 0, 0.05f);
    }
}

TEST_F(JumpingTest, AJumpUphillEndsWhileThePlayerRunsOn)
{
    // The slope and the flat floor of the constructor meet at the origin, so the jumper starts on
    // both and climbs from there.
    AddFloor(25);
    AddJumper({0, 0.01f, 0}, true);
    Press(Control::Up);
    Run(1);
    const float before = Height();
    // A slope of 25 degrees rises by 0.47 for each unit walked, so this height needs less than
    // half a unit.
    EXPECT_GT(before, 0.2f);
    EXPECT_FALSE(jumper->IsJumping());
    PressJump();
    EXPECT_TRUE(jumper->IsJumping());
    // The key for up is still held: the jump has to end against a rising floor, without the player
    // coming to rest.
    Run(1.2);
    EXPECT_FALSE(jumper->IsJumping());
    EXPECT_GT(Height(), before + 0.5f);

    // It doesn't slide back.
    Release(Control::Up);
    Run(1);
    const float end = Height();
    Run(1);
    // Compared over a whole second, so that even a slow slide down the slope would show.
    EXPECT_NEAR(Height(), end, 0.01f);
}

TEST_F(JumpingTest, WhoFallsIsNotHeldInTheAir)
{
    AddJumper({0, 3, 0}, true);
    // Idle and frozen, the body stays where it was put, although there is nothing under it.
    EXPECT_NEAR(Height(), 3, 0.01f) << "put there";
    // A step frees the body, and once it falls, being idle again must not freeze it in the air.
    Hold(Control::Up, 0.2);
    Run(2);
    EXPECT_NEAR(Height(), 0, 0.05f) << "has gone off an edge";

    PressJump();
    Run(0.2);
    // The state is set while the jumper is still in the air, and for as long as it lasts the
    // height must not change.
    jumper->charState = CharState::Custom;
    Run(0.1);
    const float height = Height();
    EXPECT_GT(height, 0.3f);
    Run(1);
    EXPECT_NEAR(Height(), height, 0.01f) << "an animation in the air";
    // Leaving that state lets the fall go on down to the floor.
    jumper->charState = CharState::Idle;
    Run(1);
    EXPECT_NEAR(Height(), 0, 0.05f);

    // Somebody else is led meanwhile.
    PressJump();
    KickStarter::SetPlayer(&player);
    // The jump was begun by one who no longer gets the input, yet it has to end on the ground as
    // before.
    Run(1.2);
    EXPECT_FALSE(jumper->IsJumping());
    EXPECT_NEAR(Height(), 0, 0.05f);
}

TEST_F(JumpingTest, OnlyWalkableTriggersAreGround)
{
    auto& mist = Add<engine::BoxCollider3D>("Mist");
    mist.size = {10, 20, 10};
    mist.isTrigger = true;
    AddJumper({0, 0.01f, 0}, false);
    const auto getHighest = [this]
    {
        float highest = 0;
        // If the mist counted as ground, each press in the air would start a new jump and the
        // player would climb. A single jump reaches 0.8, so 1.1 is a limit that only repeated ones
        // pass.
        for (int jump = 0; jump < 30; ++jump)
        {
            PressJump();
            highest = std::max(highest, Height());
        }
        return highest;
    };
    EXPECT_LT(getHighest(), 1.1f);
    Run(1);
    EXPECT_TRUE(jumper->IsGrounded());

    // At height 3 the jumper is still inside the mist, which reaches up to 10, but there is no
    // floor near.
    jumper->Teleport({0, 3, 0});
    EXPECT_FALSE(jumper->IsGrounded());
    // Nothing moves between the two checks: the NavigationMesh alone turns the same trigger into
    // ground.
    mist.Owner().AddComponent<NavigationMesh>();
    EXPECT_TRUE(jumper->IsGrounded());
    // Removed at once, so that the jumper falls to the real floor and the mist doesn't disturb
    // what follows.
    engine::DestroyNow(&mist.Owner());
    Run(2);

    // With a controller
    auto& fog = Add<engine::BoxCollider3D>("Fog");
    fog.size = {10, 20, 10};
    fog.isTrigger = true;
    engine::SceneObject& hopper = AddObject("Hopper");
    // Still inside the fog, which reaches 5 units to each side.
    hopper.transform.SetPosition({3, 1.1f, 0});
    hopper.AddComponent<engine::CharacterController>();
    auto& other = hopper.AddComponent<Player>();
    other.SetAnimEngine(AnimationEngine::Custom);
    KickStarter::SetPlayer(&other);
    Run(1);
    EXPECT_TRUE(other.IsGrounded());
    EXPECT_TRUE(other.Jump());
    Run(0.1);
    ASSERT_FALSE(other.IsGrounded());
    // In the air a jump is refused and says so by its result, with the fog all around.
    EXPECT_FALSE(other.Jump(true, false));
}

TEST_F(PlayerMovementTest, ADragIsNoFasterThanAKey)
{
    settings->movementMethod = MovementMethod::Direct;
    settings->inputMethod = InputMethod::TouchScreen;
    settings->directTouchScreen = DirectTouchScreen::DragBased;
    settings->magnitudeAffectsDirect = true;
    const auto drag = [this](Vector2 way, double seconds)
    {
        const Vector2 middle(400, 300);
        Touch(engine::TouchPhase::Began, middle);
        Run(0.1);
        Touch(engine::TouchPhase::Moved, middle + way);
        Run(seconds);
        // Read while the finger is still down, since the end of the touch ends the movement too.
        const float speed = player.MoveSpeed();
        Touch(engine::TouchPhase::Ended, middle + way);
        Run(0.5);
        return speed;
    };
    // The speed is a multiple of the walking speed, so running over walking is the most that even
    // a long drag may give.
    EXPECT_LE(drag({150, 0}, 0.5), player.runSpeedScale / player.walkSpeedScale + 0.01f);
    EXPECT_GT(Place().x, 0.1f);

    // Along a path that the player can't leave, it leads both ways.
    auto& path = Add<Paths>("Path");
    path.nodes = {{0, 0}, {3.5f, 0}};
    path.pathType = Vel_PathType::ForwardOnly;
    Return();
    player.SetLockedPath(&path, true, PathSnapping::SnapToStart, 0);
    // A drag across the path has no part along it, so the player stays exactly at the start.
    drag({0, 150}, 0.5);
    EXPECT_EQ(Place(), Vector2());
    drag({150, 0}, 0.5);
    const float there = Place().x;
    EXPECT_GT(there, 0.5f);
    // Shorter than the way there, so the player is still between the ends when x is compared.
    drag({-150, 0}, 0.3);
    EXPECT_LT(Place().x, there - 0.3f);
}

TEST_F(PlayerMovementTest, WhoSticksToTheGroundStaysOnItsFloor)
{
    engine::SceneObject& house = AddObject("House");
    for (const float height : {-2.0f, 5.0f})
    {
        auto& floor = house.AddComponent<engine::PolygonCollider>();
        floor.SetPathCount(1);
        // Each floor is 3 units high, so the ground lies from -2 to 1 and from 5 to 8 with a gap
        // between.
        floor.SetPath(0, {{-4, height}, {4, height}, {4, height + 3}, {-4, height + 3}});
        floor.isTrigger = true;
    }
    KickStarter::sceneSettings()->navMesh = &house.AddComponent<NavigationMesh>();
    // Called again so that the manager works with the new mesh instead of the one it started with.
    KickStarter::navigationManager()->OnAwake(KickStarter::sceneSettings()->navMesh);
    settings->movementMethod = MovementMethod::Direct;
    player.autoStickToNavMesh = true;
    player.Teleport({1, 6});
    Run(0.1);
    // The place is already on the upper floor, so sticking to the ground must not move the player
    // at all.
    EXPECT_EQ(Place(), Vector2(1, 6));
    player.Teleport({1, 4.5f});
    Run(0.1);
    // From 4.5 in the gap the edge at 5 is half a unit away and the one at 1 is 3.5, so the nearer
    // floor is taken.
    EXPECT_EQ(Place(), Vector2(1, 5));
}
