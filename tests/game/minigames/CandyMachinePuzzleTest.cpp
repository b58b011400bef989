/*
 * Types digits on a candy machine's keypad and checks which keys stay down, when a wrong code
 * locks them and when they come up again. Look derives the pressed keys from the cap images, and
 * Type taps one key for each character. The puzzle is solved by 3, 1 and 4 in that order.
 */
#include "engine/canvas/Image.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::CandyMachinePuzzle
{

class CandyMachinePuzzleTest : public PuzzleTest
{
protected:
    CandyMachinePuzzleTest() : PuzzleTest("candy-machine") {}

    /// The keys that are down.
    static std::string Look()
    {
        std::string look;
        for (const char key : std::string("123456789"))
        {
            // A disabled cap means that the key is down. The loop goes from 1 to 9, so the order
            // of typing is lost: after "314" the result is "134".
            if (!Find<engine::Image>(std::string("Cap ") + key).IsEnabled()) look += key;
        }
        return look;
    }
    void Type(const std::string& code)
    {
        for (const char key : code)
            Tap(std::string("Key ") + key);
        Run(0.1);
    }
    void Solve() { Type("314"); }
};

TEST_F(CandyMachinePuzzleTest, TakesOnlyTheCode)
{
    for (int visit = 0; visit < 2; ++visit)
    {
        Type("331"); // a key that is down stays so
        EXPECT_EQ(Look(), "13");
        Type("5");
        EXPECT_FALSE(IsSolved());
        Type("7"); // locked
        EXPECT_EQ(Look(), "135");
        EXPECT_TRUE(engine::scenes.FindObject("Wrong code"));
        Run(0.8);
        EXPECT_EQ(Look(), "");
        EXPECT_FALSE(engine::scenes.FindObject("Wrong code"));
        Type("431");
        Run(0.8);

        Type("97");
        Type("8");
        Leave(); // during the lock
        Enter();
        // This key must still be down 0.6 later: the lock that was running when the player left
        // may not release it.
        Type("3");
        Run(0.6);
        EXPECT_EQ(Look(), "3");
        Type("14");
        EXPECT_TRUE(IsSolved());
        EXPECT_EQ(Look(), "134");
        Leave();
        Enter();
        EXPECT_EQ(Look(), "");
    }
}

TEST_F(CandyMachinePuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(CandyMachinePuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::CandyMachinePuzzle
