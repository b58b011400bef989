/*
 * Measures how the start of a game and a change of scene grow with the number of its speech lines.
 * The game is written to a temporary folder: sound files, a JSON asset with the lines, the
 * references to it and two scenes of the same content. Each round starts the game and then changes
 * to the scene "Second". Both parts are timed by hand and reported as counters of their own, as
 * the benchmark's own time is their sum.
 */
#include "engine/core/Log.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "tests/support/TemporaryGame.h"
#include "tests/support/WriteSound.h"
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

/// Links to a few files, which take no room on the disk.
void WriteVoices(const std::filesystem::path& folder, int count)
{
    constexpr int speakers = 50;
    // The folder is the remainder by 50: id 123 becomes "23/Narrator123.ogg".
    const auto fileOf = [&](int id)
    { return folder / std::to_string(id % speakers) / ("Narrator" + std::to_string(id) + ".ogg"); };
    for (int id = 0; id < count; ++id)
    {
        std::filesystem::create_directories(fileOf(id).parent_path());
        // The first 50 ids get real files and later ones link to them, so the ids must rise from
        // 0. Id 123 links to Narrator23.ogg, which already exists in the same folder.
        if (id < speakers) WriteSound(fileOf(id), std::vector<float>(44100, 0.1f));
        else std::filesystem::create_hard_link(fileOf(id % speakers), fileOf(id));
    }
}

/// The start of a game with so many texts and as many recorded voices, and a change to its next scene. The lines refer
/// to their voices directly, or leave them to be found by their names.
void StartALargeGame(benchmark::State& state)
{
    const auto count = static_cast<int>(state.range(0));
    const bool isDirect = state.range(1) != 0;
    const LogCapture log; // such a game lacks much that the framework asks for
    TemporaryGame game;
    WriteVoices(game.folder.path / "game/Speech", count);
    std::string lines;
    for (int id = 0; id < count; ++id)
    {
        const std::string number = std::to_string(id);
        const std::string voice = isDirect ? R"(, "customAudioClip": "Narrator)" + number + "\"" : "";
        lines += (id == 0 ? "" : ",\n") + (R"({"lineID": )" + number) + R"(, "text": "Line )" + number +
                 R"(", "translationText": ["Línea )" + number + R"("])" + voice + "}";
    }
    const std::string way = isDirect ? "ByDirectReference" : "ByNamingConvention";
    game.WriteFile("assets/speech.json", R"({"type": "SpeechManager", "Languages": [{"name": "English"},
        {"name": "Español"}], "referenceSpeechFiles": ")" +
                                             way + R"(", "lines": [)" + lines + "]}");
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
    // The sums run over all rounds, and kAvgIterations divides them by the number of rounds.
    state.counters["startMs"] = benchmark::Counter(start, benchmark::Counter::kAvgIterations);
    state.counters["changeMs"] = benchmark::Counter(change, benchmark::Counter::kAvgIterations);
}
// Three sizes, each with both kinds of reference, make six runs. The fixed three rounds keep the
// largest ones from taking too long.
BENCHMARK(StartALargeGame)
    ->ArgNames({"lines", "direct"})
    ->ArgsProduct({{1'000, 10'000, 100'000}, {0, 1}})
    ->Unit(benchmark::kMillisecond)
    ->Iterations(3);

} // namespace
