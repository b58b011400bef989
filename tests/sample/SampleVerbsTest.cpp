/*
 * Plays the sample with simulated taps, touches, pointer moves and controller presses, and checks
 * how verbs, names and carried items answer to them. A test starts the game, sets the input method
 * or language where that matters, sends input, lets time run and then reads the result. Spoken
 * answers are read from the end of seen, other results from menus, labels and the item in hand.
 * Tap counts y from the top of the 720 pixels, while input reports and the simulated cursor count
 * from the bottom, so the bell is at 490 for one and at 230 for the other.
 */
#include "engine/canvas/Button.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/TextLayout.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/SettingsManager.h"
#include "persistence/Options.h"
#include "scripting/GlobalVariables.h"
#include "tests/sample/SampleGame.h"

using namespace Vel;

class SampleVerbsTest : public SampleGame
{
protected:
    static bool AreVerbsOn() { return PlayerMenus::GetMenuWithName("Verbs")->IsOn(); }

    static const engine::Label* NameLabel()
    {
        const engine::SceneObject& canvas = PlayerMenus::GetMenuWithName("Hotspot name")->RuntimeCanvas()->Owner();
        return canvas.GetComponentInChildren<engine::Label>();
    }

    void PointAt(const std::string& name)
    {
        // The pointer only moves and nothing is pressed, so the name changes but the thing isn't
        // used. The half second gives the label time to follow.
        const engine::Vector3 place = engine::scenes.FindObject(name)->transform.GetPosition();
        engine::input.Report(engine::PointerMove{engine::Vector2(engine::Camera::GetMain()->WorldToScreen(place))});
        Run(0.5);
    }
};

TEST_F(SampleVerbsTest, GatherAroundTheFinger)
{
    StartPlaying();
    // Both devices have to give the same results, so all steps are repeated in the same running
    // game. Each step must therefore leave no menu open and no line being spoken.
    for (const InputMethod device : {InputMethod::MouseAndKeyboard, InputMethod::TouchScreen})
    {
        KickStarter::settingsManager()->inputMethod = device;
        Tap(520, 470); // the cat
        ASSERT_TRUE(AreVerbsOn());
        Tap(520, 606);
        EXPECT_FALSE(AreVerbsOn());
        Run(2);
        EXPECT_EQ(seen.back(), "Twice she likes it. The third time she bites. That was the third time.");
        // The line has to be over before the next part, which expects an empty caption.
        Run(6);

        Tap(520, 470);
        ASSERT_TRUE(AreVerbsOn());
        // Away from the verbs, a tap closes the menu and chooses nothing, so nothing is said.
        Tap(300, 60);
        EXPECT_FALSE(AreVerbsOn());
        EXPECT_EQ(GetText("Caption"), "");

        Tap(1180, 570); // There is only one thing to do with the boat on land.
        EXPECT_FALSE(AreVerbsOn());
        EXPECT_EQ(seen.back(), "Mine. It has a hole, but only one.");
        Run(5);
    }
}

TEST_F(SampleVerbsTest, AControllerReachesThemToo)
{
    StartPlaying();
    KickStarter::settingsManager()->inputMethod = InputMethod::KeyboardOrController;
    KickStarter::playerInput()->SetSimulatedCursorPosition({444, 230}); // the bell
    Run(0.2);
    Press(engine::Control::ButtonSouth);
    ASSERT_TRUE(AreVerbsOn());

    // This is 124 pixels to the left of the bell and at the same height, where one of the verbs
    // lies once the menu is open.
    KickStarter::playerInput()->SetSimulatedCursorPosition({320, 230});
    Run(0.2);
    Press(engine::Control::ButtonSouth);
    EXPECT_FALSE(AreVerbsOn());
    EXPECT_EQ(GetText("Caption"), "The fog bell. On a good night they hear it across the whole bay.");
}

