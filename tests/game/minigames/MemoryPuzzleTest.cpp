/*
 * Turns over twelve tiles in search of six pairs. Solve goes through the known pairs and waits
 * after each second tile, since two open tiles are compared only after a moment and other taps are
 * ignored until then. Look gives one sign for each tile, so a test can check the whole board at
 * once. Leaving closes the board again, found pairs included, unless the last pair is what was
 * waiting.
 */
#include "engine/canvas/Image.h"
#include "game/minigames/memory/MemoryTile.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::MemoryPuzzle
{

class MemoryPuzzleTest : public PuzzleTest
{
protected:
    MemoryPuzzleTest() : PuzzleTest("memory") {}

    /// The tiles with the same pictures
    static constexpr std::pair<int, int> pairs[] = {{1, 6}, {2, 8}, {3, 12}, {4, 9}, {5, 10}, {7, 11}};

    /// Of each tile: closed, open or gone.
    static std::string Look()
    {
        std::string look;
        for (int tile = 1; tile <= 12; ++tile)
            look += "#o-"[static_cast<int>(Find<MemoryTile>("Tile " + std::to_string(tile)).CurrentState())];
        return look;
    }
    void Solve()
    {
        // Needs a board with all tiles closed, because a tap on a tile that is open would close
        // it.
        for (const auto& [first, second] : pairs)
        {
            EXPECT_FALSE(IsSolved());
            Tap("Tile " + std::to_string(first));
            Tap("Tile " + std::to_string(second), 1);
        }
    }
};

TEST_F(MemoryPuzzleTest, IsSolvedByTapsAndPlayedAgain)
{
    for (int visit = 0; visit < 2; ++visit)
    {
        EXPECT_EQ(Look(), "############");
        Tap("Tile 1");
        Tap("Tile 1"); // closed again
        EXPECT_EQ(Look(), "############");
        Tap("Tile 1");
        Tap("Tile 2");
        Tap("Tile 3"); // too early
        // Tiles 1 and 2 do not match but are still open, so tile 3 stays closed. They close again
        // within the second that follows.
        EXPECT_EQ(Look(), "oo##########");
        Run(1);
        EXPECT_EQ(Look(), "############");

        Tap("Tile 1");
        Tap("Tile 6", 1);
        EXPECT_EQ(Look(), "-####-######");
        Tap("Tile 2");
        Tap("Tile 8");
        Leave(); // before they are compared
        Enter();
        Run(1);
        // Tiles 1 and 6 were already gone, and they too are back after the return.
        EXPECT_EQ(Look(), "############");

        Solve();
        EXPECT_TRUE(IsSolved());
        EXPECT_NEAR(Find<engine::Image>("Night").color.a, 1, 1e-4f);
        Leave();
        Enter();
        Run(0.3);
    }
}

TEST_F(MemoryPuzzleTest, ATapBesideTheCircleBelongsToTheTileBelow)
{
    // Within the square of the tile below, which lies in front, but in the circle of the one above
    engine::SceneObject& place = engine::scenes.CreateObject("Tap");
    // The parent is set first, so that the position below is measured from the close-up.
    place.SetParent(closeUp, false);
    place.transform.SetLocalPosition({-110, 86, 0});
    Tap(place);
    EXPECT_EQ(Look(), "#o##########");
}

TEST_F(MemoryPuzzleTest, IsSolvedAlsoWhenThePlayerLeavesBeforeTheLastPairIsCompared)
{
    for (const auto& [first, second] : pairs)
    {
        Tap("Tile " + std::to_string(first));
        // Tile 11 ends the last pair. Without a wait after it, the comparison is still to come
        // when the player leaves, and the game must count as solved all the same.
        Tap("Tile " + std::to_string(second), second == 11 ? 0 : 1);
    }
    ExpectSolvedOnTheWayOut();
}

TEST_F(MemoryPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(MemoryPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::MemoryPuzzle
