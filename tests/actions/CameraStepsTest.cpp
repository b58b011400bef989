/*
 * Plays camera steps in real scripts and checks the main camera afterwards. Play runs frames until
 * a script ends and measures the wait; other tests end the cutscene early and expect the state
 * that playing it out would give. Cameras to the left and right, 10 units apart, are shared by the
 * tests.
 */
#include "actions/camera/ActionCamera.h"
#include "actions/camera/ActionCameraCheck.h"
#include "actions/camera/ActionCameraCrossfade.h"
#include "actions/camera/ActionCameraShake.h"
#include "actions/camera/ActionCameraSplit.h"
#include "actions/camera/ActionCameraTP.h"
#include "actions/camera/ActionFade.h"
#include "camera/GameCamera25D.h"
#include "camera/GameCameraThirdPerson.h"
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "scripting/ActionListManager.h"
#include "scripting/Cutscene.h"
#include "tests/support/CameraFixture.h"
#include "tests/support/TestStep.h"

using namespace Vel;

class CameraStepsTest : public CameraFixture
{
protected:
    MainCamera& main = *KickStarter::mainCamera();
    _Camera& left = AddCamera<_Camera>({0, 0, -10}, "Left");
    _Camera& right = AddCamera<_Camera>({10, 0, -10}, "Right");

    /// Returns how long the script waits for it.
    double Play(const std::shared_ptr<Action>& step)
    {
        // Each call makes a new script, so nothing of an earlier one is carried over.
        auto& list = Add<Cutscene>("Script");
        list.actions = {step};
        list.Interact();
        const double start = engine::clock.GetTime();
        // The limit of 9 seconds lets a step that never ends fail the test instead of hanging it.
        // Time advances by whole frames, hence the tolerance in the comparisons.
        while (list.AreActionsRunning() && engine::clock.GetTime() < start + 9)
            RunFrame();
        return engine::clock.GetTime() - start;
    }
};

TEST_F(CameraStepsTest, EachWaitsForItsWork)
{
    main.SetGameCamera(&left);
    const auto fadeAtOnce = ActionFade::CreateNew(FadeType::fadeIn, -1);
    struct Case
    {
        const char* name;
        std::shared_ptr<Action> step;
        double time;
        _Camera* seenAfter;
        float alphaAfter;
    };
    // The order of the cases matters, as each starts where the one before ended. The first goes
    // from left to right in 0.5 seconds; the second asks for the right camera again and takes no
    // time. The fade to black leaves alpha at 1 for the next case to undo.
    for (const Case& test :
         std::vector<Case>{{"a way", ActionCamera::CreateNew(&right, 0.5f), 0.5, &right, 0},
                           {"where it is", ActionCamera::CreateNew(&right, 0.5f), 0, &right, 0},
                           {"without a wait", ActionCamera::CreateNew(&left, 0.5f, false), 0, &left, 0},
                           {"a crossfade", ActionCameraCrossfade::CreateNew(&right, 0.5f), 0.5, &right, 0},
                           {"a fade to black", ActionFade::CreateNew(FadeType::fadeOut, 0.5f), 0.5, &right, 1},
                           {"and back at once", fadeAtOnce, 0, &right, 0},
                           {"a shake", ActionCameraShake::CreateNew(10, 0.5f), 0.5, &right, 0}})
    {
        EXPECT_NEAR(Play(test.step), test.time, 0.05) << test.name;
        EXPECT_EQ(main.attachedCamera(), test.seenAfter) << test.name;
        EXPECT_NEAR(main.GetFadeAlpha(), test.alphaAfter, 0.1f) << test.name;
    }

    auto& painted = AddCamera<GameCamera25D>({5, 0, 0}, "Painted");
    engine::LogCapture log;
    // Two seconds are asked for, but the step has to finish within Interact, before a frame runs,
    // so the time is exactly 0.
    EXPECT_EQ(Play(ActionCamera::CreateNew(&painted, 2)), 0);
    EXPECT_TRUE(log.Contains("Switching to a 2.5D camera (Painted) must be instantaneous."));
}

