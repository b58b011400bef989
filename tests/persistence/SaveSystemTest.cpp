/*
 * Tests saving and loading as a player meets them: what a save brings back, what happens when
 * requests overlap or fail, how slots are numbered, named and ordered, and where they are kept.
 * Most tests give the game a number, save, change the number and load, so the number afterwards
 * tells which save was read, if any. The fixture's events record how each request was announced
 * and answered, and TakeEvents hands over those since the last look. StartAnew stands for another
 * run of the program on the same files.
 */
#include "camera/MainCamera.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/graphics/Texture.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/SceneChanger.h"
#include "kernel/StateHandler.h"
#include "persistence/LevelStorage.h"
#include "persistence/SaveFileHandler_Preferences.h"
#include "persistence/SaveFileHandler_SystemFile.h"
#include "tests/persistence/SavingFixture.h"
#include "tests/support/FullDisk.h"
#include <numeric>

using namespace Vel;

using Log = std::vector<std::string>;

// Here `Log` is a list of expected events or labels, while the member `log` holds the messages of
// the engine.
class SaveSystemTest : public SavingFixture
{
protected:
    engine::LogCapture log;

    // The handler is set on SaveSystem itself, not on this object, so one chosen by a test would
    // still be in use in the next.
    ~SaveSystemTest() override { SaveSystem::SetSaveFileHandler(nullptr); }

    std::string ReadSlot(int saveID) const
    {
        // A slot that is missing or can't be read gives an empty text.
        std::error_code error;
        return engine::ReadFile(SlotFile(saveID), error).value_or("");
    }
    /// So that it can be told apart from the other slots.
    void SaveWith(int number, int saveID)
    {
        // The events of this save are dropped, so a test sees only what comes after it.
        SetGameNumber(number);
        SaveSystem::SaveGame(saveID);
        events.clear();
    }
    static Log Labels()
    {
        // Lists the slots as they were last found, in that order, without looking at the folder
        // again.
        Log labels;
        for (const SaveFile& slot : Saves().FoundSaveFiles())
            labels.push_back(std::to_string(slot.saveID) + ": " + slot.label);
        return labels;
    }
};

// --- A saved game ---

TEST_F(SaveSystemTest, AGameGoesOnInAnotherRunOfTheProgram)
{
    for (const bool isCompressed : {false, true})
    {
        settings->saveCompression = isCompressed;
        // Three numbers travel in one save: 2 for the scene that is left, 3 for the scene the game
        // is saved in and 4 for the game as a whole.
        SceneNumber().number = 2; // of the scene that is left
        KickStarter::sceneChanger()->ChangeScene("Second", true);
        Run(0.1);
        SceneNumber().number = 3;
        SetGameNumber(4);
        KickStarter::playerInput()->timeScale = 0.5f;
        events.clear();
        SaveSystem::SaveGame(1);
        EXPECT_EQ(TakeEvents(), (Log{"save 1", "saved 1"}));

        StartAnew();
        settings->saveCompression = isCompressed;
        EXPECT_EQ(GameNumber(), 0);
        EXPECT_TRUE(SaveSystem::ContinueGame());
        Run(0.1);
        // A load that goes through a change of scene reports -1 at its end, while one within the
        // same scene, as below, reports its slot.
        EXPECT_EQ(TakeEvents(), (Log{"load 1", "loaded -1"}));
        EXPECT_EQ(SceneChanger::CurrentSceneName(), "Second");
        EXPECT_EQ(SceneNumber().number, 3);
        EXPECT_EQ(GameNumber(), 4);
        EXPECT_EQ(KickStarter::playerInput()->timeScale, 0.5f);

        SceneNumber().number = 9;
        SetGameNumber(9);
        Load(1); // in the same scene
        EXPECT_EQ(TakeEvents(), (Log{"load 1", "loaded 1"}));
        EXPECT_EQ(SceneNumber().number, 3);
        EXPECT_EQ(GameNumber(), 4);

        // The scene left before the save was never open in this program's run until now, so its 2
        // can only come from the save. An untouched scene has 1.
        KickStarter::sceneChanger()->ChangeScene("Empty", true);
        Run(0.1);
        EXPECT_EQ(SceneNumber().number, 2);
    }
}

