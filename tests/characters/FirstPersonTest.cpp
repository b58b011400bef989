/*
 * Feeds keys, a stick, fingers and a mouse to a first-person view and checks where the player goes
 * and looks. The fixture hangs a camera on the player, defines the axes and switches the settings;
 * Return brings the player back to the origin, facing along z, before each new trial. Hold and
 * Drag spread an input over several frames and then wait, so that Place, Facing and the tilt of
 * the eyes are read after the movement has died down. The last test does without the fixture and
 * runs a whole headless application on two scenes.
 */
#include "camera/FirstPersonCamera.h"
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "engine/app/Application.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Painter.h"
#include "kernel/SceneSettings.h"
#include "tests/interaction/InputTest.h"
#include "tests/support/TemporaryFolder.h"

using namespace Vel;
using engine::Control;
using engine::TouchPhase;
using engine::Vector2;
using engine::Vector3;

/// A player who looks along z through its own eyes.
class FirstPersonTest : public InputTest
{
protected:
    Player& player = AddPlayer({});
    // AddEyes parents the camera to player, so player has to be declared, and thereby initialised,
    // first.
    FirstPersonCamera& eyes = AddEyes();

    FirstPersonTest()
    {
        engine::input.Define({Name("Horizontal", {Control::Right}, {Control::Left}),
                              Name("Vertical", {Control::Up}, {Control::Down}),
                              Look("CursorHorizontal", Control::RightStickRight, Control::RightStickLeft),
                              Look("CursorVertical", Control::RightStickUp, Control::RightStickDown)});
        settings->cameraPerspective = CameraPerspective::ThreeD;
        settings->movementMethod = MovementMethod::FirstPerson;
        settings->firstPersonMovementSmoothing = false;
        player.turn2DCharactersIn3DSpace = true;
        Return();
        KickStarter::mainCamera()->SetFirstPerson();
        Run(0.1);
    }

    static engine::NamedInput Look(std::string name, Control control, Control opposite)
    {
        engine::NamedInput look = Name(std::move(name), {control}, {opposite});
        look.scale = 0.1f;
        return look;
    }

    FirstPersonCamera& AddEyes()
    {
        engine::SceneObject& object = AddObject("Eyes");
        object.SetParent(&player.Owner());
        // Set after the parent, this is relative to the player, so the eyes stay 1.6 above its
        // origin wherever it goes.
        object.transform.SetLocalPosition({0, 1.6f, 0});
        object.AddComponent<engine::Camera>();
        return object.AddComponent<FirstPersonCamera>();
    }

    void Return()
    {
        // Halting comes first, so that no movement from the trial before carries the player away
        // from the origin again.
        player.Halt();
        player.Teleport({});
        player.SetRotation(0);
        eyes.SetPitch(0, true);
        Run(0.1);
    }
    Vector3 Place() const { return player.GetTransform().GetPosition(); }
    // Degrees from the z axis, positive to the right.
    float Facing() const { return SignedAngle(Vector3::Forward, player.TransformForward(), Vector3::Up); }

    void Hold(Control control, double seconds)
    {
        Press(control);
        Run(seconds);
        Release(control);
        Run(0.5);
    }
    void Drag(int fingers, Vector2 way)
    {
        const Vector2 start{300, 200};
        const auto touchAll = [&](TouchPhase phase, Vector2 place)
        {
            // Each further finger is 40 to the right of the one before and makes the same
            // movement.
            for (int finger = 0; finger < fingers; ++finger)
                Touch(phase, place + Vector2(40.0f * static_cast<float>(finger), 0), finger);
        };
        Touch(TouchPhase::Began, start, 0);
        RunFrame();
        // The second finger comes down a frame after the first, as two real ones rarely land
        // together.
        if (fingers == 2) Touch(TouchPhase::Began, start + Vector2(40, 0), 1);
        // The way is split into 40 equal steps: {120, 0} moves 3 in each frame. A frame runs
        // before each step, so the touch is seen to begin before it moves.
        for (int frame = 1; frame <= 40; ++frame)
        {
            RunFrame();
            touchAll(TouchPhase::Moved, start + way * (static_cast<float>(frame) / 40));
        }
        // The fingers lift where the last step left them, so the end adds no movement.
        touchAll(TouchPhase::Ended, start + way);
        Run(0.6);
    }
};

