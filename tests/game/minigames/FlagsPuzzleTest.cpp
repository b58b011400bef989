/*
 * Hangs flags on four hooks by tapping and checks which neighbours are accepted. Look lists the
 * flags by hook, Hang taps a flag and then a hook, and Clear sends the hung flags back. The
 * solution is flags 1, 5, 3 and 6, so Look then gives "1536". A flag that does not fit beside a
 * new one leaves its hook.
 */
#include "game/minigames/flags/Flag.h"
#include "game/minigames/flags/FlagPlace.h"
#include "game/minigames/flags/Rope.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::FlagsPuzzle
{

class FlagsPuzzleTest : public PuzzleTest
{
protected:
    FlagsPuzzleTest() : PuzzleTest("flags") {}

    /// The number of the flag at each hook.
    static std::string Look()
    {
        std::string look;
        for (const char* hook : {"Hook 1", "Hook 2", "Hook 3", "Hook 4"})
        {
            // The last character of the name is the number, so "Flag 5" gives '5'. This holds only
            // for numbers of one digit.
            const Flag* flag = Find<FlagPlace>(hook).InnerFlag();
            look += flag ? flag->Owner().name.back() : '-';
        }
        return look;
    }
    void Clear()
    {
        for (const Flag* flag : Find<Rope>("Rope").GetAllFlags())
            Tap(flag->Owner(), 0.35); // it flies back
    }
    void Hang(int flag, int hook)
    {
        Tap("Flag " + std::to_string(flag));
        Tap("Hook " + std::to_string(hook), 0.35);
    }
    void Solve()
    {
        // The board does not start empty, and disturbed play may leave any flags on the hooks, so
        // they are taken off first.
        Clear();
        Hang(1, 1);
        Hang(5, 2);
        Hang(3, 3);
        Hang(6, 4);
        Run(0.1);
    }
};

TEST_F(FlagsPuzzleTest, IsSolvedByTapsAndPlayedAgain)
{
    for (int visit = 0; visit < 2; ++visit)
    {
        Run(0.35);
        EXPECT_NE(Look(), "----");
        Clear();
        Hang(1, 1);
        Hang(3, 3);
        EXPECT_EQ(Look(), "1-3-");
        Tap("Flag 2");
        EXPECT_NEAR(Find("Flag 2").transform.GetLocalScale().x, 1.21f, 1e-4f);
        Tap("Flag 4");       // this one instead
        Tap("Hook 2", 0.35); // the form of its left neighbour, nothing of its right one
        // Flag 4 has nothing in common with flag 3 on its right, so flag 3 is gone from hook 3.
        EXPECT_EQ(Look(), "14--");
        Tap("Flag 5");
        Tap("Flag 4", 0.35); // takes its place
        EXPECT_EQ(Look(), "15--");
        Tap("Flag 3");
        Tap("Flag 3");
        Tap("Hook 3"); // nothing in the hand
        EXPECT_EQ(Look(), "15--");

        // Flag 3 can hang here again because flag 5 is now its left neighbour.
        Hang(3, 3);
        EXPECT_FALSE(IsSolved());
        Hang(6, 4);
        Run(0.1);
        EXPECT_TRUE(IsSolved());
        Tap("Flag 1");
        EXPECT_EQ(Look(), "1536");
        Leave();
        Enter();
    }
}

TEST_F(FlagsPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(FlagsPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::FlagsPuzzle
