/*
 * Plays taps on a touch screen and checks what each one reaches: a hotspot, a screen arrow or the
 * mouse cursor. The fixture places Door, with the verb 5, and Window, with the verb 3, and Tap
 * puts a finger down and takes it away again with one frame after each step. Tests then read the
 * log, in which "use5" means that the script of Door has run. Pauses made with Run keep one round
 * of a loop from being taken together with the next.
 */
#include "engine/core/Clock.h"
#include "engine/graphics/Texture.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/input/ArrowPrompt.h"
#include "kernel/StateHandler.h"
#include "scripting/Cutscene.h"
#include "tests/interaction/HotspotTest.h"

using namespace Vel;
using engine::TouchPhase;

/// Fingers on a touch screen with two hotspots, whatever the time between them and the length of a frame.
class PressTest : public HotspotTest
{
protected:
    // The same world places at which the constructor adds the hotspots, turned into screen
    // positions. If a hotspot moves, its place here must move with it.
    const engine::Vector2 door = ToScreen({2, 0}), window = ToScreen({-2, 0});

    PressTest()
    {
        settings->inputMethod = InputMethod::TouchScreen;
        // The press itself counts here. Tests about lifting a finger or tapping twice set another
        // mode before their first tap.
        settings->touchScreenHotspotInput = TouchScreenHotspotInput::TouchDown;
        AddHotspot("Door", {2, 0}, {5}).oneClick = true;
        AddHotspot("Window", {-2, 0}, {3});
        Run(0.5);
    }

    // Runs exactly two frames, each as long as asked, so a tap takes 0.1 s by default and two taps
    // in a row take 0.2 s. An end of Canceled stands for a touch that the system took away.
    void Tap(engine::Vector2 place, double seconds = 0.05, TouchPhase end = TouchPhase::Ended)
    {
        Touch(TouchPhase::Began, place);
        application->RunFrame(seconds);
        Touch(end, place);
        application->RunFrame(seconds);
    }
};

TEST_F(PressTest, OneThingAfterAnotherIsNoDoubleClick)
{
    for (const auto method :
         {Vel_InteractionMethod::ContextSensitive, Vel_InteractionMethod::ChooseInteractionThenHotspot})
    {
        settings->interactionMethod = method;
        cursorManager.cursorIcons.resize(1); // the verb 5
        KickStarter::playerCursor()->SetSelectedCursor(0);
        // No pause lies between the two taps, so time alone would make them a double click. The
        // different places must keep them apart.
        Tap(window);
        Tap(door);
        EXPECT_EQ(TakeLog().back(), "use5");
        EXPECT_FALSE(input.LastClickWasDouble());
        Run(0.5);
    }
}

TEST_F(PressTest, TwoQuickTapsUseAThingThatAsksForTwo)
{
    settings->touchScreenHotspotInput = TouchScreenHotspotInput::TouchTwice;
    for (const auto method :
         {Vel_InteractionMethod::ContextSensitive, Vel_InteractionMethod::ChooseInteractionThenHotspot,
          Vel_InteractionMethod::ChooseHotspotThenInteraction})
    {
        settings->interactionMethod = method;
        KickStarter::playerCursor()->SetSelectedCursor(0);
        // A tap beside the hotspots and a pause come first, so that the next tap on Door is the
        // first of its pair.
        Tap(ToScreen({0, 3}));
        Run(0.5);
        Tap(door);
        // Reading the log here also empties it, so the check below sees what the second tap alone
        // has done.
        EXPECT_EQ(TakeLog(), Log());
        Tap(door);
        EXPECT_EQ(TakeLog(), Log{"use5"}) << engine::NameOf(method);
        Run(0.5);
    }
}

TEST_F(PressTest, AFingerThatLiftsCountsHoweverSlowTheFramesAre)
{
    settings->touchScreenHotspotInput = TouchScreenHotspotInput::TouchUp;
    // The finger is down for one whole frame, so these are also the lengths of the press, up to
    // 0.4 s.
    for (const double frame : {0.01, 0.07, 0.1, 0.4})
    {
        Tap(door, frame);
        EXPECT_EQ(TakeLog(), Log{"use5"}) << frame;
        Run(0.5);
    }
    Tap(door, 0.1, TouchPhase::Canceled);
    EXPECT_EQ(TakeLog(), Log());

    // Whoever has used the press has used its end, too.
    for (const bool isHeld : {false, true})
    {
        Run(0.5);
        Touch(TouchPhase::Began, door);
        RunFrame();
        // The press is used up while the finger is still down. Lifting it, in the very next frame
        // or 0.3 s later, must then not count as a click, though TouchUp is set.
        input.ResetMouseClick();
        if (isHeld) Run(0.3);
        Touch(TouchPhase::Ended, door);
        Run(0.1);
        EXPECT_EQ(TakeLog(), Log()) << isHeld;
    }
}

