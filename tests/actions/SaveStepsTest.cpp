/*
 * Runs the steps that save, load, label and delete games, manage profiles and set options, against
 * the real save system of the fixture. Two things are watched: the events that saving raises, and
 * whether the list goes on to its marker step, at once or after some frames. The game number is
 * the piece of state that gets saved, and it also supplies the text for labels, so changing it
 * between steps shows which value was used.
 */
#include "actions/save/ActionManageProfiles.h"
#include "actions/save/ActionManageSaves.h"
#include "actions/save/ActionOptionSet.h"
#include "actions/save/ActionSaveCheck.h"
#include "actions/save/ActionSaveHandle.h"
#include "menus/PlayerMenus.h"
#include "scripting/Cutscene.h"
#include "speech/SpeechManager.h"
#include "tests/persistence/SavingFixture.h"
#include "tests/support/TestStep.h"

using namespace Vel;

using Log = std::vector<std::string>;

class SaveStepsTest : public SavingFixture
{
protected:
    // Captures for the length of a test, so a message is found no matter which earlier step logged
    // it.
    engine::LogCapture log;

    /// A list of this step and another one, which shows whether the list has gone on.
    static void RunList(const std::shared_ptr<Action>& step)
    {
        // Emptied first, so that HasGoneOn tells of this list alone. No frame runs in here: a
        // marker seen right after the call means that the step didn't wait.
        TestStep::log.clear();
        auto& list = Add<Cutscene>();
        list.actions = {step, std::make_shared<TestStep>("after")};
        list.Interact();
    }
    static bool HasGoneOn() { return !TestStep::log.empty(); }
    static bool Holds(const std::shared_ptr<ActionSaveCheck>& step)
    {
        // The step is asked directly, without a list, so its values have to be assigned first.
        // Output 0 is the branch taken when the condition holds.
        step->AssignValues({});
        return step->GetNextOutputIndex() == 0;
    }
    static std::string Label(int saveID) { return SaveSystem::GetSaveSlotLabel(0, saveID, true); }
};

TEST_F(SaveStepsTest, AListGoesOnOnceTheGameIsSaved)
{
    // With a screenshot to take, saving isn't finished within the call, so the list must wait. The
    // tests below save without this setting and find the events right after starting the list.
    settings->saveScreenshots = SaveScreenshots::Always;
    RunList(ActionSaveHandle::CreateNew_SaveNew());
    EXPECT_FALSE(HasGoneOn());
    Run(0.1);
    EXPECT_EQ(TakeEvents(), (Log{"save 1", "saved 1"}));
    EXPECT_TRUE(HasGoneOn());

    // Also when it can't be
    settings->maxSaves = 1;
    // Save 1 already fills the single place allowed, so a second one fails. The list still has to
    // go on, or the script would hang.
    RunList(ActionSaveHandle::CreateNew_SaveNew());
    EXPECT_EQ(TakeEvents(), (Log{"not saved 2"}));
    EXPECT_TRUE(HasGoneOn());

    // Here saving isn't even begun, so there is no event of failure either, yet the list
    // continues.
    KickStarter::playerMenus()->SetPreventSaving(true);
    RunList(ActionSaveHandle::CreateNew_SaveAutosave());
    EXPECT_EQ(TakeEvents(), Log());
    EXPECT_TRUE(HasGoneOn());
    EXPECT_FALSE(Holds(ActionSaveCheck::CreateNew_IsSavingPossible()));
}

TEST_F(SaveStepsTest, AListEndsWithTheGameThatItLoads)
{
    SetGameNumber(4);
    RunList(ActionSaveHandle::CreateNew_SaveInSlot("", "", 5)); // no such place in the list, so the ID is meant
    EXPECT_EQ(TakeEvents(), (Log{"save 5", "saved 5"}));
    RunList(ActionSaveHandle::CreateNew_SaveInSlot("", "", 5)); // but not when it is that of another save
    EXPECT_EQ(TakeEvents(), (Log{"save 6", "saved 6"}));
    // Leaves save 5, made with game number 4, as the first in the list and the latest one. Both
    // ways of loading below must therefore find it.
    SaveSystem::DeleteSave(6);

    for (const auto& step :
         {ActionSaveHandle::CreateNew_LoadFromSlot("", "", 0), ActionSaveHandle::CreateNew_ContinueLast()})
    {
        // Differs from the saved 4, so a load that did nothing would be noticed.
        SetGameNumber(6);
        RunList(step);
        Run(0.1);
        EXPECT_EQ(GameNumber(), 4);
        // The marker never runs, because the list belongs to the game that loading has replaced.
        EXPECT_FALSE(HasGoneOn());
    }

    // Nothing waits for a save that isn't there.
    const auto step = ActionSaveHandle::CreateNew_LoadAutosave();
    // Run directly, so that isRunning shows whether the step would keep a list waiting.
    step->Run();
    EXPECT_FALSE(step->isRunning);

    step->selectSaveType = SelectSaveType::SlotIndexFromVariable;
    // No variable has this ID, so no slot can be worked out; the step logs it and ends at once.
    step->slotVarID = 99;
    step->Run();
    EXPECT_FALSE(step->isRunning);
    EXPECT_TRUE(log.Contains("Could not get save slot index - no variable found."));
}

