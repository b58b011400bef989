/*
 * Sends made-up mouse, touch and controller input to one bell in the sample game and checks the
 * names, captions and variables that follow. The fixture starts the game, skips the opening and
 * gives the bell a look button; its helpers report input events and let game time pass between
 * them. The last test goes through a table of cases, each on a newly started game, and takes
 * global variable 2 as the sign that the bell has rung.
 */
#include "engine/graphics/Texture.h"
#include "engine/input/Input.h"
#include "engine/resources/Resources.h"
#include "interaction/hotspots/Highlight.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/input/PlayerInput.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "kernel/SettingsManager.h"
#include "menus/Menu.h"
#include "menus/MenuManager.h"
#include "menus/PlayerMenus.h"
#include "scripting/GlobalVariables.h"
#include "tests/sample/SampleGame.h"

using namespace Vel;

/// The player rings the fog bell in every way that the settings offer.
class InteractionMethodsTest : public SampleGame
{
protected:
    using Settings = SettingsManager;
    // The play scripts count y from the top of the 720-high screen, so there the bell is at 720 -
    // 230 = 490.
    static constexpr engine::Vector2 bell = {444, 230}; ///< from the lower left
    static constexpr int ring = 6;                      ///< the verb

    // Sets the method to ContextSensitive, so a test that wants another one must choose it after
    // this call.
    void StartAtTheBell()
    {
        Start();
        Run(1);
        Press(engine::Control::Escape); // past the beginning
        Run(0.3);

        // The bell itself knows what its buttons do, without a menu.
        KickStarter::settingsManager()->interactionMethod = Vel_InteractionMethod::ContextSensitive;
        // The bell must exist with a Hotspot and at least one use button: the pointers go
        // unchecked, and back() needs an element.
        auto& hotspot = *engine::scenes.FindObject("Bell")->GetComponent<Hotspot>();
        hotspot.provideLookInteraction = true;
        hotspot.lookButton = hotspot.useButtons.back();
    }

    void Press(engine::Control control)
    {
        // The control stays down for 0.05 seconds of game time before the 0 lets it go.
        engine::input.Report(engine::ControlChange{control});
        Run(0.05);
        engine::input.Report(engine::ControlChange{control, 0});
        Run(0.2);
    }
    void Point()
    {
        engine::input.Report(engine::PointerMove{bell});
        Run(0.3);
    }
    // Points first, which gives the game 0.3 seconds to find the bell under the pointer before the
    // button goes down.
    void Click()
    {
        Point();
        Press(engine::Control::MouseLeft);
    }
    void Tap()
    {
        engine::input.Report(engine::TouchReport{0, engine::TouchPhase::Began, bell});
        Run(0.15);
        engine::input.Report(engine::TouchReport{0, engine::TouchPhase::Ended, bell});
        Run(0.3);
    }

    // Moves the game on by 1.5 seconds before it reads the variable, so a check that expects false
    // gives a late ring time to show up too.
    bool HasRung()
    {
        Run(1.5); // the way there
        return GlobalVariables::GetIntegerValue(2) == 1;
    }
};

TEST_F(InteractionMethodsTest, TheMouseNamesHighlightsAndUsesAThing)
{
    StartAtTheBell();
    EXPECT_EQ(GetText("Hotspot name"), "");
    EXPECT_EQ(KickStarter::playerCursor()->GetCurrentCursorTexture()->name, "pointer");

    Point();
    EXPECT_EQ(GetText("Hotspot name"), "Ring the fog bell");
    EXPECT_GT(engine::scenes.FindObject("Bell")->GetComponent<Highlight>()->GetHighlightIntensity(), 0.15f);
    EXPECT_NE(KickStarter::playerCursor()->GetCurrentCursorTexture()->name, "pointer");

    // The other button looks at it.
    Press(engine::Control::MouseRight);
    EXPECT_EQ(GetText("Caption"), "The fog bell. On a good night they hear it across the whole bay.");
    EXPECT_EQ(GetText("Hotspot name"), "");
}

