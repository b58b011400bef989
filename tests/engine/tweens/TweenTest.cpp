/*
 * Checks when tweens write to their targets and when they call back, alone and as steps of a
 * sequence. Tests start tweens on objects of the scene, let frames pass with Run and RunFrame, and
 * compare the values reached with exact or near ones. Callbacks made by the fixture append words
 * to a log, which each check takes and empties, so the order of calls and their absence can both
 * be seen. Nothing is called at creation or by Play; the first calls come with the next frame.
 */
#include "engine/graphics/SpriteRenderer.h"
#include "engine/math/Angles.h"
#include "engine/scene/Lifecycle.h"
#include "engine/tweens/TweenSequence.h"
#include "engine/tweens/TweenTo.h"
#include "tests/support/SceneTest.h"

using namespace engine;

namespace
{

class TweenTest : public SceneTest
{
protected:
    using Log = std::vector<std::string>;

    SceneObject& owner = AddObject();
    Log log;

    // The reaction belongs to the fixture's own object and not to a tween's target, so when a
    // target is destroyed and the log stays empty, it is the tween that fell silent. The text is
    // captured by value because the reaction is called long after Note has returned.
    Reaction Note(std::string text)
    {
        return {&owner, [this, text] { log.push_back(text); }};
    }
    Log TakeLog() { return std::exchange(log, {}); }
};

} // namespace

TEST_F(TweenTest, WritesItsEndExactlyInTheFrameInWhichItsTimeIsUp)
{
    Transform& transform = AddObject().transform;
    transform.SetLocalPosition({0.1f, 5, 0});
    const TweenRun tween = TweenPosition(transform, {0.7f, 0.3f, 1}, 0.5f, Note("arrived"));
    Run(0.25);
    EXPECT_GT(transform.GetLocalPosition().x, 0.4f); // the default way is quick at first
    // Stops one frame short of the half second, to show that the tween neither ends nor calls too
    // early.
    Run(0.25 - Application::fixedFrame);
    EXPECT_TRUE(tween->IsRunning());
    EXPECT_EQ(TakeLog(), Log{});

    RunFrame();
    RunFrame();
    // Compared without tolerance: the last frame has to write the given end itself, as a sum of
    // start and difference could miss 0.7 by a rounding error.
    EXPECT_EQ(transform.GetLocalPosition(), Vector3(0.7f, 0.3f, 1));
    EXPECT_FALSE(tween->IsRunning());
    EXPECT_EQ(TakeLog(), Log{"arrived"});
}

TEST_F(TweenTest, AxesMoveByThemselves)
{
    Transform& transform = AddObject().transform;
    TweenPositionX(transform, 4, 0.1f);
    TweenPositionY(transform, -2, 0.2f);
    TweenScale(transform, {2, 2, 1}, 0.1f);
    Run(0.3);
    EXPECT_EQ(transform.GetLocalPosition(), Vector3(4, -2, 0));
    EXPECT_EQ(transform.GetLocalScale(), Vector3(2, 2, 1));
}

TEST_F(TweenTest, TurnsOnOrTheShortestWay)
{
    Transform& transform = AddObject().transform;
    transform.SetLocalEuler({0, 0, 270});
    const auto middle = [&]
    {
        Run(0.5 + Application::fixedFrame / 2);
        return transform.GetLocalEuler().z;
    };

    // A turn is added to the present angle: 270 + 90 = 360, with 315 halfway. The end reads as 0.
    TweenTurn(transform, {0, 0, 90}, 1)->ease = Ease::Linear;
    EXPECT_NEAR(middle(), 315, 7);
    Run(0.6);
    EXPECT_EQ(transform.GetLocalEuler().z, 0); // not 360

    // More than two whole turns backwards from 0: halfway is -382.5, which reads as 337.5, and the
    // end -765 reads as 315.
    TweenTurn(transform, {0, 0, -720 - 45}, 1)->ease = Ease::Linear;
    EXPECT_NEAR(middle(), 720 - 382.5f, 14);
    Run(0.6);
    EXPECT_EQ(transform.GetLocalEuler().z, 315);

    // A rotation names the angle to reach. From 315 to 45 the short way leads up through 360, so
    // the middle lies at 0; adding 180 moves the comparison away from the jump between 360 and 0.
    TweenRotation(transform, {0, 0, 45}, 1)->ease = Ease::Linear;
    EXPECT_NEAR(NormalizeAngle(middle() + 180), 180, 3);
    Run(0.6);
    EXPECT_EQ(transform.GetLocalEuler().z, 45);
}

TEST_F(TweenTest, RunsInTheOrderOfCreationAndCallsInTheirs)
{
    Transform& transform = AddObject().transform;
    for (const std::string name : {"a", "b"})
    {
        const TweenRun tween = TweenPosition(transform, Vector3::One, 0.1f, Note(name + " complete"));
        tween->onStart = Note(name + " start");
        tween->onPlay = Note(name + " play");
    }
    EXPECT_EQ(TakeLog(), Log{});
    RunFrame();
    EXPECT_EQ(TakeLog(), (Log{"a start", "a play", "b start", "b play"}));
    Run(0.2);
    EXPECT_EQ(TakeLog(), (Log{"a complete", "b complete"}));
}

