/*
 * Puts balls on three orbits, where ball B belongs on the first, C on the second and A on the
 * third. A tap on a ball in the stash takes it in hand, and a tap on an orbit sets it there, so
 * Solve works in pairs of taps and needs empty orbits. Look gives the last letter of the ball on
 * each orbit, or a dash. Leave posts the hide event before the visit ends, which empties both the
 * orbits and the hand.
 */
#include "game/minigames/orbit/Orbit.h"
#include "game/minigames/orbit/OrbitBall.h"
#include "game/services/EventAggregator.h"
#include "tests/support/PuzzleTest.h"

namespace Tinmoor2::MiniGames::OrbitPuzzle
{

class OrbitPuzzleTest : public PuzzleTest
{
protected:
    OrbitPuzzleTest() : PuzzleTest("orbit") { Run(0.3); }

    /// Which ball goes round on each orbit.
    static std::string Look()
    {
        std::string look;
        for (const char* orbit : {"Orbit 1", "Orbit 2", "Orbit 3"})
        {
            const OrbitBall* ball = Find<Orbit>(orbit).GetInnerBall();
            look += ball ? ball->GetName().back() : '-';
        }
        return look;
    }
    /// Where no ball has come yet: all start above the centre, and none is fast.
    void TapOrbit(int orbit)
    {
        static constexpr std::array radii = {1.0f, 1.8f, 2.6f};
        engine::SceneObject& place = engine::scenes.CreateObject("Tap");
        // The orbits share a centre at x -1.5, and the point lies to the left of it by the radius:
        // orbit 2 is tapped at -3.3. A ball in the way would catch the tap itself.
        place.transform.SetPosition({-1.5f - radii[static_cast<std::size_t>(orbit - 1)], 0});
        Tap(place);
    }
    // Overridden so that a visit ended by the base class posts the event as well.
    void Leave() override
    {
        EventAggregator::Post(nullptr, OrbitPuzzleHideEvent());
        PuzzleTest::Leave();
    }
    void Solve()
    {
        Tap("Ball B");
        TapOrbit(1);
        Tap("Ball C");
        TapOrbit(2);
        Tap("Ball A");
        TapOrbit(3);
        Run(0.1);
    }
};

TEST_F(OrbitPuzzleTest, IsSolvedByTapsAndPlayedAgain)
{
    for (int visit = 0; visit < 2; ++visit)
    {
        EXPECT_EQ(Look(), "---");
        Tap("Ball D");
        Tap("Ball A"); // for which the other one goes back
        // The hand holds one ball, so taking A sends D back.
        EXPECT_EQ(Find<OrbitBall>("Ball D").CurrentState(), OrbitBallState::Stash);
        TapOrbit(1);
        Tap("Ball B");
        TapOrbit(2);
        Tap("Ball C");
        TapOrbit(3);
        EXPECT_EQ(Look(), "ABC");
        Tap("Ball B"); // back to the stash
        // With the hand empty, a tap on a ball in orbit takes it off, and it needs a second tap to
        // be picked up.
        EXPECT_EQ(Look(), "A-C");
        Tap("Ball B");
        Tap("Ball A"); // the one in the hand takes its orbit
        // With B in hand, the tap on A means its orbit: B takes the place and A gives it up.
        EXPECT_EQ(Look(), "B-C");
        Tap("Ball C");
        Tap("Ball C");
        TapOrbit(2);
        EXPECT_EQ(Look(), "BC-");
        EXPECT_FALSE(IsSolved());
        Tap("Ball A");
        TapOrbit(3);
        Run(0.1);
        EXPECT_TRUE(IsSolved());
        Tap("Ball A");
        EXPECT_EQ(Look(), "BCA");

        // The event alone has to clear the orbits, even after a solved game. Leave then posts it
        // once more, with nothing left to clear.
        EventAggregator::Post(nullptr, OrbitPuzzleHideEvent());
        Run(0.3);
        EXPECT_EQ(Look(), "---");
        Leave();
        Enter();
        Run(0.5);
    }
}

TEST_F(OrbitPuzzleTest, TheLastBallMayTakeThePlaceOfAnother)
{
    Tap("Ball B");
    TapOrbit(1);
    Tap("Ball C");
    TapOrbit(2);
    Tap("Ball D");
    TapOrbit(3);
    Tap("Ball A");
    Run(0.1);
    // Three orbits are full, but D is on the last one. The tap on it lets A take its place, and
    // that swap has to finish the game like any other move.
    EXPECT_FALSE(IsSolved());
    Tap("Ball D");
    Run(0.1);
    EXPECT_EQ(Look(), "BCA");
    EXPECT_TRUE(IsSolved());
}

TEST_F(OrbitPuzzleTest, HidingEmptiesTheHand)
{
    Tap("Ball A");
    Leave();
    Enter();
    Run(0.5);
    TapOrbit(1);
    // The tap on the orbit sets nothing down, so A did not stay in hand over the break.
    EXPECT_EQ(Look(), "---");
    Tap("Ball A");
    TapOrbit(1);
    EXPECT_EQ(Look(), "A--");
}

TEST_F(OrbitPuzzleTest, CanBeSolvedWhateverHappenedBefore)
{
    for (int seed = 0; seed < Rounds(15); ++seed)
    {
        Disturb(seed);
        Solve();
        EXPECT_TRUE(IsSolved()) << seed;
    }
}

TEST_F(OrbitPuzzleTest, TheLastTapCountsWhateverThePlayerDoesNext)
{
    ExpectTheLastTapToCount([this] { Solve(); });
}

} // namespace Tinmoor2::MiniGames::OrbitPuzzle
