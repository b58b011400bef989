/*
 * Hangs tags on the places of two posters by tapping and compares the whole board with a short
 * string. Look writes one character for each of the four places, the small poster's first, and Put
 * taps a tag and then its target, which may be a place, a sheet or another tag. The puzzle is
 * solved with tags 1 and 3 on the small poster and 2 and 4 on the large one.
 */
#include "game/minigames/bulletin/TagPlace.h"
#include "game/minigames/bulletin/TearOffTag.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
{

class BulletinBoardPuzzleTest : public PuzzleTest
{
protected:
    BulletinBoardPuzzleTest() : PuzzleTest("bulletin") {}

    /// Which tags hang on the posters.
    static std::string Look()
    {
        std::string look;
        for (const char* place : {"Small 1", "Small 2", "Large 1", "Large 2"})
        {
            const TearOffTag* tag = Find<TagPlace>(place).InnerTag();
            // The theme type is the index into "SML", so 0 gives S and 2 gives L.
            look += tag ? "SML"[static_cast<int>(tag->GetBulletinThemeType())] : '-';
        }
        return look;
    }
    void Put(const std::string& tag, const std::string& place)
    {
        Tap(tag);
        Tap(place);
    }
    void Solve()
    {
        Put("Tag 1", "Small 1");
        Put("Tag 3", "Small 2");
        Put("Tag 2", "Large 1");
        Put("Tag 4", "Large 2");
        Run(0.1);
    }
};

TEST_F(BulletinBoardPuzzleTest, IsSolvedByTapsAndPlayedAgain)
{
    const engine::Transform& poster = Find("Large poster").transform;
    const float height = poster.GetLocalPosition().y;
    for (int visit = 0; visit < 2; ++visit)
    {
        Put("Tag 1", "Large sheet");
        Put("Tag 2", "Large sheet");
        EXPECT_EQ(Look(), "--SL");
        Put("Tag 3", "Large sheet"); // full
        EXPECT_EQ(Look(), "--SL");
        Put("Tag 4", "Tag 1"); // which goes back
        EXPECT_EQ(Look(), "--LL");
        Tap("Tag 2");
        EXPECT_EQ(Look(), "--L-");
        // The player leaves right after this tap, so the next visit must start with empty places
        // whatever the tap began.
        Tap("Tag 1");
        Leave();
        Enter();
        EXPECT_EQ(Look(), "----");

        Solve();
        EXPECT_EQ(Look(), "SSLL");
        EXPECT_TRUE(IsSolved());
        Run(0.5);
        EXPECT_LT(poster.GetLocalPosition().y, height - 100);
        Tap("Tag 1");
        EXPECT_EQ(Look(), "SSLL");
        Leave();
        Enter();
        // The height was read before the first visit, so this fails unless entering again undoes
        // the fall of the poster.
        EXPECT_EQ(poster.GetLocalPosition().y, height);
        EXPECT_EQ(poster.GetLocalEuler().z, 0);
    }
}

TEST_F(BulletinBoardPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(BulletinBoardPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
