/*
 * Solves two boards of tiles in turn and checks that the puzzle remembers which one is open.
 * Variable(0) holds that board, 0 for the first and 1 for the second, and returns to 0 once both
 * are solved. Tapping Next moves on only if the board is right.
 */
#include "engine/canvas/Image.h"
#include "events/EventManager.h"
#include "scripting/GVar.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
{

class FarmRiddlesPuzzleTest : public PuzzleTest
{
protected:
    FarmRiddlesPuzzleTest() : PuzzleTest("farm-riddles") { Run(0.2); }

    void SolveFirst()
    {
        Tap("A1");
        Tap("A4", 0.3);
        Tap("Next", 0.6);
    }
    void SolveSecond()
    {
        Tap("B1");
        Tap("B2");
        Tap("B1");
        Tap("B3", 0.3);
        Tap("Next", 0.6);
    }
    void Solve()
    {
        // Earlier play may have solved the first board already, and then only the second is left
        // to do.
        if (Variable(0).IntegerValue() == 0) SolveFirst();
        SolveSecond();
    }
};

TEST_F(FarmRiddlesPuzzleTest, GoesOnAtTheBoardWhereItWasLeft)
{
    Tap("Next", 0.3); // not solved yet
    EXPECT_EQ(Variable(0).IntegerValue(), 0);
    Tap("A2");
    Tap("A2");
    Tap("A2");
    Tap("A3");
    EXPECT_TRUE(Find<engine::Image>("A cross").IsEnabled());
    Leave();
    Enter();
    Run(0.3);

    SolveFirst();
    EXPECT_FALSE(Find<engine::Image>("A cross").IsEnabled());
    EXPECT_EQ(Variable(0).IntegerValue(), 1);
    Tap("B1"); // still in the hand when the player leaves
    Leave();
    Enter();
    Run(0.3);
    // This sequence begins with B1 itself, so it works only if entering again has emptied the
    // hand.
    SolveSecond();
    EXPECT_TRUE(IsSolved());
    EXPECT_EQ(Variable(0).IntegerValue(), 0);
    Leave();
    Enter();
    Run(0.3);
    Solve();
    EXPECT_TRUE(IsSolved());
}

TEST_F(FarmRiddlesPuzzleTest, ATileInTheHandStaysOnItsBoardWhenAnotherIsLoaded)
{
    SolveFirst();
    Tap("B1");
    // Setting the variable back and announcing a finished load brings up the first board while a
    // tile of the second is still in the hand.
    Variable(0).SetIntegerValue(0);
    Vel::EventManager::OnFinishLoading(1);
    Run(0.3);
    SolveFirst();
    EXPECT_EQ(Variable(0).IntegerValue(), 1);
}

TEST_F(FarmRiddlesPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(FarmRiddlesPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
