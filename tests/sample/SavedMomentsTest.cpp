#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "kernel/SettingsManager.h"
#include "menus/PlayerMenus.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionListManager.h"
#include "tests/sample/Picture.h"
#include "tests/sample/SampleGame.h"
#include "tests/support/Rounds.h"

using namespace Vel;

/// Saves at any moment of the story, and compares what another program makes of it with what happened without.
class SavedMomentsTest : public SampleGame
{
protected:
    struct Moment
    {
        double time;
        int saveID;
        std::vector<Picture> pictures; ///< when it was saved, and in the frames after that, until the next click
    };

    /// No part of a second, so that no picture of an animation changes just when the game is saved.
    static constexpr double frame = 0.0471;

    void Play(double seconds)
    {
        for (double passed = 0; passed < seconds; passed += frame)
            application->RunFrame(frame);
    }

    /// Scripts aren't saved. Those that the player doesn't wait for are over in no time. And a save on the way to
    /// another scene is one of that scene.
    static bool IsBusy()
    {
        const bool isOnTheWay = KickStarter::sceneChanger()->IsLoading() || !KickStarter::saveSystem()->HasSceneBegun();
        return isOnTheWay || KickStarter::playerMenus()->IsSavingLocked() ||
               KickStarter::actionListManager()->AreAnyListsRunning();
    }

    /// From the beginning to the end, without caring for what becomes of the saves.
    std::vector<Moment> PlayAndSave(engine::Random& dice)
    {
        constexpr int mostSaves = 8;
        constexpr double wholeTime = 54;
        std::vector<Moment> moments;
        Start("tests/sample/playthrough.txt");
        KickStarter::settingsManager()->maxSaves = mostSaves + 1; // the story saves itself, too
        Play(1);
        while (std::ssize(moments) < mostSaves)
        {
            Play(dice.Range(0.0f, 9.0f));
            while (IsBusy() && engine::clock.GetTime() < wholeTime)
                Play(frame);
            if (engine::clock.GetTime() >= wholeTime) break;

            const int saveID = static_cast<int>(moments.size()) + 1;
            SaveSystem::SaveGame(saveID);
            application->RunFrame(0);
            if (IsBusy()) continue; // the game is saved once that is over
            Moment& moment = moments.emplace_back(Moment{engine::clock.GetTime(), saveID, {Picture::Look()}});
            for (int later = 0; later < 7; ++later)
            {
                Play(frame);
                if (engine::input.IsHeld(engine::Control::MouseLeft)) break;
                moment.pictures.push_back(Picture::Look());
            }
        }
        return moments;
    }

    /// One frame may pass while the game is loaded, or before a character sets out.
    static void Compare(const Moment& moment, std::size_t frameNumber, double tolerance)
    {
        const std::size_t first = frameNumber - std::min<std::size_t>(frameNumber, 1);
        const std::size_t last = std::min(frameNumber + 2, moment.pictures.size());
        const std::span<const Picture> expected = std::span(moment.pictures).subspan(first, last - first);
        EXPECT_EQ(Picture::Look().Compare(expected, tolerance), "");
    }
};

TEST_F(SavedMomentsTest, AreAsTheyWere)
{
    for (int round = 0; round < Rounds(1); ++round)
    {
        const int seed = FirstSeed() + round;
        engine::Random dice(static_cast<std::uint64_t>(seed));
        for (const Moment& moment : PlayAndSave(dice))
        {
            SCOPED_TRACE("SEED=" + engine::ToText(seed) + ", saved at " + engine::ToText(moment.time));
            // In the running game, wherever it is, and in another program
            LoadNow(moment.saveID);
            Compare(moment, 0, 1e-4);
            GoOnAnotherDay(moment.saveID);
            Compare(moment, 0, 1e-4);
            for (std::size_t later = 1; later + 1 < moment.pictures.size(); ++later)
            {
                Play(frame);
                Compare(moment, later, 0.05);
            }
        }
    }
}
