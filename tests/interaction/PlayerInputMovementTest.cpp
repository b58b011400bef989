/*
 * Checks how stick and run input become the player's direct movement, and which locks, settings
 * and game states hold it back. The fixture sets direct movement and registers its player with
 * KickStarter, which the input object needs before the first push. PushStick then sets the stick,
 * runs one frame and returns the resulting move keys, so settings must be changed before it is
 * called.
 */
#include "characters/Player.h"
#include "interaction/input/ArrowPrompt.h"
#include "kernel/SceneSettings.h"
#include "kernel/StateHandler.h"
#include "tests/interaction/InputTest.h"

using namespace Vel;
using engine::Control;
using engine::Vector2;

class PlayerInputMovementTest : public InputTest
{
protected:
    Player& player = Add<Player>();

    PlayerInputMovementTest()
    {
        settings->movementMethod = MovementMethod::Direct;
        // Without a delay in the response, a single frame brings the move keys to the stick's
        // value, as the exact comparisons below expect.
        input.directMovementResponsiveness = 0;
        KickStarter::SetPlayer(&player);
    }

    Vector2 PushStick(Vector2 direction)
    {
        // A signed direction is split over four controls that take no negative values: (-0.3, 1)
        // pushes left by 0.3 and up by 1. The opposite sides are set to 0, which also clears the
        // previous push.
        Push(Control::LeftStickRight, std::max(direction.x, 0.0f));
        Push(Control::LeftStickLeft, std::max(-direction.x, 0.0f));
        Push(Control::LeftStickUp, std::max(direction.y, 0.0f));
        Push(Control::LeftStickDown, std::max(-direction.y, 0.0f));
        RunFrame();
        return input.GetMoveKeys();
    }
};

TEST_F(PlayerInputMovementTest, ALockClearsItsOwnDirection)
{
    struct Case
    {
        bool Player::*lock;
        Vector2 locked;
    };
    for (const Case& test : {Case{&Player::leftMovementLocked, {-1, 0}}, Case{&Player::rightMovementLocked, {1, 0}},
                             Case{&Player::upMovementLocked, {0, 1}}, Case{&Player::downMovementLocked, {0, -1}}})
    {
        player.*test.lock = true;
        EXPECT_EQ(PushStick(test.locked), Vector2());
        EXPECT_EQ(PushStick(-test.locked), -test.locked);
        player.*test.lock = false;
    }
}

TEST_F(PlayerInputMovementTest, MovementCanKeepToEightDirections)
{
    settings->limitDirectMovement = LimitDirectMovement::EightDirections;
    struct Case
    {
        Vector2 stick;
        Vector2 movement;
    };
    // A much weaker axis is dropped, as with (0.9, 0.3). Otherwise the result is a true diagonal
    // in which y keeps its sign but takes the size of x: (-0.5, 0.8) becomes (-0.5, 0.5).
    const Case cases[] = {{{0.5f, 0.5f}, {0.5f, 0.5f}},     {{-0.3f, 1}, {0, 1}},
                          {{-0.5f, 0.8f}, {-0.5f, 0.5f}},   {{-0.8f, 0}, {-0.8f, 0}},
                          {{-0.6f, -0.5f}, {-0.6f, -0.6f}}, {{0, -0.7f}, {0, -0.7f}},
                          {{0.5f, -0.5f}, {0.5f, -0.5f}},   {{0.9f, 0.3f}, {0.9f, 0}}};
    for (const Case& test : cases)
    {
        const Vector2 movement = PushStick(test.stick);
        EXPECT_EQ(movement, test.movement) << movement.x << " " << movement.y;
    }
}

TEST_F(PlayerInputMovementTest, AfterACutThePlayerWalksOnUntilTheStickTurns)
{
    settings->cameraPerspective = CameraPerspective::ThreeD;
    settings->cameraLockSnapAngleThreshold = 30;
    PushStick({1, 0});
    input.BeginCameraLockSnap();
    ASSERT_TRUE(input.IsCameraLockSnapped());
    // The stick has turned by about 17 degrees, less than the threshold of 30, so the old
    // direction holds. Straight up is 90 degrees away and ends the snap.
    EXPECT_EQ(PushStick({1, 0.3f}), Vector2(1, 0));
    EXPECT_EQ(PushStick({0, 1}), Vector2(0, 1));
    EXPECT_FALSE(input.IsCameraLockSnapped());
}

TEST_F(PlayerInputMovementTest, MovementRestsOutsideGameplayAndStaysWhileArrowsShow)
{
    PushStick({1, 0});
    input.activeArrows = &Add<ArrowPrompt>();
    EXPECT_EQ(PushStick({-1, 0}), Vector2(1, 0));

    KickStarter::stateHandler()->SetEnforceCutsceneMode(true);
    EXPECT_EQ(PushStick({-1, 0}), Vector2());
}

TEST_F(PlayerInputMovementTest, OneWhoCanOnlyWalkDoesNotRun)
{
    const auto isRunning = [&]
    {
        input.SimulateInputAxis("Run", 1);
        RunFrame();
        return input.IsPlayerControlledRunning();
    };
    EXPECT_TRUE(isRunning());
    player.toggleRun = true;
    EXPECT_FALSE(isRunning());
    // This lock overrules toggleRun, and AlwaysWalk below overrules the held axis.
    player.runningLocked = PlayerMoveLock::AlwaysRun;
    EXPECT_TRUE(isRunning());
    player.runningLocked = PlayerMoveLock::AlwaysWalk;
    EXPECT_FALSE(isRunning());
}