TEST_F(SaveSystemTest, ALoadRestoresWhatItIsAskedTo)
{
    SaveWith(4, 1);
    SetGameNumber(5);
    SceneNumber().number = 5;
    SelectiveLoad parts;
    // Only the variables are left out: the game number stays at 5, while the scene still goes back
    // to the 1 it was saved with.
    parts.loadVariables = false;
    Saves().SetSelectiveLoadOptions(parts);
    Load(1);
    EXPECT_EQ(GameNumber(), 5);
    EXPECT_EQ(SceneNumber().number, 1);
}

TEST_F(SaveSystemTest, ItemsAmongTheIngredientsOfTheOldGameAreNotCarriedOver)
{
    AddItem(1);
    Carry(1);
    SaveSystem::SaveGame(1);

    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    const auto& items = inventory.playerInvCollection->invInstances;
    // The item lies in a second collection when the load begins. Were it handed back to the player
    // on top of the restored one, the count would be 2.
    inventory.GetIngredientsInvCollection("Crafting", "Ingredients")->Add(items.front());
    Load(1);
    EXPECT_EQ(inventory.playerInvCollection->GetCount(1), 1);
}

// --- While something else goes on ---

TEST_F(SaveSystemTest, ASaveWaitsUntilALoadedGameIsWhole)
{
    SceneNumber().number = 3;
    SaveWith(4, 1);
    SceneNumber().number = 8;
    // The scene takes several frames to restore its number, which keeps the load under way while
    // the save is asked for.
    SceneNumber().framesToRestore = 3;
    SetGameNumber(8);

    SaveSystem::LoadGame(1);
    SaveSystem::SaveGame(2);
    RunFrame();
    // Both requests are announced at once, but neither is finished after one frame.
    EXPECT_EQ(TakeEvents(), (Log{"load 1", "save 2"}));
    EXPECT_TRUE(log.Contains("Delaying request to save due to the game currently loading."));
    Run(0.2);
    EXPECT_EQ(TakeEvents(), (Log{"loaded 1", "saved 2"}));

    StartAnew();
    Load(2);
    // Slot 2 must hold the 3 and 4 that were loaded. A save made on request would have caught the
    // 8s or a mixture of both.
    EXPECT_EQ(SceneNumber().number, 3);
    EXPECT_EQ(GameNumber(), 4);
}

TEST_F(SaveSystemTest, ASaveKeepsTheGameAsItWasWhenAnotherThreadWritesIt)
{
    settings->saveWithThreading = true;
    SetGameNumber(4);
    SaveSystem::SaveGame(1);
    SetGameNumber(5);
    SaveSystem::SaveGame(1);
    SetGameNumber(6);
    // No frame has run yet, so neither save has been reported as finished, whatever the writing
    // thread has done by now.
    EXPECT_EQ(TakeEvents(), (Log{"save 1", "save 1"}));
    Run(0.1);
    EXPECT_EQ(TakeEvents(), (Log{"saved 1", "saved 1"}));

    Load(1);
    EXPECT_EQ(GameNumber(), 6); // the second save had to wait for the first

    // The program may end at once.
    SetGameNumber(7);
    // No frame runs between this save and the end of the program, so shutting down has to see the
    // writing through.
    SaveSystem::SaveGame(1);
    StartAnew();
    Load(1);
    EXPECT_EQ(GameNumber(), 7);

    settings->saveWithThreading = true;
    events.clear();
    // The failure happens away from the main thread and still has to arrive as an event in a later
    // frame.
    const FullDisk full;
    SaveSystem::SaveGame(1);
    Run(0.1);
    EXPECT_EQ(TakeEvents(), (Log{"save 1", "not saved 1"}));
}

