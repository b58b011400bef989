/*
 * Turns two flowers that share a ring of bees until the colours stand in the right order. Look
 * reads the ring as a string, FindWay computes the taps that lead from there to the goal, and
 * Solve carries them out. The small flower works only after FlowersApplySmallFlowerEvent has been
 * posted, so Solve posts it first.
 */
#include "game/minigames/flowers/Bee.h"
#include "game/minigames/flowers/FlowersPuzzleController.h"
#include "game/minigames/flowers/Petal.h"
#include "game/services/EventAggregator.h"
#include "game/services/GameEvents.h"
#include "tests/support/PuzzleTest.h"
#include <deque>

namespace Tinmoor2::MiniGames::FlowersPuzzle
{

class FlowersPuzzleTest : public PuzzleTest
{
protected:
    FlowersPuzzleTest() : PuzzleTest("flowers") {}

    /// The colours of the bees along the ring, the small flower's last.
    static std::string Look()
    {
        std::string look;
        for (const Petal* petal : Find<FlowersPuzzleController>("CloseUp").AssemblePetals())
            look += petal->InnerBee() ? "BGYR"[static_cast<int>(petal->InnerBee()->GetHiveColor())] : '-';
        return look;
    }
    // Searches breadth first for the shortest row of moves to "BYRGB", where b turns the big
    // flower and s the small one. The map keeps the moves that lead to each ring and also marks it
    // as seen, so no ring is queued twice and the search ends. From "YRBBG" the result is "sb":
    // the swap gives "YRBGB" and the turn "BYRGB". A ring that is already right gives an empty
    // string.
    static std::string FindWay(const std::string& from)
    {
        std::map<std::string, std::string> ways = {{from, ""}};
        for (std::deque<std::string> next = {from}; !next.empty(); next.pop_front())
        {
            const std::string bees = next.front();
            std::string turned = bees;
            // The last bee moves to the front: "YRBBG" becomes "GYRBB".
            std::ranges::rotate(turned, turned.end() - 1);
            std::string swapped = bees;
            std::swap(swapped[3], swapped[4]);
            if (ways.try_emplace(turned, ways[bees] + 'b').second) next.push_back(turned);
            if (ways.try_emplace(swapped, ways[bees] + 's').second) next.push_back(swapped);
        }
        return ways["BYRGB"];
    }
    void Solve()
    {
        EventAggregator::Post(nullptr, FlowersApplySmallFlowerEvent());
        // The way is found once, before the first tap. Each tap then gets 0.5 to finish, since a
        // tap during a turn is ignored.
        for (const char move : FindWay(Look()))
            Tap(move == 'b' ? "Big flower" : "Small flower", 0.5);
    }
    void TapAt(engine::Vector3 place)
    {
        engine::SceneObject& object = engine::scenes.CreateObject("Tap");
        // The parent is set first, so that the place is measured within the close-up.
        object.SetParent(closeUp, false);
        object.transform.SetLocalPosition(place);
        Tap(object, 0.5);
    }
};

TEST_F(FlowersPuzzleTest, IsSolvedByTapsAndPlayedAgain)
{
    Tap("Small flower", 0.5); // not there yet
    EXPECT_EQ(Look(), "YRBBG");
    for (int visit = 0; visit < 2; ++visit)
    {
        Tap("Big flower", 0.1);
        Tap("Big flower", 0.5); // too early
        EXPECT_EQ(Look(), "GYRBB");
        for (const std::string name : {"Big 1", "Big 2", "Big 3", "Big 4", "Small 1", "Small 2"})
        {
            const Bee* bee = Find<Petal>(name).InnerBee();
            // There are more petals than bees, so one without a bee is no error.
            if (!bee) continue;
            EXPECT_NEAR(bee->GetTransform().GetLocalPosition().Length(), 0, 0.1f) << name;
            EXPECT_NEAR(bee->GetTransform().GetRight().x, 1, 1e-4f) << name;
        }
        Solve();
        EXPECT_TRUE(IsSolved());
        Tap("Big flower", 0.5);
        EXPECT_EQ(Look(), "BYRGB");
        Leave();
        Enter();
        EXPECT_EQ(Look(), "YRBBG");
    }
}

TEST_F(FlowersPuzzleTest, ATapBesideTheSmallFlowerTurnsTheBigOne)
{
    EventAggregator::Post(nullptr, FlowersApplySmallFlowerEvent());
    TapAt({-16, 100, 0});
    // The last bee has come to the front, which only the big flower does; the small one would have
    // given "YRBGB".
    EXPECT_EQ(Look(), "GYRBB");
    TapAt({190, 100, 0}); // beside both
    EXPECT_EQ(Look(), "GYRBB");
}

TEST_F(FlowersPuzzleTest, ABrokenOffMoveLosesNoBee)
{
    EventAggregator::Post(nullptr, FlowersApplySmallFlowerEvent());
    for (const char* flower : {"Big flower", "Small flower"})
    {
        // The move is broken off at its start, just after it and further on. The time that passes
        // outside would let a leftover move still disturb the ring, and a lost bee would show as
        // '-'.
        for (const double moment : {0.0, 0.02, 0.2})
        {
            Tap(flower, moment);
            Leave();
            Run(0.5);
            Enter();
            EXPECT_EQ(Look(), "YRBBG") << flower << moment;
        }
    }
}

TEST_F(FlowersPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(10); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(FlowersPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::FlowersPuzzle
