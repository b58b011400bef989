/*
 * Starts the program again in the middle of the story and checks that the title leads back to
 * where the player was. GoOnFromTheTitle does the start, and ExpectToGoOnAfterAStart compares the
 * story's number before and after it. The data folder connects the two programs.
 */
#include "engine/resources/Resources.h"
#include "kernel/GameState.h"
#include "kernel/StateHandler.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"
#include "scripting/GlobalVariables.h"
#include "tests/sample/StoryPlayer.h"
#include "tests/support/Rounds.h"

using namespace Vel;

/// A phone closes the game whenever it likes.
class ClosedProgramTest : public StoryPlayer
{
protected:
    // Makes moves until another scene is open, at most ten. A failed assertion leaves only this
    // method, so callers wrap it in ASSERT_NO_FATAL_FAILURE to stop as well.
    void GoOnFromTheTitle()
    {
        Start({}, "title");
        for (int moves = 0; SceneChanger::CurrentSceneName() == "title"; ++moves)
        {
            ASSERT_LT(moves, 10) << "the title offers no way back";
            DoNext();
        }
        Wait(1);
    }

    void ExpectToGoOnAfterAStart()
    {
        // Read before the start, which replaces the state it comes from.
        const int story = GetStory();
        ASSERT_NO_FATAL_FAILURE(GoOnFromTheTitle());
        EXPECT_EQ(GetStory(), story);
        EXPECT_NE(KickStarter::stateHandler()->gameState(), GameState::Paused) << "at " << story;
    }

    static bool CanAct()
    {
        return KickStarter::stateHandler()->gameState() == GameState::Normal &&
               KickStarter::saveSystem()->HasSceneBegun() && SceneChanger::CurrentSceneName() != "title";
    }
};

TEST_F(ClosedProgramTest, TheStoryGoesOnWhereItWas)
{
    for (int round = 0; round < Rounds(1); ++round)
    {
        // Without this, a round would find the saves of the one before and not begin at the
        // beginning.
        std::filesystem::remove_all(folder.path / "data");
        Start({}, "title");
        for (int moves = 0; GetStory() < 10; ++moves)
        {
            ASSERT_LT(moves, 200) << "stuck at " << GetStory();
            ASSERT_NO_FATAL_FAILURE(DoNext());
            Wait(dice.Range(0, 3));
            if (!CanAct() || dice.Range(0, 4) != 0) continue;

            Wait(0.5); // a save takes a moment
            // Asked again, because the game went on during the wait and may be in a conversation
            // or another scene by now.
            if (CanAct()) ASSERT_NO_FATAL_FAILURE(ExpectToGoOnAfterAStart());
        }
        Wait(0.5);
        ASSERT_NO_FATAL_FAILURE(ExpectToGoOnAfterAStart()); // the lamp is lit once and for all
        ASSERT_NO_FATAL_FAILURE(PlayToTheEnd());
        ASSERT_NO_FATAL_FAILURE(ExpectToGoOnAfterAStart());
    }
}

TEST_F(ClosedProgramTest, ASolvedPuzzleStaysSolved)
{
    Start({}, "water");
    Run(1);
    // Sets the puzzle's variable and runs the script for a solved one, in place of solving it by
    // hand.
    GlobalVariables::SetBooleanValue(101, true);
    AdvGame::RunActionListAsset(engine::resources.Load<ActionListAsset>("scripts/solved"));
    Run(0.5);
    ASSERT_NO_FATAL_FAILURE(GoOnFromTheTitle());
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "cabinet") << "it would have to be solved once more";
    EXPECT_TRUE(GlobalVariables::GetBooleanValue(101));

    // Who plays it again goes on there.
    Touch(FindPlace(*engine::scenes.FindObject("water")));
    Wait(2);
    // Saves inside the puzzle, so this time the title must lead there and not to the cabinet,
    // although it is solved.
    SaveSystem::SaveAutoSave();
    Run(0.5);
    ASSERT_NO_FATAL_FAILURE(GoOnFromTheTitle());
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "water");
}
