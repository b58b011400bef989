/*
 * Changes options through the running game and checks that the store holds the same values, and
 * that each player profile keeps its own set. A test sets something with the static functions of
 * Options or through GetOptions, then reads it back with Stored, which loads the data by profile
 * ID. Two tests go the other way: they write odd or broken data first and let LoadPrefs put it
 * right. Options are kept in the application's preferences, except in the last test, which
 * installs a handler that uses files.
 */
#include "events/EventManager.h"
#include "persistence/Options.h"
#include "persistence/OptionsFileHandler_SystemFile.h"
#include "persistence/SaveFile.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "scripting/RuntimeVariables.h"
#include "sound/SoundType.h"
#include "speech/RuntimeLanguages.h"
#include "tests/support/FrameworkTest.h"
#include "tests/support/FullDisk.h"

using namespace Vel;

class OptionsTest : public FrameworkTest
{
protected:
    OptionsTest() { settings->useProfiles = true; }
    // FilesOfTheirOwnLoseNothing installs a handler through a static function, so without this it
    // would still be in place for the next test.
    ~OptionsTest() override { Options::SetOptionsFileHandler(nullptr); }

    static Options& GetOptions() { return *KickStarter::options(); }
    engine::Preferences& GetPreferences() { return application->GetPreferences(); }

    /// What is stored, rather than what the game has in memory.
    static OptionsData Stored(int profileID) { return *Options::LoadPrefsFromID(profileID, false, false); }
};

TEST_F(OptionsTest, KeepsEveryChangeAtOnce)
{
    // The key of the stored options is built from this name and the profile ID, with the space
    // turned into an underscore: "My game" and profile 0 give "Vel_My_game_0". Name and default
    // volume must be set before LoadPrefs, which uses both.
    settings->saveFileName = "My game";
    settings->defaultMusicVolume = 0.25f;
    Options::LoadPrefs();
    EXPECT_TRUE(GetPreferences().Has("Vel_My_game_0"));
    EXPECT_EQ(Options::GetMusicVolume(), 0.25f);

    Options::SetSubtitles(true);
    Options::SetSFXVolume(0.5f);
    // A volume of -1 must not be taken over: the stored music volume is still 0.25 below.
    GetOptions().SetVolume(SoundType::Music, -1);
    // Saves are stored as ID and label, joined by "|". A "|" inside a label is written as *PIPE*
    // so that it cannot be taken for the separator.
    Options::UpdateSaveLabels({SaveFile(0, 0, "A|B", "", nullptr, "", 0), SaveFile(5, 0, "C", "", nullptr, "", 0)});
    const OptionsData stored = Stored(0);
    EXPECT_TRUE(stored.showSubtitles);
    EXPECT_EQ(stored.sfxVolume, 0.5f);
    EXPECT_EQ(stored.musicVolume, 0.25f);
    EXPECT_EQ(stored.saveFileNames, "0:A*PIPE*B|5:C");
}

TEST_F(OptionsTest, ALanguageThatCannotBeShownGivesWay)
{
    KickStarter::speechManager()->Languages = {
        {.name = "English"}, {.name = "French"}, {.name = "Breton", .fallbackLanguageIndex = 1, .isDisabled = true}};
    KickStarter::runtimeLanguages()->TransferFromManager();
    // The listener is a plain function pointer, so it cannot capture a local and needs a static.
    // The separate assignment resets the value when the test is repeated in one process.
    static int announced;
    announced = -1;
    EventManager::OnChangeLanguage.Add(+[](int language) { announced = language; });

    // Breton has index 2, is disabled and falls back to index 1, so French must be selected,
    // announced and stored.
    Options::SetLanguage(2);
    EXPECT_EQ(Options::GetLanguageName(), "French");
    EXPECT_EQ(announced, 1);
    EXPECT_EQ(Stored(0).language, 1);

    // Each pair is a stored language and the one expected after loading: 2 is disabled and gives
    // its fallback 1, while 7 and -3 lie outside the three languages and give 0. The value is
    // written straight into the data, past SetLanguage, so LoadPrefs itself has to correct it and
    // store the correction.
    for (const auto& [language, expected] : {std::pair(2, 1), std::pair(7, 0), std::pair(-3, 0)})
    {
        GetOptions().optionsData.language = language;
        Options::SavePrefs(false);
        Options::LoadPrefs();
        EXPECT_EQ(Options::GetLanguage(), expected);
        EXPECT_EQ(Stored(0).language, expected);
    }
}