TEST_F(SaveSystemTest, ALoadWaitsForTheSaveBeforeIt)
{
    SaveWith(3, 1);
    settings->saveScreenshots = SaveScreenshots::Always;
    SetGameNumber(4);
    SaveSystem::SaveGame(2); // it takes a picture at the end of the frame
    // Slot 2 is still waiting for its picture when this load is asked for. If the load went first,
    // slot 2 would get the 3 of slot 1 instead of its own 4.
    Load(1);
    EXPECT_EQ(GameNumber(), 3);
    Load(2);
    EXPECT_EQ(GameNumber(), 4);
}

// --- What can't be done ---

TEST_F(SaveSystemTest, AFullDiskLeavesTheOldSave)
{
    SaveWith(4, 1);
    const std::string before = ReadSlot(1);
    {
        // The inner block ends the shortage before the old file is read and loaded.
        const FullDisk full;
        SetGameNumber(5);
        SaveSystem::SaveGame(1);
    }
    EXPECT_EQ(TakeEvents(), (Log{"save 1", "not saved 1"}));
    EXPECT_TRUE(log.Contains("Could not save data to file"));
    // The file must be the same byte for byte: a failed save may not even have begun to overwrite
    // it.
    EXPECT_EQ(ReadSlot(1), before);
    Load(1);
    EXPECT_EQ(GameNumber(), 4);
}

TEST_F(SaveSystemTest, ASaveThatIsDamagedLeavesTheGameAlone)
{
    SaveWith(4, 1);
    SetGameNumber(5);
    const std::string whole = ReadSlot(1);
    // The main data stands before the first divider and the scenes after it. It has to be found,
    // since substr would throw if it were not.
    const std::size_t divider = whole.find("||");
    const std::pair<const char*, std::string> cases[] = {
        {"empty", ""},
        {"cut short", whole.substr(0, whole.size() - 4)},
        {"without scenes", whole.substr(0, divider)},
        {"scenes alone", whole.substr(divider)},
        {"two games", whole.substr(0, divider) + "||" + whole.substr(0, divider)},
        {"noise", std::string(1000, '\xFF')},
    };
    for (const auto& [name, text] : cases)
    {
        std::ofstream(SlotFile(1), std::ios::binary) << text;
        // The result says only that there is a slot to load; whether its contents are any good is
        // told by the event.
        EXPECT_TRUE(SaveSystem::LoadGame(1)) << name;
        EXPECT_EQ(TakeEvents(), (Log{"not loaded 1"})) << name;
        EXPECT_EQ(GameNumber(), 5) << name;
        // If the state stayed at loading, later saves would wait for a load that never ends.
        EXPECT_EQ(Saves().loadingGame(), LoadingGame::No) << name;
    }
}

TEST_F(SaveSystemTest, ASaveOfASceneThatIsGoneLeavesTheGameAlone)
{
    KickStarter::sceneChanger()->ChangeScene("Second", true);
    Run(0.1);
    SaveWith(4, 1);
    // The project no longer knows the scene. That can be seen before anything begins, so there is
    // no "load 1" event here, unlike in the case below.
    WriteFile("project.json", R"({"name": "Test", "scenes": ["Empty"]})");
    StartAnew();
    SetGameNumber(5);
    Load(1);
    EXPECT_EQ(TakeEvents(), (Log{"not loaded 1"}));
    EXPECT_EQ(GameNumber(), 5);

    // Or that can't be read
    WriteFile("project.json", R"({"name": "Test", "scenes": ["Empty", "Second", "Third"]})");
    StartAnew();
    // The project still lists the scene, so the load begins and fails only when the file is read.
    // By then there is more to undo: the game must keep its 5, the screen must not stay covered
    // and saving must work again.
    WriteFile("scenes/Second.json", "{");
    SetGameNumber(5);
    Load(1);
    EXPECT_EQ(TakeEvents(), (Log{"load 1", "not loaded 1"}));
    EXPECT_EQ(GameNumber(), 5);
    EXPECT_EQ(KickStarter::mainCamera()->GetFadeAlpha(), 0);
    SaveSystem::SaveGame(2);
    EXPECT_EQ(TakeEvents(), (Log{"save 2", "saved 2"}));
}

