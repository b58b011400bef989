/*
 * Measures basic costs of the engine: frames of plain components, waiting routines and running
 * tweens, the firing of an event, and the loading of a scene. Most of these use the component
 * Busy, whose methods do next to nothing, so that the time goes to the engine's own work. Each
 * benchmark builds its own game, and the argument sets how many objects, routines, tweens or
 * listeners there are.
 */
#include "engine/core/Event.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "tests/support/TemporaryGame.h"
#include <benchmark/benchmark.h>

using namespace engine;

namespace
{

class Busy : public Component
{
    REFLECT(Busy, Component, count)

public:
    int count = 0;

    Routine WaitFor(double seconds) { co_await Seconds(seconds); }
    void OnEvent(int number) { count += number; }

protected:
    void OnFrame() override { ++count; }
    void OnLateFrame() override { ++count; }
};

} // namespace

// LoadScene needs this, as its scene file names the component by the text "Busy" and sets its
// count.
REGISTER_TYPE(Busy)

static void FrameOfObjects(benchmark::State& state)
{
    TemporaryGame game;
    for (int index = 0; index < state.range(0); ++index)
        scenes.CreateObject("Busy").AddComponent<Busy>();
    game.RunFrame();
    for (auto _ : state)
        game.RunFrame();
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(FrameOfObjects)->Arg(100)->Arg(1'000)->Arg(10'000);

static void FrameWithWaitingRoutines(benchmark::State& state)
{
    TemporaryGame game;
    Busy& busy = scenes.CreateObject("Busy").AddComponent<Busy>();
    // A wait of 1e9 seconds doesn't end during the run, so each frame meets the same number of
    // waiting routines.
    for (int index = 0; index < state.range(0); ++index)
        busy.StartRoutine(busy.WaitFor(1e9));
    for (auto _ : state)
        game.RunFrame();
}
BENCHMARK(FrameWithWaitingRoutines)->Arg(0)->Arg(10'000);

static void FrameOfTweens(benchmark::State& state)
{
    TemporaryGame game;
    // The long duration keeps the tweens from finishing, so each frame has the same number to
    // move.
    for (int index = 0; index < state.range(0); ++index)
        TweenPosition(scenes.CreateObject("Moved").transform, {1, 2, 3}, 1e9f);
    for (auto _ : state)
        game.RunFrame();
}
BENCHMARK(FrameOfTweens)->Arg(0)->Arg(1'000);

static void FireEvent(benchmark::State& state)
{
    TemporaryGame game;
    Busy& busy = scenes.CreateObject("Busy").AddComponent<Busy>();
    Event<void(int)> event;
    // One object is added again and again, so the argument is the number of calls for each firing.
    for (int index = 0; index < state.range(0); ++index)
        event.Add(&busy, &Busy::OnEvent);
    for (auto _ : state)
        event(1);
}
BENCHMARK(FireEvent)->Arg(0)->Arg(1)->Arg(10);

static void LoadScene(benchmark::State& state)
{
    TemporaryGame game;
    std::string objects;
    for (int index = 0; index < state.range(0); ++index)
    {
        // The separator goes before each object but the first, since JSON allows no comma after
        // the last.
        objects += objects.empty() ? "" : ",\n";
        objects += R"({"name": "Busy )" + std::to_string(index) +
                   R"(", "position": [1, 2, 3], "components": [{"type": "Busy", "count": 5}]})";
    }
    game.WriteFile("scenes/Second.json", R"({"objects": [)" + objects + "]}");
    game.Start();
    for (auto _ : state)
    {
        // The time covers both the load and the frame that follows it.
        scenes.Load("Second");
        game.RunFrame();
    }
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(LoadScene)->Arg(1'000)->Arg(10'000)->Unit(benchmark::kMillisecond);
