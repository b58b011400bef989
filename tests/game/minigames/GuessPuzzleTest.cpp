/*
 * Matches a shown row of five items to a hidden row by swapping items in pairs. TypeAt reads
 * either row, CountMatches compares them place by place, and Solve puts the places right from left
 * to right while checking the score picture after each swap. The tests need a deal that starts
 * without a match, a row that rests once solved, and a solution from disturbed states.
 */
#include "engine/canvas/Image.h"
#include "engine/core/Random.h"
#include "engine/graphics/Sprite.h"
#include "game/minigames/guess/GuessItem.h"
#include "game/minigames/guess/GuessSet.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::GuessPuzzle
{

class GuessPuzzleTest : public PuzzleTest
{
protected:
    GuessPuzzleTest() : PuzzleTest("guess") {}

    static GuessItemType TypeAt(const std::string& row, std::size_t index)
    {
        return Find<GuessSet>(row).GuessItems()[index]->GuessItemModel().GuessItemType;
    }
    static int CountMatches()
    {
        int matches = 0;
        for (std::size_t index = 0; index < 5; ++index)
            matches += TypeAt("Shown row", index) == TypeAt("Hidden row", index);
        return matches;
    }
    static std::string Score() { return Find<engine::Image>("Score").sprite->name; }
    void Solve()
    {
        for (std::size_t index = 0; index < 5; ++index)
        {
            std::size_t found = index;
            // Places before index are already right, so the search starts at index. It has no end
            // of its own and relies on both rows holding the same types. With B C D E A shown and
            // A B C D E hidden, A is found at 4 and the first swap gives A C D E B.
            while (TypeAt("Shown row", found) != TypeAt("Hidden row", index))
                ++found;
            // Tapping the same item twice swaps nothing, so a place that is right is left alone.
            if (found == index) continue;
            Tap("Item " + std::to_string(index + 1));
            Tap("Item " + std::to_string(found + 1), 0.1);
            EXPECT_EQ(Score(), "score" + std::to_string(CountMatches()));
        }
    }
};

TEST_F(GuessPuzzleTest, EveryDealBeginsWithoutAMatchAndCanBeSolved)
{
    for (unsigned seed = 0; seed < 300; ++seed)
    {
        // Seeded before the deal, so that the number in a failure message brings the same deal
        // back.
        engine::random.Seed(seed);
        play->Interact();
        ASSERT_EQ(CountMatches(), 0) << seed;
    }
    Tap("Item 1");
    Tap("Item 1");
    EXPECT_EQ(CountMatches(), 0);
    Solve();
    EXPECT_TRUE(IsSolved());
    Tap("Item 1");
    Tap("Item 2");
    EXPECT_EQ(CountMatches(), 5);
}

TEST_F(GuessPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(GuessPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::GuessPuzzle
