/*
 * Plays a three-by-three picture whose rows and columns turn like rings, and checks that every
 * tested shuffle can be undone. A search outwards from the finished pictures records, for each
 * picture it reaches, the arrow that leads back. Solve follows that table, reading the grid afresh
 * before each tap and comparing the result with what Apply predicts. A whole picture is not enough
 * to win: the key has to be tapped as well.
 */
#include "engine/canvas/Button.h"
#include "engine/core/Random.h"
#include "game/minigames/picture/KeyObject.h"
#include "game/minigames/picture/PicturePart.h"
#include "game/minigames/picture/PicturePuzzleController.h"
#include "tests/support/PuzzleTest.h"
#include <deque>
#include <set>

namespace Tinmoor2::MiniGames::PicturePuzzle
{

namespace
{

enum Look : std::uint8_t
{
    Sky,
    Lighthouse,
    Sea
};
/// What each cell shows.
using Picture = std::array<Look, 9>;
// Piece 4 is the lighthouse. The five sky pieces count as equal, and so do the three of the sea,
// which leaves at most 9! / (5! * 3!) = 504 pictures to search.
constexpr Picture looks = {Sky, Sky, Sky, Sky, Lighthouse, Sky, Sea, Sea, Sea}; ///< of the pieces

/// The lighthouse may stand anywhere by the sea.
const std::set<Picture> wholes = {{Sky, Sky, Sky, Lighthouse, Sky, Sky, Sea, Sea, Sea},
                                  {Sky, Sky, Sky, Sky, Lighthouse, Sky, Sea, Sea, Sea},
                                  {Sky, Sky, Sky, Sky, Sky, Lighthouse, Sea, Sea, Sea}};

struct Push
{
    std::string arrow;
    std::array<std::size_t, 3> cells; ///< each piece goes to the next cell, the last one to the first
};

/// The twelve arrows, each beside the one that undoes it.
std::vector<Push> MakePushes()
{
    std::vector<Push> pushes;
    for (std::size_t line = 0; line < 3; ++line)
    {
        const std::string number = " " + std::to_string(line + 1);
        const std::size_t row = 3 * line;
        // Opposite arrows must stay neighbours, the first of them at an even number, because
        // FindWays takes index ^ 1 for the push that undoes index: 0 pairs with 1, 2 with 3.
        pushes.push_back({"Right" + number, {row, row + 1, row + 2}});
        pushes.push_back({"Left" + number, {row + 2, row + 1, row}});
        pushes.push_back({"Bottom" + number, {line, line + 3, line + 6}});
        pushes.push_back({"Top" + number, {line + 6, line + 3, line}});
    }
    return pushes;
}

Picture Apply(const Push& push, Picture picture)
{
    const auto [first, second, third] = push.cells;
    // Right 1 has the cells 0, 1 and 2 and turns a row A B C into C A B. The last look is kept
    // first, as the next line overwrites it.
    const Look last = picture[third];
    picture[third] = picture[second];
    picture[second] = picture[first];
    picture[first] = last;
    return picture;
}

/// For every picture that can be solved, the number of the push that brings it nearer to a whole one.
std::map<Picture, std::size_t> FindWays(const std::vector<Push>& pushes)
{
    std::map<Picture, std::size_t> ways;
    // The 0 only marks these pictures as found. Solve stops at a whole picture before it would
    // look up a push for it.
    for (const Picture& whole : wholes)
        ways[whole] = 0;
    std::deque<Picture> next(wholes.begin(), wholes.end());
    for (; !next.empty(); next.pop_front())
    {
        for (std::size_t index = 0; index < pushes.size(); ++index)
        {
            const Picture picture = Apply(pushes[index], next.front());
            // The search spreads ring by ring and keeps the first way it finds, so the way is a
            // shortest one. If push 0 (Right 1) led here, push 1 (Left 1) leads back.
            if (ways.try_emplace(picture, index ^ 1).second) next.push_back(picture);
        }
    }
    return ways;
}

} // namespace

class PicturePuzzleTest : public PuzzleTest
{
protected:
    const std::vector<Push> pushes = MakePushes();
    // Has to be declared after pushes, since members are initialised in that order.
    const std::map<Picture, std::size_t> ways = FindWays(pushes);

    PicturePuzzleTest() : PuzzleTest("picture") {}

    static Picture GetPicture()
    {
        Picture picture{};
        std::size_t cell = 0;
        for (const PicturePart* part : Find("Grid").GetComponentsInChildren<PicturePart>())
        {
            // Parts with a negative index are no pieces and take up no cell. A tenth piece would
            // make at() throw, and the check below catches too few.
            if (part->PartIndex() >= 0) picture.at(cell++) = looks.at(static_cast<std::size_t>(part->PartIndex()));
        }
        EXPECT_EQ(cell, picture.size());
        return picture;
    }
    /// Up to the key.
    void Solve()
    {
        while (!wholes.contains(GetPicture()))
        {
            const Push& push = pushes[ways.at(GetPicture())];
            const Picture expected = Apply(push, GetPicture());
            Tap(push.arrow, 0.2);
            // A tap that does nothing ends Solve here instead of repeating the loop for ever.
            ASSERT_EQ(GetPicture(), expected) << push.arrow;
        }
        Run(0.2);
    }
};

TEST_F(PicturePuzzleTest, EveryShuffledPictureCanBeSolved)
{
    for (unsigned seed = 0; seed < 500; ++seed)
    {
        engine::random.Seed(seed);
        play->Interact();
        ASSERT_TRUE(ways.contains(GetPicture())) << seed;
        ASSERT_FALSE(wholes.contains(GetPicture())) << seed;
    }

    // It may lie in a holder, beside one that was never shown.
    engine::SceneObject& key = Find("Key");
    engine::SceneObject& holder = engine::scenes.CreateObject("Holder");
    holder.SetParent(key.GetParent(), false);
    key.SetParent(&holder);
    engine::SceneObject& spare = engine::scenes.CreateObject("Spare key");
    spare.SetActive(false);
    spare.AddComponent<engine::Button>();
    spare.AddComponent<KeyObject>();
    spare.SetParent(&holder);
    // Points the controller at the holder instead of the key itself, so the right one of two keys
    // has to be found beneath it.
    auto& controller = *closeUp->GetComponent<PicturePuzzleController>();
    *static_cast<engine::RefBase*>(controller.GetType().FindField("_keyObjectTransform")->In(&controller)) =
        engine::RefBase(&holder);
    for (int visit = 0; visit < 2; ++visit)
    {
        Solve();
        EXPECT_FALSE(IsSolved()) << "the key is still there";
        // This would lift a piece of the sea out of the bottom row, so the picture stays whole
        // only if the arrows no longer work.
        Tap("Top 1");
        EXPECT_TRUE(wholes.contains(GetPicture()));
        Tap("Key", 0.1);
        EXPECT_TRUE(IsSolved());
        Leave();
        Enter();
        Run(0.1);
    }
}

TEST_F(PicturePuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        Tap("Key", 0.1);
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(PicturePuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount(
        [this]
        {
            Solve();
            Tap("Key", 0.1);
        });
}

} // namespace Tinmoor2::MiniGames::PicturePuzzle
