/*
 * Gives characters orders in a small scene, lets the frames run and checks how they face, walk,
 * stop, hold things and react to walls. Most tests use the walker of the fixture: an order such as
 * MoveToPoint or SetLookDirection starts something, RunFrame or Run moves the clock on, and the
 * state is read afterwards. The tests with solid bodies switch the shared settings to three
 * dimensions first and then make a guard of their own. The choice of a sprite suffix from an angle
 * is also tested alone, on SpriteDirectionData without a scene.
 */
#include "characters/animation/AnimEngine.h"
#include "engine/bodies/BoxCollider3D.h"
#include "engine/bodies/CapsuleCollider.h"
#include "engine/bodies/CharacterController.h"
#include "engine/core/Clock.h"
#include "kernel/StateHandler.h"
#include "scripting/CharDirection.h"
#include "scripting/Cutscene.h"
#include "tests/navigation/GroundTest.h"
#include "tests/support/TestStep.h"

using namespace Vel;
using engine::Vector2;
using engine::Vector3;

class CharTest : public GroundTest
{
protected:
    // A member initialiser runs before the body of a test, so this character exists before a test
    // can change the settings. Tests that need three dimensions therefore add another one after
    // they have switched the perspective.
    NPC& walker = AddCharacter({});
};

TEST_F(CharTest, ItFacesWhereItGoes)
{
    // The angle runs clockwise from the one that faces the player.
    struct Case
    {
        Vector3 direction;
        const char* suffix;
        float angle;
    };
    walker.spriteDirectionData() = SpriteDirectionData(true, true);
    // With this off, the diagonal {1, 0, 1} is expected at exactly 225, halfway between up at 180
    // and right at 270.
    settings->rotationsAffectedByVerticalReduction = false;
    // A negative zero equals zero but keeps its sign in functions such as atan2, so the row with
    // -0.0f makes sure that right stays at 270 either way.
    for (const auto& [direction, suffix, angle] : std::vector<Case>{{{0, 0, -1}, "D", 0},
                                                                    {{-1, 0, 0}, "L", 90},
                                                                    {{0, 0, 1}, "U", 180},
                                                                    {{1, 0, 0}, "R", 270},
                                                                    {{1, 0, -0.0f}, "R", 270},
                                                                    {{1, 0, 1}, "UR", 225},
                                                                    {{-1, 0, -1}, "DL", 45}})
    {
        walker.SetLookDirection(direction, true);
        EXPECT_EQ(walker.GetSpriteDirectionSuffix(), suffix);
        EXPECT_NEAR(walker.GetSpriteAngle(), angle, 0.01f) << suffix;
    }
    // 45 lies exactly between 0 and 90 and goes down to 0. 337.6 is just past 337.5, the middle
    // between 315 and 360, and goes up to 360, which isn't wrapped round to 0.
    EXPECT_EQ(Char::FlattenSpriteAngle(45, AngleSnapping::NinetyDegrees), 0);
    EXPECT_EQ(Char::FlattenSpriteAngle(337.6f, AngleSnapping::FortyFiveDegrees), 360);
}

TEST_F(CharTest, AMirroredDirectionLooksAsItShould)
{
    // As left borrows the pictures of right, UpLeft yields "_UR" by default. With true, the calls
    // answer for the direction that was set, "UL", not for the picture that stands in for it.
    walker.frameFlipping = Vel_2DFrameFlipping::LeftMirrorsRight;
    walker.SetSpriteDirection(CharDirection::UpLeft);
    EXPECT_EQ(walker.GetSpriteDirection(), "_UR");
    EXPECT_EQ(walker.GetSpriteDirectionSuffix(true), "UL");
    EXPECT_EQ(walker.GetSpriteDirectionInt(true), 6);
}

TEST_F(CharTest, ItTurnsAtAnEvenRate)
{
    // The first call is instant, which gives the turn a known start. The second one leaves 90
    // degrees to go.
    walker.SetLookDirection(Vector3::Forward, true);
    walker.SetLookDirection({1, 0, 0}, false);
    RunFrame();
    EXPECT_TRUE(walker.IsTurning());
    const float first = Angle(walker.TransformForward(), Vector3::Forward);
    // One frame covers 350 degrees a second times its length, already at the start, so an eased
    // turn would fail here. At that rate 90 degrees take about 0.26 seconds, which is why 0.3 are
    // enough to finish.
    EXPECT_NEAR(first, 350 * engine::clock.GetFrameTime(), 0.1f);
    Run(0.3);
    EXPECT_FALSE(walker.IsTurning());
    // The sprite itself never turns.
    EXPECT_EQ(walker.GetTransform().GetEuler(), Vector3());
}

