/*
 * Plays battleship on two fields of 6 by 6 cells, where the player fires at the cells whose names
 * begin with O and the computer at those with U. Most tests fire by tapping and judge the game by
 * counting cells in a given state. One test instead drives CellsField and AIOpponent directly,
 * without taps, to check the computer's choice of targets over many games.
 */
#include "engine/resources/Resources.h"
#include "game/minigames/battleship/AIOpponent.h"
#include "game/minigames/battleship/Cell.h"
#include "game/minigames/battleship/CellsField.h"
#include "kernel/KickStarter.h"
#include "speech/Dialog.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::BattleshipPuzzle
{

class BattleshipPuzzleTest : public PuzzleTest
{
protected:
    static constexpr int side = 6;

    BattleshipPuzzleTest() : PuzzleTest("battleship") {}

    static const Cell& CellOf(char field, int index)
    {
        // A name is the letter of the field, then row and column: index 8 of field U has row 8 / 6
        // = 1 and column 8 % 6 = 2, so it is "U12".
        return Find<Cell>(field + std::to_string(index / side) + std::to_string(index % side));
    }
    static int CountCells(char field, CellState state)
    {
        int count = 0;
        for (int index = 0; index < side * side; ++index)
            count += CellOf(field, index).CurrentState() == state;
        return count;
    }
    bool HasPlayerLost() const { return CountCells('U', CellState::Ship) + CountCells('U', CellState::Hit) == 0; }
    /// At cells in this state, until none is left or the game is over.
    void FireAt(CellState state)
    {
        // The end of the game is tested before each shot, and a cell's state is read only when its
        // turn comes, since earlier shots can change both.
        for (int index = 0; index < side * side && !IsSolved() && !HasPlayerLost(); ++index)
        {
            if (CellOf('O', index).CurrentState() == state) Tap(CellOf('O', index).Owner(), 0.8);
        }
    }
    void Solve() { FireAt(CellState::ShipHidden); }
    bool HasPlayerWon() const { return log.Contains("Player won!"); }
    static bool IsLossTold() { return Vel::KickStarter::dialog()->IsAnySpeechPlaying(); }
};

TEST_F(BattleshipPuzzleTest, EachShotIsAnsweredByOne)
{
    const int hidden = CountCells('O', CellState::ShipHidden);
    EXPECT_EQ(CountCells('U', CellState::Ship), 9);
    EXPECT_EQ(hidden, 9);
    FireAt(CellState::ShipHidden);
    EXPECT_TRUE(IsSolved());
    EXPECT_TRUE(HasPlayerWon());
    EXPECT_FALSE(IsLossTold());
    EXPECT_EQ(CountCells('O', CellState::Killed), 9);
    // The ninth hit wins before the computer can answer, so it has fired only 8 times and 36 - 8 =
    // 28 cells are as they were.
    EXPECT_EQ(CountCells('U', CellState::Ship) + CountCells('U', CellState::Empty), side * side - 8);
}

TEST_F(BattleshipPuzzleTest, WhoLosesCanTryAgain)
{
    for (int game = 0; game < 2; ++game)
    {
        // Wasting shots on empty cells gives the computer time to sink the whole fleet.
        FireAt(CellState::Empty);
        EXPECT_FALSE(HasPlayerWon());
        EXPECT_EQ(CountCells('U', CellState::Killed), 9);
        EXPECT_EQ(CountCells('O', CellState::Ship), 9); // what was missed
        Run(0.5);
        EXPECT_TRUE(IsLossTold());
        Run(3.7);
        EXPECT_EQ(CountCells('U', CellState::Ship), 9);
    }
    Solve();
    EXPECT_TRUE(IsSolved());
    EXPECT_TRUE(HasPlayerWon());
    Run(2.5);
    EXPECT_EQ(CountCells('O', CellState::Killed), 9);
}

TEST_F(BattleshipPuzzleTest, TheComputerHuntsAShipUntilItIsSunk)
{
    const auto& presets = engine::resources.Load<FieldConfig>("fleets")->FieldPresets;
    auto& sea = Find<CellsField>("User sea");
    auto& computer = Find<AIOpponent>("Chart");
    const auto isBeside = [](int a, int b, bool withCorners)
    {
        // Rows and columns are compared apart, so cells 5 and 6 are no neighbours: they lie in
        // columns 5 and 0. Cells 0 and 7 differ by 1 both ways and count only with corners.
        const int rows = std::abs(a / side - b / side);
        const int columns = std::abs(a % side - b % side);
        return withCorners ? std::max(rows, columns) == 1 : rows + columns == 1;
    };
    const auto hasBeside = [&](int cell, CellState state, bool withCorners)
    {
        for (int other = 0; other < side * side; ++other)
        {
            if (CellOf('U', other).CurrentState() == state && isBeside(cell, other, withCorners)) return true;
        }
        return false;
    };
    for (std::size_t game = 0; game < 300; ++game)
    {
        sea.InitializeField(presets[game % presets.size()]);
        computer.ResetCells();
        int shots = 0;
        for (; sea.AreShipsLeft(); ++shots)
        {
            const int shot = computer.MakeHit();
            // The checks must come before UpdateShipsByIndex, which applies the shot to the field.
            // While a ship is hit but not sunk, the shot has to share a side with a hit cell.
            ASSERT_TRUE(CellOf('U', shot).IsUntouched()) << game;
            ASSERT_FALSE(hasBeside(shot, CellState::Killed, true)) << game;
            if (CountCells('U', CellState::Hit) > 0) ASSERT_TRUE(hasBeside(shot, CellState::Hit, false)) << game;
            computer.CheckHit(sea.UpdateShipsByIndex(shot));
        }
        ASSERT_LE(shots, side * side);
    }
}

TEST_F(BattleshipPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(8); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(BattleshipPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::BattleshipPuzzle
