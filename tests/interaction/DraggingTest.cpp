/*
 * Checks objects that the player drags along tracks, moves or turns freely, or carries, and the
 * moves that scripts give them. The fixture builds tracks and handles, and a simulated hand works
 * on them: PressAt takes hold of a point in the world, PullTo leads the cursor on frame by frame,
 * and frames run after the release let things glide or fall. Tests then compare track values, from
 * 0 to 1, or positions with small tolerances. Scripts that regions or drops start report to the
 * static log of TestStep.
 */
#include "actions/moveable/ActionTrackSet.h"
#include "characters/Player.h"
#include "engine/bodies/Bodies.h"
#include "engine/bodies/Body3D.h"
#include "engine/bodies/BoxCollider3D.h"
#include "engine/bodies/FixedJoint.h"
#include "engine/bodies/MeshCollider.h"
#include "engine/bodies/SphereCollider.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Mesh.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/dragging/DragTrack_Curved.h"
#include "interaction/dragging/DragTrack_Hinge.h"
#include "interaction/dragging/DragTrack_Straight.h"
#include "interaction/dragging/HeldObjectData.h"
#include "interaction/dragging/JointBreaker.h"
#include "interaction/dragging/Moveable_Drag.h"
#include "interaction/dragging/Moveable_PickUp.h"
#include "interaction/dragging/SetDragParameters.h"
#include "kernel/StatusBox.h"
#include "kernel/StateHandler.h"
#include "navigation/Marker.h"
#include "persistence/ConstantID.h"
#include "persistence/MoveableData.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionParameter.h"
#include "scripting/Cutscene.h"
#include "tests/interaction/InputTest.h"
#include "tests/support/TestStep.h"

using namespace Vel;
using engine::Quaternion;
using engine::Vector2;
using engine::Vector3;

/// Writes down the number that its script's parameter 1 has.
class NumberNoter : public Action
{
    REFLECT(NumberNoter, Action)

public:
    void AssignValues(const ActionParameters& parameters) override
    {
        TestStep::log.push_back(std::to_string(AssignInteger(parameters, 1, -1)));
    }
};
REGISTER_TYPE(NumberNoter)

/// The camera looks along z from ten units away.
class DraggingTest : public InputTest
{
protected:
    DraggingTest()
    {
        settings->dragThreshold = 0;
        // Without perspective, a unit in the world covers the same distance on the screen at every
        // depth, so OnScreen turns straight ways in the world into ways of even speed for the
        // cursor.
        KickStarter::CameraMain()->isOrthographic = true;
        KickStarter::CameraMainTransform()->SetPosition({0, 0, -10});
        Run(0.5); // clicks count
    }

    template <class Track>
    static Track& AddTrack(Vector3 position = {}, Vector3 euler = {})
    {
        auto& track = Add<Track>("Track");
        track.GetTransform().SetPosition(position);
        track.GetTransform().SetEuler(euler);
        return track;
    }

    static Moveable_Drag& AddDrag(DragTrack& track, float value = 0)
    {
        engine::SceneObject& object = AddObject("Handle");
        // Inactive while it is put together, so that the track and the starting value are there
        // before the component starts. The other helpers keep to this order too.
        object.SetActive(false);
        object.AddComponent<engine::BoxCollider3D>().size = {0.5f, 0.5f, 0.5f};
        auto& drag = object.AddComponent<Moveable_Drag>();
        drag.track = &track;
        drag.trackValueOnStart = value;
        object.SetActive(true);
        return drag;
    }

    /// Its body has no weight.
    template <class Collider = engine::SphereCollider>
    static Moveable_Drag& AddDragWithBody(DragTrack& track, float value = 0)
    {
        engine::SceneObject& object = AddObject("Lever");
        object.SetActive(false);
        object.AddComponent<Collider>();
        object.AddComponent<engine::Body3D>().gravityScale = 0;
        auto& drag = object.AddComponent<Moveable_Drag>();
        drag.track = &track;
        drag.trackValueOnStart = value;
        object.SetActive(true);
        return drag;
    }

    /// Its script says "sent back" and moves the lever to the other value.
    static TrackSnapData& AddRegionThatSendsBack(DragTrack& track, float value, Moveable_Drag& lever, float to,
                                                 float speed)
    {
        auto& sendBack = Add<Cutscene>();
        sendBack.actions = {std::make_shared<TestStep>("sent back"),
                            ActionTrackSet::CreateNew(&lever, to, speed, false, false, 0, true)};
        track.doSnapping = true;
        // The list holds the IDs already taken, and here there are none.
        track.allTrackSnapData = {std::make_shared<TrackSnapData>(value, std::vector<int>())};
        track.allTrackSnapData[0]->cutsceneOnSnap = &sendBack;
        // The track shares ownership of the region, so the reference stays good as long as the
        // track keeps it. One test uses it to set the width.
        return *track.allTrackSnapData[0];
    }

    /// One on no track, in the middle of the screen. Its body has no weight.
    static Moveable_Drag& AddLooseDrag(DragMode mode, bool hasBody)
    {
        engine::SceneObject& object = AddObject("Box");
        object.SetActive(false);
        object.AddComponent<engine::BoxCollider3D>();
        if (hasBody) object.AddComponent<engine::Body3D>().gravityScale = 0;
        auto& drag = object.AddComponent<Moveable_Drag>();
        drag.dragMode = mode;
        drag.noGravityWhenHeld = false;
        object.SetActive(true);
        return drag;
    }

    /// A small one, which the player has taken and moves to the target.
    Moveable_PickUp& AddCarried(const Vector3& position, const Vector3& target, float size = 0.1f)
    {
        engine::SceneObject& object = AddObject("Key");
        object.transform.SetPosition(position);
        object.AddComponent<engine::BoxCollider3D>().size = {size, size, size};
        object.AddComponent<engine::Body3D>().gravityScale = 0;
        auto& key = object.AddComponent<Moveable_PickUp>();
        // Tests that carry a key this way don't move the mouse after the press: this target leads
        // it, not the cursor.
        key.OverrideMoveToPosition(target);
        Run(0.5); // no double click
        PressAt(position);
        EXPECT_TRUE(key.isHeld);
        return key;
    }

