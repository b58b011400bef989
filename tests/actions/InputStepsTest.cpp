/*
 * Drives input checks, simulated presses, quick-time events and on-screen arrows with made-up key,
 * stick and touch events. Some tests put a step into a cutscene and learn from TestStep::log
 * whether the step behind it was reached; others start an event directly on PlayerQTE and read its
 * state and progress. Input takes effect as frames pass, so a press or release is followed by
 * RunFrame or Run before its result is checked. Controls stay down until they are released, which
 * matters whenever a test needs a second press.
 */
#include "actions/input/ActionInputActive.h"
#include "actions/input/ActionInputCheck.h"
#include "actions/input/ActionInputSimulate.h"
#include "actions/input/ActionQTE.h"
#include "engine/graphics/Screen.h"
#include "engine/math/Angles.h"
#include "interaction/input/ActiveInput.h"
#include "interaction/input/ArrowPrompt.h"
#include "interaction/input/PlayerQTE.h"
#include "kernel/StateHandler.h"
#include "scripting/Cutscene.h"
#include "tests/interaction/InputTest.h"
#include "tests/support/TestStep.h"

using namespace Vel;
using engine::Control;

class InputStepsTest : public InputTest
{
protected:
    PlayerQTE& qte = *KickStarter::playerQTE();

    // The log is static and outlives the fixture, so entries of an earlier test have to go first.
    InputStepsTest() { TestStep::log.clear(); }

    static void RunSteps(std::vector<std::shared_ptr<Action>> steps)
    {
        auto& list = Add<Cutscene>("List");
        list.actions = std::move(steps);
        list.Interact();
    }

    // Clears the log so that only this check can have put "yes" there. The short run gives steps
    // that need some frames, such as quick-time events, time to answer.
    bool IsTrue(const std::shared_ptr<ActionCheck>& check)
    {
        TestStep::log.clear();
        RunSteps({check, std::make_shared<TestStep>("yes")});
        Run(0.05);
        return !TestStep::log.empty();
    }
};

TEST_F(InputStepsTest, ChecksWhatThePlayerDoes)
{
    const auto isPressed = ActionInputCheck::CreateNew_Button("InteractionA");
    const auto isPushed = ActionInputCheck::CreateNew_Axis("CursorVertical", 0.5f, IntCondition::MoreThan);
    EXPECT_FALSE(IsTrue(isPressed));
    EXPECT_FALSE(IsTrue(isPushed));
    EXPECT_FALSE(IsTrue(ActionInputCheck::CreateNew_Button("")));

    Press(Control::Space);
    // 0.8 lies above the threshold of 0.5 that isPushed was made with.
    Push(Control::RightStickUp, 0.8f);
    RunFrame();
    EXPECT_TRUE(IsTrue(isPressed));
    EXPECT_TRUE(IsTrue(isPushed));
    EXPECT_TRUE(IsTrue(ActionInputCheck::CreateNew_TapOrClick(false)));
    EXPECT_FALSE(IsTrue(ActionInputCheck::CreateNew_TapOrClick(true)));
}

TEST_F(InputStepsTest, PressesButtonsAndSwitchesActiveInputs)
{
    const auto press = std::make_shared<ActionInputSimulate>();
    press->inputAxis = "Journal";
    RunSteps({press});
    EXPECT_TRUE(input.InputGetButtonDown("Journal"));
    // A simulated press is used up by the first question, so the same question in the same frame
    // is answered with no.
    EXPECT_FALSE(input.InputGetButtonDown("Journal"));

    auto active = std::make_shared<ActiveInput>(4);
    active->inputName = "Journal";
    settings->activeInputs = {active};
    RunSteps({ActionInputActive::CreateNew(4, ChangeType::Enable)});
    EXPECT_TRUE(active->IsEnabled());
    engine::LogCapture log;
    RunSteps({ActionInputActive::CreateNew(5, ChangeType::Enable)});
    EXPECT_TRUE(log.Contains("Couldn't find the Active Input with ID=5"));
}

// --- Quick-time events ---

