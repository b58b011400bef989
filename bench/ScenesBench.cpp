/*
 * Measures the longest frame during changes of scene, the hitch that a player would see.
 * ChangeToSixLayers writes large pictures with MakeLayer, shows a small scene in a window and then
 * loads the large one in the background. WalkThroughTheSample goes through rooms of the sample
 * game with its own scene changer and also reports the memory in use. Both start their frames 16
 * ms apart, which gives work in the background the time it would have in a real game, and both
 * leave the pauses out of the frame time.
 */
#include "engine/app/Application.h"
#include "engine/core/Background.h"
#include "engine/core/Log.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Picture.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "tests/support/TemporaryGame.h"
#include <benchmark/benchmark.h>
#include <chrono>
#include <cstdlib>
#include <fstream>
#include <thread>

using namespace engine;

namespace
{

/// As hard to read as a painted picture: soft colours with a grain.
std::string MakeLayer(int number)
{
    Picture layer{1920, 1080, std::vector<std::uint8_t>(1920 * 1080 * 4)};
    std::uint32_t grain = 1;
    for (std::size_t i = 0; i < layer.pixels.size(); i++)
    {
        // Unsigned numbers wrap on overflow, and the start value is fixed, so the noise is the
        // same in each run.
        grain = grain * 1664525 + 1013904223;
        const std::size_t x = i / 4 % 1920, y = i / 4 / 1920;
        const bool isAlpha = i % 4 == 3;
        // Layer 0 is opaque all over. Layer 2 is transparent in rows 0 to 300, so the layers
        // behind show through.
        const bool isCovered = number == 0 || y > 150u * number;
        // Red, green and blue rise at different rates across the picture: at x = 160, y = 320 they
        // are 10, 30 and 50. The top two bits of the noise add 0 to 3, which makes the picture
        // harder to compress.
        layer.pixels[i] = static_cast<std::uint8_t>(isAlpha ? isCovered * 255 : (x + y * (i % 4)) / 16 + (grain >> 30));
    }
    return EncodePng(layer);
}

/// The longest frame from the wish to change to the first frames of a scene with six layers of 1920 by 1080, in a
/// window that shows something already.
void ChangeToSixLayers(benchmark::State& state)
{
    // Set before the window opens, as SDL reads it when its video starts. It needs no display.
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    TemporaryGame game;
    std::string objects = R"({"name": "Camera", "position": [0, 0, -10],
                              "components": [{"type": "Camera", "size": 5.4}]})";
    for (int i = 0; i < 6; i++)
    {
        const std::string name = "layer" + std::to_string(i);
        game.WriteFile("pictures/" + name + ".png", MakeLayer(i));
        objects += R"(, {"name": ")" + name + R"(", "components": [{"type": "SpriteRenderer", "sprite": ")" + name +
                   R"(", "order": )" + std::to_string(i) + "}]}";
    }
    game.WriteFile("scenes/Second.json", R"({"objects": [)" + objects + "]}");
    game.WriteFile("pictures/square.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="99" height="99"/>)");
    game.WriteFile("scenes/Empty.json", R"({"objects": [
        {"name": "Camera", "position": [0, 0, -10], "components": [{"type": "Camera"}]},
        {"name": "Square", "components": [{"type": "SpriteRenderer", "sprite": "square"}]}]})");

    using Clock = std::chrono::steady_clock;
    Clock::duration longest{};
    for (auto _ : state)
    {
        state.PauseTiming();
        game.Start();
        painter.OpenWindow("Bench", 1280, 720);
        painter.StartCard();
        background.isAwaited = false;
        // Gets the first scene onto the window, so the costs of starting don't count as part of
        // the change.
        for (int frame = 0; frame < 3; frame++)
            game.RunFrame();
        state.ResumeTiming();

        std::shared_ptr<SceneOperation> operation;
        // Counts only frames at whose end the load is done, so three such frames run. The first
        // pass sets the operation before this step reads it.
        for (int after = 0; after < 3; after += operation->IsDone())
        {
            const Clock::time_point start = Clock::now();
            // Inside the measured frame, so the cost of the request itself counts too.
            if (!operation) operation = scenes.LoadAsync("Second");
            game.RunFrame();
            longest = std::max(longest, Clock::now() - start);
            std::this_thread::sleep_until(start + std::chrono::milliseconds(16));
        }
    }
    state.counters["longestFrameMs"] = std::chrono::duration<double, std::milli>(longest).count();
}
BENCHMARK(ChangeToSixLayers)->Unit(benchmark::kMillisecond)->Iterations(5);

/// The longest frame on the way through some rooms of the sample and back, at the usual pace, and the memory
/// afterwards.
void WalkThroughTheSample(benchmark::State& state)
{
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    using Clock = std::chrono::steady_clock;
    Clock::duration longest{};
    const LogCapture log;
    for (auto _ : state)
    {
        const TemporaryFolder folder;
        Application application({.gameFolder = "sample", .dataFolder = folder.path});
        application.Start();
        for (const std::string room : {"shore", "room", "cabinet", "room", "cabinet", "shore"})
        {
            Vel::KickStarter::sceneChanger()->ChangeScene(room, true);
            // Stays at 0 until the room is the current scene, then lets it run for ten frames.
            for (int after = 0; after < 10; after += Vel::SceneChanger::CurrentSceneName() == room)
            {
                const Clock::time_point start = Clock::now();
                application.RunFrame(Application::fixedFrame);
                longest = std::max(longest, Clock::now() - start);
                std::this_thread::sleep_until(start + std::chrono::milliseconds(16));
            }
        }
        long pages = 0;
        // The second number in this Linux file is the resident memory in pages, and it overwrites
        // the first. At 4096 bytes a page, 50,000 pages are 204.8 MB. It is read while the
        // application still exists, and the counter keeps the value of the last round.
        std::ifstream("/proc/self/statm") >> pages >> pages;
        state.counters["memoryMB"] = static_cast<double>(pages) * 4096 / 1e6;
    }
    state.counters["longestFrameMs"] = std::chrono::duration<double, std::milli>(longest).count();
}
BENCHMARK(WalkThroughTheSample)->Unit(benchmark::kMillisecond)->Iterations(3);

} // namespace
