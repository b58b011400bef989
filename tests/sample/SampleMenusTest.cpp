/*
 * Drives the sample's menus through reported touches, keys and pad buttons, and reads back which
 * menu blocks the game, what the variables hold and what was said. Taps are given in pixels from
 * the top left of a picture 720 high, so the tests depend on the menus' layout. Variable 2 serves
 * as a marker: a test changes it around a save and sees from its value which state a load brought
 * back. Saves and options lie in the fixture's folder, which outlasts a second Start within one
 * test; that is how restarts are played.
 */
#include "engine/canvas/EventSystem.h"
#include "engine/graphics/Quality.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/GameState.h"
#include "kernel/StateHandler.h"
#include "menus/MenuElement.h"
#include "persistence/Options.h"
#include "persistence/SaveSystem.h"
#include "scripting/GlobalVariables.h"
#include "sound/Music.h"
#include "speech/Conversation.h"
#include "speech/SpeechManager.h"
#include "tests/sample/SampleGame.h"
#include "tests/support/FullDisk.h"
#include <filesystem>
#include <fstream>

using namespace Vel;

/// The player opens the sample's menus, with a finger or with keys.
class SampleMenusTest : public SampleGame
{
protected:
    // Both names must exist, as the element is used without a check.
    static bool IsOffered(const std::string& menu, const std::string& element)
    {
        return PlayerMenus::GetElementWithName(menu, element)->IsVisible();
    }

    // Gives the first menu in the list that is on and blocks the game, or an empty text when the
    // game runs freely. A menu that is on without blocking is not reported.
    static std::string OpenMenu()
    {
        for (const Menu* menu : PlayerMenus::GetMenus())
        {
            if (menu->IsOn() && menu->IsBlocking()) return menu->title;
        }
        return {};
    }
};

TEST_F(SampleMenusTest, ATapTooManyAtTheEndDoesNotQuit)
{
    StartPlaying();
    PlayerMenus::GetMenuWithName("The end")->TurnOn();
    Run(1);
    // The button's place is measured while its menu is still open; by the time of the last check
    // the title has replaced it.
    const engine::RectTransform* button =
        PlayerMenus::GetElementWithName("The end", "To the title")->GetRectTransform(0);
    const engine::Rect area = button->GetRect();
    const engine::Vector2 place(button->GetTransform().ToWorld({area.Center().x, area.y + 1, 0})); // its lower edge
    // World heights grow upwards and Tap counts from the top, hence the subtraction. One unit
    // above the lower edge still hits the button.
    Tap(place.x, 720 - place.y);
    Run(2);
    ASSERT_EQ(OpenMenu(), "Title");
    // The same place on the title must hold nothing to press, or a second tap there would set
    // something off.
    EXPECT_TRUE(engine::EventSystem::Raycast(place).empty());
}

TEST_F(SampleMenusTest, AFingerSavesAndLoads)
{
    StartPlaying();
    Tap(1217, 62);
    EXPECT_EQ(OpenMenu(), "Pause");
    EXPECT_EQ(KickStarter::stateHandler()->gameState(), GameState::Paused);

    Tap(640, 293);
    EXPECT_EQ(OpenMenu(), "Save");
    Tap(410, 280);
    EXPECT_EQ(OpenMenu(), "") << "the game goes on once it is saved";

    // Changed only after the save, so the 0 found at the end can't be left over: it must come from
    // the loaded game.
    GlobalVariables::SetIntegerValue(2, 7);
    Tap(1217, 62);
    Tap(640, 397);
    EXPECT_EQ(OpenMenu(), "Load");
    Tap(868, 280); // after the autosave
    Run(1);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(2), 0);
    EXPECT_EQ(OpenMenu(), "");
    EXPECT_EQ(KickStarter::stateHandler()->gameState(), GameState::Normal);
}