/// Also when so little of the turn is left that it can't be measured.
TEST_F(CharTest, APauseLeavesItsDirectionAlone)
{
    for (int turn = 0; turn < 100; ++turn)
    {
        // Taken as radians, whole numbers never lead back to an earlier direction, because a
        // circle measures 2 pi. Each step after the first is a turn of about 57.3 degrees that
        // ends with a different rounding error.
        const float angle = static_cast<float>(turn);
        walker.SetLookDirection({std::sin(angle), 0, std::cos(angle)}, false);
        Run(0.6);
        const Vector3 forward = walker.TransformForward();
        KickStarter::stateHandler()->SetEnforcePauseMode(true);
        Run(0.1);
        ASSERT_NEAR(Distance(walker.TransformForward(), forward), 0, 0.01f);
        KickStarter::stateHandler()->SetEnforcePauseMode(false);
    }
}

TEST_F(CharTest, AWalkEndsSoftlyAndNeverBeyondItsTarget)
{
    settings->destinationAccuracy = 1;
    for (const bool run : {false, true})
    {
        walker.Teleport({});
        walker.MoveToPoint({4, 0}, run);
        float last = 0;
        // The path is gone before the character has come to rest, so both conditions are needed to
        // follow it through the slowing down as well.
        while (walker.activePath || walker.charState != CharState::Idle)
        {
            RunFrame();
            // Checked in each frame, as a step back after overshooting would not show in the final
            // place.
            ASSERT_GE(PlaceOf(walker).x, last);
            last = PlaceOf(walker).x;
        }
        EXPECT_LE(last, 4);
        EXPECT_GT(last, 3.89f);
    }
}

TEST_F(CharTest, ToGoWhereItStandsEndsTheWayThatItWasOn)
{
    walker.MoveAlongPoints({{1, 0}, {1, 1}, {2, 1}}, false);
    Run(0.9);
    walker.MoveToPoint(walker.GetTransform().GetPosition());
    // Made after the order, so it listens to the half second in which the character, already at
    // its target, has to settle without a message.
    engine::LogCapture log;
    Run(0.5);
    EXPECT_FALSE(walker.activePath);
    EXPECT_EQ(walker.charState, CharState::Idle);
    EXPECT_TRUE(log.Lines().empty());

    walker.SetPath(nullptr, PathSpeed::Walk);
    Run(0.1);
    EXPECT_FALSE(walker.activePath);
}

TEST_F(CharTest, ItWaitsForTheScriptOfANode)
{
    auto& path = Add<Paths>("Path");
    path.nodes = {{0, 0}, {1, 0}, {2, 0}};
    path.nodePause = 0.5f;
    auto& script = Add<Cutscene>("Script");
    script.actions = {std::make_shared<TestStep>("script", 1)};
    // The commands run parallel to the nodes, so index 1 belongs to the node at {1, 0}.
    path.nodeCommands.resize(3);
    path.nodeCommands[1].cutscene = &script;

    TestStep::log.clear();
    walker.SetPath(&path);
    // The limit of 600 frames ends the loop if the script never lets the character go; the check
    // below then fails instead of the test hanging.
    for (int frame = 0; frame < 600 && walker.activePath; ++frame)
        RunFrame();
    EXPECT_FALSE(walker.activePath);
    EXPECT_EQ(TestStep::log, std::vector<std::string>{"script"});
    // The script sits at x = 1, so a place beyond 1.6 shows that the walk went on after it.
    EXPECT_GT(PlaceOf(walker).x, 1.6f);

    // Sent elsewhere before the script begins, it doesn't run it.
    TestStep::log.clear();
    // It is put right onto the node it is heading for. The pause of 0.5 seconds there is still
    // running after 0.1, so the new order comes before the script, and the two seconds that follow
    // would be long enough for a script that was still due.
    walker.SetPath(&path, 1, 0);
    walker.Teleport({1, 0});
    Run(0.1);
    walker.MoveToPoint({3, 0});
    Run(2);
    EXPECT_TRUE(TestStep::log.empty());
}

