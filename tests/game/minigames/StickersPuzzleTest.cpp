/*
 * Puts stickers into six slots by tapping a sticker and then its goal, and follows the result in
 * the script variables. Variable 2 holds one number for each slot, first 11 to 13 and then 21 to
 * 23, with -1 for an empty one. The ball can't be placed until FindBall has brought it, and an
 * arrangement is judged when it changes.
 */
#include "events/EventManager.h"
#include "game/minigames/stickers/Sticker.h"
#include "game/minigames/stickers/StickerPlace.h"
#include "game/services/EventAggregator.h"
#include "game/services/GameEvents.h"
#include "scripting/GVar.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::StickersPuzzle
{

class StickersPuzzleTest : public PuzzleTest
{
protected:
    StickersPuzzleTest() : PuzzleTest("stickers") {}

    /// Wherever it lies.
    void TapSticker(StickerType type)
    {
        for (const Sticker* sticker : closeUp->GetComponentsInChildren<Sticker>())
        {
            // Looked up by type rather than by place, since a sticker may lie in the stash or in a
            // slot.
            if (sticker->StickerModel().StickerType == type) return Tap(sticker->Owner());
        }
        FAIL();
    }
    void Put(StickerType type, const std::string& slot)
    {
        TapSticker(type);
        Tap(slot);
    }
    void FindBall()
    {
        Variable(0).SetIntegerValue(5);
        EventAggregator::Post(nullptr, AddAbsentStickerEvent());
        EventAggregator::Post(nullptr, AddAbsentStickerEvent());
    }
    /// From any arrangement.
    void Solve()
    {
        FindBall();
        const std::vector<std::pair<std::string, StickerType>> solution = {
            {"Slot 11", StickerType::Heart}, {"Slot 12", StickerType::Lightning}, {"Slot 13", StickerType::BrokenHeart},
            {"Slot 21", StickerType::Ball},  {"Slot 22", StickerType::Mirror},    {"Slot 23", StickerType::DiscoBall}};
        for (const auto& [slot, type] : solution)
        {
            const Sticker* sticker = Find<StickerPlace>(slot).InnerSticker();
            // Stickers that are right already stay where they are. Each type has a single slot
            // here, so later moves don't disturb the earlier ones.
            if (!sticker || sticker->StickerModel().StickerType != type) Put(type, slot);
        }
        for (int change = 0; change < 2 && !IsSolved(); ++change) // it was right already
        {
            // Exchanging these two makes the row wrong and a second exchange makes it right again,
            // which gives the puzzle a change to judge.
            TapSticker(StickerType::Heart);
            TapSticker(StickerType::Lightning);
            Run(0.1);
        }
    }
};

TEST_F(StickersPuzzleTest, IsSolvedByTapsAfterLeavingItHalfDone)
{
    Put(StickerType::Heart, "Slot 11");
    Put(StickerType::BrokenHeart, "Slot 12");
    Put(StickerType::Lightning, "Slot 13");
    Put(StickerType::Ball, "Slot 21"); // not yet there
    // Heart is 0, the broken heart 5 and lightning 2. The fourth number stays -1 because the ball
    // was refused.
    EXPECT_EQ(Variable(2).TextValue(), "0,5,2,-1,-1,-1");

    Leave();
    Run(0.1);
    Enter();
    FindBall();
    // FindBall posts its event twice, yet the ball is noted once.
    EXPECT_EQ(Variable(1).TextValue(), "5");
    Put(StickerType::Mirror, "Slot 22");
    Put(StickerType::DiscoBall, "Slot 23");
    Put(StickerType::Ball, "Slot 21");
    Run(0.1);
    EXPECT_EQ(Variable(2).TextValue(), "0,5,2,6,10,13");
    EXPECT_FALSE(IsSolved()) << "the result stands in the wrong place";

    // Tapping one placed sticker and then another exchanges them, so 0,5,2 becomes 0,2,5.
    TapSticker(StickerType::BrokenHeart);
    TapSticker(StickerType::Lightning);
    Run(0.1);
    EXPECT_EQ(Variable(2).TextValue(), "0,2,5,6,10,13");
    EXPECT_TRUE(IsSolved());

    // An earlier game, loaded while the page stays open
    Variable(1).SetStringValue("");
    Variable(2).SetStringValue("0,-1,-1,-1,-1,-1");
    Vel::EventManager::OnFinishLoading(1);
    EXPECT_FALSE(Find<Sticker>("Sticker 6").IsPresent() && Find<StickerPlace>("Place 6").InnerSticker()->IsPresent());
    // The lightning lay in a slot before loading. That it can be placed again, beside the loaded
    // heart, shows that the board follows the variables.
    Put(StickerType::Lightning, "Slot 12");
    EXPECT_EQ(Variable(2).TextValue(), "0,2,-1,-1,-1,-1");
}

TEST_F(StickersPuzzleTest, StickersChangePlacesWithTheStash)
{
    Put(StickerType::Heart, "Slot 11");
    TapSticker(StickerType::Heart);
    // A sticker from the stash takes the slot of the one in the hand, so the mirror's 10 replaces
    // the heart's 0.
    TapSticker(StickerType::Mirror);
    EXPECT_EQ(Variable(2).TextValue(), "10,-1,-1,-1,-1,-1");
    TapSticker(StickerType::Lightning);
    TapSticker(StickerType::DiscoBall); // in the hand instead
    TapSticker(StickerType::Mirror);
    EXPECT_EQ(Variable(2).TextValue(), "13,-1,-1,-1,-1,-1");
    TapSticker(StickerType::DiscoBall);
    Tap("Slot 22");
    EXPECT_EQ(Variable(2).TextValue(), "-1,-1,-1,-1,13,-1");
    TapSticker(StickerType::DiscoBall);
    const engine::SceneObject& stash = Find("Stash");
    engine::SceneObject& edge = engine::scenes.CreateObject("Edge");
    edge.SetParent(const_cast<engine::SceneObject*>(&stash), false);
    // Off the middle of the stash, to give the tap a point other than its centre.
    edge.transform.SetLocalPosition({0, 110, 0});
    Tap(edge);
    EXPECT_EQ(Variable(2).TextValue(), "-1,-1,-1,-1,-1,-1");
}

TEST_F(StickersPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(StickersPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::StickersPuzzle
