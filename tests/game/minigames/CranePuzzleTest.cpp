/*
 * Presses the crane's buttons in time with the events that its skeleton raises, and counts the
 * lights that reward each right press. The listener set by HearSteps stores the name of the latest
 * event in step, AwaitStep runs the game until that name changes, and PressRight looks up the
 * button for it. Five right presses in a row solve the puzzle.
 */
#include "engine/skeletons/Skeleton.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::CranePuzzle
{

class CranePuzzleTest : public PuzzleTest
{
protected:
    // Static because the listener is a plain function without captures and can reach no fixture
    // object.
    inline static std::string step;

    CranePuzzleTest() : PuzzleTest("crane") { HearSteps(); }

    static void HearSteps()
    {
        Find<engine::Skeleton>("Crane").raised.Add(+[](const engine::TrackEntry&, const std::string& name)
                                                   { step = name; });
    }

    static int CountLights()
    {
        int lights = 0;
        for (int light = 1; light <= 5; ++light)
            lights += engine::scenes.FindObject("Light " + std::to_string(light)) != nullptr;
        return lights;
    }
    void AwaitStep()
    {
        const std::string last = step;
        // Only an event with another name ends the wait, so two successive steps must not share a
        // name.
        while (step == last)
            Run(engine::Application::fixedFrame);
    }
    // The step's name is the index: "0" wants Left, "1" and "2" want Up, "3" wants Right. An empty
    // step would make std::stoi throw, so AwaitStep has to come first.
    void PressRight() { Tap(std::array{"Left", "Up", "Up", "Right"}[static_cast<std::size_t>(std::stoi(step))]); }
    void Solve()
    {
        for (int press = 0; press < 5; ++press)
        {
            AwaitStep();
            PressRight();
        }
        Run(1);
    }
};

TEST_F(CranePuzzleTest, IsSolvedInTimeAndPlayedAgain)
{
    for (int visit = 0; visit < 2; ++visit)
    {
        do
            AwaitStep();
        while (step != "1");
        PressRight();
        PressRight(); // counts once
        EXPECT_EQ(CountLights(), 1);
        AwaitStep();
        PressRight(); // the same button once more
        EXPECT_EQ(CountLights(), 2);
        AwaitStep();
        Tap("Left"); // wrong
        EXPECT_EQ(CountLights(), 0);
        // The step is still the same, so a right press after the wrong one starts a new row at
        // once.
        PressRight();
        EXPECT_EQ(CountLights(), 1);
        AwaitStep();
        AwaitStep(); // missed
        EXPECT_EQ(CountLights(), 0);

        Solve();
        EXPECT_TRUE(IsSolved());
        for (const char* later : {"0", "1", "2"})
            Find<engine::Skeleton>("Crane").RaiseEvent(later);
        EXPECT_EQ(CountLights(), 5);
        Leave();
        Enter();
    }
}

TEST_F(CranePuzzleTest, IsSolvedAlsoWhenThePlayerLeavesWhileTheLightsBlink)
{
    for (int press = 0; press < 5; ++press)
    {
        AwaitStep();
        PressRight();
    }
    ExpectSolvedOnTheWayOut();
}

TEST_F(CranePuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(8); ++seed)
    {
        Disturb(seed);
        HearSteps(); // of the crane in another program
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(CranePuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount(
        [this]
        {
            HearSteps();
            Solve();
        });
}

} // namespace Tinmoor2::MiniGames::CranePuzzle
