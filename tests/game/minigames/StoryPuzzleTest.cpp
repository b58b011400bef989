/*
 * Arranges three pictures in three frames by taps, where the right order is Tall, Middle, Short. A
 * picture goes from the stash into the hand and then into a frame, and two framed pictures can
 * change places. Frame and picture each know of the other, and Solve relies on both sides.
 */
#include "game/minigames/story/StoryTile.h"
#include "game/minigames/story/StoryTilePlace.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::StoryPuzzle
{

class StoryPuzzleTest : public PuzzleTest
{
protected:
    StoryPuzzleTest() : PuzzleTest("story") {}

    static std::string Look()
    {
        std::string look;
        for (const char* frame : {"Frame 1", "Frame 2", "Frame 3"})
        {
            const StoryTile* tile = Find<StoryTilePlace>(frame).InnerTile();
            // Leaves a space after every entry, the last one included, so expected strings end
            // with one.
            look += (tile ? tile->Owner().name : "-") + " ";
        }
        return look;
    }
    static const StoryTile* TileIn(const std::string& frame) { return Find<StoryTilePlace>(frame).InnerTile(); }
    /// From any arrangement.
    void Solve()
    {
        const std::array<std::string, 3> tiles = {"Tall", "Middle", "Short"};
        const std::array<std::string, 3> frames = {"Frame 1", "Frame 2", "Frame 3"};
        for (const std::string& tile : tiles)
        {
            // Tapping a picture that is in the hand puts it back. Without this, the first tap
            // below could exchange or drop it.
            if (Find<StoryTile>(tile).IsSelected()) Tap(tile);
        }
        for (const std::string& frame : frames)
        {
            for (const std::string& tile : tiles)
            {
                // Checked anew for each picture, so a frame that has just been filled takes no
                // second one. Afterwards no frame is empty, which the next loop needs when it
                // follows TileIn.
                if (TileIn(frame) || Find<StoryTile>(tile).CurrentPlace()) continue;
                Tap(tile);
                Tap(frame);
            }
        }
        for (std::size_t index = 0; index < tiles.size(); ++index)
        {
            if (TileIn(frames[index])->Owner().name == tiles[index]) continue;
            // The wanted picture can't be in an earlier frame, as those hold their own. The
            // exchange therefore leaves them alone.
            Tap(tiles[index]);
            Tap(frames[index]);
        }
        for (int change = 0; change < 2 && !IsSolved(); ++change) // it was in order already
        {
            // Tall Middle Short becomes Short Middle Tall and, the second time, Tall Middle Short
            // again, so that the order is reached by a tap.
            Tap("Tall");
            Tap("Short", 0.1);
        }
    }
};

TEST_F(StoryPuzzleTest, IsSolvedByTapsAfterLeavingItHalfDone)
{
    Tap("Frame 1"); // nothing in the hand
    Tap("Tall");
    Tap("Frame 2");
    EXPECT_EQ(Look(), "- Tall - ");
    Tap("Tall");
    Tap("Short"); // no exchange between strip and stash: this one is in the hand now
    Tap("Frame 1");
    EXPECT_EQ(Look(), "Short Tall - ");
    Tap("Tall");
    Tap("Frame 3");
    EXPECT_EQ(Look(), "Short - Tall ");
    Leave();
    Enter();

    Tap("Middle");
    Tap("Middle"); // put back
    // Does nothing, as the second tap on Middle emptied the hand.
    Tap("Frame 2");
    EXPECT_EQ(Look(), "Short - Tall ");
    Tap("Middle");
    Tap("Frame 2", 0.1);
    EXPECT_EQ(Look(), "Short Middle Tall ");
    EXPECT_FALSE(IsSolved());
    // With the third picture framed, the stash can't be found any more.
    EXPECT_EQ(engine::scenes.FindObject("Stash"), nullptr);
    Tap("Tall");
    Tap("Short", 0.1);
    EXPECT_EQ(Look(), "Tall Middle Short ");
    EXPECT_TRUE(IsSolved());
}

TEST_F(StoryPuzzleTest, AFrameKnowsThePictureThatLiesInIt)
{
    engine::SceneObject& frame = Find("Frame 2");
    StoryTile& tile = Find<StoryTile>("Middle");
    Leave();
    // Moved by hand while the puzzle is closed, so entering has to work out the link between the
    // two from the parent alone.
    tile.Owner().SetParent(&frame, false);
    Enter();
    EXPECT_EQ(Look(), "- Middle - ");
    EXPECT_EQ(tile.CurrentPlace(), frame.GetComponent<StoryTilePlace>());
}

TEST_F(StoryPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(StoryPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::StoryPuzzle