TEST_F(FirstPersonTest, KeysWalkWhereItLooksAndTheStickLooksAround)
{
    Hold(Control::Up, 1);
    EXPECT_GT(Place().z, 0.8f);
    EXPECT_NEAR(Place().x, 0, 0.05f);

    // Sideways without turning
    Return();
    Hold(Control::Right, 1);
    EXPECT_GT(Place().x, 0.8f);
    EXPECT_NEAR(Facing(), 0, 0.5f);

    Return();
    input.SetInGameCursorState(true);
    Hold(Control::RightStickRight, 0.3);
    const float facing = Facing();
    EXPECT_GT(facing, 5);
    Hold(Control::RightStickUp, 0.2);
    EXPECT_LT(eyes.GetTilt(), -5); // up
    EXPECT_NEAR(Facing(), facing, 0.5f);

    Hold(Control::Up, 0.5);
    // Looking around has left the player at the origin, so the angle of its place is the direction
    // it walked in. With x first, atan2 measures from the z axis like Facing.
    EXPECT_NEAR(std::atan2(Place().x, Place().z) * engine::radiansToDegrees, facing, 3);
    // The view is still tilted upwards, but walking has to stay on the ground.
    EXPECT_NEAR(Place().y, 0, 0.01f);
}

TEST_F(FirstPersonTest, FingersTurnOrWalkAsTheSettingsSay)
{
    settings->inputMethod = InputMethod::TouchScreen;
    settings->freeAimTouchSpeed = 0.0005f;
    struct Case
    {
        FirstPersonTouchScreen mode;
        int fingers;
        Vector2 way;
        bool turns;
        bool walks;
    };
    using enum FirstPersonTouchScreen;
    // The sideways part of a drag turns and the upward part walks, as far as the mode allows.
    // {120, 120} does both in OneTouchToMoveAndTurn, but with CustomInput the same drag only
    // turns.
    for (const Case& test : {Case{TouchControlsTurningOnly, 1, {120, 0}, true, false},
                             {TouchControlsTurningOnly, 1, {0, 120}, false, false},
                             {OneTouchToMoveAndTurn, 1, {0, 120}, false, true},
                             {OneTouchToMoveAndTurn, 1, {120, 120}, true, true},
                             {OneTouchToTurnAndTwoTouchesToMove, 1, {120, 0}, true, false},
                             {OneTouchToTurnAndTwoTouchesToMove, 2, {0, 120}, false, true},
                             {CustomInput, 1, {120, 120}, true, false}})
    {
        SCOPED_TRACE(testing::Message() << static_cast<int>(test.mode) << ' ' << test.fingers);
        Return();
        settings->firstPersonTouchScreen = test.mode;
        Drag(test.fingers, test.way);
        if (test.turns) EXPECT_GT(Facing(), 5);
        else EXPECT_NEAR(Facing(), 0, 1);
        if (test.walks) EXPECT_GT(Place().Length(), 0.3f);
        else EXPECT_LT(Place().Length(), 0.05f);
        // The wait at the end of Drag is over, so a player that still moves here hasn't noticed
        // that the fingers are gone.
        EXPECT_NE(player.charState, CharState::Move);
    }
}

TEST(ChapelTest, TheMouseLooksAround)
{
    for (const char* scene : {"chapel", "eyes"})
    {
        // Made anew in each round, so the second scene doesn't find data that the first one has
        // written.
        const TemporaryFolder folder;
        engine::Application game(
            {.gameFolder = "tests/data/chapel", .dataFolder = folder.path, .scene = scene, .headless = true});
        ASSERT_TRUE(game.Start());
        engine::painter.OpenInMemory(64, 36);
        for (int frame = 0; frame < 60; frame++)
        {
            // The first 31 frames let the scene begin. The mouse then moves in the other 29, by
            // 232 to the right and 87 up in all.
            if (frame > 30)
            {
                engine::input.Report(engine::ControlChange{Control::PointerRight, 8});
                engine::input.Report(engine::ControlChange{Control::PointerUp, 3});
            }
            game.RunFrame(engine::Application::fixedFrame);
        }
        const Vector3 sight = KickStarter::CameraMain()->GetTransform().GetForward();
        EXPECT_GT(sight.x, 0.2f) << scene;
        EXPECT_GT(sight.y, 0.05f) << scene;
        EXPECT_TRUE(engine::input.IsPointerLocked()) << scene << ": or it stops at the edge of the window";
    }
}
