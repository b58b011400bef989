/*
 * Puts a torn map together from four pieces that can be swapped and turned, one of which has to be
 * found first. Look writes the state of the four places as text, Solve replays a fixed way from
 * the known start, and SolveFromAnywhere reads the scene and works its way from whatever it finds.
 * Variable 0 carries the number of a found piece and variable 3 the saved state, so the tests set
 * or clear them to stage a find, a loaded game or a new start.
 */
#include "engine/canvas/Image.h"
#include "events/EventManager.h"
#include "game/minigames/map/MapFragment.h"
#include "game/services/EventAggregator.h"
#include "game/services/GameEvents.h"
#include "scripting/GVar.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::MapPuzzle
{

class MapPuzzleTest : public PuzzleTest
{
protected:
    MapPuzzleTest() : PuzzleTest("map") {}

    /// What lies in the four places, and how it is turned.
    static std::string Look()
    {
        std::string look;
        for (int place = 0; place < 4; ++place)
        {
            const auto* fragment = Find("Place " + std::to_string(place)).GetComponentInChildren<MapFragment>();
            // A colon marks a piece that is present and a dash one that is absent: 3-0 is piece 3,
            // not yet found, at 0 degrees.
            look += std::to_string(fragment->CorrectFragmentIndex()) + (fragment->IsPresent() ? ":" : "-") +
                    std::to_string(static_cast<int>(fragment->Rotation())) + " ";
        }
        return look;
    }
    void FindPiece(int index)
    {
        // The variable must be set before the event, which itself does not say which piece was
        // found.
        Variable(0).SetIntegerValue(index);
        EventAggregator::Post(nullptr, AddAbsentFragmentEvent());
    }
    void Solve()
    {
        Tap("Swap 0 1", 0.3);
        // The swap has brought piece 0 here at 90 degrees. Three quarter turns make 360, which is
        // upright. Place 2 starts at 180 and needs two, so the game must still be open after its
        // first.
        for (int turn = 0; turn < 3; ++turn)
            Tap("Place 0", 0.3);
        FindPiece(3);
        Tap("Place 2", 0.3);
        EXPECT_FALSE(IsSolved());
        Tap("Place 2", 0.3);
    }
    static int PlaceOf(int index)
    {
        for (int place = 0; place < 4; ++place)
        {
            const auto* fragment = Find("Place " + std::to_string(place)).GetComponentInChildren<MapFragment>();
            if (fragment->CorrectFragmentIndex() == index) return place;
        }
        return -1;
    }
    void SolveFromAnywhere()
    {
        FindPiece(3);
        // For each piece, the swap to use from the place where it lies. Piece 0 goes from place 3
        // by way of 1 to 0, and piece 1 from 2 by way of 3 to 1. No row touches the places already
        // filled by the rows before it.
        const std::vector<std::map<int, std::string>> ways = {
            {{1, "Swap 0 1"}, {2, "Swap 0 2"}, {3, "Swap 1 3"}}, {{3, "Swap 1 3"}, {2, "Swap 2 3"}}, {{3, "Swap 2 3"}}};
        // Three pieces suffice, because the fourth is then left with the last place.
        for (int index = 0; index < 3; ++index)
        {
            while (PlaceOf(index) != index)
                Tap(ways[static_cast<std::size_t>(index)].at(PlaceOf(index)), 0.3);
        }
        for (int place = 0; place < 4; ++place)
        {
            const std::string name = "Place " + std::to_string(place);
            while (!Find(name).GetComponentInChildren<MapFragment>()->IsCorrectRotation())
                Tap(name, 0.3);
        }
        // If nothing had to be swapped or turned, no tap has finished the game. Four quarter turns
        // end where they began, and the loop stops once it is solved.
        for (int turn = 0; turn < 4 && !IsSolved(); ++turn) // it was whole already
            Tap("Place 0", 0.3);
    }
};

TEST_F(MapPuzzleTest, IsSolvedByTapsAndPlayedAgain)
{
    for (int visit = 0; visit < 2; ++visit)
    {
        EXPECT_EQ(Look(), "1:0 0:90 2:180 3-0 ");
        Solve();
        EXPECT_EQ(Look(), "0:0 1:0 2:0 3:0 ");
        EXPECT_TRUE(IsSolved());
        Leave();
        // Without this the next visit would start from the saved state and not from the first
        // layout.
        Variable(3).SetTextValue("");
        Enter();
        Run(0.3);
    }
}

TEST_F(MapPuzzleTest, TheMissingPieceMayBeTheLastThing)
{
    Tap("Swap 0 1", 0.3);
    for (const char* place : {"Place 0", "Place 2"})
    {
        while (!Find(place).GetComponentInChildren<MapFragment>()->IsCorrectRotation())
            Tap(place, 0.3);
    }
    EXPECT_EQ(Look(), "0:0 1:0 2:0 3-0 ");
    EXPECT_FALSE(IsSolved());
    Variable(0).SetIntegerValue(3);
    SendAndWait("MapPuzzleEvents", "AddAbsentFragmentEvent");
    Run(0.1);
    EXPECT_TRUE(IsSolved());
}

TEST_F(MapPuzzleTest, IsSavedAsItLies)
{
    Tap("Swap 0 1", 0.3);
    Tap("Place 0");
    Tap("Place 1"); // only one turns at a time
    FindPiece(3);
    Tap("Place 3");
    // The text is compared sign by sign, so the order of the fields counts too. Piece 0 is saved
    // with 90 although its turn has begun, and the taps on places 1 and 3 have left no trace.
    EXPECT_EQ(
        Variable(3).TextValue(),
        R"({"Fragments":[)"
        R"({"PlaceIndex":0,"IsPresent":true,"RotationValue":90,"CorrectFragmentIndex":0,"StartFragmentIndex":1},)"
        R"({"PlaceIndex":1,"IsPresent":true,"RotationValue":0,"CorrectFragmentIndex":1,"StartFragmentIndex":0},)"
        R"({"PlaceIndex":2,"IsPresent":true,"RotationValue":180,"CorrectFragmentIndex":2,"StartFragmentIndex":2},)"
        R"({"PlaceIndex":3,"IsPresent":true,"RotationValue":0,"CorrectFragmentIndex":3,"StartFragmentIndex":3}]})");
    const std::string beforeTheTurn = Variable(3).TextValue();
    Run(0.3);
    EXPECT_EQ(Look(), "0:180 1:0 2:180 3:0 ");

    Tap("Swap 2 3");
    Variable(3).SetTextValue(beforeTheTurn);
    Vel::EventManager::OnFinishLoading(1);
    Run(0.3);
    // Loading undoes both the finished turn of piece 0 and the swap of the last two places.
    EXPECT_EQ(Look(), "0:90 1:0 2:180 3:0 ");
}

TEST_F(MapPuzzleTest, APieceFoundBeforeTheFirstLookIsKept)
{
    ASSERT_TRUE(engine::scenes.Load("map"));
    // Loading replaces the scene, so the pointer has to be fetched anew before anything uses it.
    closeUp = engine::scenes.FindObject("CloseUp");
    EventAggregator::Post(nullptr, AddAbsentFragmentEvent()); // of no piece
    Variable(0).SetIntegerValue(3);
    EventAggregator::Post(nullptr, AddAbsentFragmentEvent());
    Run(0.3);
    EXPECT_EQ(Look(), "1:0 0:90 2:180 3:0 ");
}

TEST_F(MapPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        SolveFromAnywhere();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(MapPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { SolveFromAnywhere(); });
}

} // namespace Tinmoor2::MiniGames::MapPuzzle
