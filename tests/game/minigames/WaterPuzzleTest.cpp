/*
 * Pours water between three containers until all stand at the same mark. What one gains its
 * neighbours lose, half each for the middle one and the whole step for those at the ends. A pour
 * takes time, during which taps are ignored, and after the last one a shutter goes down before the
 * puzzle counts as solved.
 */
#include "engine/canvas/Image.h"
#include "engine/resources/Resources.h"
#include "game/minigames/water/WaterContainer.h"
#include "game/minigames/water/WaterPuzzleConfig.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::WaterPuzzle
{

class WaterPuzzleTest : public PuzzleTest
{
protected:
    using Levels = std::vector<float>;

    WaterPuzzleTest() : PuzzleTest("water") {}

    static Levels GetLevels()
    {
        Levels levels;
        for (const char* name : {"Container 1", "Container 2", "Container 3"})
            levels.push_back(Find<WaterContainer>(name).WatterFillingAmount());
        return levels;
    }
    static void SetLevels(const Levels& levels)
    {
        for (std::size_t index = 0; index < levels.size(); ++index)
            Find<WaterContainer>("Container " + std::to_string(index + 1)).SetStartWaterFilling(levels[index]);
    }
    void Solve()
    {
        // Setting both ends right leaves the middle right too, as the total stays 6: {3, 2, 1}
        // becomes {2, 3, 1} and then {2, 2, 2}. This needs ends that are one step off, since one
        // at 2 would be moved away.
        for (const int container : {0, 2})
        {
            const bool isFull = GetLevels()[static_cast<std::size_t>(container)] > 2;
            Tap((isFull ? "Down " : "Up ") + std::to_string(container + 1), 0.4);
        }
    }
};

TEST_F(WaterPuzzleTest, IsSolvedByTapsAndPlayedAgain)
{
    for (int visit = 0; visit < 2; ++visit)
    {
        EXPECT_NE(GetLevels(), (Levels{2, 2, 2}));
        Solve();
        EXPECT_EQ(GetLevels(), (Levels{2, 2, 2}));
        EXPECT_FALSE(IsSolved()) << "the shutter is still going down";
        // The shutter is on its way, so the arrow has no effect, and 0.6 seconds are enough for it
        // to arrive.
        Tap("Up 2", 0.6);
        EXPECT_EQ(GetLevels(), (Levels{2, 2, 2}));
        EXPECT_TRUE(IsSolved());
        Leave();
        Enter();
        Run(0.1);
    }
}

TEST_F(WaterPuzzleTest, NeighboursShareWhatIsPoured)
{
    SetLevels({1, 1, 2});
    Tap("Up 2");
    Tap("Up 1", 0.4); // too early
    // The middle gains 1 and each neighbour gives 0.5.
    EXPECT_EQ(GetLevels(), (Levels{0.5f, 2, 1.5f}));

    Tap("Up 2"); // the first could give its share, but not the whole
    EXPECT_EQ(GetLevels(), (Levels{0.5f, 2, 1.5f}));
    EXPECT_TRUE(Find<engine::Image>("Up 2").IsEnabled());

    Tap("Down 3", 0.4);
    EXPECT_EQ(GetLevels(), (Levels{0.5f, 3, 0.5f}));
    // Container 3 has 0.5 left, less than a whole step, so nothing moves.
    Tap("Down 3", 0.4);
    EXPECT_EQ(GetLevels(), (Levels{0.5f, 3, 0.5f}));
}

TEST_F(WaterPuzzleTest, SmallStepsMeetTheMarkToo)
{
    struct Case
    {
        float step;
        Levels start;
        std::string arrow;
    };
    auto& config = *engine::resources.Load<WaterPuzzleConfig>("water");
    config.WinningWaterAmount = 0.5f;
    // Both take two steps to 0.5. In the first, 0.3 rises and 0.7 falls by 0.1 each time, which
    // binary fractions can't hold exactly. In the second the middle gains 0.0625 and the sides
    // lose 0.03125, without rounding.
    for (const Case& test : {Case{0.1f, {0.3f, 0.7f, 0.5f}, "Up 1"}, Case{0.0625f, {0.5625f, 0.375f, 0.5625f}, "Up 2"}})
    {
        config.WaterFillingStep = test.step;
        config.WaterFillingModels = {{test.start}};
        // The new step and the single start are taken up when the levels are dealt on entering.
        Leave();
        Enter();
        Tap(test.arrow, 0.4);
        Tap(test.arrow, 1);
        EXPECT_TRUE(IsSolved()) << test.step;
    }
}

TEST_F(WaterPuzzleTest, ANewStartForgetsWhatIsStillPouring)
{
    SetLevels({2, 2, 2});
    Tap("Up 2");
    Leave();
    Enter();
    Run(0.05);
    // Read soon after entering, so that any water still moving from the old pour would show as a
    // difference a second later.
    const Levels dealt = GetLevels();
    Run(1);
    EXPECT_EQ(GetLevels(), dealt);
}

TEST_F(WaterPuzzleTest, IsSolvedAlsoWhenThePlayerLeavesBeforeTheShutterIsDown)
{
    Solve();
    ExpectSolvedOnTheWayOut();
}

TEST_F(WaterPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        Run(0.6);
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(WaterPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::WaterPuzzle