TEST_F(SaveSystemTest, EveryRequestGetsAnAnswer)
{
    SaveSystem::LoadAutoSave();
    EXPECT_EQ(TakeEvents(), (Log{"not loaded 0"}));
    EXPECT_FALSE(SaveSystem::ContinueGame());
    EXPECT_FALSE(SaveSystem::ContinueGame(0));
    EXPECT_FALSE(SaveSystem::LoadGame(-1));
    // With false as the last argument the slot is chosen by its place in the list and not by its
    // ID.
    EXPECT_FALSE(SaveSystem::LoadGame(5, -1, false));
    EXPECT_TRUE(log.Contains("Can't select save slot 5 because only 0 have been found!"));
    EXPECT_TRUE(log.Contains("Could not load game: file with ID -1 does not exist."));

    // The autosave counts towards the limit: with it and one new save both places are taken.
    // Saving over slot 1 needs no new place and still works.
    settings->maxSaves = 2;
    SaveSystem::SaveAutoSave();
    SaveSystem::SaveNewGame();
    events.clear();
    SaveSystem::SaveNewGame();
    EXPECT_EQ(TakeEvents(), (Log{"not saved 2"}));
    EXPECT_TRUE(log.Contains("Cannot save - maximum number of save files has already been reached."));
    SaveSystem::SaveGame(1);
    EXPECT_EQ(TakeEvents(), (Log{"save 1", "saved 1"}));

    settings->maxSaves = 100;
    // IDs end at 49, however many saves the settings allow.
    SaveSystem::SaveGame(50);
    EXPECT_EQ(TakeEvents(), (Log{"not saved 50"}));
}

// --- Slots ---

TEST_F(SaveSystemTest, ANewSaveTakesAFreeSlot)
{
    std::vector<int> all(50);
    std::iota(all.begin(), all.end(), 0);
    std::vector<int> from1(all.begin() + 1, all.end());
    // Slot 0 is kept for the autosave: an empty folder gives 1, and with 1 to 49 in use there is
    // no ID left although 0 is free. A gap is filled, as with {0, 1, 3}, but {2, 3} goes on to 4
    // rather than back to 1. After 49 there is nothing higher, so {49} gives 1.
    const std::pair<std::vector<int>, int> cases[] = {
        {{}, 1}, {{0}, 1}, {{0, 1, 3}, 2}, {{2, 3}, 4}, {{49}, 1}, {{1, 49}, 2}, {from1, -1}, {all, -1},
    };
    for (const auto& [used, expected] : cases)
    {
        for (int saveID = 0; saveID < 50; ++saveID)
            std::filesystem::remove(SlotFile(saveID));
        for (const int saveID : used)
            std::ofstream(SlotFile(saveID)) << "x";
        // This file must be neither counted nor taken for a reason to go higher.
        std::ofstream(SlotFile(50)) << "x"; // no slot of the game
        EXPECT_EQ(Saves().GatherSaveFiles().size(), used.size());
        EXPECT_EQ(Saves().GetNewSaveID(), expected);
    }
    // The last case has left all slots in use, so the request fails with -1 in place of an ID.
    SaveSystem::SaveNewGame();
    EXPECT_EQ(TakeEvents(), (Log{"not saved -1"}));
}