TEST_F(InputStepsTest, AnEventIsWonLostOrNotBegunAtAll)
{
    const auto press = ActionQTE::CreateNew_SingleKeypress("InteractionA", 1, true);
    // Acts in the middle of a one-second event, where half of the time is left, and then waits
    // until 1.2 s, past its end. The result is whether the step behind the event was reached,
    // which happens only when it is won.
    const auto play = [&](std::function<void()> act)
    {
        TestStep::log.clear();
        RunSteps({press, std::make_shared<TestStep>("won")});
        Run(0.5);
        EXPECT_TRUE(qte.QTEIsActive());
        EXPECT_NEAR(qte.GetRemainingTimeFactor(), 0.5f, 0.05f);
        act();
        Run(0.7);
        return !TestStep::log.empty();
    };
    EXPECT_TRUE(play([] { Press(Control::Space); }));
    EXPECT_FALSE(play([] { Press(Control::J); }));
    EXPECT_FALSE(play([] {}));
    EXPECT_EQ(qte.GetState(), QTEState::Lose);
    EXPECT_FALSE(play([] { KickStarter::stateHandler()->SetInputSystem(false); }));
    EXPECT_EQ(qte.GetState(), QTEState::Lose);
    // Has to be on again before the presses below, which would otherwise go unnoticed.
    KickStarter::stateHandler()->SetInputSystem(true);

    // After one that was won, one that can't begin is lost all the same.
    Release(Control::Space);
    // Space has been down since the first round. The frame lets the release be seen, so that the
    // next press counts as a new one.
    RunFrame();
    EXPECT_TRUE(play([] { Press(Control::Space); }));
    // An event without a button or without any time can't begin. The win just before must not be
    // taken for its result.
    EXPECT_FALSE(IsTrue(ActionQTE::CreateNew_SingleKeypress("", 1)));
    EXPECT_FALSE(IsTrue(ActionQTE::CreateNew_SingleKeypress("InteractionA", 0)));
}

TEST_F(InputStepsTest, AnEventWaitsForANewFingerAndEndsWithItsList)
{
    settings->inputMethod = InputMethod::TouchScreen;
    // This finger is down before the event starts and so must not win it. Only after it is lifted
    // and put down again does the state change from Running to Win.
    Touch(engine::TouchPhase::Began, {100, 100}, 1);
    Run(0.1);
    auto& list = Add<Cutscene>("List");
    list.actions = {ActionQTE::CreateNew_SingleKeypress("", 10)};
    list.Interact();
    Run(0.1);
    EXPECT_EQ(qte.GetState(), QTEState::Running);
    Touch(engine::TouchPhase::Ended, {100, 100}, 1);
    Run(0.1);
    Touch(engine::TouchPhase::Began, {100, 100}, 1);
    Run(0.1);
    EXPECT_EQ(qte.GetState(), QTEState::Win);

    list.Interact();
    Run(0.1);
    // The event has just begun again and has ten seconds to go, so only the end of its list can
    // have stopped it.
    list.Kill();
    EXPECT_FALSE(qte.QTEIsActive());
}

TEST_F(InputStepsTest, ASkippedEventIsWon)
{
    auto& list = Add<Cutscene>("List");
    list.actions = {ActionQTE::CreateNew_SingleKeypress("InteractionA", 1), std::make_shared<TestStep>("won")};
    list.Skip();
    EXPECT_EQ(TestStep::log, std::vector<std::string>{"skip won"});
    EXPECT_FALSE(qte.QTEIsActive());
}

TEST_F(InputStepsTest, AHeldButtonKeepsOrLosesItsProgress)
{
    // Holds the button for 1 s of the 2 s needed, which makes a progress of 0.5, and returns what
    // is left 0.25 s after letting go. Cooling down loses 0.25 / 2 = 0.125 in that time, so 0.375
    // remains.
    const auto holdThenRelease = [&](QTEHoldReleaseBehaviour behaviour)
    {
        qte.StartHoldKeyQTE("InteractionA", -1, 2, behaviour);
        Press(Control::Space);
        Run(1);
        EXPECT_NEAR(qte.GetProgress(), 0.5f, 0.02f);
        Release(Control::Space);
        Run(0.25);
        return qte.GetProgress();
    };
    EXPECT_NEAR(holdThenRelease(QTEHoldReleaseBehaviour::Cooldown), 0.375f, 0.03f);
    EXPECT_NEAR(holdThenRelease(QTEHoldReleaseBehaviour::Preserve), 0.5f, 0.03f);
    EXPECT_EQ(holdThenRelease(QTEHoldReleaseBehaviour::Reset), 0);
    holdThenRelease(QTEHoldReleaseBehaviour::Fail);
    EXPECT_EQ(qte.GetState(), QTEState::Lose);
}

TEST_F(InputStepsTest, MashingTooSlowlyLeadsNowhere)
{
    // Makes six presses where five are wanted. A pause of 0.6 s is longer than the cooldown of 0.5
    // s, so progress is lost between presses and the event stays open; 0.2 s is short enough to
    // win.
    const auto mash = [&](double pause)
    {
        qte.StartButtonMashQTE("InteractionA", -1, 5, true, 0.5f);
        for (int press = 0; press < 6; ++press)
        {
            Press(Control::Space);
            RunFrame();
            Release(Control::Space);
            Run(pause);
        }
        return qte.GetState();
    };
    EXPECT_EQ(mash(0.6), QTEState::Running);
    EXPECT_EQ(mash(0.2), QTEState::Win);

    // Every finger counts once.
    settings->inputMethod = InputMethod::TouchScreen;
    qte.StartButtonMashQTE("", -1, 2, false, 0);
    for (int tap = 0; tap < 2; ++tap)
    {
        EXPECT_EQ(qte.GetState(), QTEState::Running);
        Touch(engine::TouchPhase::Began, {200, 100}, 2);
        Run(0.1);
        Touch(engine::TouchPhase::Ended, {200, 100}, 2);
        Run(0.1);
    }
    EXPECT_EQ(qte.GetState(), QTEState::Win);
}