    static Vector2 OnScreen(const Vector3& point) { return Vector2(KickStarter::CameraMain()->WorldToScreen(point)); }

    void PressAt(const Vector3& point)
    {
        MoveTo(OnScreen(point).x, OnScreen(point).y);
        // One frame sees the cursor in its new place before the button goes down, so that the
        // press finds what lies there. The time after it lets the grab take effect.
        RunFrame();
        Press(engine::Control::MouseLeft);
        Run(0.1);
    }

    void PullTo(const Vector3& point, double seconds = 1)
    {
        const Vector2 from = input.GetMousePosition();
        const Vector2 to = OnScreen(point);
        // A pull of 0.05 seconds has 3 frames, and one of a second has 60. The share of the way
        // reaches exactly 1 in the last, so the cursor ends on the point itself. A time under a
        // sixtieth of a second would not move it at all.
        const int frames = static_cast<int>(seconds * 60);
        for (int frame = 1; frame <= frames; ++frame)
        {
            const Vector2 place = LerpUnclamped(from, to, static_cast<float>(frame) / static_cast<float>(frames));
            MoveTo(place.x, place.y);
            RunFrame();
        }
    }
};

// --- Tracks ---

TEST_F(DraggingTest, EachTrackFindsTheValueItWasPutAt)
{
    auto& curved = AddTrack<DragTrack_Curved>({1, 2, 3}, {0, 0, 30});
    curved.maxAngle = 120;
    auto& hinge = AddTrack<DragTrack_Hinge>({1, 2, 3}, {0, 40, 0});
    hinge.maxAngle = 300;
    // The tracks are shifted and turned, so that a value found along the world's axes instead of
    // the track's own would not pass.
    for (DragTrack* track : {static_cast<DragTrack*>(&AddTrack<DragTrack_Straight>({1, 2, 3}, {0, 0, 90})),
                             static_cast<DragTrack*>(&curved), static_cast<DragTrack*>(&hinge)})
    {
        Moveable_Drag& drag = AddDrag(*track);
        for (const float value : {0.0f, 0.25f, 0.6f, 1.0f})
        {
            // Placing and measuring have to be inverse to each other: first the track is asked at
            // once, then a frame later the value that the drag itself keeps.
            track->SetPositionAlong(value, drag);
            EXPECT_NEAR(track->GetDecimalAlong(drag), value, 1e-3f) << track->GetType().GetName();
            RunFrame();
            EXPECT_NEAR(drag.trackValue, value, 1e-3f) << track->GetType().GetName();
        }
    }
    // A curve closes at a full circle and not just short of it. More than a full circle counts as
    // closed too.
    curved.maxAngle = 359.9f;
    EXPECT_FALSE(curved.Loops());
    curved.maxAngle = 360;
    EXPECT_TRUE(curved.Loops());
    hinge.maxAngle = 400;
    EXPECT_TRUE(hinge.Loops());
}

TEST_F(DraggingTest, APlayerPullsADrawerWhichGlidesOn)
{
    // A straight track leads along its own upward axis, which a turn by 270 degrees lays to the
    // right. It is two units long, so this one runs from x = -1 to x = 1.
    auto& track = AddTrack<DragTrack_Straight>({-1, 0, 0}, {0, 0, 270});
    track.dragMovementCalculation = DragMovementCalculation::CursorPosition;
    Moveable_Drag& drawer = AddDrag(track);
    RunFrame();
    PressAt({-1, 0, 0});
    EXPECT_TRUE(drawer.isHeld);
    EXPECT_TRUE(input.IsDragObjectHeld(&drawer));

    PullTo({0, 0, 0});
    // The hand stops at x = 0, the middle of the track, which is value 0.5. The bounds leave room
    // for a drawer that lags behind the hand.
    EXPECT_GT(drawer.trackValue, 0.2f);
    EXPECT_LT(drawer.trackValue, 0.6f);
    const float atRelease = drawer.trackValue;
    Release(engine::Control::MouseLeft);
    Run(1);
    EXPECT_FALSE(drawer.isHeld);
    EXPECT_FALSE(input.IsDragObjectHeld());
    EXPECT_GE(drawer.trackValue, atRelease);

    drawer.dragTrackDirection = DragTrackDirection::ForwardOnly;
    const float before = drawer.trackValue;
    PressAt(drawer.GetTransform().GetPosition());
    // The hand goes back past the closed end, but a drawer that goes forward only must hardly
    // stir.
    PullTo({-2, 0, 0});
    EXPECT_NEAR(drawer.trackValue, before, 0.02f);
}

TEST_F(DraggingTest, AQuickPullPastTheEndOpensItFully)
{
    auto& track = AddTrack<DragTrack_Straight>({-1, 0, 0}, {0, 0, 270});
    track.dragMovementCalculation = DragMovementCalculation::CursorPosition;
    track.preventEndToEndJumping = true;
    Moveable_Drag& drawer = AddDrag(track);
    // The hand covers four units in 3, 6 or 18 frames and stops two units beyond the open end.
    // However coarse its steps are, the drawer must not be held back at the closed end.
    for (const double seconds : {0.05, 0.1, 0.3})
    {
        track.SetPositionAlong(0, drawer);
        RunFrame();
        PressAt({-1, 0, 0});
        PullTo({3, 0, 0}, seconds);
        Release(engine::Control::MouseLeft);
        Run(2);
        EXPECT_NEAR(drawer.trackValue, 1, 0.01f) << seconds;
    }
}

