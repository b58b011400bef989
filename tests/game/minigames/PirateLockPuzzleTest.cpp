/*
 * Taps the tiles of a lock that opens for 2, 4, 1 and checks what it does with wrong, hasty and
 * interrupted input. Pressed puts the state of the four tiles into one string, so that a single
 * comparison covers them all.
 */
#include "game/minigames/pirate-lock/LockTile.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::PirateLockPuzzle
{

class PirateLockPuzzleTest : public PuzzleTest
{
protected:
    PirateLockPuzzleTest() : PuzzleTest("pirate-lock") {}

    static std::string Pressed()
    {
        std::string pressed;
        for (const char* tile : {"Tile 1", "Tile 2", "Tile 3", "Tile 4"})
            pressed += Find<LockTile>(tile).IsPressed() ? 'x' : '-';
        return pressed;
    }
    void Solve()
    {
        // Each tile gets 0.3 seconds to be judged, because a tap that comes sooner is ignored.
        for (const char* tile : {"Tile 2", "Tile 4", "Tile 1"})
            Tap(tile, 0.3);
    }
};

TEST_F(PirateLockPuzzleTest, OpensForTheRightOrderAlone)
{
    for (int visit = 0; visit < 2; ++visit)
    {
        Tap("Tile 2", 0.3);
        EXPECT_EQ(Pressed(), "-x--");
        // Tile 1 is wrong after tile 2, but it stays down until it has been judged. Only then do
        // both come up again.
        Tap("Tile 1");
        Tap("Tile 4"); // too early
        EXPECT_EQ(Pressed(), "xx--");
        Run(0.3);
        EXPECT_EQ(Pressed(), "----");

        Tap("Tile 2");
        Leave(); // while it is judged
        Enter();
        Run(0.3);
        EXPECT_EQ(Pressed(), "----");

        Solve();
        EXPECT_TRUE(IsSolved());
        Leave();
        Enter();
        Run(0.1);
    }
}

TEST_F(PirateLockPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(PirateLockPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::PirateLockPuzzle
