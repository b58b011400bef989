/*
 * Measures saving and loading in the sample game, made larger with extra objects and variables.
 * LargeGame starts the application without a window and runs frames until saving is allowed, so
 * each benchmark begins with a game that can be saved. Save and Load start the work and run frames
 * until the event for its end has fired. SaveWithPicture instead runs ten frames after each save
 * and reports the longest, as that is what a player would notice.
 */
#include "engine/app/Application.h"
#include "engine/core/Background.h"
#include "engine/core/Log.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "menus/PlayerMenus.h"
#include "persistence/SaveSystem.h"
#include "persistence/remember/RememberTransform.h"
#include "scripting/GVar.h"
#include "scripting/RuntimeVariables.h"
#include "scripting/VariablesManager.h"
#include "tests/support/TemporaryFolder.h"
#include <benchmark/benchmark.h>

using namespace Vel;

namespace
{

/// The sample game, with 500 more objects that are remembered and 200 more variables.
class LargeGame
{
public:
    engine::LogCapture log;
    TemporaryFolder folder;
    // Comes after the folder, whose path its constructor needs, and so is destroyed before the
    // folder.
    engine::Application application;

    LargeGame() : application({.gameFolder = "sample", .dataFolder = folder.path, .scene = "shore", .headless = true})
    {
        application.Start();
        // At least one frame runs before the menus are asked.
        do
        {
            RunFrame();
        } while (KickStarter::playerMenus()->IsSavingLocked());
        for (int number = 0; number < 500; ++number)
        {
            auto& recorder = engine::scenes.CreateObject("Thing").AddComponent<RememberTransform>();
            // Each recorder needs its own number to be told apart in the save: 1,000,000 to
            // 1,000,499. The variables below get 1000 to 1199 in the same way.
            recorder.constantID = 1'000'000 + number;
        }
        for (int number = 0; number < 200; ++number)
        {
            auto variable = std::make_shared<GVar>();
            variable->id = 1000 + number;
            variable->type = VariableType::String;
            variable->textVal = "What the player has done so far";
            KickStarter::runtimeVariables()->globalVars.push_back(variable);
        }
        // Lets the new objects start before the first save.
        RunFrame();
    }

    void Save()
    {
        Await(EventManager::OnFinishSaving, [] { SaveSystem::SaveGame(1); });
    }
    void Load()
    {
        Await(EventManager::OnFinishLoading, [] { SaveSystem::LoadGame(1); });
    }
    void RunFrame() { application.RunFrame(engine::Application::fixedFrame); }
    /// What begins may end within the call.
    template <class Subject>
    void Await(engine::Event<void(Subject)>& end, void (*begin)())
    {
        // Static, because the listener is a plain function pointer and can't capture a local
        // variable. It is therefore cleared before each use.
        static bool hasEnded;
        hasEnded = false;
        const auto note = +[](Subject) { hasEnded = true; };
        // Must come before begin, or an end within that call would go unheard and the loop would
        // never stop.
        end.Add(note);
        begin();
        while (!hasEnded)
            RunFrame();
        end.Remove(note);
    }
    static SettingsManager& Settings() { return *KickStarter::settingsManager(); }
};

void SaveGame(benchmark::State& state)
{
    LargeGame game;
    for (auto _ : state)
        game.Save();
}
BENCHMARK(SaveGame)->Unit(benchmark::kMillisecond);

void LoadGame(benchmark::State& state)
{
    LargeGame game;
    // Gives the loop a save to load, since the folder starts out empty.
    game.Save();
    for (auto _ : state)
        game.Load();
}
BENCHMARK(LoadGame)->Unit(benchmark::kMillisecond);

/// The longest frame while the game is saved with a picture. With the argument 1, another thread writes.
void SaveWithPicture(benchmark::State& state)
{
    LargeGame game;
    // Changed only after the game has started, since the settings manager comes from the running
    // game.
    LargeGame::Settings().saveScreenshots = SaveScreenshots::Always;
    LargeGame::Settings().saveWithThreading = state.range(0) == 1;
    engine::background.isAwaited = false;
    for (auto _ : state)
    {
        SaveSystem::SaveGame(1);
        double longest = 0;
        for (int frame = 0; frame < 10; ++frame)
        {
            const auto start = std::chrono::steady_clock::now();
            game.RunFrame();
            const std::chrono::duration<double> taken = std::chrono::steady_clock::now() - start;
            longest = std::max(longest, taken.count());
        }
        // Given in seconds. With UseManualTime, it takes the place of the measured time of the
        // round.
        state.SetIterationTime(longest);
    }
}
BENCHMARK(SaveWithPicture)->Arg(0)->Arg(1)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