/// One verb acts at once, so it must be the only one. More need the menu, which has places for so many.
TEST_F(SampleVerbsTest, EveryThingOffersWhatTheMenuCanShow)
{
    Start();
    for (const char* scene : {"shore", "room", "lamp-room"})
    {
        KickStarter::sceneChanger()->ChangeScene(scene, false);
        Run(1);
        for (const Hotspot* hotspot : engine::scenes.FindAll<Hotspot>(true))
        {
            SCOPED_TRACE(hotspot->hotspotName);
            EXPECT_TRUE(hotspot->provideUseInteraction);
            // Counts the buttons that aren't disabled. With three buttons of which two are
            // disabled, offered is 1, and the hotspot has to call itself a single interaction.
            const auto offered =
                std::ranges::count(hotspot->useButtons, false, [](const auto& b) { return b->isDisabled; });
            EXPECT_EQ(hotspot->IsSingleInteraction(), offered == 1);
            EXPECT_LE(offered, 4);
            // Disabled buttons need an icon as well, although they weren't counted above.
            for (const auto& button : hotspot->useButtons)
                EXPECT_TRUE(KickStarter::cursorManager()->GetCursorIconFromID(button->iconID));
        }
    }
}

TEST_F(SampleVerbsTest, AThingInTheWrongPlaceIsAnswered)
{
    StartPlaying();
    KickStarter::runtimeInventory()->Add(1);
    Run(0.2);
    // The same bell is tried twice, and the second answer differs from the first. The order of the
    // two lines matters.
    for (const char* answer : {"No keyhole there. I have looked.", "This key knows one door, and that isn't it."})
    {
        // In the second round the key is still in hand, as the end of the first round expects, so
        // the slot is tapped only once.
        if (!KickStarter::runtimeInventory()->SelectedItem()) Tap(160, 64);
        ASSERT_TRUE(KickStarter::runtimeInventory()->SelectedItem());
        Tap(444, 490); // the bell
        Run(1);
        EXPECT_EQ(seen.back(), answer);
        Run(5);
        EXPECT_TRUE(KickStarter::runtimeInventory()->SelectedItem()) << "it may fit elsewhere";
    }
    // A tap near the upper edge, away from things and slots, puts the key back.
    Tap(640, 20);
    EXPECT_FALSE(KickStarter::runtimeInventory()->SelectedItem());
}

TEST_F(SampleVerbsTest, AFingerThatDragsAThingLeavesNothingBehind)
{
    StartPlaying();
    KickStarter::runtimeInventory()->Add(1);
    Run(0.2);
    const auto point = [this](engine::TouchPhase phase, float x, float y)
    {
        // Touch reports count from the bottom, so 64 from the top becomes 656.
        engine::input.Report(engine::TouchReport{0, phase, {x, 720 - y}});
        Run(0.1);
    };
    const auto& slot = *engine::scenes.FindObject("Thing 1")->GetComponent<engine::Button>();
    for (const InputMethod device : {InputMethod::MouseAndKeyboard, InputMethod::TouchScreen})
    {
        KickStarter::settingsManager()->inputMethod = device;
        // Lines from the start or the round before would hide whether this drag made anybody
        // speak.
        seen.clear();
        point(engine::TouchPhase::Began, 160, 64);
        point(engine::TouchPhase::Moved, 300, 300);
        // The finger is over the bell before it is lifted, so the release happens on a thing that
        // could answer to the key.
        point(engine::TouchPhase::Moved, 444, 490);
        point(engine::TouchPhase::Ended, 444, 490); // the bell
        Run(1);
        EXPECT_TRUE(seen.empty());
        EXPECT_FALSE(KickStarter::runtimeInventory()->SelectedItem());
        EXPECT_FALSE(KickStarter::playerInteraction()->GetActiveHotspot());
        EXPECT_EQ(GetText("Hotspot name"), "");
        EXPECT_NE(slot.GetState(), engine::SelectableState::Pressed);
        EXPECT_NE(slot.GetState(), engine::SelectableState::Highlighted);
    }
    // The first of the bell's two answers shows that neither drag counted as a try, since a second
    // try is answered with another line.
    Tap(160, 64);
    Tap(444, 490);
    Run(1);
    EXPECT_EQ(seen.back(), "No keyhole there. I have looked.");
}