TEST_F(CharTest, TheInterruptedPathGoesOn)
{
    auto& path = Add<Paths>("Path");
    path.nodes = {{0, 0}, {2, 0}, {2, 2}};
    path.pathType = Vel_PathType::Loop;
    walker.SetPath(&path, 1, 0);
    Run(0.3);
    walker.MoveToPoint({0, 0});
    walker.Halt();
    EXPECT_FALSE(walker.GetLastPath()); // a found way isn't kept
    // The order to walk to a point has replaced the path, so it must be set again before Halt can
    // keep it as the last one.
    walker.SetPath(&path, 1, 0);
    walker.Halt();
    EXPECT_EQ(walker.GetLastPath(), &path);
    walker.ResumeLastPath();
    EXPECT_EQ(walker.activePath, &path);
    // Resuming keeps the node it was heading for; it doesn't begin again at node 0.
    EXPECT_EQ(walker.GetTargetNode(), 1);

    // Only when it is that one
    auto& other = Add<Paths>("Other");
    walker.EndPath(&other, false);
    EXPECT_TRUE(walker.activePath);
}

TEST_F(CharTest, AHandThatIsNotThereHoldsNothing)
{
    engine::SceneObject& lamp = AddObject("Lamp");
    // The attachment point exists but has no transform yet, so the hold is refused with false.
    EXPECT_FALSE(walker.HoldObject(&lamp, 0));
    walker.attachmentPoints.front().transform = &AddObject("Hand").transform;
    walker.attachmentPoints.front().transform->Owner().SetParent(&walker.Owner());
    EXPECT_TRUE(walker.HoldObject(&lamp, 0));
    EXPECT_EQ(walker.ReleaseHeldObject(0), &lamp);
    EXPECT_FALSE(lamp.GetParent());

    // It holds one thing at a time, and a thing is in one hand.
    engine::SceneObject& book = AddObject("Book");
    // Both points share one transform, so only the ID, 0 or 7, tells the hands apart.
    walker.attachmentPoints.push_back({7, "Other hand", walker.attachmentPoints.front().transform, {}});
    walker.HoldObject(&lamp, 0);
    walker.HoldObject(&book, 0);
    EXPECT_FALSE(lamp.GetParent());
    // Taking the book with hand 7 takes it out of hand 0, which then has nothing to release and
    // returns null.
    walker.HoldObject(&book, 7);
    EXPECT_FALSE(walker.ReleaseHeldObject(0));
    EXPECT_EQ(walker.ReleaseHeldObject(7), &book);
}

TEST_F(CharTest, AHeadTurnsToHotspotsAgainOnceWhatItLookedAtIsGone)
{
    engine::SceneObject& bird = AddObject("Bird");
    engine::Transform& door = AddObject("Door").transform;
    walker.SetHeadTurnTarget(&bird.transform, {}, false, HeadFacing::Manual);
    // A hotspot doesn't displace a target that was set by hand. The requests differ in their
    // offsets, zero for the bird and {0, 1, 0} for the door, so the value read back tells which of
    // them holds.
    walker.SetHeadTurnTarget(&door, {0, 1, 0}, false, HeadFacing::Hotspot);
    EXPECT_EQ(walker.GetHeadTurnTarget(), Vector3());
    engine::DestroyNow(&bird);
    walker.SetHeadTurnTarget(&door, {0, 1, 0}, false, HeadFacing::Hotspot);
    EXPECT_EQ(walker.GetHeadTurnTarget(), Vector3(0, 1, 0));
}

TEST_F(CharTest, OneWhoCannotWalkMayRun)
{
    // The scale concerns walking alone: the first order leaves the character exactly where it was,
    // and the same order as a run gets it moving.
    walker.walkSpeedScale = 0;
    walker.MoveToPoint({8, 0});
    Run(1);
    EXPECT_EQ(PlaceOf(walker), Vector2());
    walker.MoveToPoint({8, 0}, true);
    Run(3);
    EXPECT_GT(PlaceOf(walker).x, 4);
    EXPECT_LT(PlaceOf(walker).x, 8.1f);
}

