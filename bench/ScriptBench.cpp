/*
 * Times three loads on the scripting layer: one run of a list of a thousand plain actions, a frame
 * while a thousand lists wait, and the replacement of variable tokens in a text. Each benchmark
 * first builds a ScriptGame, whose constructor gives KickStarter its settings and its engine
 * object, and then prepares its lists or variables. That work lies outside the timed loop and
 * isn't counted. The game has to stay alive until the loop is over.
 */
#include "engine/core/Log.h"
#include "engine/resources/Resources.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "scripting/Action.h"
#include "scripting/ActionListManager.h"
#include "scripting/AdvGame.h"
#include "scripting/Cutscene.h"
#include "scripting/GVar.h"
#include "scripting/RuntimeVariables.h"
#include "tests/support/TemporaryGame.h"
#include <benchmark/benchmark.h>

using namespace Vel;

namespace
{

/// A game in which scripts can run.
class ScriptGame : TemporaryGame
{
public:
    using TemporaryGame::RunFrame;

    ScriptGame()
    {
        auto& settings = engine::resources.Create<SettingsManager>();
        settings.spawnPersistentEngineTemplate = false;
        KickStarter::SetSettingsManager(&settings);

        engine::SceneObject& object = engine::scenes.CreateObject("GameEngine");
        object.AddComponent<KickStarter>();
        object.AddComponent<EventManager>();
        object.AddComponent<ActionListManager>();
        KickStarter::SetGameEngine(&object);
        KickStarter::SetPersistentEngine();
    }

    static ActionList& AddList(const std::vector<std::shared_ptr<Action>>& steps)
    {
        auto& list = engine::scenes.CreateObject("List").AddComponent<Cutscene>();
        list.actions = steps;
        return list;
    }

private:
    engine::LogCapture log; // such a scene lacks much that the framework asks for
};

/// Waits for the next frame, again and again.
class Waiting : public Action
{
public:
    float Run() override
    {
        // Nothing here sets isRunning back to false, so a list with this step doesn't end by
        // itself and is still waiting in later frames.
        isRunning = true;
        return defaultPauseTime;
    }
};

void InstantSteps(benchmark::State& state)
{
    const ScriptGame game;
    std::vector<std::shared_ptr<Action>> steps;
    for (int index = 0; index < 1000; ++index)
        steps.push_back(std::make_shared<Action>());
    ActionList& list = ScriptGame::AddList(steps);

    for (auto _ : state)
        list.Interact();
    // Counts steps rather than runs: 500 iterations are reported as 500,000 items.
    state.SetItemsProcessed(state.iterations() * 1000);
}

void WaitingLists(benchmark::State& state)
{
    ScriptGame game;
    // The lists are started here, so the loop below measures only what waiting costs.
    for (int index = 0; index < 1000; ++index)
        ScriptGame::AddList({std::make_shared<Waiting>()}).Interact();

    for (auto _ : state)
        game.RunFrame();
}

/// Twenty variables in one text.
void ExpandTokens(benchmark::State& state)
{
    const ScriptGame game;
    std::string text;
    for (int id = 0; id < 20; ++id)
    {
        // The same id goes into the variable and into its token, so the twenty tokens all have a
        // variable to find: id 3 belongs to "[var:3]".
        const auto variable = std::make_shared<GVar>();
        variable->id = id;
        variable->type = VariableType::Integer;
        KickStarter::runtimeVariables()->globalVars.push_back(variable);
        text += "There are [var:" + std::to_string(id) + "] of them. ";
    }
    for (auto _ : state)
        benchmark::DoNotOptimize(AdvGame::ConvertTokens(text));
}

} // namespace

BENCHMARK(InstantSteps)->Unit(benchmark::kMicrosecond);
BENCHMARK(WaitingLists)->Unit(benchmark::kMicrosecond);
BENCHMARK(ExpandTokens)->Unit(benchmark::kMicrosecond);
