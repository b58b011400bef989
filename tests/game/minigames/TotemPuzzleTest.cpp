/*
 * Stacks and paints three blocks by taps until they show a red bird, a god and a blue fish from
 * top to bottom. A tap on a place takes its block into the hand or exchanges it with the one
 * there, and a tap on a paint makes the next place receive the colour. Variable 5 stores the
 * blocks and variable 6 their colours, both by place, while variable 3 tells whether there is red
 * paint.
 */
#include "events/EventManager.h"
#include "game/minigames/totem/BlockPlace.h"
#include "game/minigames/totem/TotemBlock.h"
#include "scripting/GVar.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::TotemPuzzle
{

class TotemPuzzleTest : public PuzzleTest
{
protected:
    TotemPuzzleTest() : PuzzleTest("totem") {}

    /// The picture that a place shows, from above 1.
    static std::string Look(int place)
    {
        // A block in the hand is no longer below its place, so that place shows nothing.
        const auto* block = Find("Place " + std::to_string(place)).GetComponentInChildren<TotemBlock>();
        return block ? block->BlockModel().BlockSprite->name : "nothing";
    }
    static std::string Look() { return Look(1) + " " + Look(2) + " " + Look(3); }
    std::string Saved() { return Variable(5).TextValue() + " " + Variable(6).TextValue(); }
    void Solve()
    {
        const std::vector<std::string> order = {"bird", "god", "fish"};
        for (int place = 1; place <= 3; ++place)
        {
            for (int other = place + 1; other <= 3; ++other)
            {
                // Only the beginning is compared, as the name goes on with the colour. A block
                // that is right already is found at no later place and isn't moved.
                if (!Look(other).starts_with(order[static_cast<std::size_t>(place - 1)])) continue;
                Tap("Place " + std::to_string(place));
                Tap("Place " + std::to_string(other));
            }
        }
        Tap("Blue");
        Tap("Place 3");
        Tap("Red");
        Tap("Place 1", 0.1);
    }
};

TEST_F(TotemPuzzleTest, IsSolvedByTapsAfterLeavingItHalfDone)
{
    EXPECT_EQ(Look(), "fish-clear god-clear bird-clear");
    Tap("Blue");
    Tap("Place 2"); // there is no blue god, so the paint stays in the hand
    Tap("Place 1");
    EXPECT_EQ(Look(), "fish-blue god-clear bird-clear");
    // Blocks: fish 0, god 4, bird 3. Colours: blue 1, unpainted 0.
    EXPECT_EQ(Saved(), "0,4,3 1,0,0");

    Tap("Place 1"); // into the hand
    EXPECT_EQ(Look(), "nothing god-clear bird-clear");
    // Leaving with a block in the hand puts it back where it was, paint included.
    Leave();
    Variable(3).SetBooleanValue(true); // the red paint is found
    Enter();
    Run(0.1);
    EXPECT_EQ(Look(), "fish-blue god-clear bird-clear");

    Tap("Place 3");
    Tap("Place 1");
    Leave();
    Enter();
    Run(0.1);
    EXPECT_EQ(Look(), "bird-clear god-clear fish-blue");
    EXPECT_FALSE(IsSolved());
    Tap("Red");
    Tap("Place 1", 0.1);
    EXPECT_EQ(Look(), "bird-red god-clear fish-blue");
    EXPECT_TRUE(IsSolved());
}

TEST_F(TotemPuzzleTest, ALoadedGameBringsItsOwnTotem)
{
    Tap("Place 1"); // still in the hand as the game is loaded
    // Bird 3, fish 0 and god 4 from the top, with colour 4, red, on the first.
    Variable(5).SetStringValue("3,0,4");
    Variable(6).SetStringValue("4,0,0");
    Vel::EventManager::OnFinishLoading(1);
    EXPECT_EQ(Look(), "bird-red fish-clear god-clear");

    // Takes the god up and puts it back. Had the fish still been in the hand, the first tap would
    // have exchanged them.
    Tap("Place 3"); // nothing is in the hand any more
    Tap("Place 3");
    EXPECT_EQ(Look(), "bird-red fish-clear god-clear");
}

TEST_F(TotemPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Variable(3).SetBooleanValue(true);
        // Started again after the variable is set, so that the red paint which Solve needs is
        // there.
        play->Interact();
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(TotemPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount(
        [this]
        {
            Variable(3).SetBooleanValue(true);
            play->Interact();
            Solve();
        });
}

} // namespace Tinmoor2::MiniGames::TotemPuzzle