TEST_F(DraggingTest, ADragPushesAndAWheelTurns)
{
    auto& track = AddTrack<DragTrack_Straight>({-3, 0, 0});
    Moveable_Drag& bar = AddDrag(track);
    auto& hinge = AddTrack<DragTrack_Hinge>({2, 0, 0});
    hinge.maxAngle = 360;
    Moveable_Drag& wheel = AddDrag(hinge);
    Run(0.1);
    // Just above the handle's middle and still on it, as its box reaches 0.25 to each side.
    PressAt({-3, 0.1f, 0});
    PullTo({-3, 2, 0});
    Release(engine::Control::MouseLeft);
    EXPECT_GT(bar.trackValue, 0.1f);

    Run(0.5);
    // To the right of the axis, so that pulling upward turns the wheel counterclockwise, the way
    // in which its value grows from 0.
    PressAt({2.2f, 0, 0});
    ASSERT_TRUE(wheel.isHeld);
    PullTo({2.2f, 1, 0}, 0.3);
    EXPECT_GT(wheel.trackValue, 0.01f);
    EXPECT_LT(wheel.trackValue, 0.5f);
}

TEST_F(DraggingTest, AHandleIsLedAlongACurve)
{
    auto& track = AddTrack<DragTrack_Curved>();
    track.maxAngle = 90;
    track.generateColliders = false;
    Moveable_Drag& handle = AddDrag(track);
    // With so little mass the handle keeps up with the hand, and the value below can be compared
    // closely.
    handle.simulatedMass = 0.02f;
    for (const auto calculation : {DragMovementCalculation::CursorPosition, DragMovementCalculation::DragVector})
    {
        SCOPED_TRACE(engine::NameOf(calculation));
        track.dragMovementCalculation = calculation;
        Run(1);
        track.SetPositionAlong(0, handle);
        PressAt({2, 0, 0});
        PullTo({2, 2, 0});
        Run(0.5);
        // Seen from the curve's centre, {2, 2} lies at 45 degrees, half of the 90 that the track
        // spans, hence 0.5. Going by the drag vector, the handle need not end under the cursor, so
        // there it merely has to have moved up while staying on the circle.
        if (calculation == DragMovementCalculation::CursorPosition) EXPECT_NEAR(handle.trackValue, 0.5f, 0.02f);
        EXPECT_GT(handle.GetTransform().GetPosition().y, 0.3f);
        EXPECT_NEAR(handle.GetTransform().GetPosition().Length(), track.radius, 0.01f);
        Release(engine::Control::MouseLeft);
    }
}

TEST_F(DraggingTest, AHandleChangesToAConnectedTrackWhereTheyMeet)
{
    // One leads to the right, and from its end the other one upward.
    auto& across = AddTrack<DragTrack_Straight>({-2, 0, 0}, {0, 0, 270});
    auto& upward = AddTrack<DragTrack_Straight>();
    across.dragMovementCalculation = upward.dragMovementCalculation = DragMovementCalculation::CursorPosition;
    across.allTrackSnapData = {std::make_shared<TrackSnapData>(1.0f, std::vector<int>())};
    upward.allTrackSnapData = {std::make_shared<TrackSnapData>(0.0f, std::vector<int>())};
    // The tracks meet at the origin: value 1 of the first and value 0 of the second. Only the
    // first names the other, which is enough for the way this test goes.
    across.allTrackSnapData[0]->connections = {{&upward}};
    Moveable_Drag& handle = AddDrag(across);
    handle.simulatedMass = 0.02f; // it keeps up with the hand
    RunFrame();
    PressAt({-2, 0, 0});
    // This point is nearer to the upward track's height than to its start: the handle gets as far
    // as the middle of its own track and must not change before the meeting point.
    PullTo({-1, 1, 0});
    EXPECT_EQ(handle.track, &across);

    PullTo({0, 0, 0});
    // The handle has to arrive at the end before the hand turns upward, as the change happens
    // there.
    Run(0.5);
    PullTo({0, 1.5f, 0});
    Run(0.5);
    EXPECT_EQ(handle.track, &upward);
    EXPECT_LT(Distance(handle.GetTransform().GetPosition(), Vector3(0, 1.5f, 0)), 0.1f);
}

TEST_F(DraggingTest, AScriptMovesItToARegionThatAnswersOnce)
{
    auto& track = AddTrack<DragTrack_Straight>();
    track.doSnapping = true;
    auto region = std::make_shared<TrackSnapData>(0.5f, std::vector<int>{0, 1, 3});
    // 0, 1 and 3 are taken, so the new region gets the ID between them.
    EXPECT_EQ(region->id, 2);
    auto& snapped = Add<Cutscene>();
    snapped.actions = {std::make_shared<TestStep>("snapped")};
    region->cutsceneOnSnap = &snapped;
    track.allTrackSnapData = {region};
    // The log is static, so entries from before would spoil the count.
    TestStep::log.clear();

    // Starts beside the region's middle, inside its reach, and is drawn the remaining 0.08. The
    // script must run once on arrival, not again in each frame that the handle rests there.
    Moveable_Drag& drag = AddDrag(track, 0.42f);
    Run(3);
    EXPECT_NEAR(drag.trackValue, 0.5f, 1e-3f);
    EXPECT_EQ(TestStep::log.size(), 1u);

    // The region doesn't hold back what a script moves.
    drag.AutoMoveAlongTrack(1, 300, false);
    EXPECT_TRUE(drag.IsAutoMoving());
    Run(5);
    EXPECT_NEAR(drag.trackValue, 1, 1e-3f);
    EXPECT_FALSE(drag.IsAutoMoving());

    // With a speed of 0 the handle is there at once: no frame runs before the comparison, which is
    // exact.
    drag.AutoMoveAlongTrack(0.25f, 0, false);
    EXPECT_EQ(drag.trackValue, 0.25f);
}

TEST_F(DraggingTest, ARegionMaySendALeverBack)
{
    // One lever is drawn into the region and the other begins at its middle. Either must set off
    // the script once, and the region may not catch the lever again while the script moves it
    // away.
    for (const float start : {0.95f, 1.0f})
    {
        SCOPED_TRACE(start);
        auto& track = AddTrack<DragTrack_Straight>();
        Moveable_Drag& lever = AddDrag(track, start);
        AddRegionThatSendsBack(track, 1, lever, 0, 300);
        TestStep::log.clear();
        Run(6);
        EXPECT_NEAR(lever.trackValue, 0, 1e-3f);
        EXPECT_EQ(TestStep::log.size(), 1u);
        // The script has ended and no longer holds up the game.
        EXPECT_TRUE(KickStarter::stateHandler()->IsInGameplay());
    }
}

