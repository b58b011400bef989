/*
 * Solves a grid of three by three lights, where a tap is taken to switch a frame and its direct
 * neighbours. FindDark reads the dark frames, FlippedBy predicts what a set of taps changes, and
 * Solve searches for the set whose effect equals the dark frames before it taps anything. The
 * tests do so from seeded starts, from one chosen start and after Disturb.
 */
#include "engine/core/Random.h"
#include "game/minigames/frames/Frame.h"
#include "game/services/EventAggregator.h"
#include "game/services/GameEvents.h"
#include "tests/support/PuzzleTest.h"
#include <bitset>

namespace Tinmoor2::MiniGames::FramesPuzzle
{

class FramesPuzzleTest : public PuzzleTest
{
protected:
    /// A bit for each of the three by three frames.
    using Frames = std::bitset<9>;

    FramesPuzzleTest() : PuzzleTest("frames") {}

    static std::string NameOf(std::size_t index) { return "Frame " + std::to_string(index + 1); }
    static Frames FindDark()
    {
        Frames dark;
        for (std::size_t index = 0; index < dark.size(); ++index)
            dark[index] = !Find<Frame>(NameOf(index)).IsLight();
        return dark;
    }
    static Frames FlippedBy(Frames taps)
    {
        Frames flipped;
        for (int index = 0; index < 9; ++index)
        {
            if (!taps[index]) continue;
            for (int other = 0; other < 9; ++other)
            {
                // Rows apart plus columns apart may come to one at most, so a tap on index 0 flips
                // 0, 1 and 3. With index 4 tapped as well, 1 and 3 flip twice, which leaves 0, 4,
                // 5 and 7.
                if (std::abs(index / 3 - other / 3) + std::abs(index % 3 - other % 3) <= 1) flipped.flip(other);
            }
        }
        return flipped;
    }
    void Solve()
    {
        EventAggregator::Post(nullptr, FramesAplyClosedFrameEvent());
        const Frames dark = FindDark();
        unsigned taps = 0;
        // Order does not matter and a second tap undoes the first, so the 512 subsets of nine
        // frames are enough. Reaching 512 means that none fits.
        while (taps < 512 && FlippedBy(taps) != dark)
            ++taps;
        ASSERT_LT(taps, 512u) << dark;
        for (std::size_t index = 0; index < 9; ++index)
        {
            if (Frames(taps)[index]) Tap(NameOf(index), 0.05);
        }
    }
};

TEST_F(FramesPuzzleTest, EveryStartCanBeSolved)
{
    EXPECT_TRUE(Find<Frame>("Frame 9").IsClosed());
    Tap("Frame 9");
    std::set<unsigned long> starts;
    for (unsigned seed = 0; seed < 30; ++seed)
    {
        engine::random.Seed(seed);
        Leave();
        Enter();
        starts.insert(FindDark().to_ulong());
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
        Tap("Frame 1");
        EXPECT_TRUE(FindDark().none());
    }
    EXPECT_EQ(starts.size(), 3u);
}

TEST_F(FramesPuzzleTest, TheMissingFrameMayBeTheLastThing)
{
    // The bits stand for indexes 0, 4, 5 and 7, just what taps on frames 1 and 5 flip. Each new
    // visit deals again until this start comes up.
    for (int tries = 0; FindDark() != Frames(0b010110001); ++tries)
    {
        ASSERT_LT(tries, 50);
        Leave();
        Enter();
    }
    Tap("Frame 1");
    Tap("Frame 5");
    EXPECT_FALSE(IsSolved());
    SendAndWait("FramesPuzzleEvents", "FramesAplyClosedFrameEvent");
    Run(0.1);
    EXPECT_TRUE(IsSolved());
}

TEST_F(FramesPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(FramesPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::FramesPuzzle
