/*
 * Leads a line through a maze of fourteen cells in two stages, each tapped cell by cell. Lead taps
 * a list of cells, Visited shows which of them took the line, and Solve reads from the saved text
 * in variable 0 whether the first stage is still to be done. A stage ends at cell 0 once its beads
 * are collected. It is saved along with whether the line went through every cell, which decides
 * about the achievement.
 */
#include "engine/core/Text.h"
#include "engine/resources/Resources.h"
#include "events/EventManager.h"
#include "game/minigames/maze/MazeCell.h"
#include "game/minigames/maze/MazeStageConfig.h"
#include "game/services/EventAggregator.h"
#include "game/services/GameEvents.h"
#include "scripting/GVar.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::MazePuzzle
{

class MazePuzzleTest : public PuzzleTest
{
protected:
    const std::vector<int> allCells = {7, 8, 9, 10, 11, 12, 13, 6, 5, 4, 3, 2, 1, 0}; ///< in both stages

    MazePuzzleTest() : PuzzleTest("maze") {}

    void Lead(const std::vector<int>& cells)
    {
        for (const int cell : cells)
            Tap("Cell " + std::to_string(cell), 0.1);
        Run(0.2);
    }
    static std::string Visited()
    {
        std::string visited;
        for (int cell = 0; cell < 14; ++cell)
            visited += Find<MazeCell>("Cell " + std::to_string(cell)).IsVisited() ? 'x' : '-';
        return visited;
    }
    void Solve()
    {
        // The text names a stage as soon as one is finished. Then one walk is enough, otherwise
        // the first stage comes before it, with a pause for the change.
        if (!engine::Contains(Variable(0).TextValue(), "StageIndex"))
        {
            Lead(allCells);
            Run(1.2);
        }
        Lead(allCells);
    }
};

TEST_F(MazePuzzleTest, IsSolvedByTapsFromStageToStage)
{
    // Of these taps only 7 and 8 count: 3 is not the entrance, 9 would skip cell 8, and a wall
    // lies between 8 and 1.
    Lead({3, 7, 9, 8, 1}); // neither from outside nor past a cell nor through a wall
    EXPECT_EQ(Visited(), "-------xx-----");
    Tap("Knob", 0.3);
    EXPECT_EQ(Visited(), "--------------");

    Lead({7, 0}); // the way out, but not past the beads
    EXPECT_EQ(Variable(0).TextValue(), "");
    // The line already holds 7 and 0, so at 8 it has used up 7 and 9 and cannot go on.
    Lead({1, 2, 9, 8});
    EXPECT_TRUE(Find("Knob light").IsActive()); // a dead end
    Tap("Knob", 0.5);
    EXPECT_FALSE(engine::scenes.FindObject("Knob light"));
    // Six cells are enough for the beads but leave others unvisited, hence the false in the saved
    // text.
    Lead({7, 8, 9, 2, 1, 0});
    EXPECT_EQ(Variable(0).TextValue(), R"({"SavedStages":[{"StageIndex":0,"HasVisitedAllCells":false}]})");
    EXPECT_FALSE(IsSolved());
    Leave(); // while the stages change
    Enter();
    Run(1.2);
    EXPECT_EQ(Visited(), "--------------");

    Lead(allCells);
    EXPECT_EQ(Variable(0).TextValue(), R"({"SavedStages":[{"StageIndex":0,"HasVisitedAllCells":false},)"
                                       R"({"StageIndex":1,"HasVisitedAllCells":true}]})");
    EXPECT_TRUE(IsSolved());
    // One stage was walked only in part, so finishing the other completely must not bring the
    // achievement.
    EXPECT_FALSE(log.Contains("Achievement"));

    Leave(); // all is done: the last stage once more
    Enter();
    Run(0.1);
    EXPECT_FALSE(IsSolved());
    Lead(allCells);
    EXPECT_TRUE(IsSolved());
}

TEST_F(MazePuzzleTest, WithoutBeadsTheWayOutIsOpen)
{
    // Changes the loaded stage itself. The new visit starts the stage again with no beads to
    // collect.
    engine::resources.Load<MazeStageConfig>("stage1")->BeadsCount = 0;
    Leave();
    Enter();
    Lead({7, 0});
    EXPECT_TRUE(engine::Contains(Variable(0).TextValue(), "StageIndex"));
}

TEST_F(MazePuzzleTest, EveryCellOfEveryStageIsAnAchievement)
{
    Solve();
    EXPECT_TRUE(IsSolved());
    EXPECT_TRUE(log.Contains("Achievement unlocked: All cells visited"));
}

TEST_F(MazePuzzleTest, ALoadedGameCountsFromTheNextStart)
{
    closeUp->SetActive(false);
    Variable(0).SetTextValue(R"({"SavedStages":[{"StageIndex":0,"HasVisitedAllCells":true}]})");
    Vel::EventManager::OnFinishLoading(1);
    Enter();
    Run(0.1);
    // One walk suffices, because the loaded text counts the first stage as done, with all its
    // cells visited.
    Lead(allCells);
    EXPECT_TRUE(IsSolved());
    EXPECT_TRUE(log.Contains("Achievement"));
}

TEST_F(MazePuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(MazePuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::MazePuzzle