/// Though it touches the wall at the end that it leaves.
TEST_F(DraggingTest, ARegionMaySendAHeavyLeverBack)
{
    for (const float end : {0.0f, 1.0f})
    {
        SCOPED_TRACE(end);
        auto& track = AddTrack<DragTrack_Curved>();
        // Starts 0.3 away from the region's middle, at 0.3 for the lower end and at 0.7 for the
        // upper one. The region, made wider below, then draws the lever to the end.
        Moveable_Drag& lever = AddDragWithBody(track, std::abs(end - 0.3f));
        AddRegionThatSendsBack(track, end, lever, 1 - end, 100).width = 0.4f;
        TestStep::log.clear();
        Run(10);
        EXPECT_NEAR(lever.trackValue, 1 - end, 0.01f);
        EXPECT_EQ(TestStep::log.size(), 1u);
        // Otherwise this lever's body would still be in the way of the next one, whose track lies
        // in the same place.
        engine::DestroyNow(&lever.Owner());
    }
}

TEST_F(DraggingTest, AValveWithFewTurnsIsTurnedAwayFromItsStops)
{
    struct Turn
    {
        int turns, revolutions;
        float from, to;
        int expected;
    };
    // Whole turns and value add up to a place between 0 and the number of turns. From 1.9 the
    // short way to 0.1 leads over the start to 2.1, so a turn is added; from 1.1 to 0.9 one is
    // taken away. From 2.9 the short way would pass the stop at 3, so the valve goes back to 2.1.
    // With a single turn both stops lie at the start, and it goes the long way round.
    for (const Turn& turn : {Turn{1, 0, 0.1f, 0.9f, 0}, Turn{1, 0, 0.9f, 0.1f, 0}, Turn{3, 1, 0.1f, 0.9f, 0},
                             Turn{3, 1, 0.9f, 0.1f, 2}, Turn{3, 2, 0.9f, 0.1f, 2}})
    {
        SCOPED_TRACE(turn.turns + turn.revolutions);
        auto& hinge = AddTrack<DragTrack_Hinge>();
        hinge.doLoop = hinge.limitRevolutions = true;
        hinge.maxRevolutions = turn.turns;
        Moveable_Drag& valve = AddDragWithBody<engine::BoxCollider3D>(hinge, turn.from);
        valve.revolutions = turn.revolutions;
        valve.AutoMoveAlongTrack(turn.to, 100, false);
        Run(6);
        EXPECT_FALSE(valve.IsAutoMoving());
        EXPECT_NEAR(valve.trackValue, turn.to, 0.01f);
        EXPECT_EQ(valve.revolutions, turn.expected);
        engine::DestroyNow(&valve.Owner());
    }
}

TEST_F(DraggingTest, AHingeCountsItsTurns)
{
    auto& hinge = AddTrack<DragTrack_Hinge>();
    hinge.doLoop = hinge.limitRevolutions = true;
    hinge.maxRevolutions = 2;
    Moveable_Drag& wheel = AddDrag(hinge);
    Run(0.1);
    const auto turnTo = [&](float value)
    {
        // Turns the wheel by hand, past the track, and leaves it to the next frame to notice the
        // new angle and count.
        wheel.GetTransform().SetRotation(Quaternion::AngleAxis(360 * value, Vector3::Forward));
        RunFrame();
    };
    for (const float value : {0.4f, 0.95f, 0.05f})
        turnTo(value);
    // The fall from 0.95 to 0.05 is a step forward over the start: one whole turn and 0.05 make
    // 1.05.
    EXPECT_EQ(wheel.revolutions, 1);
    EXPECT_NEAR(wheel.GetPositionAlong(), 1.05f, 0.01f);
    for (const float value : {0.5f, 0.95f, 0.05f})
        turnTo(value);
    // The same step would now lead to 2.05, beyond the two turns allowed. The wheel is held at the
    // stop, so the place is 2 and the count doesn't rise.
    EXPECT_EQ(wheel.revolutions, 1);
    EXPECT_NEAR(wheel.GetPositionAlong(), 2, 0.01f);
}

TEST_F(DraggingTest, ABodyIsPushedAlongItsTrack)
{
    auto& track = AddTrack<DragTrack_Straight>({0, 0, 0}, {0, 0, 270});
    track.generateColliders = false;
    Moveable_Drag& crate = AddDragWithBody(track);
    Run(0.1);
    crate.AutoMoveAlongTrack(0.5f, 100, false);
    Run(3);
    EXPECT_NEAR(crate.trackValue, 0.5f, 0.02f);
    // The track lies along x. A body that is free to move in space must not be pushed off it
    // sideways.
    EXPECT_NEAR(crate.GetTransform().GetPosition().y, 0, 1e-3f);
}

TEST_F(DraggingTest, ABodyFollowsTheHandPastTheStartOfALoop)
{
    auto& hinge = AddTrack<DragTrack_Hinge>();
    auto& ring = AddTrack<DragTrack_Curved>();
    // Gives the point two units from the centre at a share of a full turn: 0.1 is 36 degrees above
    // the start, and negative shares lie below it.
    hinge.doLoop = ring.doLoop = true;
    const auto onCircle = [](float turns)
    { return Quaternion::AngleAxis(360 * turns, Vector3::Forward) * Vector3(2, 0, 0); };
    for (DragTrack* track : std::initializer_list<DragTrack*>{&hinge, &ring})
    {
        SCOPED_TRACE(track->GetType().GetName());
        track->dragMovementCalculation = DragMovementCalculation::CursorPosition;
        engine::SceneObject& object = AddObject("Crank");
        object.SetActive(false);
        // The hinge turns its handle about the centre, so the box must reach 2.25 to each side for
        // the hand to find it at a distance of 2. On the ring the handle itself sits out there.
        object.AddComponent<engine::BoxCollider3D>().size = {track == &hinge ? 4.5f : 0.5f, 0.5f, 0.5f};
        object.AddComponent<engine::Body3D>().gravityScale = 0;
        auto& crank = object.AddComponent<Moveable_Drag>();
        crank.track = track;
        crank.trackValueOnStart = 0.1f;
        object.SetActive(true);
        Run(0.5);

        PressAt(onCircle(0.1f));
        ASSERT_TRUE(crank.isHeld);
        for (const float turns : {-0.05f, -0.2f, -0.05f, 0.1f})
        {
            PullTo(onCircle(turns), 0.5);
            Run(2);
            // Values run from 0 to 1, so a place before the start is counted from the other side:
            // -0.05 becomes 0.95 and -0.2 becomes 0.8. The hand passes the start once backward and
            // once forward.
            EXPECT_NEAR(crank.trackValue, turns - std::floor(turns), 0.03f) << turns;
        }
        Release(engine::Control::MouseLeft);
        RunFrame();
        // Out of the way, so that the next press finds the crank of the other track.
        object.SetActive(false);
    }
}