TEST_F(SaveStepsTest, SlotsAreNamedAndDeleted)
{
    const auto save = ActionSaveHandle::CreateNew_SaveNew(1);
    SetGameNumber(7);
    // The label is made from the game number at the moment of saving, hence "7".
    RunList(save);
    EXPECT_EQ(Label(1), "7");

    // Index 0 is the first place in the list, where save 1 is. Saving over it keeps the old label,
    // even with a custom text given, until updateLabel is set as well.
    const auto again = ActionSaveHandle::CreateNew_SaveInSlot("", "", 0);
    again->customLabel = true;
    again->customLabelText = "Other";
    RunList(again);
    EXPECT_EQ(Label(1), "7");
    again->updateLabel = true;
    RunList(again);
    EXPECT_EQ(Label(1), "Other");

    // Renaming takes the game number again, still 7, and so replaces "Other".
    RunList(ActionManageSaves::CreateNew_RenameSave("", "", 1, 0));
    EXPECT_EQ(Label(1), "7");
    EXPECT_FALSE(Holds(ActionSaveCheck::CreateNew_IsSlotEmpty(1)));
    EXPECT_TRUE(Holds(ActionSaveCheck::CreateNew_NumberOfSaveGames(1)));
    // Deletes by place in the list, while the check after it asks by save ID; both mean the same
    // save.
    RunList(ActionManageSaves::CreateNew_DeleteSave("", "", 0));
    EXPECT_TRUE(Holds(ActionSaveCheck::CreateNew_IsSlotEmpty(1)));

    const auto autosave = ActionManageSaves::CreateNew_RenameSave("", "", 1, 0);
    // The same step that renamed a save above is turned down for the autosave, with just a
    // message.
    autosave->selectSaveType = SelectSaveType::Autosave;
    RunList(autosave);
    EXPECT_TRUE(log.Contains("The Autosave file cannot be renamed."));
}

TEST_F(SaveStepsTest, ProfilesComeAndGo)
{
    // Without the setting the step creates nothing and says so.
    RunList(ActionManageProfiles::CreateNew_CreateProfile());
    EXPECT_TRUE(log.Contains("Save game profiles are not enabled"));

    settings->useProfiles = true;
    SetGameNumber(7);
    RunList(ActionManageProfiles::CreateNew_CreateProfile(1));
    EXPECT_EQ(Options::GetActiveProfileID(), 1);
    EXPECT_EQ(Options::GetProfileIDName(1), "7");
    // The profile with ID 0 was there from the start, so the new one makes two. It also became the
    // active one on creation.
    EXPECT_TRUE(Holds(ActionSaveCheck::CreateNew_NumberOfProfiles(2)));
    EXPECT_TRUE(Holds(ActionSaveCheck::CreateNew_DoesProfileExist(1)));
    EXPECT_FALSE(Holds(ActionSaveCheck::CreateNew_DoesProfileExist(2)));

    using enum DeleteProfileType;
    // A new number, so that the renaming shows: "7" becomes "8".
    SetGameNumber(8);
    RunList(ActionManageProfiles::CreateNew_RenameProfile(1, ActiveProfile, "", "", 0));
    EXPECT_EQ(Options::GetProfileIDName(1), "8");
    // Index 0 is the original profile. Switching to it leaves profile 1 inactive before it is
    // deleted by its ID.
    RunList(ActionManageProfiles::CreateNew_SwitchActiveProfile(SetSlotIndex, "", "", 0));
    EXPECT_EQ(Options::GetActiveProfileID(), 0);
    RunList(ActionManageProfiles::CreateNew_DeleteProfile(SetProfileID, "", "", 1));
    EXPECT_TRUE(Holds(ActionSaveCheck::CreateNew_NumberOfProfiles(1)));
}

TEST_F(SaveStepsTest, OptionsStayWithinTheirLimits)
{
    // Runs the step without a list, so the values have to be assigned by hand before it acts.
    const auto set = [](const std::shared_ptr<ActionOptionSet>& step)
    {
        step->AssignValues({});
        step->Run();
    };
    set(ActionOptionSet::CreateNew_MusicVolume(1.5f));
    // Volumes are kept between 0 and 1: 1.5 comes out as 1 and -0.2 as 0, while 0.5 passes
    // unchanged.
    EXPECT_EQ(Options::GetMusicVolume(), 1);
    set(ActionOptionSet::CreateNew_SFXVolume(-0.2f));
    EXPECT_EQ(Options::GetSFXVolume(), 0);
    set(ActionOptionSet::CreateNew_SpeechVolume(0.5f));
    EXPECT_EQ(Options::GetSpeechVolume(), 0.5f);
    set(ActionOptionSet::CreateNew_Subtitles(true));
    EXPECT_TRUE(Options::AreSubtitlesOn());
    set(ActionOptionSet::CreateNew_Language(9));
    // There is no language 9, so the choice stays at 0 and a message is logged.
    EXPECT_EQ(Options::GetLanguage(), 0);
    EXPECT_TRUE(log.Contains("Could not set language to index: 9 - does this language exist?"));
}
