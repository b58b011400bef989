#include "engine/core/Log.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "tests/support/TemporaryGame.h"
#include <benchmark/benchmark.h>
#include <chrono>

using namespace engine;

namespace
{

double MillisecondsOf(auto&& act)
{
    const auto start = std::chrono::steady_clock::now();
    act();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

/// The start of a game with so many texts and as many recorded voices, and a change to its next scene.
void StartALargeGame(benchmark::State& state)
{
    const auto count = static_cast<int>(state.range(0));
    const LogCapture log; // such a game lacks much that the framework asks for
    TemporaryGame game;
    std::string lines;
    for (int id = 0; id < count; ++id)
    {
        const std::string number = std::to_string(id);
        lines += (id == 0 ? "" : ",\n") + (R"({"lineID": )" + number) + R"(, "text": "Line )" + number +
                 R"(", "translationText": ["Línea )" + number + R"("]})";
        game.WriteFile("Speech/" + std::to_string(id % 50) + "/Narrator" + number + ".wav", "");
    }
    game.WriteFile("assets/speech.json", R"({"type": "SpeechManager", "Languages": [{"name": "English"},
        {"name": "Español"}], "lines": [)" + lines +
                                             "]}");
    game.WriteFile("assets/References.json", R"({"type": "References", "speechManager": "speech"})");
    for (const char* scene : {"scenes/Empty.json", "scenes/Second.json"})
    {
        game.WriteFile(scene, R"({"objects": [{"name": "GameEngine", "components": [{"type": "KickStarter"},
            {"type": "MultiSceneChecker"}, {"type": "PlayerInput"}, {"type": "SceneSettings"}, {"type": "Dialog"},
            {"type": "ActionListManager"}, {"type": "EventManager"}]}]})");
    }

    double start = 0, change = 0;
    for (auto _ : state)
    {
        start += MillisecondsOf(
            [&]
            {
                game.Start();
                game.RunFrame();
            });
        change += MillisecondsOf(
            [&]
            {
                Vel::KickStarter::sceneChanger()->ChangeScene("Second", true);
                game.Run(0.05);
            });
    }
    state.counters["startMs"] = benchmark::Counter(start, benchmark::Counter::kAvgIterations);
    state.counters["changeMs"] = benchmark::Counter(change, benchmark::Counter::kAvgIterations);
}
BENCHMARK(StartALargeGame)->Arg(1'000)->Arg(10'000)->Arg(100'000)->Unit(benchmark::kMillisecond)->Iterations(3);

} // namespace
