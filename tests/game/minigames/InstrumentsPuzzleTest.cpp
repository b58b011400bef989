/*
 * Repairs a battery with three tools that count only in the order wrench, nippers, hammer. Where a
 * tool hangs in the scene tells its state: IsUsed looks at the name of its parent, and Solve uses
 * just those tools that are not there yet. The tests break the order, leave in the middle of a
 * movement and come back, since a right beginning has to survive a visit.
 */
#include "engine/scene/SceneObject.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::InstrumentsPuzzzle
{

class InstrumentsPuzzleTest : public PuzzleTest
{
protected:
    InstrumentsPuzzleTest() : PuzzleTest("instruments") {}

    static bool IsUsed(const std::string& tool) { return Find(tool).GetParent()->name == "Repair"; }
    void Use(const std::string& tool) { Tap(tool, 2); }
    void Solve()
    {
        // The list is the required order. Tools in use form its beginning, so skipping them goes
        // on at the right place: with the wrench used, nippers and hammer follow.
        for (const char* tool : {"Wrench", "Nippers", "Hammer"})
        {
            if (!IsUsed(tool)) Use(tool);
        }
    }
};

TEST_F(InstrumentsPuzzleTest, OnlyTheRightOrderRepairsTheBattery)
{
    for (int visit = 0; visit < 2; ++visit)
    {
        Use("Wrench");
        EXPECT_TRUE(IsUsed("Wrench"));
        Use("Hammer"); // not yet
        // The wrong tool also takes back the wrench that was right, so the order begins anew.
        EXPECT_FALSE(IsUsed("Wrench") || IsUsed("Hammer"));

        Use("Wrench");
        Leave();
        Enter();
        Run(0.5);
        EXPECT_TRUE(IsUsed("Wrench")) << "what was right counts on the next visit";
        Use("Nippers");
        EXPECT_FALSE(IsSolved());
        Use("Hammer");
        EXPECT_TRUE(IsSolved());
        EXPECT_EQ(Find("Battery").GetParent()->name, "Battery place");

        Leave();
        Enter();
        Run(0.5);
        EXPECT_FALSE(IsUsed("Wrench") || IsUsed("Nippers") || IsUsed("Hammer"));
        // The same check of the parent serves for the battery: after the return it hangs under
        // Repair again, while the tools do not.
        EXPECT_TRUE(IsUsed("Battery"));
    }
}

TEST_F(InstrumentsPuzzleTest, LeavingBringsBackTheToolInHand)
{
    // All three moments fall short of the two seconds that Use allows, so the player leaves before
    // the wrench has come to be used.
    for (const double moment : {0.1, 0.3, 0.5})
    {
        Tap("Wrench", moment);
        Leave();
        Run(1);
        Enter();
        Run(0.5);
        EXPECT_EQ(Find("Wrench").GetParent()->name, "Wrench place") << moment;
    }
    Solve();
    EXPECT_TRUE(IsSolved());
}

TEST_F(InstrumentsPuzzleTest, AUsedToolThatIsTakenUpAgainStaysUsed)
{
    Use("Wrench");
    // Taken up once more and left after a tenth of a second. The wrench must still count, or Solve
    // would have to begin with it again.
    Tap("Wrench", 0.1);
    Leave();
    Enter();
    Run(0.5);
    EXPECT_TRUE(IsUsed("Wrench"));
    Solve();
    EXPECT_TRUE(IsSolved());
}

TEST_F(InstrumentsPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(InstrumentsPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::InstrumentsPuzzzle
