#include "kernel/GameState.h"
#include "kernel/StateHandler.h"
#include "tests/sample/StoryPlayer.h"
#include "tests/support/Rounds.h"

using namespace Vel;

/// A phone closes the game whenever it likes.
class ClosedProgramTest : public StoryPlayer
{
protected:
    /// A save takes a moment.
    void ExpectToGoOnAfterAStart()
    {
        const int story = GetStory();
        Start({}, "title");
        for (int moves = 0; SceneChanger::CurrentSceneName() == "title"; ++moves)
        {
            ASSERT_LT(moves, 10) << "the title offers no way back to " << story;
            DoNext();
        }
        Wait(1);
        EXPECT_EQ(GetStory(), story);
        EXPECT_NE(KickStarter::stateHandler()->gameState(), GameState::Paused) << "at " << story;
    }

    static bool CanAct() { return KickStarter::stateHandler()->gameState() == GameState::Normal; }
};

TEST_F(ClosedProgramTest, TheStoryGoesOnWhereItWas)
{
    for (int round = 0; round < Rounds(1); ++round)
    {
        std::filesystem::remove_all(folder.path / "data");
        Start({}, "title");
        for (int moves = 0; GetStory() < 10; ++moves)
        {
            ASSERT_LT(moves, 200) << "stuck at " << GetStory();
            ASSERT_NO_FATAL_FAILURE(DoNext());
            Wait(dice.Range(0, 3));
            const bool hasBegun = SceneChanger::CurrentSceneName() != "title";
            if (!hasBegun || !CanAct() || dice.Range(0, 4) != 0) continue;

            Wait(0.5);
            if (CanAct()) ASSERT_NO_FATAL_FAILURE(ExpectToGoOnAfterAStart());
        }
        ASSERT_NO_FATAL_FAILURE(PlayToTheEnd());
        ASSERT_NO_FATAL_FAILURE(ExpectToGoOnAfterAStart());
    }
}
