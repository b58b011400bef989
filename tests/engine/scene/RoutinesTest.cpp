/*
 * Checks when routines go on, what ends them and what they leave behind. Worker holds the routines
 * and a log; a test starts one with StartRoutine(), runs frames and compares what was noted up to
 * each wait. RoutineRun tells whether a routine still runs, and the use counts of shared pointers
 * show whether its local values have been released. Besides the normal course, the tests cover
 * routines that stop themselves, fail, or begin while their component is being destroyed.
 */
#include "engine/reflect/Register.h"
#include "engine/scene/Routines.h"
#include "tests/support/SceneTest.h"

using namespace engine;

namespace
{

class Worker : public Component
{
    REFLECT(Worker, Component)

public:
    std::vector<std::string> log;
    // StopsItself() keeps a copy, so a use count of 2 means that the routine's values still exist,
    // and 1 that they are gone.
    std::shared_ptr<int> token = std::make_shared<int>();
    std::shared_ptr<int> farewells; ///< counted when it says something at its end

    void Note(std::string text) { log.push_back(std::move(text)); }
    std::vector<std::string> TakeLog() { return std::exchange(log, {}); }

    // Both parameters are taken by value, so they live in the routine. A reference to a temporary
    // would dangle after the first wait.
    template <class WaitType>
    Routine NoteAfter(WaitType wait, std::string text)
    {
        co_await wait;
        Note(text);
    }

    Routine Steps()
    {
        Note("begin");
        co_await NextFrame();
        Note("second");
        co_await Instant();
        co_await Instant();
        Note("after instant");
        co_await Inner();
        Note("end");
    }

    Routine Instant()
    {
        Note("instant");
        co_return;
    }

    Routine Inner()
    {
        co_await NextFrame();
        Note("inner");
    }

    Routine StopsItself()
    {
        [[maybe_unused]] const std::shared_ptr<int> held = token;
        co_await NextFrame();
        // Stops this routine too, but the code runs on until it really has to wait. Instant()
        // finishes without waiting, so it doesn't count as that.
        StopAllRoutines();
        co_await Instant();
        Note("goes on to its next wait");
        co_await NextFrame();
        Note("never");
    }

    Routine LongChain(int links)
    {
        for (int link = 0; link < links; ++link)
            co_await Instant();
        Note("done");
    }

    // Static and with a count of its own, so it uses nothing of the component that is being
    // destroyed. The second increment would show that it wrongly went on after its wait.
    static Routine SayFarewell(std::shared_ptr<int> count)
    {
        ++*count;
        co_await NextFrame();
        ++*count;
    }

    Routine Fails()
    {
        co_await NextFrame();
        throw std::runtime_error("the lamp broke");
    }

protected:
    void OnDestroyed() override
    {
        if (!farewells) return;
        StartRoutine(SayFarewell(farewells));
    }
};

class RoutinesTest : public SceneTest
{
protected:
    using Log = std::vector<std::string>;
};

} // namespace

REGISTER_TYPE(Worker)

TEST_F(RoutinesTest, RunsAtOnceToItsFirstWaitAndLosesNoFrameInInstantOnes)
{
    Worker& worker = Add<Worker>();
    const RoutineRun run = worker.StartRoutine(worker.Steps());
    EXPECT_EQ(worker.TakeLog(), (Log{"begin"}));
    RunFrame();
    // One frame covers both calls of Instant() and the start of Inner(), whose own wait then takes
    // the next frame.
    EXPECT_EQ(worker.TakeLog(), (Log{"second", "instant", "instant", "after instant"}));
    EXPECT_TRUE(run.IsRunning());
    RunFrame();
    EXPECT_EQ(worker.TakeLog(), (Log{"inner", "end"}));
    EXPECT_FALSE(run.IsRunning());
}

TEST_F(RoutinesTest, WaitsFollowTheirClocks)
{
    Worker& worker = Add<Worker>();
    bool isOpen = false;
    worker.StartRoutine(worker.NoteAfter(Seconds(0.1), "game time"));
    worker.StartRoutine(worker.NoteAfter(RealSeconds(0.1), "real time"));
    worker.StartRoutine(worker.NoteAfter(Until([&] { return isOpen; }), "condition"));
    worker.StartRoutine(worker.NoteAfter(PhysicsStep(), "physics"));
    worker.StartRoutine(worker.NoteAfter(NextFrame(), "frame"));
    worker.StartRoutine(worker.NoteAfter(EndOfFrame(), "end of frame"));

    // With game time stopped, Seconds and PhysicsStep can't go on, while frames and real time do.
    // The name is qualified because a plain clock would clash with the C library's function.
    engine::clock.timeScale = 0;
    RunFrame();
    EXPECT_EQ(worker.TakeLog(), (Log{"frame", "end of frame"}));
    Run(1);
    EXPECT_EQ(worker.TakeLog(), (Log{"real time"}));

    engine::clock.timeScale = 1;
    isOpen = true;
    Run(0.05);
    EXPECT_EQ(worker.TakeLog(), (Log{"condition", "physics"}));
    // Two runs of 0.05 make the 0.1 seconds of game time; the second that passed while time stood
    // still adds nothing.
    Run(0.05);
    EXPECT_EQ(worker.TakeLog(), (Log{"game time"}));
}

