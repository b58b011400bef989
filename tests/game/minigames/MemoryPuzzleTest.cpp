#include "engine/canvas/Image.h"
#include "game/minigames/memory/MemoryTile.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::MemoryPuzzle
{

class MemoryPuzzleTest : public PuzzleTest
{
protected:
    MemoryPuzzleTest() : PuzzleTest("memory") {}

    /// Of each tile: closed, open or gone.
    static std::string Look()
    {
        std::string look;
        for (const char* tile : {"Tile 1", "Tile 2", "Tile 3", "Tile 4"})
            look += "#o-"[static_cast<int>(Find<MemoryTile>(tile).CurrentState())];
        return look;
    }
    void Solve()
    {
        Tap("Tile 3");
        Tap("Tile 2", 0.6);
        EXPECT_FALSE(IsSolved());
        Tap("Tile 1");
        Tap("Tile 4", 0.6);
    }
};

TEST_F(MemoryPuzzleTest, IsSolvedByTapsAndPlayedAgain)
{
    for (int visit = 0; visit < 2; ++visit)
    {
        EXPECT_EQ(Look(), "####");
        Tap("Tile 1");
        Tap("Tile 1"); // closed again
        EXPECT_EQ(Look(), "####");
        Tap("Tile 1");
        Tap("Tile 2");
        Tap("Tile 3"); // too early
        EXPECT_EQ(Look(), "oo##");
        Run(0.6);
        EXPECT_EQ(Look(), "####");

        Tap("Tile 1");
        Tap("Tile 4", 0.6);
        EXPECT_EQ(Look(), "-##-");
        Tap("Tile 2");
        Tap("Tile 3");
        Leave(); // before they are compared
        Enter();
        Run(0.6);
        EXPECT_EQ(Look(), "####");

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
    // Within the square of the second tile, which lies in front, but in the circle of the first
    engine::SceneObject& place = engine::scenes.CreateObject("Tap");
    place.SetParent(closeUp, false);
    place.transform.SetLocalPosition({-5, 40, 0});
    Tap(place);
    EXPECT_EQ(Look(), "o###");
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

} // namespace Tinmoor2::MiniGames::MemoryPuzzle
