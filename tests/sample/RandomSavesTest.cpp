#include "engine/core/Text.h"
#include "engine/graphics/Screen.h"
#include "persistence/FileFormatHandler_Json.h"
#include "tests/sample/Picture.h"
#include "tests/sample/RandomPlayer.h"
#include "tests/support/Rounds.h"
#include "tests/support/Snapshot.h"

using namespace Vel;

/// Saves at any moment of any game, and loads it where it goes on and in another program.
class RandomSavesTest : public RandomPlayer
{
protected:
    RandomSavesTest() { SaveSystem::SetFileFormatHandler(std::make_shared<FileFormatHandler_Json>()); }
    ~RandomSavesTest() override { SaveSystem::SetFileFormatHandler(nullptr); }

    static constexpr double frame = 0.0471;
    static constexpr int saveID = 1;

    void Play(double seconds)
    {
        for (double passed = 0; passed < seconds; passed += frame)
            application->RunFrame(frame);
    }

    /// Menus don't let the player save before a script has come to its end, nor at the title.
    bool Save()
    {
        if (SceneChanger::CurrentSceneName() == "title") return false;

        // A loaded game goes on without the menus that paused it. One may just be on its way.
        Play(0.5);
        while (KickStarter::playerMenus()->ArePauseMenusOn())
            DoNext();
        for (int frames = 0; KickStarter::playerMenus()->IsSavingLocked(); ++frames)
        {
            if (frames > 1000) return false;
            application->RunFrame(frame);
        }
        SaveSystem::SaveGame(saveID);
        for (int frames = 0; !SaveSystem::DoesSaveExist(saveID); ++frames)
        {
            if (frames > 100) return false;
            application->RunFrame(0); // it is written beside the game
        }
        return true;
    }

    /// What there is after some time, and in the frames before and after that.
    struct Game
    {
        std::vector<Picture> pictures;
        std::vector<Snapshot> saves;

        /// One frame may pass while the game is loaded.
        std::string Compare(const Game& expected) const
        {
            return pictures[1].Compare(expected.pictures, 0.05) + saves[1].Compare(expected.saves, 1);
        }

        void LeaveOutTimers()
        {
            for (Snapshot& save : saves)
                save.LeaveOut("saved.mainData.timersData");
        }
    };

    /// The player does nothing for a second.
    Game PlayOn()
    {
        Play(1);
        Game game;
        while (game.saves.size() < 3)
        {
            application->RunFrame(frame);
            game.pictures.push_back(Picture::Look());
            game.saves.push_back(Snapshot::TakeSavedGame());
        }
        return game;
    }
};

TEST_F(RandomSavesTest, AreWhatThePlayerWouldHaveFoundASecondLater)
{
    for (int round = 0; round < Rounds(1) && !HasFailure(); ++round)
    {
        const int seed = FirstSeed() + round;
        SCOPED_TRACE("SEED=" + engine::ToText(seed));
        StartAtRandom(seed);
        PlayAtRandom(seed, dice.Range(5, 60));
        acts.push_back("--- save");
        if (!Save()) continue;

        Game undisturbed = PlayOn();
        LoadNow(saveID);
        const Game loaded = PlayOn();
        const engine::Resolution screen = engine::Screen::GetResolution();
        Start({}, "");
        engine::Screen::SetResolution(screen.width, screen.height, false);
        Run(0.1);
        LoadNow(saveID);
        Game loadedElsewhere = PlayOn();
        EXPECT_EQ(loaded.Compare(loadedElsewhere), "");
        // One that stands still while a script runs may be a frame behind for long.
        undisturbed.LeaveOutTimers();
        loadedElsewhere.LeaveOutTimers();
        EXPECT_EQ(undisturbed.Compare(loadedElsewhere), "");
        PrintActsOfFailure();
    }
}