TEST_F(SaveSystemTest, ASlotIsCalledAsThePlayerLastNamedIt)
{
    SaveSystem::SaveAutoSave();
    SaveSystem::SaveNewGame();
    // The label holds the signs that the format uses as dividers, and they must come back
    // unchanged.
    SaveSystem::SaveNewGame(true, "At the door: 1|2");
    const Log first = {"0: Autosave", "1: Save 1", "2: At the door: 1|2"};
    EXPECT_EQ(Labels(), first);
    EXPECT_EQ(SaveSystem::GetSaveSlotLabel(2, -1, false), "At the door: 1|2");

    // With false the slot is written again but keeps the name it has.
    SaveSystem::SaveGame(2, false);
    EXPECT_EQ(Labels(), first);
    Saves().RenameSaveByID("Home", 1);
    StartAnew();
    EXPECT_EQ(Labels(), (Log{"0: Autosave", "1: Home", "2: At the door: 1|2"}));

    SaveSystem::SaveGame(1, true, "Away");
    SaveSystem::DeleteSave(2);
    EXPECT_EQ(Labels(), (Log{"0: Autosave", "1: Away"}));
    // The new save takes the freed ID 2 and must get a name of its own, not the one the deleted
    // save had.
    SaveSystem::SaveNewGame(false);
    EXPECT_EQ(Labels(), (Log{"0: Autosave", "1: Away", "2: Save 2"}));
}

TEST_F(SaveSystemTest, TheSlotsTellWhatThereIsWhenTheOptionsAreLost)
{
    SaveSystem::SaveGame(2, true, "At the door: 1|2");
    SetGameNumber(5);
    SaveSystem::SaveGame(1, true, "Home");
    using namespace std::chrono_literals;
    // Both files may be written within the same tick of the clock. The ten seconds make slot 1 the
    // newer one beyond doubt.
    std::filesystem::last_write_time(SlotFile(1), std::filesystem::last_write_time(SlotFile(2)) + 10s);
    // With the options emptied and stored, labels and the last save can be learned only from the
    // slots themselves.
    KickStarter::options()->optionsData = OptionsData();
    Options::SavePrefs(false);

    StartAnew();
    EXPECT_EQ(Labels(), (Log{"1: Home", "2: At the door: 1|2"}));
    EXPECT_TRUE(SaveSystem::ContinueGame());
    Run(0.1);
    EXPECT_EQ(GameNumber(), 5);
}

TEST_F(SaveSystemTest, ASaveReadsBackWhateverTheSettingsSayOfCompressionNow)
{
    for (const bool isCompressed : {false, true})
    {
        settings->saveCompression = isCompressed;
        SaveWith(4, 1);
        // The setting is turned round between saving and loading, so the reader has to tell from
        // the file which kind it is.
        settings->saveCompression = !isCompressed;
        SetGameNumber(5);
        Load(1);
        EXPECT_EQ(GameNumber(), 4);
    }
}

TEST_F(SaveSystemTest, ALabelTellsWhenTheGameWasLastSaved)
{
    const auto stampOf = [this](int saveID)
    {
        const std::string label = SaveSystem::GetSaveSlotLabel(0, saveID, true);
        // Keeps the part from the bracket on, "(second)" for example.
        return label.substr(label.find('('));
    };
    settings->saveTimeDisplay = SaveTimeDisplay::CustomFormat;
    // Quoted text in the format is put out as it stands, so the stamp tells the two saves apart
    // without depending on the clock.
    settings->customSaveFormat = "'first'";
    SaveSystem::SaveGame(1);
    settings->customSaveFormat = "'second'";
    SaveSystem::SaveGame(1);
    EXPECT_EQ(stampOf(1), "(second)");
}

TEST_F(SaveSystemTest, TheLastSaveIsKnownWithoutTheTimesOfTheFilesAndAfterAKill)
{
    for (const bool isKilled : {false, true})
    {
        for (const bool isCopied : {false, true})
        {
            SCOPED_TRACE(testing::Message() << "killed " << isKilled << ", copied " << isCopied);
            SaveWith(11, 1);
            SaveWith(12, 2);
            SaveWith(13, 3);
            // A copy from before the last save. Putting it back leaves the options as they would
            // be if the program had been killed after writing the slot but before noting it.
            const OptionsData before = KickStarter::options()->optionsData;
            SaveWith(14, 2);
            if (isKilled)
            {
                KickStarter::options()->optionsData = before;
                Options::SavePrefs(false);
            }
            for (int saveID = 1; isCopied && saveID <= 3; ++saveID)
            {
                // Copying files can give them new times. Here slot 1 becomes the newest, one
                // second old, and slot 2 is two seconds old, so going by the times would continue
                // with 11 instead of 14.
                const auto now = std::filesystem::file_time_type::clock::now();
                std::filesystem::last_write_time(SlotFile(saveID), now - std::chrono::seconds(saveID));
            }
            // The second start checks that continuing once has not changed which save counts as
            // the last.
            for (int start = 0; start < 2; ++start)
            {
                StartAnew();
                EXPECT_TRUE(SaveSystem::ContinueGame());
                Run(0.1);
                EXPECT_EQ(GameNumber(), 14);
            }
        }
    }
}

