/*
 * Plays rock, paper, scissors against a guard whose hand the tests can't choose, so they repeat
 * rounds until the wanted result turns up. A round shows both hands for a while and then clears
 * them, and taps in between don't count. Expected results are worked out from the guard's hand as
 * it is shown.
 */
#include "engine/canvas/Image.h"
#include "engine/graphics/Sprite.h"
#include "scripting/GVar.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::RPSPuzzle
{

class RPSPuzzleTest : public PuzzleTest
{
protected:
    RPSPuzzleTest() : PuzzleTest("rps") {}

    static std::string Shown(const std::string& hand)
    {
        // A disabled image counts as an empty hand, whatever sprite it still holds.
        const auto& image = Find<engine::Image>(hand + " shown");
        return image.IsEnabled() ? image.sprite->name : "nothing";
    }
    void Solve()
    {
        // Only a win ends the puzzle, so rock is played again after a draw or a loss. The 1.8
        // seconds let a whole round pass before the next tap.
        for (int round = 0; round < 50 && !IsSolved(); ++round)
            Tap("Rock", 1.8);
    }
};

TEST_F(RPSPuzzleTest, GoesOnUntilThePlayerWins)
{
    const Vel::GVar& lost = Variable(0);
    const std::map<std::string, std::string> beatenBy = {
        {"rock", "paper"}, {"paper", "scissors"}, {"scissors", "rock"}};

    // An unusual tint, to notice if showing a hand resets the colour of its image.
    const engine::Color skin(0.9f, 0.8f, 0.7f);
    for (const char* hand : {"Player shown", "Guard shown"})
        Find<engine::Image>(hand).color = skin;
    std::set<std::string> outcomes;
    for (int round = 0; round < 60 && outcomes.size() < 3; ++round)
    {
        // A won game takes no further rounds into account here, so it is started anew before the
        // next one.
        if (IsSolved()) play->Interact();
        const int lostBefore = lost.IntegerValue();
        Tap("Rock");
        EXPECT_EQ(Find<engine::Image>("Player shown").color, skin);
        EXPECT_EQ(Find<engine::Image>("Guard shown").color, skin);
        Run(0.3);
        Tap("Paper"); // too late
        EXPECT_EQ(Shown("Player"), "rock");
        const std::string guard = Shown("Guard");
        Run(1.5);
        EXPECT_EQ(Shown("Player"), "nothing");
        EXPECT_EQ(Shown("Guard"), "nothing");

        // The player always has rock: scissors give a win, paper adds one to the lost games, and
        // rock changes neither. A guard without a hand would make at() throw.
        EXPECT_EQ(IsSolved(), beatenBy.at(guard) == "rock");
        EXPECT_EQ(lost.IntegerValue() - lostBefore, beatenBy.at("rock") == guard);
        outcomes.insert(guard);
    }
    EXPECT_EQ(outcomes.size(), 3u);
}

TEST_F(RPSPuzzleTest, LeavingBetweenTheHandsEndsTheRound)
{
    Tap("Rock", 0.3);
    Leave();
    Run(0.5);
    Enter();
    // With the time before and after leaving this makes 1.8 seconds, enough for the old round to
    // have ended had it gone on.
    Run(1);
    EXPECT_FALSE(IsSolved());
    Tap("Paper", 0.3);
    EXPECT_EQ(Shown("Player"), "paper");
}

TEST_F(RPSPuzzleTest, ANewStartClearsTheStage)
{
    Tap("Rock", 0.5);
    play->Interact();
    Run(0.1);
    EXPECT_EQ(Shown("Player"), "nothing");
    // Accepted at once, so the round that was broken off no longer blocks taps.
    Tap("Paper", 0.3);
    EXPECT_EQ(Shown("Player"), "paper");
}

TEST_F(RPSPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(8); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(RPSPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::RPSPuzzle