TEST_F(CameraStepsTest, SkippedTheyEndAsPlayed)
{
    // 0 skips before a frame has run, 0.3 in the middle of the first move.
    for (const double moment : {0.0, 0.3})
    {
        // The round before ended on the right camera with a black screen, so both are put back.
        main.SetGameCamera(&left);
        main.FadeIn(0);
        auto& list = Add<Cutscene>("Script");
        list.actions = {ActionCamera::CreateNew(&right, 1), ActionFade::CreateNew(FadeType::fadeOut, 1),
                        ActionCameraShake::CreateNew(10, 1), ActionCameraCrossfade::CreateNew(&left, 1),
                        ActionCamera::CreateNew(&right, 1)};
        list.Interact();
        if (moment > 0) Run(moment);
        KickStarter::actionListManager()->EndCutscene();
        EXPECT_EQ(main.attachedCamera(), &right);
        EXPECT_FALSE(main.IsInTransition());
        EXPECT_FALSE(main.IsShaking());
        EXPECT_EQ(main.GetFadeAlpha(), 1);
        RunFrame();
        EXPECT_EQ(main.GetTransform().GetPosition(), engine::Vector3(10, 0, -10));
    }

    // Back to the camera before, and not to the one before that
    const auto back = ActionCamera::CreateNew(nullptr, 1);
    // Left is the camera before right. After 0.3 seconds the step has already gone back to left;
    // going back once more on the skip would end at right.
    back->returnToLast = true;
    for (const double moment : {0.0, 0.3})
    {
        main.SetGameCamera(&left);
        main.SetGameCamera(&right);
        auto& list = Add<Cutscene>("Back");
        list.actions = {back};
        list.Interact();
        if (moment > 0) Run(moment);
        KickStarter::actionListManager()->EndCutscene();
        EXPECT_EQ(main.attachedCamera(), &left) << moment;
    }
}

TEST_F(CameraStepsTest, TheScreenIsDividedAndWholeAgain)
{
    const auto split = ActionCameraSplit::CreateNew_SideBySide(&left, &right, false, 0.7f, 0.6f);
    Play(split);
    EXPECT_TRUE(main.IsSplitScreen());
    EXPECT_EQ(main.attachedCamera(), &right);
    // The amounts 0.7 and 0.6 add up to more than the whole screen, so the second is cut to 1 -
    // 0.7 = 0.3.
    EXPECT_NEAR(split->splitAmount2, 0.3f, 1e-5f);

    const auto check = ActionCameraCheck::CreateNew(&right);
    // No list runs this step, so the test assigns its values itself before asking for the result.
    check->AssignValues({});
    EXPECT_TRUE(check->CheckCondition());
    main.SetGameCamera(&left);
    EXPECT_FALSE(check->CheckCondition());

    const auto whole = ActionCameraSplit::CreateNew_SideBySide(&left, &right);
    whole->turnOff = true;
    Play(whole);
    EXPECT_FALSE(main.IsSplitScreen());
    EXPECT_FALSE(right.Camera()->IsEnabled());
}

TEST_F(CameraStepsTest, TheCameraGoesRoundThePlayer)
{
    AddPlayer();
    auto& view = AddCamera<GameCameraThirdPerson>({0, 2, -5});
    main.SetGameCamera(&view);
    RunFrame();
    const auto turn = std::make_shared<ActionCameraTP>();
    turn->thirdPersonCamera = &view;
    turn->newSpinAngle = 60;
    turn->newPitchAngle = 20;
    turn->transitionTime = 2;
    turn->willWait = true;
    // The exact length of the turn is left open; it just has to make the script wait.
    EXPECT_GT(Play(turn), 0.3);
    EXPECT_NEAR(view.SpinAngle(), 60, 1);
    EXPECT_NEAR(view.PitchAngle(), 20, 1);
}