TEST_F(SaveSystemTest, TheLastSaveIsTheOneToContinue)
{
    for (const int saveID : {1, 2, 3})
        SaveWith(10 + saveID, saveID);
    // Slot 3 was the last save. With it gone, the one before it is next, which holds 12.
    SaveSystem::DeleteSave(3);
    SaveSystem::ContinueGame();
    Run(0.1);
    EXPECT_EQ(GameNumber(), 12);

    // Or the newest one, but for the autosave
    SaveSystem::SaveAutoSave();
    using namespace std::chrono_literals;
    // The autosave has just been made from the game with 12, so 11 can come only from slot 1, now
    // ten seconds newer than slot 2.
    std::filesystem::last_write_time(SlotFile(1), std::filesystem::last_write_time(SlotFile(2)) + 10s);
    EXPECT_TRUE(SaveSystem::ContinueGame(0));
    Run(0.1);
    EXPECT_EQ(GameNumber(), 11);

    settings->orderSavesByUpdateTime = true;
    // The new order shows once the slots are gathered again. By ID the autosave would come first.
    Saves().GatherSaveFiles();
    EXPECT_EQ(Saves().FoundSaveFiles()[0].saveID, 1);
    EXPECT_EQ(Saves().FoundSaveFiles()[1].saveID, 2);
}

TEST_F(SaveSystemTest, APictureGoesWithTheSave)
{
    settings->saveScreenshots = SaveScreenshots::ExceptWhenAutosaving;
    settings->screenshotResolutionFactor = 0.5f;
    SaveSystem::SaveAutoSave();
    // The autosave needs no picture and is finished at once, while this one stays open until the
    // frame ends. That is why "saved 0" comes before "save 1".
    SaveSystem::SaveGame(1);
    EXPECT_TRUE(Saves().IsTakingSaveScreenshot());
    RunFrame();
    EXPECT_FALSE(Saves().IsTakingSaveScreenshot());
    EXPECT_EQ(TakeEvents(), (Log{"save 0", "saved 0", "save 1", "saved 1"}));

    const int width = SaveSystem::ScreenshotWidth(), height = SaveSystem::ScreenshotHeight();
    EXPECT_EQ(width % 4, 0);
    EXPECT_GT(width, 4);
    EXPECT_FALSE(SaveSystem::GetSaveSlotScreenshot(0, 0, true));
    const engine::Texture* picture = SaveSystem::GetSaveSlotScreenshot(0, 1, true);
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->GetWidth(), width);
    EXPECT_EQ(picture->GetHeight(), height);
    // Four bytes for each pixel.
    EXPECT_EQ(picture->GetPixels().size(), 4ull * width * height);

    SaveSystem::DeleteSave(1);
    EXPECT_FALSE(std::filesystem::exists(folder.path / "data/Game_1.jpg"));
}

// --- Where slots are kept ---