TEST_F(SampleMenusTest, NobodyLosesAGameByATap)
{
    StartPlaying();
    // Opens the pause menu, then the save menu, and taps the first place in it. The first call
    // fills that place, so the second meets a question and stops there.
    const auto save = [this]
    {
        Tap(1217, 62);
        Tap(640, 293);
        Tap(410, 280);
    };
    save();
    GlobalVariables::SetIntegerValue(2, 7);
    save();
    EXPECT_EQ(OpenMenu(), "Save over");
    Tap(782, 490); // no
    EXPECT_EQ(OpenMenu(), "Save");
    // After the no, the slot is chosen again and confirmed. The 7 is then in the file, and setting
    // 0 before the load shows that it is read from there.
    Tap(410, 280);
    Tap(498, 490); // yes
    EXPECT_EQ(OpenMenu(), "");
    GlobalVariables::SetIntegerValue(2, 0);
    LoadNow(1);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(2), 7);
    // Menus get half a second to appear, in case the load has brought the question back.
    Run(0.5);
    EXPECT_EQ(OpenMenu(), "") << "the question was open when the game was saved";

    Start({}, "title");
    Run(1);
    // With a saved game there, beginning anew asks first; a no leaves the player at the title.
    Tap(240, 436);
    EXPECT_EQ(OpenMenu(), "Begin anew");
    Tap(782, 490);
    EXPECT_EQ(OpenMenu(), "Title");
}

TEST_F(SampleMenusTest, ThePlayerHearsOfASaveThatCannotBeRead)
{
    StartPlaying();
    // Gives the save time to reach the disk. Without a file there the loop would spoil nothing,
    // and the title would have nothing that fails to load.
    Run(0.5);
    for (const auto& file : std::filesystem::directory_iterator(folder.path / "data"))
    {
        // Opening the stream empties the file, and the temporary closes it at the end of the
        // statement, so just the question mark remains.
        if (file.path().extension() == ".save") std::ofstream(file.path()) << "?";
    }
    Start({}, "title");
    Run(1);
    Tap(240, 332);
    Run(0.5);
    EXPECT_EQ(OpenMenu(), "Not loaded");
    Tap(640, 490);
    EXPECT_EQ(OpenMenu(), "Load");
    Press(engine::Control::Escape);
    EXPECT_EQ(OpenMenu(), "Title");
}

TEST_F(SampleMenusTest, ThePhonesBackKeyGoesOneStepBack)
{
    using engine::Control;
    StartPlaying();
    EXPECT_EQ(OpenMenu(), "") << "the press that ends a scene does no more";
    Tap(444, 490);
    Press(Control::Escape);
    EXPECT_FALSE(PlayerMenus::GetMenuWithName("Verbs")->IsOn());
    EXPECT_EQ(OpenMenu(), "");
    // Each press toggles: the menu opens, closes and opens again. The press after the loop closes
    // it, so that the scene change starts from a running game.
    for (const char* menu : {"Pause", "", "Pause"})
    {
        Press(Control::Escape);
        EXPECT_EQ(OpenMenu(), menu);
    }
    Press(Control::Escape);

    KickStarter::sceneChanger()->ChangeScene("water", true);
    Run(1);
    // Out of the close-up of the water the key leads to the cabinet, and from there to the room.
    // Each change gets a second to finish.
    for (const char* scene : {"cabinet", "room"})
    {
        Press(Control::Escape);
        Run(1);
        EXPECT_EQ(SceneChanger::CurrentSceneName(), scene);
    }
}

TEST_F(SampleMenusTest, KeysFindTheirWay)
{
    StartPlaying();
    using enum engine::Control;
    Press(Tab);
    EXPECT_EQ(OpenMenu(), "Pause");
    // The entries lie 104 pixels apart, at 189, 293, 397, 501 and 605. The first Down selects the
    // top one, Up leaves it there, and three more reach 501, the options.
    Press(Down); // the first key selects
    Press(Up);   // from the top to nowhere
    Press(Down);
    Press(Down);
    Press(Down);
    Press(Return);
    EXPECT_EQ(OpenMenu(), "Options");
    Press(Down);
    Press(Return);
    EXPECT_EQ(OpenMenu(), "Pause") << "the way back is selected first";
    Press(Tab);
    EXPECT_EQ(OpenMenu(), "");
}