TEST_F(DraggingTest, AWeightFallsToTheEndOfItsTrack)
{
    auto& track = AddTrack<DragTrack_Straight>();
    track.maxDistance = 3;
    engine::SceneObject& object = AddObject("Weight");
    object.SetActive(false);
    object.AddComponent<engine::SphereCollider>().radius = 0.3f;
    object.AddComponent<engine::Body3D>().gravityScale = 0;
    auto& weight = object.AddComponent<Moveable_Drag>();
    weight.track = &track;
    weight.trackValueOnStart = 0.9f;
    weight.colliderRadius = 0.3f;
    object.SetActive(true);
    Run(0.5);
    // Without weight it stays where it was put, which shows that the fall below comes from
    // applyGravity alone.
    EXPECT_NEAR(weight.trackValue, 0.9f, 0.01f);

    weight.applyGravity = true;
    Run(0.3);
    // A free fall at 9.8 takes 0.44 units in 0.3 seconds, about 0.15 of this three unit track,
    // which would lead from 0.9 to about 0.75. The bounds allow for some difference.
    EXPECT_LT(weight.trackValue, 0.85f);
    EXPECT_GT(weight.trackValue, 0.5f);
    Run(3);
    EXPECT_NEAR(weight.trackValue, 0, 0.02f);
    EXPECT_NEAR(weight.GetTransform().GetPosition().y, 0, 0.05f);

    // And not beyond the other one
    weight.applyGravity = false;
    // Half a second at this speed would carry it five units, well past the upper end at 3.
    weight.Rigidbody()->velocity = {0, 10, 0};
    Run(0.5);
    EXPECT_LE(weight.GetTransform().GetPosition().y, 3.05f);
}

TEST_F(DraggingTest, TheWallsAtATracksEndsStopNothingElse)
{
    for (const bool hasOwnWalls : {false, true})
    {
        SCOPED_TRACE(hasOwnWalls);
        if (hasOwnWalls)
        {
            // In the second round the project has a template of its own for the walls, with a
            // further collider in a child, so whatever holds for the wall must hold for its
            // children too.
            WriteFile("templates/DragCollider.json",
                      R"({"name": "DragCollider", "components": [{"type": "BoxCollider3D"}],
                          "children": [{"name": "Edge", "components": [{"type": "BoxCollider3D"}]}]})");
            OpenProject();
        }
        const Moveable_Drag& weight = AddDragWithBody(AddTrack<DragTrack_Straight>());
        RunFrame();
        ASSERT_TRUE(weight.maxCollider);

        const Vector3 end = weight.maxCollider->GetBounds().center;
        // The ray passes through the wall's middle, five units in, and has to meet nothing.
        EXPECT_FALSE(engine::bodies.RayCast({end - Vector3::Forward * 5, Vector3::Forward}, 9));
        engine::SceneObject& visitor = AddObject("Visitor");
        // At 4 units a second it gets from two units left of the wall to two units right of it,
        // unless the wall stops it.
        visitor.transform.SetPosition(end - Vector3::Right * 2);
        visitor.AddComponent<engine::BoxCollider3D>();
        auto& body = visitor.AddComponent<engine::Body3D>();
        body.gravityScale = 0;
        body.velocity = {4, 0, 0};
        Run(1);
        EXPECT_GT(visitor.transform.GetPosition().x, 1.5f);
        weight.Rigidbody()->velocity = {0, 10, 0};
        Run(0.5);
        // The same wall does stop the weight, which would otherwise rise five units on a track of
        // two.
        EXPECT_LE(weight.GetTransform().GetPosition().y, 2.05f);
    }
}

// --- Without a track ---

TEST_F(DraggingTest, WhatIgnoresThePlayerIgnoresWhoeverComesLater)
{
    Moveable_Drag& crate = AddLooseDrag(DragMode::MoveAlongPlane, true);
    Moveable_Drag& globe = AddLooseDrag(DragMode::RotateOnly, false);
    engine::SceneObject& object = AddObject("Stone");
    object.AddComponent<engine::BoxCollider3D>();
    object.AddComponent<engine::Body3D>().gravityScale = 0;
    auto& stone = object.AddComponent<Moveable_PickUp>();
    // The globe is left out, to show that collisions aren't simply ignored for everything.
    crate.ignorePlayerCollider = stone.ignorePlayerCollider = true;
    Run(0.1);

    const auto expectIgnored = [&](Player& player)
    {
        const auto isIgnored = [&](const DragBase& thing)
        {
            return engine::bodies.IsCollisionIgnored(*thing.GetComponent<engine::Collider>(),
                                                     *player.GetComponent<engine::Collider>());
        };
        EXPECT_TRUE(isIgnored(crate)) << player.GetName();
        EXPECT_TRUE(isIgnored(stone)) << player.GetName();
        EXPECT_FALSE(isIgnored(globe)) << player.GetName();
    };
    // The return type has to be written out: a deduced one would drop the reference and return a
    // copy.
    const auto addPlayer = [&](const std::string& name) -> Player&
    {
        engine::SceneObject& body = AddObject(name);
        body.AddComponent<engine::BoxCollider3D>();
        return body.AddComponent<Player>();
    };
    Player& ann = addPlayer("Ann");
    KickStarter::SetPlayer(&ann);
    expectIgnored(ann);

    // Also what was hidden meanwhile
    crate.Owner().SetActive(false);
    Player& ben = addPlayer("Ben");
    KickStarter::SetPlayer(&ben);
    // The crate was inactive when the player changed, so it has to catch up when it comes back.
    crate.Owner().SetActive(true);
    expectIgnored(ben);
}

