/*
 * Checks what the input object answers when presses and axes are simulated by script, when the
 * state handler switches named inputs off, when delegates stand in for devices, and when an input
 * name is unknown. The tests set up the fixture's input and settings or the shared state handler,
 * let frames pass where the answer depends on them, and then query the input object.
 */
#include "kernel/StateHandler.h"
#include "tests/interaction/InputTest.h"

using namespace Vel;
using engine::Control;
using engine::Vector2;

class PlayerInputDevicesTest : public InputTest
{
};

TEST_F(PlayerInputDevicesTest, ASimulatedButtonIsPressedForTheFirstWhoAsks)
{
    input.SimulateInputButton("Journal");
    EXPECT_TRUE(input.InputAnyKeyDown());
    EXPECT_TRUE(input.InputGetButton("Journal"));
    // InputAnyKeyDown left the simulated press in place, but InputGetButton has used it up, so
    // nothing remains for this question.
    EXPECT_FALSE(input.InputGetButtonDown("Journal"));

    input.SimulateInputButton("Journal");
    RunFrame();
    RunFrame();
    EXPECT_FALSE(input.InputGetButton("Journal"));
    EXPECT_FALSE(input.InputAnyKeyDown());
}

TEST_F(PlayerInputDevicesTest, ASimulatedAxisAnswersForAFrame)
{
    input.SimulateInputAxis("Horizontal", 0);
    // The later value replaces the earlier zero, and the raw and smoothed axis both report it
    // unchanged.
    input.SimulateInputAxis("Horizontal", 0.5f);
    EXPECT_FLOAT_EQ(input.InputGetAxis("Horizontal"), 0.5f);
    EXPECT_FLOAT_EQ(input.InputGetAxisRaw("Horizontal"), 0.5f);
    RunFrame();
    RunFrame();
    EXPECT_EQ(input.InputGetAxis("Horizontal"), 0);
}

TEST_F(PlayerInputDevicesTest, TheSwitchStopsNamedInputsOnly)
{
    MoveTo(20, 30);
    for (const Control control : {Control::J, Control::Right, Control::MouseLeft})
        Press(control);
    KickStarter::stateHandler()->SetInputSystem(false);
    RunFrame();
    EXPECT_FALSE(input.InputGetButton("Journal"));
    EXPECT_EQ(input.InputGetAxis("Horizontal"), 0);
    // The raw axis still reads the held key while the smoothed one is stopped.
    EXPECT_EQ(input.InputGetAxisRaw("Horizontal"), 1);
    EXPECT_TRUE(input.InputGetMouseButton(0));
    EXPECT_EQ(input.InputMousePosition(false), Vector2(20, 30));

    KickStarter::stateHandler()->SetInputSystem(true);
    EXPECT_TRUE(input.InputGetButton("Journal"));

    // The mouse may be left to the named inputs.
    settings->defaultMouseClicks = false;
    EXPECT_FALSE(input.InputGetMouseButton(0));
}

TEST_F(PlayerInputDevicesTest, AnOverrideAnswersInPlaceOfTheDevice)
{
    input.InputGetButtonDownDelegate = [](std::string_view name) { return name == "InteractionA"; };
    input.InputMousePositionDelegate = [](bool isLocked) { return isLocked ? Vector2(1, 1) : Vector2(50, 60); };
    input.InputTouchCountDelegate = [] { return 2; };
    RunFrame();
    EXPECT_EQ(input.GetMouseState(), MouseState::SingleClick);
    EXPECT_EQ(input.GetMousePosition(), Vector2(50, 60));

    // Nobody tells where these fingers are.
    EXPECT_EQ(input.InputTouchPosition(1), Vector2());
    // A delegate gives the number of touches but not their details, so position falls back to zero
    // and phase to Canceled.
    EXPECT_EQ(input.InputTouchPhase(1), engine::TouchPhase::Canceled);
}

TEST_F(PlayerInputDevicesTest, WarnsOfUnknownNamesWhenAsked)
{
    const auto countWarnings = [&](std::string_view name, bool showError)
    {
        engine::LogCapture log;
        EXPECT_FALSE(input.InputGetButtonDown(name, showError));
        return log.Lines().size();
    };
    EXPECT_EQ(countWarnings("Map", false), 0u);
    EXPECT_EQ(countWarnings("Journal", true), 0u);
    EXPECT_GT(countWarnings("Map", true), 0u);
    settings->assumeInputsDefined = true;
    EXPECT_EQ(countWarnings("Map", true), 0u);
}