TEST_F(CharTest, OneWhoIsPutElsewhereAtTheEndOfAWalkStandsThere)
{
    settings->experimentalAccuracy = true;
    settings->destinationAccuracy = 1;
    walker.SetAnimEngine(AnimationEngine::StateMachine);
    // The path has just ended, but the character is still slowing down. The three delays move it
    // away at the very start of that phase, shortly after and later on.
    for (const double time : {0.0, 0.05, 0.2})
    {
        walker.Halt();
        walker.Teleport({});
        walker.MoveToPoint({4, 0});
        while (walker.activePath)
            RunFrame();
        Run(time);
        EXPECT_EQ(walker.charState, CharState::Decelerate) << time;
        // What is left of the slowing down must not pull it back towards {4, 0}; half a unit of
        // drift from the new place is allowed.
        walker.Teleport({-3, 1});
        Run(1);
        EXPECT_EQ(walker.charState, CharState::Idle) << time;
        EXPECT_LT(Distance(PlaceOf(walker), {-3, 1}), 0.5f) << time;
    }
}

TEST(SpriteDirectionDataTest, TheSectorThatHoldsTheAngleShows)
{
    SpriteDirectionData data;
    struct Case
    {
        const char* directions; // down, left, right, up, then the diagonals
        float angle;
        const char* suffix;
    };
    // Each direction that is present reaches halfway to its neighbours. "00110010" has right at
    // 270, up-right at 225 and up at 180; going on from 270 round to 180, the middle is at 45, so
    // 30 still shows "R" and 60 shows "U". With only left and right, the borders are at 0 and 180,
    // and both belong to left.
    for (const auto& [directions, angle, suffix] : std::vector<Case>{{"11110000", 45, "D"},
                                                                     {"11110000", 46, "L"},
                                                                     {"11110000", 350, "D"},
                                                                     {"11111111", 30, "DL"},
                                                                     {"11111111", 330, "DR"},
                                                                     {"11111111", 350, "D"},
                                                                     {"00110010", 30, "R"},
                                                                     {"00110010", 60, "U"},
                                                                     {"00110010", 230, "UR"},
                                                                     {"01100000", 0, "L"},
                                                                     {"01100000", 180, "L"},
                                                                     {"01100000", 359, "R"},
                                                                     {"01000000", 200, "L"},
                                                                     {"00000000", 200, ""}})
    {
        // The same object takes every row, so loading has to replace all the earlier directions.
        // The saved string proves that none is left over.
        data.LoadData(directions);
        EXPECT_EQ(data.GetDirectionalSuffix(angle), suffix) << directions << " at " << angle;
        EXPECT_EQ(data.SaveData(), directions);
    }
}

TEST_F(CharTest, ASolidCharacterFallsAndWalksOnTheGround)
{
    settings->cameraPerspective = CameraPerspective::ThreeD;
    auto& floor = Add<engine::BoxCollider3D>("Floor");
    floor.GetTransform().SetLocalScale({20, 1, 20});

    engine::SceneObject& object = AddObject("Guard");
    object.transform.SetPosition({0, 2, 0});
    object.AddComponent<engine::CharacterController>();
    auto& guard = object.AddComponent<NPC>();
    guard.SetAnimEngine(AnimationEngine::Custom);
    // It starts at a height of 2 and comes to rest near 1.5, so the time covers a short fall and
    // the settling on the floor.
    Run(3);
    EXPECT_TRUE(guard.IsGrounded());
    EXPECT_NEAR(guard.GetTransform().GetPosition().y, 1.5f, 0.1f);

    // The height of the target is 0 although the guard stands near 1.5, so its arrival is judged
    // by z alone.
    guard.MoveToPoint({0, 0, 4});
    Run(5);
    EXPECT_FALSE(guard.activePath);
    EXPECT_NEAR(guard.GetTransform().GetPosition().z, 4, 0.5f);
    EXPECT_TRUE(guard.IsGrounded());
}

TEST_F(CharTest, AnEvenPaceLeadsThroughTheDepthOfASolidScene)
{
    settings->cameraPerspective = CameraPerspective::ThreeD;
    NPC& guard = AddCharacter({});
    guard.SetAnimEngine(AnimationEngine::Custom);
    guard.retroPathfinding = true;
    // The way is about 3.16 long and lies in both x and z. It must be done in three seconds, and
    // the end may be off by 0.02 at most, far less than the half unit allowed above.
    guard.MoveToPoint({1, 0, 3});
    Run(3);
    EXPECT_FALSE(guard.activePath);
    EXPECT_LT(Distance(guard.GetTransform().GetPosition(), {1, 0, 3}), 0.02f);
}

