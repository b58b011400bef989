/*
 * Lights tiles in groups of four and checks which groups stay fixed as a figure and which go out
 * again. The eight tiles lie in two rows of four, and fixing all of them with the two bars of
 * Solve wins. The knob clears lit and fixed tiles alike.
 */
#include "game/minigames/figures/TetrisTile.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::TetrisPuzzle
{

class TetrisPuzzleTest : public PuzzleTest
{
protected:
    TetrisPuzzleTest() : PuzzleTest("figures") {}

    void Light(std::initializer_list<int> tiles, double seconds = 0.3)
    {
        for (const int tile : tiles)
            Tap("Tile " + std::to_string(tile));
        // The wait comes after the last tap, so that a completed group has been checked when Light
        // returns.
        Run(seconds);
    }
    /// Of each tile: off, lit or fixed.
    static std::string Look()
    {
        std::string look;
        // Relies on the numbers of the states: 0 is off, 1 lit and 2 fixed.
        for (int tile = 1; tile <= 8; ++tile)
            look += "-+#"[static_cast<int>(Find<TetrisTile>("Tile " + std::to_string(tile)).TileState())];
        return look;
    }
    void Solve()
    {
        Light({1, 2, 3, 4});
        Light({5, 6, 7, 8});
    }
};

TEST_F(TetrisPuzzleTest, IsSolvedByTapsAndPlayedAgain)
{
    for (int visit = 0; visit < 2; ++visit)
    {
        EXPECT_EQ(Look(), "--------");
        // A square over both rows, tapped out of order, since only the set of tiles counts.
        Light({8, 3, 4, 7});
        EXPECT_EQ(Look(), "--##--##");
        Light({1, 2, 5}); // not yet enough
        EXPECT_EQ(Look(), "++##+-##");

        Tap("Knob", 0.5);
        EXPECT_EQ(Look(), "--------");
        Light({1, 2, 3, 5}); // no figure
        EXPECT_EQ(Look(), "--------");
        Light({3, 4, 5, 6}); // a bar that goes on in the next row
        EXPECT_EQ(Look(), "--####--");

        Tap("Knob", 0.5);
        Light({1, 2, 3, 4});
        EXPECT_FALSE(IsSolved());
        Light({5, 6, 7, 8});
        EXPECT_TRUE(IsSolved());
        Leave();
        Enter();
        Run(0.1);
    }
}

TEST_F(TetrisPuzzleTest, AResetLeavesNothingToCheck)
{
    // Three tiles are lit and the knob is turned before the fourth follows. Neither the old three
    // nor the late one may survive.
    Light({1, 2, 3}, 0);
    Tap("Knob", 0.25);
    Light({4}, 0.5); // its check would come after the reset
    EXPECT_EQ(Look(), "--------");
    // A complete figure is accepted, so nothing left from before the reset is counted with it.
    Light({1, 2, 5, 6});
    EXPECT_EQ(Look(), "##--##--");
}

TEST_F(TetrisPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(TetrisPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::TetrisPuzzle
