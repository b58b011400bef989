/*
 * Brings three levers into row 1, although each tap moves the other levers too. Solve adds the
 * levers that are missing, works out from the current rows how often each must be tapped, and only
 * then taps. Look shows the rows as text, with a dash for a lever that is not there. The tests
 * also cover a tap that comes too early, the return to the starting rows, and loaded variables
 * that decide which levers exist.
 */
#include "engine/canvas/Image.h"
#include "events/EventManager.h"
#include "game/minigames/lever/LeverColumn.h"
#include "game/services/EventAggregator.h"
#include "game/services/GameEvents.h"
#include "scripting/GVar.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::LeverPuzzle
{

class LeverPuzzleTest : public PuzzleTest
{
protected:
    LeverPuzzleTest() : PuzzleTest("lever") {}

    static int RowOf(const std::string& column)
    {
        return Find<LeverColumn>("Column " + column).GetOccupiedPlaceIndex();
    }
    /// The row of each lever.
    static std::string Look()
    {
        std::string look;
        for (const char* column : {"A", "B", "C"})
            look += Find<LeverColumn>("Column " + std::string(column)).IsLeverPresent() ? std::to_string(RowOf(column))
                                                                                        : "-";
        return look;
    }
    static void AddLevers()
    {
        EventAggregator::Post(nullptr, LeverPuzzleAddDoorLeverEvent());
        EventAggregator::Post(nullptr, LeverPuzzleAddStickLeverEvent());
    }
    void Solve()
    {
        AddLevers();
        // Four taps on one lever bring all rows back, so counts from 0 to 3 for each lever are
        // enough, which makes 64 cases. The number is read in base four: 48 is a 0, b 0, c 3.
        for (int taps = 0; taps < 64; ++taps)
        {
            const int a = taps % 4;
            const int b = taps / 4 % 4;
            const int c = taps / 16;
            // Moved is at most 15, so adding 64 keeps the left side of the remainder positive,
            // where C++ would otherwise give a negative result. Rows repeat after four.
            const auto isRight = [](const char* column, int moved) { return (RowOf(column) - moved + 64) % 4 == 1; };
            // A tap on A or B takes its own lever back one row and the other two back two. C moves
            // itself forward one and the others back two. From rows 3, 3, 2 three taps on C give
            // -3, -3 and 5, which are all row 1.
            if (!isRight("A", a + 2 * (b + c)) || !isRight("B", b + 2 * (a + c)) || !isRight("C", 2 * (a + b) - c))
                continue;

            TapTimes("Lever A", a);
            TapTimes("Lever B", b);
            TapTimes("Lever C", c);
            break;
        }
        // With nothing to move, no tap was made that could finish the game. Four taps on A go once
        // round to the same rows, and TapTimes stops as soon as it is solved.
        TapTimes("Lever A", 4); // they stood in the right row already
    }
    void TapTimes(const std::string& lever, int times)
    {
        for (int tap = 0; tap < times && !IsSolved(); ++tap)
            Tap(lever, 0.6);
    }
};

TEST_F(LeverPuzzleTest, IsSolvedByTapsAndPlayedAgain)
{
    EXPECT_EQ(Look(), "0--");
    Tap("Lever A", 0.1);
    Tap("Lever A", 0.6); // too early
    EXPECT_EQ(Look(), "3--");
    AddLevers();
    // The lever that was alone moved from 0 to 3, and the new ones still stand at 3 and 2: a tap
    // does not move levers that are absent.
    EXPECT_EQ(Look(), "332");

    for (int visit = 0; visit < 2; ++visit)
    {
        Solve();
        EXPECT_EQ(Look(), "111");
        EXPECT_TRUE(IsSolved());
        EXPECT_EQ(Find<engine::Image>("Light 2").color, engine::Color::White);
        Tap("Lever A", 0.6);
        EXPECT_EQ(Look(), "111");
        Leave();
        Enter();
        EXPECT_EQ(Look(), "032");
    }
}

TEST_F(LeverPuzzleTest, ALoadedGameDecidesWhichLeversAreThere)
{
    Variable(0).SetBooleanValue(true);
    Vel::EventManager::OnFinishLoading(1);
    EXPECT_EQ(Look(), "03-");

    Tap("Lever B");
    Variable(0).SetBooleanValue(false);
    Variable(1).SetBooleanValue(true);
    Vel::EventManager::OnFinishLoading(1);
    // The tap on B would have moved A as well, so the 0 shows that loading also puts the rows
    // back.
    EXPECT_EQ(Look(), "0-2");
    EXPECT_EQ(Find("Lever C").transform.GetLocalPosition().y, 0);
}

TEST_F(LeverPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(LeverPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::LeverPuzzle