TEST_F(TweenTest, StartsFromWhereItsStartCallPutTheTarget)
{
    Transform& transform = AddObject().transform;
    const TweenRun tween = TweenPositionX(transform, 10, 1);
    tween->ease = Ease::Linear;
    tween->onStart = {&transform, [&] { transform.SetLocalPosition({8, 0, 0}); }};
    Run(0.5);
    // The start is read after onStart: from 8 to 10, half the way is 9. Read at creation, it would
    // have been 0 and the middle 5.
    EXPECT_NEAR(transform.GetLocalPosition().x, 9, 0.1f);
}

TEST_F(TweenTest, GoesOnWhileInactiveAndEndsSilentlyWithItsTarget)
{
    SceneObject& hidden = AddObject();
    SceneObject& doomed = AddObject();
    SpriteRenderer& sprite = hidden.AddComponent<SpriteRenderer>();
    TweenAlpha(sprite, 0.25f, 0.2f, Note("hidden"));
    const TweenRun lost = TweenPositionX(doomed.transform, 1, 0.2f, Note("doomed"));
    hidden.SetActive(false);
    RunFrame();
    Destroy(&doomed);
    Run(0.3);
    EXPECT_EQ(sprite.color.a, 0.25f);
    EXPECT_EQ(TakeLog(), Log{"hidden"});
    EXPECT_FALSE(lost->IsRunning());
}

TEST_F(TweenTest, StandsStillWithTheGame)
{
    Transform& transform = AddObject().transform;
    TweenPositionX(transform, 1, 0.1f);
    engine::clock.timeScale = 0;
    Run(1);
    EXPECT_EQ(transform.GetLocalPosition().x, 0);
    engine::clock.timeScale = 1;
    Run(0.1);
    EXPECT_EQ(transform.GetLocalPosition().x, 1);
}

TEST_F(TweenTest, ACallMayStopRestartDestroyOrStartOthers)
{
    SceneObject& object = AddObject();
    const Ref<SceneObject> reference = &object;
    int laps = 0;
    const TweenRun lap = TweenTurn(object.transform, {0, 0, 90}, 0.1f);
    // Each Play adds another 90 degrees, so three laps end at 270. The third completion starts a
    // tween of no length whose own completion destroys the object, which happens only in the
    // frames after Run(0.3).
    lap->onComplete = {&owner, [&, tween = lap.get()]
                       {
                           if (++laps < 3) tween->Play();
                           else TweenPositionX(object.transform, 5, 0, {&owner, [&] { DestroyNow(&object); }});
                       }};
    const TweenRun stopped = TweenPositionY(object.transform, 5, 0.1f, Note("never"));
    stopped->onPlay = {&owner, [&] { stopped->Stop(); }};
    Run(0.3);
    EXPECT_EQ(object.transform.GetLocalEuler().z, 270);
    RunFrame();
    RunFrame();
    EXPECT_FALSE(reference);
    EXPECT_EQ(laps, 3);
    EXPECT_EQ(TakeLog(), Log{});
}

TEST_F(TweenTest, SequencesLoseNoTimeBetweenTheirSteps)
{
    SpriteRenderer& sprite = Add<SpriteRenderer>();
    SceneObject& doomed = AddObject();
    const auto sequence = std::make_shared<TweenSequence>();
    sequence->Append(TweenAlpha(sprite, 0, 0.05f, Note("dark")));
    sequence->Append(Note("change"));
    sequence->Append(TweenPositionX(doomed.transform, 1, 10));
    sequence->Append(TweenAlpha(sprite, 1, 0.05f));
    sequence->onComplete = Note("bright");
    // The step of ten seconds loses its target before the sequence plays. It has to be passed over
    // without taking time, or "bright" could not come after 0.1 seconds.
    DestroyNow(&doomed);
    Run(1);
    EXPECT_EQ(sprite.color.a, 1); // its tweens wait for it
    EXPECT_EQ(TakeLog(), Log{});

    for (int round = 0; round < 2; ++round)
    {
        sequence->Play();
        Run(0.05);
        EXPECT_EQ(sprite.color.a, 0);
        EXPECT_EQ(TakeLog(), (Log{"dark", "change"}));
        Run(0.05);
        EXPECT_EQ(sprite.color.a, 1);
        EXPECT_EQ(TakeLog(), Log{"bright"});
    }

    sequence->Play();
    Run(0.05);
    // Playing again goes back to the first step, so "dark" and "change" come twice and "bright"
    // not at all.
    sequence->Play(); // again, from the middle
    Run(0.05);
    EXPECT_EQ(TakeLog(), (Log{"dark", "change", "dark", "change"}));
    sequence->Stop();
    Run(1);
    EXPECT_EQ(TakeLog(), Log{});
}

TEST_F(TweenTest, AnEmptySequenceCompletes)
{
    const auto sequence = std::make_shared<TweenSequence>();
    sequence->onComplete = Note("done");
    sequence->Play();
    EXPECT_EQ(TakeLog(), Log{});
    RunFrame();
    EXPECT_EQ(TakeLog(), Log{"done"});
}
