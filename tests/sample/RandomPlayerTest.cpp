#include "tests/sample/RandomPlayer.h"
#include "tests/support/Rounds.h"

/// Who has done anything at any moment, and then wants to know how the story ends.
class RandomPlayerTest : public RandomPlayer
{
};

/// A failure prints its seed and what the player did. `SEED=12` begins there, and `ACTS=3,40` leaves out all other
/// acts: so one finds those that matter.
TEST_F(RandomPlayerTest, TheStoryCanAlwaysBePlayedToItsEnd)
{
    for (int round = 0; round < Rounds(1) && !HasFailure(); ++round)
    {
        const int seed = FirstSeed() + round;
        SCOPED_TRACE("SEED=" + engine::ToText(seed));
        StartAtRandom(seed);
        PlayAtRandom(seed, dice.Range(20, 150));
        acts.push_back("--- to the end");
        if (!HasFailure()) PlayToTheEnd();
        ExpectNoComplaint();
        PrintActsOfFailure();
    }
}