TEST_F(SampleMenusTest, TheTitleLeadsIntoTheGameAndBack)
{
    Start({}, "title");
    Run(1);
    ASSERT_EQ(OpenMenu(), "Title");
    // The data folder is still new, so there is no game to continue.
    EXPECT_FALSE(IsOffered("Title", "Continue"));
    for (const engine::Control control : {engine::Control::Tab, engine::Control::N})
    {
        Tap(240, 540);
        // Escape is held down while the other key is pressed, so both are there in the same
        // frames. Going back to the title must not let Tab or N open something on top of it.
        engine::input.Report(engine::ControlChange{engine::Control::Escape});
        Press(control);
        engine::input.Report(engine::ControlChange{engine::Control::Escape, 0});
        Run(1);
        EXPECT_EQ(OpenMenu(), "Title") << "there is nothing to pause, and nothing to read";
    }

    // No question comes here, unlike with a saved game: the story begins at once.
    Tap(240, 436);
    Run(1);
    Press(engine::Control::Escape);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "shore");
    EXPECT_EQ(OpenMenu(), "");

    GlobalVariables::SetIntegerValue(2, 7);
    Tap(1217, 62);
    Tap(640, 605);
    Run(1);
    ASSERT_EQ(OpenMenu(), "Title");
    // The title has put the variable back to 0, so the 7 found after continuing comes from a save
    // made on leaving.
    EXPECT_EQ(GlobalVariables::GetIntegerValue(2), 0);

    Tap(240, 332);
    Run(1);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "shore");
    EXPECT_EQ(GlobalVariables::GetIntegerValue(2), 7) << "nothing is lost on the way to the title";
    Tap(1217, 62);
    EXPECT_EQ(OpenMenu(), "Pause");
}

TEST_F(SampleMenusTest, NobodyLeavesWithAGameThatCannotBeSaved)
{
    StartPlaying();
    Tap(1217, 62);
    {
        // The disk is full only while this object lives. It must cover the tap and the second
        // after it, in which the save is tried; the same tap after the block succeeds.
        const FullDisk full;
        Tap(640, 605);
        Run(1);
    }
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "shore");
    EXPECT_EQ(OpenMenu(), "Not saved");

    Tap(640, 490);
    EXPECT_EQ(OpenMenu(), "");
    Tap(1217, 62);
    Tap(640, 605);
    Run(1);
    EXPECT_EQ(OpenMenu(), "Title");
}

TEST_F(SampleMenusTest, AGameControllerFindsItsWay)
{
    using enum engine::Control;
    Start({}, "title");
    Run(1);
    Press(PadDown); // the first choice lights up
    Press(PadDown);
    Press(ButtonSouth);
    EXPECT_EQ(OpenMenu(), "Options");
    Press(PadUp);
    Press(ButtonSouth);
    EXPECT_EQ(OpenMenu(), "Picture");
    // One step back for each press: from the picture to the options, then to the title.
    Press(ButtonEast);
    Press(ButtonEast);
    EXPECT_EQ(OpenMenu(), "Title");

    Press(ButtonSouth);
    Run(1);
    Press(ButtonNorth); // past the beginning
    Press(ButtonStart);
    Press(PadDown);
    Press(ButtonSouth);
    EXPECT_EQ(OpenMenu(), "Save");
    // From the first choice Up leads to a place to save in, and pressing it closes the menus.
    Press(PadUp);
    Press(ButtonSouth);
    EXPECT_EQ(OpenMenu(), "");
    EXPECT_EQ(KickStarter::saveSystem()->GetNumSaves(false), 1);

    // Back to fingers, which find their buttons again
    Tap(1217, 62);
    Tap(640, 189);
    EXPECT_EQ(OpenMenu(), "");
}