TEST_F(OptionsTest, ProfilesHaveOptionsOfTheirOwn)
{
    const auto variable = std::make_shared<GVar>();
    variable->id = 1;
    variable->type = VariableType::Integer;
    // The link makes the value part of the options, so each profile has its own.
    variable->link = VarLink::OptionsData;
    KickStarter::variablesManager()->vars = {variable};
    KickStarter::runtimeVariables()->TransferFromManager();

    // Profile 0 is active and keeps the 10. CreateProfile makes the new profile active, so the 20
    // set later belongs to profile 1.
    GlobalVariables::SetIntegerValue(1, 10);
    GetOptions().optionsData.saveFileNames = "1:Ann's";
    EXPECT_EQ(GetOptions().CreateProfile("Ben"), 1);
    EXPECT_EQ(GetOptions().optionsData.saveFileNames, "") << "they are another player's";
    GlobalVariables::SetIntegerValue(1, 20);
    EXPECT_EQ(GetOptions().CreateProfile(), 2);
    EXPECT_EQ(GetOptions().GetProfileName(), "Profile 3");

    EXPECT_TRUE(GetOptions().SwitchProfile(0, false));
    EXPECT_EQ(GlobalVariables::GetIntegerValue(1), 10);
    // Looks into profile 1 without switching to it, which is why the live value is checked once
    // more and must still be 10.
    EXPECT_EQ(Options::GetProfileVariable(1, 1)->IntegerValue(), 20);
    EXPECT_EQ(Options::GetProfileVariable(1, 7), nullptr);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(1), 10);

    EXPECT_EQ(GetOptions().GetNumProfiles(), 3);
    // Profile 0 is active here. Counted with it, index 1 is ID 1; counted without it, the list is
    // 1, 2 and index 1 is ID 2.
    EXPECT_EQ(GetOptions().ProfileIndexToID(1, true), 1);
    EXPECT_EQ(GetOptions().ProfileIndexToID(1, false), 2);
    EXPECT_EQ(GetOptions().ProfileIndexToID(3, true), -1);
    EXPECT_TRUE(GetOptions().DoesProfileExist("Ben"));
    // Index 0 without the active profile is ID 1, the same profile that is read below as index 1
    // with the active one included.
    GetOptions().RenameProfile("Bob", 0, false);
    EXPECT_FALSE(GetOptions().DoesProfileExist("Ben"));
    EXPECT_EQ(GetOptions().GetProfileName(1, true), "Bob");

    const engine::LogCapture log;
    EXPECT_FALSE(Options::SwitchProfileID(9));
    Options::RenameProfileID("Cid", 9);
    EXPECT_TRUE(log.Contains("Cannot switch to profile ID 9, as it has not been created."));
    EXPECT_TRUE(log.Contains("Cannot rename profile 9 as it does not exist!"));
}

TEST_F(OptionsTest, ThereIsNoRoomForMoreThanFiftyProfiles)
{
    // Profile 0 exists already, so the loop fills IDs 1 to 49.
    for (int ID = 1; ID < Options::maxProfiles; ++ID)
        EXPECT_EQ(GetOptions().CreateProfile(), ID);
    Options::SetSubtitles(true);
    // A refused profile must change nothing: 49 stays active and profile 0 is not overwritten.
    EXPECT_EQ(GetOptions().CreateProfile("One more"), -1);
    EXPECT_EQ(Options::GetActiveProfileID(), 49);
    EXPECT_EQ(Stored(0).label, "Profile 1");
}

TEST_F(OptionsTest, ADeletedProfileStaysAway)
{
    GetOptions().CreateProfile("Ben");
    Options::DeleteProfilePrefs(1);
    EXPECT_EQ(Options::GetActiveProfileID(), 0);
    EXPECT_FALSE(Options::DoesProfileIDExist(1));

    // The last one gives way to the defaults.
    Options::RenameProfileID("Ann", 0);
    Options::SetSubtitles(true);
    Options::DeleteDefaultProfile();
    EXPECT_EQ(GetOptions().GetProfileName(), "Profile 1");
    EXPECT_FALSE(Options::AreSubtitlesOn());
    EXPECT_FALSE(Stored(0).showSubtitles);
}

TEST_F(OptionsTest, DamagedOptionsAreBuiltAnew)
{
    settings->saveFileName = "Game";
    Options::LoadPrefs();
    // Nothing has been changed from the defaults, so a rebuilt profile must give exactly this text
    // again.
    const std::string whole = GetPreferences().GetText("Vel_Game_0");
    for (const std::string& damaged : {whole.substr(0, whole.size() / 2), std::string("nonsense")})
    {
        // Made anew in each round, so that the first round's message cannot pass for the second's.
        const engine::LogCapture log;
        GetPreferences().SetText("Vel_Game_0", damaged);
        Options::LoadPrefs();
        EXPECT_TRUE(log.Contains("Error retrieving OptionsData for profile #0 - rebuilding.."));
        EXPECT_EQ(Stored(0).label, "Profile 1");
        EXPECT_EQ(GetPreferences().GetText("Vel_Game_0"), whole);
    }
}

TEST_F(OptionsTest, FilesOfTheirOwnLoseNothing)
{
    settings->saveFileName = "Game";
    const std::filesystem::path file = application->GetDataFolder() / "Game_ProfileData_1.save";
    Options::SetOptionsFileHandler(std::make_shared<OptionsFileHandler_SystemFile>());
    EXPECT_EQ(GetOptions().CreateProfile("Ben"), 1);
    EXPECT_EQ(Options::GetActiveProfileID(), 1);
    EXPECT_TRUE(std::filesystem::exists(file));

    {
        // The block ends the full disk before the file is read and deleted below.
        const engine::LogCapture log;
        const FullDisk disk;
        Options::SetSubtitles(true);
        EXPECT_TRUE(log.Contains("Could not save data to file '" + file.string() + "'. Exception: "));
    }
    EXPECT_EQ(Stored(1).label, "Ben") << "as it was before";
    Options::DeleteProfilePrefs(1);
    EXPECT_FALSE(std::filesystem::exists(file));
    EXPECT_EQ(Options::GetActiveProfileID(), 0);
}