TEST_F(RoutinesTest, OneThatStopsItselfGoesOnToItsNextWait)
{
    Worker& worker = Add<Worker>();
    const RoutineRun run = worker.StartRoutine(worker.StopsItself());
    EXPECT_EQ(worker.token.use_count(), 2);
    RunFrame();
    EXPECT_EQ(worker.TakeLog(), (Log{"instant", "goes on to its next wait"}));
    EXPECT_FALSE(run.IsRunning());
    EXPECT_EQ(worker.token.use_count(), 1); // its values are gone
    RunFrame();
    EXPECT_EQ(worker.TakeLog(), Log{});
}

TEST_F(RoutinesTest, EndsWithItsObjectButOutlivesADisabledComponent)
{
    Worker& worker = Add<Worker>();
    worker.StartRoutine(worker.NoteAfter(NextFrame(), "disabled"));
    worker.SetEnabled(false);
    RunFrame();
    EXPECT_EQ(worker.TakeLog(), (Log{"disabled"}));

    worker.StartRoutine(worker.NoteAfter(NextFrame(), "never"));
    // Switching the object off ends the routine for good, and switching it on again doesn't bring
    // it back.
    worker.Owner().SetActive(false);
    worker.Owner().SetActive(true);
    RunFrame();
    EXPECT_EQ(worker.TakeLog(), Log{});

    worker.Owner().SetActive(false);
    LogCapture messages;
    // Instant() would note its text at once, so the empty log shows that the body never began.
    worker.StartRoutine(worker.Instant());
    EXPECT_EQ(worker.TakeLog(), Log{});
    EXPECT_TRUE(messages.Contains("can't start"));
}

TEST_F(RoutinesTest, OneThatBeginsInAClosingCallbackEndsAtItsFirstWait)
{
    Worker& worker = Add<Worker>();
    // The test keeps a pointer of its own, as the worker is gone when the count is read. A use
    // count of 1 then means that worker and routine have both let go.
    const auto farewells = worker.farewells = std::make_shared<int>();
    Destroy(&worker.Owner());
    RunFrame();
    EXPECT_EQ(*farewells, 1);
    EXPECT_EQ(farewells.use_count(), 1);
    RunFrame();
    EXPECT_EQ(*farewells, 1);
}

TEST_F(RoutinesTest, AConditionMayEndItsOwnRoutine)
{
    Worker& worker = Add<Worker>();
    // The condition keeps a copy of this text and reads it after it has ended its own routine. If
    // the condition were released at that moment, the text would be gone; its length keeps it in
    // memory of its own, where such a read is more likely to show.
    const std::string answer = "a text too long to lie within the condition itself";
    std::string heard;
    bool isOver = false;
    worker.StartRoutine(worker.NoteAfter(Until(
                                             [&, answer]
                                             {
                                                 if (isOver) worker.Owner().SetActive(false);
                                                 if (isOver) heard = answer;
                                                 return isOver;
                                             }),
                                         "never"));
    isOver = true;
    RunFrame();
    EXPECT_EQ(heard, answer);
    EXPECT_EQ(worker.TakeLog(), Log{});
}

TEST_F(RoutinesTest, LongChainsNeedNoStack)
{
    Worker& worker = Add<Worker>();
    // The whole chain runs within this call, without a frame. If each finished link resumed its
    // caller through a nested call, 200,000 of them could use up the stack.
    worker.StartRoutine(worker.LongChain(200'000));
    EXPECT_EQ(worker.log.back(), "done");
}

TEST_F(RoutinesTest, AnErrorEndsTheRoutineAndIsReported)
{
    Worker& worker = Add<Worker>();
    const RoutineRun run = worker.StartRoutine(worker.Fails());
    LogCapture messages;
    // The error comes after the first wait, so it is thrown inside the frame, which has to catch
    // it and carry on.
    RunFrame();
    EXPECT_TRUE(messages.Contains("the lamp broke"));
    EXPECT_FALSE(run.IsRunning());
}