TEST_F(DraggingTest, DesignersMaySwitchOneOff)
{
    engine::layers.SetNames({"Default", "Ignore Raycast"});
    WriteScene("Second", R"({"name": "Box", "components": [{"type": "BoxCollider3D"},
        {"type": "Moveable_Drag", "dragMode": "RotateOnly", "isOn": false}]})");
    OpenScene("Second");
    auto* box = engine::scenes.FindObject("Box")->GetComponent<Moveable_Drag>();
    // The scene's data switches it off before it starts, and starting must not switch it on again.
    EXPECT_FALSE(box->CanGrab());
    box->TurnOn();
    EXPECT_TRUE(box->CanGrab());
}

TEST_F(DraggingTest, ABodyIsDraggedAcrossItsPlane)
{
    // Upward on the screen is away from the camera on a table.
    for (const auto& [alignment, way] : {std::pair(AlignDragMovement::AlignToCamera, Vector3::Up),
                                         std::pair(AlignDragMovement::AlignToPlane, Vector3::Forward)})
    {
        Moveable_Drag& box = AddLooseDrag(DragMode::MoveAlongPlane, true);
        box.alignMovement = alignment;
        box.plane = &AddObject("Table");
        Run(0.5);
        PressAt({});
        PullTo({0, 1, 0}, 0.3);
        Release(engine::Control::MouseLeft);
        const Vector3 place = box.GetTransform().GetPosition();
        // The box began at the origin, so its place is also the way it went. The product asks for
        // some distance in the expected direction, and the angle makes sure that it didn't stray
        // sideways.
        EXPECT_GT(Dot(place, way), 0.1f) << engine::NameOf(alignment);
        EXPECT_LT(Angle(place, way), 1) << engine::NameOf(alignment);
        engine::DestroyNow(&box.Owner());
    }
}

TEST_F(DraggingTest, AGlobeTurnsWithTheHandAndStaysInItsPlace)
{
    for (const bool hasBody : {false, true})
    {
        Moveable_Drag& globe = AddLooseDrag(DragMode::RotateOnly, hasBody);
        Run(0.5);
        PressAt({});
        PullTo({0.3f, 0, 0}, 0.2);
        Release(engine::Control::MouseLeft);
        // The side that faces the camera, which looks along z. A pull to the right must carry it
        // to the right, and neither up nor down.
        const Vector3 front = -globe.GetTransform().GetForward();
        EXPECT_GT(front.x, 0.05f) << hasBody;
        EXPECT_NEAR(front.y, 0, 0.01f) << hasBody;
        EXPECT_EQ(globe.GetTransform().GetPosition(), Vector3::Zero) << hasBody;
        engine::DestroyNow(&globe.Owner());
    }
}

TEST_F(DraggingTest, AScriptThatSeveralShareGetsTheValuesOfTheOneThatIsDropped)
{
    const auto number = [](int value)
    {
        const auto parameter = std::make_shared<ActionParameter>(1);
        parameter->parameterType = ParameterType::Integer;
        parameter->intValue = value;
        return parameter;
    };
    auto& dropped = engine::resources.Create<ActionListAsset>("Dropped");
    dropped.useParameters = true;
    // The IDs run against the order in the list: the number is first but has ID 1, and the object
    // is second with ID 0. Taking the one for the other would give wrong values.
    dropped.parameters = {number(0), std::make_shared<ActionParameter>(0)};
    dropped.parameters[1]->parameterType = ParameterType::SceneObject;
    dropped.actions = {std::make_shared<NumberNoter>()};
    for (const int place : {1, 2})
    {
        Moveable_Drag& drag = AddDrag(AddTrack<DragTrack_Straight>({static_cast<float>(place), 0, 0}));
        drag.Owner().AddComponent<ConstantID>().constantID = place;
        drag.actionListSource = ActionListSource::AssetFile;
        drag.actionListAssetOnDrop = &dropped;
        drag.dropParameterID = 0;
        // Each handle has its own number for the shared script, 10 or 20. It has to be put in when
        // that handle is dropped, or both would report the same.
        drag.Owner().AddComponent<SetDragParameters>().initialGUIData.fromParameters = {number(10 * place)};
    }
    for (const float place : {1.0f, 2.0f})
    {
        Run(0.5);
        PressAt({place, 0, 0});
        Release(engine::Control::MouseLeft);
    }
    Run(0.1);
    EXPECT_EQ(TestStep::log, (std::vector<std::string>{"10", "20"}));
}

// --- Holding ---

TEST_F(DraggingTest, EachFingerHoldsItsOwn)
{
    settings->inputMethod = InputMethod::TouchScreen;
    auto& track = AddTrack<DragTrack_Straight>();
    Moveable_Drag& first = AddDrag(track);
    Moveable_Drag& second = AddDrag(track);
    Run(0.1);
    Touch(engine::TouchPhase::Began, {100, 100}, 7);
    RunFrame();
    // Both handles lie at the start of one track, so a touch couldn't tell them apart. They are
    // grabbed directly, each after its own finger has come down.
    first.Grab({});
    Touch(engine::TouchPhase::Began, {200, 100}, 9);
    RunFrame();
    second.Grab({});
    EXPECT_EQ(input.GetHeldObjectData(&second)->TouchIndex(), 1);

    Touch(engine::TouchPhase::Ended, {100, 100}, 7);
    Run(0.1);
    EXPECT_FALSE(first.isHeld);
    EXPECT_TRUE(second.isHeld);
    // With finger 7 gone, finger 9 moves up from index 1 to 0 in the list of touches. The hold
    // must follow the finger, not the index, or the second handle would be dropped or jump.
    EXPECT_EQ(input.GetHeldObjectData(&second)->TouchIndex(), 0);

    input.LetGo();
    EXPECT_FALSE(second.isHeld);
}