TEST_F(SaveSystemTest, SlotsOfProfilesAreApart)
{
    EXPECT_EQ(SaveSystem::GenerateSaveSuffix(3), "_3");
    settings->useProfiles = true;
    // The profile follows the slot: slot 3 of profile 2 is "_3_2". Without a second argument it is
    // the active profile, here 0.
    EXPECT_EQ(SaveSystem::GenerateSaveSuffix(3, 2), "_3_2");
    EXPECT_EQ(SaveSystem::GenerateSaveSuffix(3), "_3_0");
    SaveWith(4, 1);
    EXPECT_TRUE(std::filesystem::exists(folder.path / "data/Game_1_0.save"));

    // A new profile becomes the active one at once, so its list of slots is empty although profile
    // 0 has a save.
    const int other = KickStarter::options()->CreateProfile("Anna");
    EXPECT_EQ(other, 1);
    EXPECT_EQ(Labels(), Log());
    SaveWith(5, 1);
    EXPECT_TRUE(std::filesystem::exists(folder.path / "data/Game_1_1.save"));

    // Deletes the active profile with its files and goes back to profile 0, whose slot 1 still
    // holds 4.
    SaveSystem::DeleteProfile();
    EXPECT_FALSE(std::filesystem::exists(folder.path / "data/Game_1_1.save"));
    Load(1);
    EXPECT_EQ(GameNumber(), 4);
}

TEST_F(SaveSystemTest, ASaveThatIsBeingWrittenGoesWithItsProfile)
{
    settings->useProfiles = true;
    settings->saveWithThreading = true;
    KickStarter::options()->CreateProfile("Anna");
    SaveSystem::SaveGame(1);
    // The thread may still be writing at this point. The frames that follow give a late file the
    // time to turn up.
    SaveSystem::DeleteProfile();
    Run(0.1);
    EXPECT_FALSE(std::filesystem::exists(folder.path / "data/Game_1_1.save"));
}

TEST_F(SaveSystemTest, ASaveThatWaitsForItsPictureBelongsToTheProfileThatAskedForIt)
{
    settings->useProfiles = true;
    SaveSystem::SaveGame(1, true, "Mine");
    const int other = KickStarter::options()->CreateProfile("Anna");
    SetGameNumber(5);
    SaveSystem::SaveGame(1, true, "Anna's");

    settings->saveScreenshots = SaveScreenshots::Always;
    Options::SwitchProfileID(0);
    SetGameNumber(4);
    // The save is asked for in profile 0 but has to wait for its picture, and the profile changes
    // before the frame ends. Written to the profile active by then, it would replace the 5 with 4.
    SaveSystem::SaveGame(1, false);
    Options::SwitchProfileID(other);
    Run(0.1);
    EXPECT_EQ(Labels(), Log{"1: Anna's"});
    Load(1);
    EXPECT_EQ(GameNumber(), 5);

    // Nothing is left of a profile that is deleted meanwhile.
    events.clear();
    SaveSystem::SaveGame(1);
    SaveSystem::DeleteProfile();
    Run(0.1);
    EXPECT_EQ(TakeEvents(), (Log{"save 1", "not saved 1"}));
    EXPECT_FALSE(std::filesystem::exists(folder.path / "data/Game_1_1.save"));

    EXPECT_EQ(Labels(), Log{"1: Mine"});
    // Shows where the waiting save went: profile 0 has the 4 and, as the save was made without a
    // new label, still the old name.
    Load(1);
    EXPECT_EQ(GameNumber(), 4);
}

TEST_F(SaveSystemTest, SlotsCanLieInThePreferences)
{
    SaveSystem::SetSaveFileHandler(std::make_shared<SaveFileHandler_Preferences>());
    // Pictures have to find a place in the preferences too. They also hold each save back until
    // the end of the frame, whether or not a thread writes it.
    settings->saveScreenshots = SaveScreenshots::Always;
    for (const bool isThreaded : {false, true})
    {
        settings->saveWithThreading = isThreaded;
        SetGameNumber(4);
        SaveSystem::SaveGame(1);
        SetGameNumber(5);
        Run(0.1);
        EXPECT_EQ(TakeEvents(), (Log{"save 1", "saved 1"}));
        EXPECT_TRUE(SaveSystem::GetSaveSlotScreenshot(0, 1, true));
        Load(1);
        EXPECT_EQ(GameNumber(), 5); // the end of the frame in which it was saved
        events.clear();
    }
    SaveSystem::DeleteSave(1);
    EXPECT_EQ(Labels(), Log());
    EXPECT_FALSE(std::filesystem::exists(SlotFile(1)));
}