TEST_F(PressTest, TheNextFingerMayComeAtOnce)
{
    Touch(TouchPhase::Began, ToScreen({0, 3}));
    Run(0.3);
    Touch(TouchPhase::Ended, ToScreen({0, 3}));
    // The first finger lifts and the second comes down before a frame has run, so both changes
    // reach the input together. The new press must not be lost behind the old end.
    Touch(TouchPhase::Began, door, 1);
    RunFrame();
    RunFrame();
    EXPECT_EQ(TakeLog(), Log{"use5"});
}

TEST_F(PressTest, AnArrowTakesTheTapFromWhatLiesBehind)
{
    auto& list = Add<Cutscene>("Right");
    list.actionListType = ActionListType::RunInBackground;
    list.actions = {std::make_shared<TestStep>("right")};
    auto& arrows = Add<ArrowPrompt>("Arrows");
    // Hotspots stay usable while the arrow is shown, so it is the arrow alone that must keep the
    // tap from the hotspot behind it.
    arrows.disableHotspots = false;
    arrows.rightArrow.isPresent = true;
    arrows.rightArrow.linkedCutscene = &list;
    arrows.TurnOn();
    Run(1);

    const engine::Vector2 place(KickStarter::CameraMain()->GetPixelRect().width * 0.9f,
                                KickStarter::CameraMain()->GetPixelRect().height / 2);
    // Turns the tapped pixel, at nine tenths of the width and half the height, back into a world
    // position, so that hotspot and arrow lie under the same finger.
    const engine::Vector2 behind(KickStarter::CameraMain()->ScreenToWorld({place.x, place.y, 0}));
    AddHotspot("Behind", behind, {8});
    RunFrame();
    Tap(place);
    EXPECT_EQ(TakeLog(), Log{"right"});
    Run(0.5);
    // Choosing the arrow has put it away, so the same tap now gets through.
    Tap(place);
    EXPECT_EQ(TakeLog(), Log{"use8"});
}

TEST_F(PressTest, HiddenArrowsAreInNobodysWay)
{
    auto& arrows = Add<ArrowPrompt>("Arrows");
    arrows.rightArrow.isPresent = true;
    // True if a tap on Door runs its script and nothing else is logged. It waits a second first,
    // so that the arrows have settled and the last tap is over.
    const auto useDoor = [&]
    {
        Run(1);
        Tap(door);
        return TakeLog() == Log{"use5"};
    };
    arrows.TurnOn();
    EXPECT_FALSE(useDoor());
    arrows.Owner().SetActive(false);
    EXPECT_TRUE(useDoor());
    EXPECT_FALSE(input.AreArrowsShown());

    // Those that were turned on, or hidden as they came, come when they are shown.
    arrows.TurnOff();
    // Turning on hidden arrows must not block the door yet, but it is remembered until their owner
    // is active again.
    arrows.TurnOn();
    EXPECT_TRUE(useDoor());
    arrows.Owner().SetActive(true);
    Run(0.1);
    // Hiding and showing within one frame must not lose the state of being turned on.
    arrows.Owner().SetActive(false);
    arrows.Owner().SetActive(true);
    EXPECT_FALSE(useDoor());
    arrows.DoRight();
    EXPECT_TRUE(useDoor()) << "one was chosen";
}

TEST_F(PressTest, WhatIsSwitchedOffIsNoLongerSelected)
{
    settings->touchScreenHotspotInput = TouchScreenHotspotInput::TouchTwice;
    for (const bool isDeactivated : {false, true})
    {
        // The lamp of the first round is turned off by now, so the new one at the same place gets
        // the tap.
        Hotspot& lamp = AddHotspot("Lamp", {0, 2});
        RunFrame();
        Tap(ToScreen({0, 2}));
        ASSERT_EQ(interaction.GetActiveHotspot(), &lamp);
        if (isDeactivated) lamp.Owner().SetActive(false);
        else lamp.TurnOff();
        // No frame runs in between: the selection must go in the same call that switches the
        // hotspot off.
        EXPECT_FALSE(interaction.GetActiveHotspot());
        Run(0.5);
    }
}

TEST_F(PressTest, NoArrowPointsWhereTheFingerWas)
{
    cursorManager.allowMainCursor = true;
    cursorManager.cursorRendering = CursorRendering::Hardware;
    // With a texture set, a null from GetCurrentCursorTexture means that no arrow is drawn, not
    // that there is none to draw.
    cursorManager.pointerIcon.texture = engine::resources.Load<engine::Texture>("Black");
    const auto hasArrow = [&]
    {
        Run(0.1);
        return KickStarter::playerCursor()->GetCurrentCursorTexture() != nullptr;
    };
    // The second round matters most: even with the mouse as input method, a touch must not leave
    // an arrow behind. Moving the mouse brings it back.
    for (const auto method : {InputMethod::TouchScreen, InputMethod::MouseAndKeyboard})
    {
        settings->inputMethod = method;
        Tap(ToScreen({0, 3}));
        EXPECT_FALSE(hasArrow());
    }
    MoveTo(200, 200);
    EXPECT_TRUE(hasArrow());
    settings->inputMethod = InputMethod::KeyboardOrController;
    EXPECT_TRUE(hasArrow());
}