TEST_F(CharTest, ATurnToTheLeftIsNegative)
{
    const auto towards = [](float degrees) {
        return engine::Quaternion::FromEuler({0, degrees, 0}) * Vector3::Forward;
    };
    settings->rotationsAffectedByVerticalReduction = false;
    for (const bool isRetro : {false, true})
    {
        // Starts near 180 make some turns cross the point where the angle changes its sign: 170
        // plus 50 is 220, the same as -140. The sign has to follow the way of the turn, not the
        // difference of the raw angles.
        for (const float start : {0.0f, 60.0f, 170.0f, -60.0f, -170.0f})
        {
            for (const float turn : {-120.0f, -50.0f, 50.0f, 120.0f})
            {
                // A new character for each case brings no rest of an earlier turn with it.
                NPC& turner = AddCharacter({});
                turner.retroPathfinding = turner.turnBeforeWalking = isRetro;
                turner.SetLookDirection(towards(start), true);
                const Vector3 goal = towards(start + turn);
                // The goal is one unit from the origin, where the character stands, so walking to
                // it asks for the same direction as looking along it.
                if (isRetro) turner.MoveToPoint({goal.x, goal.z});
                else turner.SetLookDirection(goal, false);
                // At 350 degrees a second this is about 17.5 degrees, less than the smallest turn
                // of 50, so the turn is still under way when it is read.
                Run(0.05);
                EXPECT_GT(turner.GetTurnFloat() * turn, 0) << start << " by " << turn << ", retro " << isRetro;
            }
        }
    }
}

TEST_F(CharTest, OnlyAWallSlowsAFlatCharacter)
{
    NPC& guard = AddCharacter({-9, 0}, 0.3f);
    guard.doWallReduction = true;
    ground->Owner().layer = 2;
    guard.MoveToPoint({-4, 1});
    for (int frame = 0; frame < 120; ++frame)
    {
        RunFrame();
        // Compared exactly and in each frame: without a wall, the reduction may not take off even
        // a little.
        ASSERT_EQ(guard.GetMoveSpeed(false), guard.MoveSpeed()) << frame;
    }

    AddPolygon("Wall", Box({1, 0}, 1, 4));
    guard.Teleport({-0.55f, 0});
    guard.MoveToPoint({8, 0});
    for (int frame = 0; frame < 60; ++frame)
    {
        // Put back before each frame, it keeps the same distance to the wall while its speed
        // settles. Otherwise it would walk on and the share would keep changing.
        guard.Teleport({-0.55f, 0});
        RunFrame();
    }
    EXPECT_NEAR(guard.GetMoveSpeed(false), guard.MoveSpeed() / 2, 0.1f);
}

TEST_F(CharTest, AWallThatItTouchesStopsASolidCharacter)
{
    settings->cameraPerspective = CameraPerspective::ThreeD;
    auto& wall = Add<engine::BoxCollider3D>("Wall");
    wall.size = {4, 4, 1};
    engine::SceneObject& object = AddObject("Guard");
    object.AddComponent<engine::CapsuleCollider>().radius = 0.3f;
    auto& guard = object.AddComponent<NPC>();
    guard.SetAnimEngine(AnimationEngine::Custom);
    guard.doWallReduction = true;
    // The character only turns, so the gap stays as the loop sets it although a walk is under way.
    guard.motionControl = MotionControl::JustTurning;
    guard.MoveToPoint({0, 0, 8});

    for (const float gap : {1.0f, 0.25f, 0.0f, -0.02f})
    {
        // 0.8 is half the depth of the wall, 0.5, plus the radius of 0.3. With a gap of 0.25 the
        // centre is at 1.05 and the near face at 0.55, which is 0.25 from the capsule. At -0.02
        // the two overlap, and the expected speed is clamped to 0.
        wall.GetTransform().SetPosition({0, 0, 0.8f + gap});
        Run(1);
        // The next line expects the bare share of the gap, which fits only while the full speed is
        // close to 1.
        ASSERT_GT(guard.MoveSpeed(), 0.9f);
        EXPECT_NEAR(guard.GetMoveSpeed(false), engine::Clamp01(gap / guard.wallDistance), 0.05f) << gap;
    }
}

TEST_F(CharTest, WhoIsStoppedStaysThere)
{
    settings->experimentalAccuracy = true;
    settings->destinationAccuracy = 1;
    walker.MoveToPoint({8, 0});
    Run(1);
    walker.EndPath();
    const Vector2 place = PlaceOf(walker);
    Run(4);
    // It may roll on a little while slowing down, but must not carry on to the target at 8.
    EXPECT_LT(Distance(place, PlaceOf(walker)), 1);
}