TEST_F(SampleMenusTest, WhatThePlayerChoosesHoldsAfterARestart)
{
    StartPlaying();
    // Copied before anything is chosen, since the restart replaces the speech manager. Later
    // values are judged against it rather than against a fixed number.
    const float usualTime = KickStarter::speechManager()->screenTimeFactor;
    Tap(1217, 62);
    Tap(640, 501);
    ASSERT_EQ(OpenMenu(), "Options");
    Tap(895, 294); // the language
    Tap(625, 518); // fast texts
    Tap(235, 310); // no music
    Tap(895, 398);
    ASSERT_EQ(OpenMenu(), "Picture");
    Tap(415, 439); // the quality's list opens above it
    Tap(415, 195);
    Tap(415, 545);

    // Runs twice: right after the choices, and again in a new application that can know them only
    // from the data folder. It asks the managers afresh each time, so no pointer outlives the
    // restart.
    const auto expectTheChoice = [&]
    {
        EXPECT_EQ(Options::GetLanguage(), 1);
        EXPECT_LT(Options::GetMusicVolume(), 0.1f);
        EXPECT_LT(KickStarter::speechManager()->screenTimeFactor, usualTime * 0.6f);
        EXPECT_EQ(engine::quality.GetLevel(), 0);
    };
    expectTheChoice();
    Start();
    Run(0.5);
    expectTheChoice();
    // Neither run may have logged a line, such as a complaint about the options.
    EXPECT_EQ(log.Lines(), std::vector<std::string>());
}

TEST_F(SampleMenusTest, NobodyLosesTheGameOnTheWayToTheTitle)
{
    StartPlaying();
    Press(engine::Control::Tab);
    // Checked first in a free moment, so that the refusal during the conversation is known to come
    // from the conversation.
    EXPECT_TRUE(IsOffered("Pause", "To the title"));
    Press(engine::Control::Tab);

    Tap(1131, 502);
    // Time for Wick to walk to the gull and for the opening words, until the choices appear.
    Run(6);
    ASSERT_EQ(KickStarter::stateHandler()->gameState(), GameState::DialogOptions);
    Press(engine::Control::Tab);
    ASSERT_EQ(OpenMenu(), "Pause");
    EXPECT_FALSE(IsOffered("Pause", "To the title")) << "a conversation can't be saved";
    EXPECT_FALSE(IsOffered("Pause", "SaveButton"));
}

TEST_F(SampleMenusTest, TheGullAnswersWhatTheFingerChooses)
{
    StartPlaying();
    Tap(1131, 502);
    Run(6);
    ASSERT_EQ(KickStarter::stateHandler()->gameState(), GameState::DialogOptions);

    Tap(640, 62);
    // Tap runs for 0.7 seconds, in which just the chosen line has appeared. The gull's answer
    // needs the eight seconds that follow.
    EXPECT_EQ(seen.back(), "Kree. Kree-kree.");
    Run(8);
    EXPECT_EQ(seen.back(), "He has. From above. He says there is fish in her boat.");
    ASSERT_EQ(KickStarter::stateHandler()->gameState(), GameState::DialogOptions) << "there is more to ask";

    Tap(640, 368);
    Run(6);
    EXPECT_EQ(seen.back(), "He wishes me a good fish.");
    EXPECT_EQ(KickStarter::stateHandler()->gameState(), GameState::Normal);

    // He knows what has been said, also after a visit at home.
    KickStarter::sceneChanger()->ChangeScene("room", true);
    Run(1);
    EXPECT_TRUE(KickStarter::music()->IsCrossfading()) << "each scene has music of its own";
    KickStarter::sceneChanger()->ChangeScene("shore", true);
    Run(1);
    // Looked up after the return, as the shore has been left and loaded again. Option 1 is still
    // known as chosen and option 2 as not, so the memory isn't simply set for both.
    const auto* conversation = engine::scenes.FindObject("With the gull")->GetComponent<Conversation>();
    EXPECT_TRUE(conversation->OptionWithIDHasBeenChosen(1));
    EXPECT_FALSE(conversation->OptionWithIDHasBeenChosen(2));
}

TEST_F(SampleMenusTest, TextsAppearAndGoAsFastAsThePlayerLikes)
{
    StartPlaying();
    const SpeechManager& speech = *KickStarter::speechManager();
    // Copies, while speech refers to the living manager: the comparison below is between old
    // values and new ones.
    const float seconds = speech.screenTimeFactor, speed = speech.textScrollSpeed;
    // At 2 texts stay half as long and scroll twice as fast. No frame runs in between, so the
    // change must take hold as soon as the variable is set.
    GlobalVariables::SetFloatValue(5, 2);
    EXPECT_FLOAT_EQ(speech.screenTimeFactor, seconds / 2);
    EXPECT_FLOAT_EQ(speech.textScrollSpeed, speed * 2);
}