TEST_F(DraggingTest, WhatLeavesGameplayOrIsDestroyedIsLetGo)
{
    Moveable_Drag& drag = AddDrag(AddTrack<DragTrack_Straight>());
    RunFrame();
    PressAt({});
    ASSERT_TRUE(drag.isHeld);
    KickStarter::stateHandler()->SetEnforceCutsceneMode(true);
    Run(0.1);
    EXPECT_FALSE(drag.isHeld);
    KickStarter::stateHandler()->SetEnforceCutsceneMode(false);

    // The button is still down from the first grab, and a new press needs it to be let go first.
    Release(engine::Control::MouseLeft);
    Run(0.5);
    PressAt({});
    ASSERT_TRUE(drag.isHeld);
    engine::DestroyNow(&drag.Owner());
    Run(0.1);
    // The handle no longer exists here, so the input is asked instead of the handle.
    EXPECT_FALSE(input.IsDragObjectHeld());
}

TEST_F(DraggingTest, APickUpIsCarriedAndThrown)
{
    engine::input.Define({Name("ThrowMoveable", {engine::Control::T})});
    engine::SceneObject& object = AddObject("Stone");
    object.SetActive(false);
    object.AddComponent<engine::BoxCollider3D>().size = {0.3f, 0.3f, 0.3f};
    auto& body = object.AddComponent<engine::Body3D>();
    body.gravityScale = 0;
    auto& stone = object.AddComponent<Moveable_PickUp>();
    stone.allowThrow = true;
    // The camera is ten units away from the stone, which this takes in.
    stone.maxDistance = 12;
    object.SetActive(true);
    Run(0.1);
    PressAt({});
    ASSERT_TRUE(stone.isHeld);
    PullTo({1, 1, 0});
    Run(0.5);
    EXPECT_NEAR(object.transform.GetPosition().x, 1, 0.1f);
    // On being taken, the stone is lifted a little above the hand.
    EXPECT_NEAR(object.transform.GetPosition().y, 1 + stone.initialLift, 0.1f);

    // Holding the key gathers force, during which the cursor can't be toggled, and letting go
    // throws the stone away from the camera.
    Press(engine::Control::T);
    Run(1);
    EXPECT_FALSE(stone.CanToggleCursor());
    Release(engine::Control::T);
    Run(0.1);
    EXPECT_FALSE(stone.isHeld);
    EXPECT_EQ(body.drag, 0);
    EXPECT_GT(body.velocity.z, 2);

    const float height = object.transform.GetPosition().y;
    Run(1);
    // The body had no gravity when it was made, so the fall shows that it got its weight on being
    // let go.
    EXPECT_LT(object.transform.GetPosition().y, height - 2) << "it falls";
}

TEST_F(DraggingTest, APickUpThatIsPressedOntoATableStaysOnIt)
{
    auto& top = engine::resources.Create<engine::Mesh>();
    // A square without any thickness, made of two triangles. A small key that moved too far in one
    // step would be through it without ever having touched it.
    top.vertices = {{-2, 0, -2}, {2, 0, -2}, {2, 0, 2}, {-2, 0, 2}};
    top.triangles = {0, 1, 2, 0, 2, 3};
    auto& table = Add<engine::MeshCollider>("Table");
    table.mesh = &top;
    table.GetTransform().SetPosition({0, 0.8f, 0});

    for (const float size : {0.04f, 0.1f, 0.2f})
    {
        for (const float aside : {0.0f, 0.1f, 0.3f, 0.7f})
        {
            // The target lies half a unit under the table top, so the key is pressed against it
            // all the time, straight down or at a slant.
            Moveable_PickUp& key = AddCarried({0.3f, 1.25f, 0}, {0.3f + aside, 0.3f, aside}, size);
            Run(0.5);
            Release(engine::Control::MouseLeft);
            Run(0.5);
            // The position is that of the key's middle, half its size above the top: 0.9 for a
            // size of 0.2.
            EXPECT_NEAR(key.GetTransform().GetPosition().y, 0.8f + size / 2, 0.05f) << size << ", " << aside;
            engine::DestroyNow(&key.Owner());
        }
    }
}

TEST_F(DraggingTest, APickUpIsCarriedThroughATrigger)
{
    Add<engine::BoxCollider3D>("Doorway").isTrigger = true;
    for (const Vector3& start : {Vector3(-1, 0, 0), Vector3(-1, 0.3f, 0.2f), Vector3(0.4f, 1.1f, -0.1f)})
    {
        // The way from a point to its opposite leads through the origin, where the trigger stands.
        // Anything that stopped or diverted the key there would show at its end.
        const Moveable_PickUp& key = AddCarried(start, -start);
        Run(0.5);
        EXPECT_LT(Distance(key.GetTransform().GetPosition(), -start), 0.01f);
        Release(engine::Control::MouseLeft);
        engine::DestroyNow(&key.Owner());
    }
}

TEST_F(DraggingTest, APictureThatIsTornOffItsNailFalls)
{
    for (const bool isHeld : {true, false})
    {
        SCOPED_TRACE(isHeld);
        Moveable_PickUp& picture = AddCarried({}, {});
        if (!isHeld)
        {
            Release(engine::Control::MouseLeft);
            Run(0.1);
            // Fixed in place, as a picture that nobody holds. The break of the joint must then
            // leave it where it is.
            picture.Rigidbody()->frozenPosition = engine::Axes::All;
        }
        engine::SceneObject& nail = AddObject("Nail");
        nail.AddComponent<engine::Body3D>().isKinematic = true;
        auto& joint = nail.AddComponent<engine::FixedJoint>();
        joint.connectedBody = picture.Rigidbody();
        nail.AddComponent<JointBreaker>();
        const float height = picture.GetTransform().GetPosition().y;
        // Raises the joint's event by hand, so that no real force has to tear it.
        joint.broken(300);
        Run(1);
        EXPECT_FALSE(picture.isHeld);
        EXPECT_FALSE(input.IsDragObjectHeld());
        // A second of free fall is about 4.9 units. The hold has to end first, or the picture
        // would stay with the hand.
        if (isHeld) EXPECT_LT(picture.GetTransform().GetPosition().y, height - 4);
        else EXPECT_EQ(picture.GetTransform().GetPosition().y, height);
        Release(engine::Control::MouseLeft);
        engine::DestroyNow(&picture.Owner());
    }
}

