/*
 * Plays a game of stacked bowls on three stands by searching for a way through its positions. Look
 * turns the scene into three strings, FindWay searches those strings without touching the scene,
 * and Solve taps the stands it names. A move is two taps, one to lift the top bowl and one to set
 * it down, so the way is a flat list of pairs. One test sends raw touches instead, to see the bowl
 * while the finger is still down.
 */
#include "engine/canvas/Selectable.h"
#include "game/minigames/glasses/Glass.h"
#include "tests/support/PuzzleTest.h"
#include <deque>

namespace Tinmoor2::MiniGames::GlassesPuzzle
{

class GlassesPuzzleTest : public PuzzleTest
{
protected:
    /// Each stand from the bottom up: large to small, capital letters for stone.
    using Stacks = std::array<std::string, 3>;

    GlassesPuzzleTest() : PuzzleTest("glasses") {}

    static Stacks Look()
    {
        Stacks stacks;
        for (std::size_t stand = 0; stand < stacks.size(); ++stand)
        {
            for (const Glass* glass : Find("Stand " + std::to_string(stand + 1)).GetComponentsInChildren<Glass>())
            {
                const GlassModel& model = glass->GlassModel();
                const bool isStone = model.glassMaterialType == GlassMaterialType::StoneGlass;
                // Each bowl goes in front of those read before it, so the first one found ends up
                // last in the string, as the top. Size 0 gives c, the smallest, and size 2 gives
                // a, the largest.
                stacks[stand].insert(stacks[stand].begin(), (isStone ? "CBA" : "cba")[int(model.glassSizeType)]);
            }
        }
        return stacks;
    }
    static bool IsSorted(const Stacks& stacks)
    {
        // The pointer type int (*)(int) picks the one-argument forms of isupper and islower, which
        // have overloads of the same name. With three bowls of each kind, two full counts leave
        // the third stand empty.
        const auto has = [](const std::string& stack, int (*isKind)(int))
        { return std::ranges::count_if(stack, [=](char glass) { return isKind(glass) != 0; }) == 3; };
        return has(stacks[0], std::isupper) && has(stacks[1], std::islower);
    }
    /// The stands to tap, in pairs.
    static std::vector<int> FindWay(const Stacks& from)
    {
        // Serves both as the record of positions already seen and as the way to each. The search
        // goes breadth first, so the first sorted position is reached with the fewest moves. An
        // empty result means already sorted or out of reach.
        std::map<Stacks, std::vector<int>> ways = {{from, {}}};
        for (std::deque<Stacks> next = {from}; !next.empty(); next.pop_front())
        {
            const Stacks stacks = next.front();
            const std::vector<int> way = ways[stacks];
            if (IsSorted(stacks)) return way;

            for (int move = 0; move < 9; ++move)
            {
                // One number holds both stands: move 5 is source 1 and target 2, which becomes
                // taps on stands 2 and 3.
                const std::size_t source = move / 3;
                const std::size_t target = move % 3;
                if (source == target || stacks[source].empty()) continue;
                const char glass = stacks[source].back();
                // A later letter is a smaller bowl, so b may not go onto C, while c may go onto C
                // because equal sizes are allowed.
                if (!stacks[target].empty() && std::tolower(stacks[target].back()) > std::tolower(glass)) continue;

                Stacks moved = stacks;
                moved[source].pop_back();
                moved[target].push_back(glass);
                std::vector<int> longer = way;
                longer.insert(longer.end(), {move / 3 + 1, move % 3 + 1});
                // A position seen before keeps its earlier way, which is no longer than this one,
                // and is not queued again. That also ends the search, since moves can be undone
                // and would go round for ever.
                if (ways.try_emplace(moved, longer).second) next.push_back(moved);
            }
        }
        return {};
    }
    void Solve()
    {
        for (const int stand : FindWay(Look()))
        {
            if (!IsSolved()) Tap("Stand " + std::to_string(stand), 0.05);
        }
    }
};

TEST_F(GlassesPuzzleTest, IsSolvedByTapsAndPlayedAgain)
{
    for (int visit = 0; visit < 2; ++visit)
    {
        EXPECT_EQ(Look(), (Stacks{"AbC", "aBc", ""}));
        Tap("Stand 3"); // nothing to lift
        Tap("Stand 1");
        Tap("Stand 3");
        EXPECT_EQ(Look(), (Stacks{"Ab", "aBc", "C"}));
        Tap("Stand 1");
        Tap("Stand 3"); // too large, so it goes back
        EXPECT_EQ(Look(), (Stacks{"Ab", "aBc", "C"}));
        // The bowl in the air must be back on a stand after the return, or Look would give Solve a
        // position with a bowl too few.
        Tap("Stand 1"); // lifted when the player leaves
        Leave();
        Enter();

        Solve();
        EXPECT_TRUE(IsSolved());
        const Stacks solved = Look();
        Tap("Stand 1");
        Tap("Stand 3");
        EXPECT_EQ(Look(), solved);
        Leave();
        Enter();
    }
}

TEST_F(GlassesPuzzleTest, TheTopBowlShinesFromTheFirstTouch)
{
    Run(0.1);
    const auto* bowl = Find("Stand 1").GetComponentInChildren<Glass>();
    // Taken before the touch, as the height to compare with once the bowl has been lifted.
    const engine::Vector3 onTheStack = bowl->GetTransform().GetPosition();
    const engine::Vector2 place(engine::Camera::GetMain()->WorldToScreen(Find("Stand 1").transform.GetPosition()));
    const auto* look = bowl->GetComponent<engine::Selectable>();
    ASSERT_TRUE(look);

    engine::input.Report(engine::TouchReport{0, engine::TouchPhase::Began, place});
    Run(0.2);
    EXPECT_EQ(look->GetState(), engine::SelectableState::Pressed);
    engine::input.Report(engine::TouchReport{0, engine::TouchPhase::Ended, place});
    Run(0.2);
    EXPECT_NE(look->GetState(), engine::SelectableState::Pressed);
    EXPECT_GT(bowl->GetTransform().GetPosition().y, onTheStack.y);
}

TEST_F(GlassesPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(GlassesPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::GlassesPuzzle