TEST_F(InputStepsTest, AStickIsTurnedRoundTheRightWay)
{
    // Moves the stick in 24 equal parts, 15 degrees each for a full turn, with a frame for every
    // position. Zero degrees is straight up and positive angles go clockwise: at 90 the sine is 1,
    // which is fully right. Each direction is a control of its own, so a coordinate is split by
    // sign and the opposite control is set to 0.
    const auto turn = [&](float degrees)
    {
        for (int step = 0; step <= 24; ++step)
        {
            const float angle = degrees * step / 24 * engine::degreesToRadians;
            const engine::Vector2 stick(std::sin(angle), std::cos(angle));
            Push(Control::LeftStickRight, std::max(stick.x, 0.0f));
            Push(Control::LeftStickLeft, std::max(-stick.x, 0.0f));
            Push(Control::LeftStickUp, std::max(stick.y, 0.0f));
            Push(Control::LeftStickDown, std::max(-stick.y, 0.0f));
            RunFrame();
        }
    };
    const auto centre = [&]
    {
        for (const Control control :
             {Control::LeftStickRight, Control::LeftStickLeft, Control::LeftStickUp, Control::LeftStickDown})
            Release(control);
        RunFrame();
    };
    const auto start = [&](bool isClockwise)
    {
        // The stick still points where the last turn left it, so it is let go before the new event
        // can see it.
        centre();
        qte.StartThumbstickRotationQTE("Horizontal", "Vertical", 30, 1.5f, isClockwise, nullptr, true);
    };

    start(true);
    turn(360);
    // One turn out of the 1.5 that are needed, about 0.667.
    EXPECT_NEAR(qte.GetProgress(), 1 / 1.5f, 0.02f);
    // To let go begins again, and is no turn back.
    centre();
    EXPECT_EQ(qte.GetProgress(), 0);
    // Starts from nothing again, so this turn reaches only 0.667 once more and the event goes on;
    // the next one takes it past 1.
    turn(360);
    EXPECT_EQ(qte.GetState(), QTEState::Running);
    turn(360);
    EXPECT_EQ(qte.GetState(), QTEState::Win);

    start(false);
    turn(-360);
    turn(-360);
    EXPECT_EQ(qte.GetState(), QTEState::Win);

    start(true);
    // A quarter turn the wrong way is enough to lose.
    turn(-90);
    EXPECT_EQ(qte.GetState(), QTEState::Lose);
}

// --- Arrows on the screen ---

TEST_F(InputStepsTest, AnArrowIsChosenOnceItHasFadedIn)
{
    auto& arrows = Add<ArrowPrompt>("Arrows");
    arrows.TurnOn();
    EXPECT_FALSE(input.activeArrows); // there are none

    auto& list = Add<Cutscene>("Left");
    list.actions = {std::make_shared<TestStep>("left")};
    arrows.leftArrow.isPresent = true;
    arrows.leftArrow.linkedCutscene = &list;
    arrows.TurnOn();
    EXPECT_TRUE(input.ActiveArrowsDisablingHotspots());

    Press(Control::Left);
    // The key stays down while the arrows fade in. At 0.1 s it has no effect yet, and by 0.6 s it
    // is accepted without a new press.
    Run(0.1);
    EXPECT_TRUE(TestStep::log.empty());
    Run(0.5);
    EXPECT_EQ(TestStep::log, std::vector<std::string>{"left"});
    EXPECT_FALSE(input.activeArrows);

    Release(Control::Left);
    arrows.TurnOn();
    Run(0.6);
    const auto size = static_cast<float>(engine::Screen::GetWidth());
    // Only the left arrow is present, so a click on this side must leave the log at one entry. The
    // wait of 0.6 s before it makes sure that fading in isn't the reason.
    MoveTo(0.9f * size, engine::Screen::GetHeight() / 2.0f); // where the right one would be
    Press(Control::MouseLeft);
    Run(0.1);
    EXPECT_EQ(TestStep::log.size(), 1u);
    Release(Control::MouseLeft);
    Run(0.5);
    MoveTo(0.1f * size, engine::Screen::GetHeight() / 2.0f);
    Press(Control::MouseLeft);
    Run(0.1);
    EXPECT_EQ(TestStep::log.size(), 2u);
}