TEST_F(InteractionMethodsTest, ASecondFingerLooksAtAThing)
{
    StartAtTheBell();
    KickStarter::settingsManager()->inputMethod = InputMethod::TouchScreen;
    engine::input.Report(engine::TouchReport{0, engine::TouchPhase::Began, bell});
    Run(0.3);
    EXPECT_EQ(GetText("Hotspot name"), "Ring the fog bell");

    // Finger 0 is still on the bell while finger 1 lands elsewhere, so the look has to go to the
    // first finger's hotspot.
    engine::input.Report(engine::TouchReport{1, engine::TouchPhase::Began, {900, 100}});
    Run(0.1);
    EXPECT_EQ(GetText("Caption"), "The fog bell. On a good night they hear it across the whole bay.");
}

TEST_F(InteractionMethodsTest, EveryMethodRingsTheBell)
{
    using enum Vel_InteractionMethod;
    using enum SelectInteractions;
    // Sets both settings each time, so a case that names only a method gets ClickingMenu and not
    // whatever stood there before.
    const auto choose = [](Vel_InteractionMethod method, SelectInteractions selection = ClickingMenu)
    {
        Settings& settings = *KickStarter::settingsManager();
        settings.interactionMethod = method;
        settings.selectInteractions = selection;
    };
    const auto touch = [](TouchScreenHotspotInput hotspotInput)
    {
        Settings& settings = *KickStarter::settingsManager();
        settings.inputMethod = InputMethod::TouchScreen;
        settings.touchScreenHotspotInput = hotspotInput;
    };
    const struct
    {
        const char* name;
        std::function<void()> play;
    } cases[] = {
        {"a click", [&] { Click(); }},
        {"a touch", [&] { touch(TouchScreenHotspotInput::TouchDown), Tap(); }},
        {"two taps",
         [&]
         {
             touch(TouchScreenHotspotInput::TouchTwice);
             Tap();
             // The first tap must not ring. This check adds 1.5 seconds to the 0.3 at the end of
             // Tap(), so the second tap comes 1.8 seconds after the first has lifted and must
             // still count.
             EXPECT_FALSE(HasRung());
             Tap();
         }},
        {"a finger that lifts", [&] { touch(TouchScreenHotspotInput::TouchUp), Tap(); }},
        {"a cursor that keys move",
         [&]
         {
             KickStarter::settingsManager()->inputMethod = InputMethod::KeyboardOrController;
             // The cursor is put straight on the bell, and the 0.2 seconds let the game find the
             // hotspot there before the button comes.
             KickStarter::playerInput()->SetSimulatedCursorPosition(bell);
             Run(0.2);
             KickStarter::playerInput()->SimulateInputButton("InteractionA");
         }},
        {"first the verb, then the bell",
         [&]
         {
             choose(ChooseInteractionThenHotspot);
             // The verb has to be on the cursor before the click that applies it.
             KickStarter::playerCursor()->SetCursorFromID(ring);
             Click();
         }},
        {"first the bell, then the verb on a menu",
         [&]
         {
             choose(ChooseHotspotThenInteraction);
             Click();
             auto& menu = engine::resources.Create<Menu>();
             // Read after the click, because it is the click that makes the bell the active
             // hotspot.
             menu.forHotspot = KickStarter::playerInteraction()->GetActiveHotspot();
             KickStarter::playerInteraction()->ClickInteractionIcon(&menu, ring);
         }},
        {"a second click takes the verb that the menu has gone to",
         [&]
         {
             choose(ChooseHotspotThenInteraction, CyclingMenuAndClickingHotspot);
             auto& menu = engine::resources.Create<Menu>();
             menu.appearType = AppearType::OnInteraction;
             // Replaces the whole list, so the rebuilt menus must come from this one alone before
             // the first click.
             KickStarter::menuManager()->menus = {&menu};
             KickStarter::playerMenus()->RebuildMenus();
             Click();
             Click();
         }},
        {"the cursor goes through the verbs",
         [&] { choose(ChooseHotspotThenInteraction, CyclingCursorAndClickingHotspot), Click(); }},
        {"a script decides",
         [&]
         {
             choose(CustomScript);
             Click();
             EXPECT_FALSE(HasRung());
             // The bell is still the active hotspot 1.5 seconds after the click, so the verb can
             // be given to it here.
             KickStarter::playerInteraction()->UseHotspot(KickStarter::playerInteraction()->GetActiveHotspot(), ring);
         }},
    };
    for (const auto& [name, play] : cases)
    {
        SCOPED_TRACE(name);
        // A new start for each case: a 1 left in variable 2 by the case before would make
        // HasRung() true without a ring.
        StartAtTheBell();
        play();
        EXPECT_TRUE(HasRung());
    }
}