TEST_F(SampleVerbsTest, ALongNameStaysOnTheScreen)
{
    StartPlaying();
    Options::SetLanguage(1);
    PointAt("Gull");
    ASSERT_EQ(GetText("Hotspot name"), "Hablar con la gaviota");

    const engine::Label* label = NameLabel();
    const float room = label->GetComponent<engine::RectTransform>()->GetSize().x; // which is kept on the screen
    // A style that wraps is measured within the label's width. Any other is measured with 0 in its
    // place, so that a name that is too long comes out wider than room.
    EXPECT_LE(engine::TextLayout(label->text, label->style, label->style.wraps ? room : 0).GetSize().x, room);
}

TEST_F(SampleVerbsTest, AThingsNameStandsAboveItsPictureAndItsUseIsTranslated)
{
    StartPlaying();
    Options::SetLanguage(1);
    KickStarter::runtimeInventory()->Add(1);
    engine::input.Report(engine::PointerMove{{160, 720 - 64}});
    Run(0.5);
    ASSERT_EQ(GetText("Hotspot name"), "Llave de casa");

    // The text stands on the lower edge of its rectangle.
    const engine::Label* label = NameLabel();
    // Counted from the bottom this is 672, and the label's lower edge has to be higher than that.
    const float top = 720 - 48; // of the key
    EXPECT_GT(label->GetComponent<engine::RectTransform>()->GetWorldCorners()[0].y, top);

    // With the key in hand, pointing at something names both. The key's name then stands within a
    // sentence and loses its capital letter.
    Tap(160, 64);
    PointAt("Gull");
    EXPECT_EQ(GetText("Hotspot name"), "Usar llave de casa con la gaviota");
}

TEST_F(SampleVerbsTest, AControllerUsesThingsToo)
{
    StartPlaying();
    KickStarter::runtimeInventory()->Add(1);
    KickStarter::settingsManager()->inputMethod = InputMethod::KeyboardOrController;
    // First the slot, where the press takes the key in hand, and then the bell, where it is used.
    // These are cursor positions, so 656 is 720 - 64 and 230 is 720 - 490.
    for (const engine::Vector2 place : {engine::Vector2(160, 656), engine::Vector2(444, 230)})
    {
        KickStarter::playerInput()->SetSimulatedCursorPosition(place);
        Run(0.3);
        Press(engine::Control::ButtonSouth);
    }
    Run(1);
    EXPECT_EQ(seen.back(), "No keyhole there. I have looked.");
}

/// The pointer stays where a finger has tapped.
TEST_F(SampleVerbsTest, NothingLightsUpWhereAFingerHasBeen)
{
    StartPlaying();
    Tap(789, 300); // the sky, where the room has its portrait
    KickStarter::sceneChanger()->ChangeScene("room", true);
    Run(1);
    Press(engine::Control::Escape);
    // Looks again every tenth of a second for two seconds, so that a name that shows up late or
    // only for a moment is noticed too.
    for (int step = 0; step < 20; ++step)
    {
        Run(0.1);
        EXPECT_EQ(GetText("Hotspot name"), "");
    }
}

TEST_F(SampleVerbsTest, EveryThingAnswersToEveryItem)
{
    Start();
    for (const auto& item : KickStarter::inventoryManager()->items)
    {
        if (item->useActionList) continue; // never in hand
        EXPECT_TRUE(item->unhandledActionList) << item->label;
        EXPECT_TRUE(item->selectedTex) << item->label;
    }
    // This one belongs to the manager and not to an item, so it is checked once, after the loop.
    EXPECT_TRUE(KickStarter::inventoryManager()->unhandledCombine);
}
