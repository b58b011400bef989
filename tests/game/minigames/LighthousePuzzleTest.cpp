/*
 * Looks for two right cards under the covers of a board, where a wrong card brings the other
 * board. TapCard lifts a cover and picks a card, Board tells by its opacity which board is shown,
 * and Solve picks the two right cards of board A, so that board must be on show when it starts.
 * The tests change boards by a wrong card, by running out of cards and by the hide event, and
 * check that the count of right cards starts afresh.
 */
#include "engine/canvas/CanvasGroup.h"
#include "game/minigames/lighthouse/Answer.h"
#include "game/minigames/lighthouse/Board.h"
#include "game/services/EventAggregator.h"
#include "game/services/GameEvents.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::LighthousePuzzle
{

class LighthousePuzzleTest : public PuzzleTest
{
protected:
    LighthousePuzzleTest() : PuzzleTest("lighthouse") { Run(0.3); }

    static std::string Board()
    {
        std::string shown;
        for (const std::string board : {"A", "B"})
        {
            // Half opacity is the border. Two boards above it at once would give AB, which fails a
            // comparison with a single letter.
            if (Find<engine::CanvasGroup>("Board " + board).alpha > 0.5f) shown += board;
        }
        return shown;
    }
    void TapCard(const std::string& cover, const std::string& card)
    {
        Tap(cover + " cover", 0.5);
        Tap(card, 0.3);
    }
    void Solve()
    {
        TapCard("Left", "AL1");
        TapCard("Middle", "AM2");
    }
};

TEST_F(LighthousePuzzleTest, AWrongCardBringsTheNextBoard)
{
    TapCard("Left", "AL1");
    Tap("AL2", 0.3); // one card for each cover
    EXPECT_EQ(Board(), "A");
    TapCard("Right", "AR2");
    Run(1.8); // the gull is seen for a while
    EXPECT_EQ(Board(), "B");

    TapCard("Left", "BL2"); // the count begins anew
    // AL1 and BL2 are right cards, but of different boards. If the first still counted, the game
    // would be solved here.
    EXPECT_FALSE(IsSolved());
    TapCard("Middle", "BM1");
    Run(1.8);
    EXPECT_EQ(Board(), "A");
    Solve();
    EXPECT_TRUE(IsSolved());
}

TEST_F(LighthousePuzzleTest, WhereNothingLiesThePlayerGoesOn)
{
    using Answers = std::vector<engine::Ref<LighthousePuzzle::Answer>>;
    auto& board = Find<LighthousePuzzle::Board>("Board A");
    // The lists are reached by field name through the type information. The cast is unchecked, so
    // Answers has to be the exact type of those fields.
    for (const char* answers : {"_middleAnswers", "_rightAnswers"})
        static_cast<Answers*>(board.GetType().FindField(answers)->In(&board))->clear();

    TapCard("Left", "AL1");
    Tap("Middle cover", 0.8);
    EXPECT_EQ(Board(), "A");
    Tap("Right cover", 1.5);
    EXPECT_EQ(Board(), "B") << "no card is left";
}

TEST_F(LighthousePuzzleTest, HidingItBringsTheNextBoardOnce)
{
    for (const double moment : {0.1, 0.3, 0.5})
    {
        TapCard("Left", "AL1");
        Tap("Middle cover", moment);
        EventAggregator::Post(nullptr, LighthousePuzzleHideEvent());
        Run(1);
        // The boards take turns, so a second change caused by the interrupted cover would show A
        // again.
        EXPECT_EQ(Board(), "B") << moment;
        TapCard("Left", "BL2");
        TapCard("Right", "BR1");
        // BL2 and BR1 are the right pair of board B. The visit that follows has to begin with
        // board A, as the next round taps AL1 first.
        EXPECT_TRUE(IsSolved()) << moment;
        Leave();
        Enter();
        Run(0.5);
    }
}

TEST_F(LighthousePuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(LighthousePuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::LighthousePuzzle