// --- Moves of scripts ---

TEST_F(DraggingTest, WhatThePlayerGrabsGoesNowhereElse)
{
    engine::SceneObject& object = AddObject("Stone");
    object.transform.SetPosition({0, 3, 0});
    object.AddComponent<engine::BoxCollider3D>();
    object.AddComponent<engine::Body3D>().gravityScale = 0;
    for (DragBase* thing : {static_cast<DragBase*>(&AddLooseDrag(DragMode::RotateOnly, false)),
                            static_cast<DragBase*>(&object.AddComponent<Moveable_PickUp>())})
    {
        thing->Move({8, 0, 0}, MoveMethod::Linear, true, 1, TransformType::Translate, false, {}, false);
        thing->Move({2, 2, 2}, MoveMethod::Linear, false, 1, TransformType::Scale, false, {}, false);
        Run(0.1);
        thing->Grab(thing->GetTransform().GetPosition());
        // A grab ends the move through space, which would fight with the hand, but not the
        // scaling, which still reaches 2 below.
        EXPECT_FALSE(thing->IsMoving(TransformType::Translate));
        Run(1);
        // A linear move to 8 has come about a tenth of the way when the grab stops it. Had it gone
        // on, x would be near 8 by now.
        EXPECT_LT(thing->GetTransform().GetPosition().x, 4);
        EXPECT_EQ(thing->GetTransform().GetLocalScale(), Vector3(2, 2, 2));
    }
}

TEST_F(DraggingTest, AMoveEndsWhereItShouldWhateverItsParent)
{
    engine::SceneObject& parent = AddObject("Parent");
    parent.transform.SetPosition({5, 0, 0});
    parent.transform.SetEuler({0, 0, 90});
    auto& moveable = Add<Moveable>();
    moveable.Owner().SetParent(&parent, false);
    moveable.Move({1, 0, 0}, MoveMethod::Linear, false, 1, TransformType::Translate, false, {}, false);
    // The parent's quarter turn makes x into y, and its place adds 5: {1, 0, 0} inside it is {5,
    // 1, 0} in the world.
    EXPECT_EQ(moveable.GetTargetPosition(), Vector3(5, 1, 0));

    // A turn in the world doesn't change the space of the move.
    moveable.Move({0, 0, 0}, MoveMethod::Linear, true, 1, TransformType::Rotate, true, {}, false);
    MoveableData data;
    // The first call writes the target in the world's space and the second in the parent's, where
    // x is 1 again.
    moveable.SaveData(data, true);
    EXPECT_NEAR(data.LocX, 5, 1e-4f);
    EXPECT_NEAR(data.LocY, 1, 1e-4f);
    moveable.SaveData(data, false);
    EXPECT_NEAR(data.LocX, 1, 1e-4f);
    EXPECT_FALSE(data.doEulerRotation);

    Run(1.1);
    EXPECT_EQ(moveable.GetTransform().GetPosition(), Vector3(5, 1, 0));
    // Measured in the world: the object ends upright although its parent is turned by 90 degrees.
    EXPECT_EQ(moveable.GetTransform().GetEuler(), Vector3(0, 0, 0));
}

TEST_F(DraggingTest, AMoveThatWouldHitSomethingDoesNotBegin)
{
    auto& wall = Add<engine::BoxCollider3D>("Wall");
    wall.GetTransform().SetPosition({3, 0, 0});
    engine::SceneObject& object = AddObject("Box");
    object.AddComponent<engine::BoxCollider3D>();
    object.AddComponent<engine::Body3D>().isKinematic = true;
    auto& moveable = object.AddComponent<Moveable>();
    moveable.predictCollisions = moveable._moveWithRigidbody = true;
    engine::LogCapture log;
    moveable.Move({5, 0, 0}, MoveMethod::Linear, true, 1, TransformType::Translate, false, {}, false);
    EXPECT_FALSE(moveable.IsMoving());
    // The wall's near side is at x = 2.5, and the box, half a unit in each direction, would touch
    // it with its middle at 2. The message is compared only up to the first digit of the place.
    EXPECT_TRUE(log.Contains("Cannot move Box to (5.00, 0.00, 0.00) as it will collide with Wall at (2."));
    moveable.Move({0, 4, 0}, MoveMethod::Linear, true, 1, TransformType::Translate, false, {}, false);
    Run(0.2);

    // Nor does it change the one that is under way.
    auto& beyond = Add<Marker>();
    beyond.GetTransform().SetPosition({5, 0, 0});
    // After 0.2 seconds the box is at a height of 0.8, from where the straight way to the marker
    // still meets the wall. The refused move must leave the upward one running to its end.
    moveable.Move(beyond, MoveMethod::Linear, true, 1, {});
    Run(1);
    EXPECT_LT(Distance(object.transform.GetPosition(), {0, 4, 0}), 1e-3f);
}

TEST_F(DraggingTest, TheStatusNamesWhatIsHeld)
{
    settings->showActiveActionLists = DebugWindowDisplays::EditorAndBuild;
    Moveable_Drag& drag = AddDrag(AddTrack<DragTrack_Straight>());
    // The rectangle is static and outlives this test, so it is put back at the end.
    const engine::Rect original = StatusBox::debugWindowRect;
    Run(0.1);
    const float height = StatusBox::debugWindowRect.height;
    PressAt({});
    EXPECT_TRUE(drag.isHeld);
    // The height was taken while nothing was held, so the growth comes from the entry for the
    // handle.
    EXPECT_GT(StatusBox::debugWindowRect.height, height);
    StatusBox::debugWindowRect = original;
}
