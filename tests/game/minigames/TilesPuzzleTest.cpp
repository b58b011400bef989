/*
 * Turns tiles by taps on two boards, first Ring and then Line, and checks that a script variable
 * remembers the current one. Variable 0 is 0 for Ring and 1 for Line, and goes back to 0 when the
 * second is done. The boards fade over, so the tests wait before they look or go on.
 */
#include "engine/canvas/CanvasGroup.h"
#include "events/EventManager.h"
#include "game/minigames/tiles/Tile.h"
#include "scripting/GVar.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::TilesPuzzle
{

class TilesPuzzleTest : public PuzzleTest
{
protected:
    TilesPuzzleTest() : PuzzleTest("tiles") {}

    /// False when four taps don't bring the tile there.
    bool Turn(const std::string& name, float angle)
    {
        for (int taps = 0; taps < 4 && Find<Tile>(name).CurrentRotation() != angle; ++taps)
            Tap(name, 0.25);
        return Find<Tile>(name).CurrentRotation() == angle;
    }
    /// Ends with a tap, as boards may be dealt solved.
    void SolveRing()
    {
        // Ring 1 stops one tap short of its place. The others can then be turned without
        // completing the board, and the tap below does so.
        ASSERT_TRUE(Turn("Ring 1", 90) && Turn("Ring 2", 90) && Turn("Ring 3", 270) && Turn("Ring 4", 180));
        Tap("Ring 1", 0.25);
    }
    float AlphaOf(const std::string& board) const { return Find<engine::CanvasGroup>(board).alpha; }
    void Solve()
    {
        if (Variable(0).IntegerValue() == 0) SolveRing();
        Run(1);
        for (int taps = 0; taps < 16 && !IsSolved(); ++taps)
            Tap(taps % 4 == 3 ? "Line 1" : "Line 2", 0.25);
    }
};

TEST_F(TilesPuzzleTest, GoesFromBoardToBoardAndRemembersWhich)
{
    SolveRing();
    EXPECT_EQ(Variable(0).IntegerValue(), 1);
    EXPECT_FALSE(IsSolved());
    Leave(); // while the boards change
    Enter();
    Run(1);
    EXPECT_EQ(AlphaOf("Ring"), 0);
    EXPECT_EQ(AlphaOf("Line"), 1);

    // Half of one solution and half of the other is none.
    const Tile& second = Find<Tile>("Line 2");
    if (std::fmod(second.CurrentRotation(), 180) == 0) Tap("Line 2", 0.25);
    ASSERT_TRUE(Turn("Line 1", second.CurrentRotation() == 270 ? 0 : 180));
    Tap("Line 2", 0.25);
    EXPECT_FALSE(IsSolved());
    Tap("Line 2", 0.25);
    Tap("Line 2", 0.25);
    EXPECT_TRUE(IsSolved());
    EXPECT_EQ(Variable(0).IntegerValue(), 0);
}

TEST_F(TilesPuzzleTest, ALoadedGameShowsItsOwnBoard)
{
    SolveRing();
    for (const int board : {0, 9, -1}) // of those that there aren't, the first
    {
        Variable(0).SetIntegerValue(board);
        Vel::EventManager::OnFinishLoading(1);
        Run(1);
        EXPECT_EQ(AlphaOf("Ring"), 1) << board;
        EXPECT_EQ(AlphaOf("Line"), 0) << board;
    }
    SolveRing();
    // After -1 this is 1 and not 0, so the count goes on from the board that is shown.
    EXPECT_EQ(Variable(0).IntegerValue(), 1);
}

TEST_F(TilesPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(TilesPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::TilesPuzzle
