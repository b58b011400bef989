/*
 * Measures the search for ways over a 2D ground, by polygons and by a grid, and the frames of
 * characters that walk. GroundGame builds the scene, lets NavigationManager make the engine for
 * the chosen method and keeps a pointer to it, so FindWay can ask it directly without a frame. One
 * pair of benchmarks resets the holes before each search and the other searches a finished ground,
 * so their difference is the cost of building. The last one uses ground without obstacles and runs
 * whole frames.
 */
#include "characters/NPC.h"
#include "engine/core/Log.h"
#include "engine/shapes/PolygonCollider.h"
#include "engine/resources/Resources.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/NavigationManager.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "navigation/NavigationEngine.h"
#include "navigation/NavigationMesh.h"
#include "navigation/Paths.h"
#include "tests/support/TemporaryGame.h"
#include <benchmark/benchmark.h>
#include <numbers>

using namespace Vel;

namespace
{

/// A game with a ground of 20 by 10 units, and obstacles of eight corners in rows of ten.
class GroundGame : TemporaryGame
{
public:
    using TemporaryGame::RunFrame;
    using Outline = engine::Region::Path;

    NavigationMesh* area = nullptr;

    GroundGame(Vel_NavigationMethod method, int obstacles)
    {
        engine::layers.SetNames({"Default", "Ignore Raycast", "NavMesh"});
        auto& settings = engine::resources.Create<SettingsManager>();
        settings.spawnPersistentEngineTemplate = false;
        settings.cameraPerspective = CameraPerspective::TwoD;
        KickStarter::SetSettingsManager(&settings);

        engine::SceneObject& object = engine::scenes.CreateObject("GameEngine");
        auto& kickStarter = object.AddComponent<KickStarter>();
        object.AddComponent<EventManager>();
        auto& scene = object.AddComponent<SceneSettings>();
        auto& manager = object.AddComponent<NavigationManager>();
        KickStarter::SetGameEngine(&object);
        KickStarter::SetPersistentEngine();
        KickStarter::stateHandler()->Register(&kickStarter); // which runs the characters

        area = &AddPolygon({{-10, -5}, {10, -5}, {10, 5}, {-10, 5}}).Owner().AddComponent<NavigationMesh>();
        area->characterEvasion = CharacterEvasion::None;
        for (int index = 0; index < obstacles; ++index)
            area->polygonColliderHoles.emplace_back(&AddPolygon(MakeObstacle(index)));
        // The method and the mesh must be set before OnAwake, and the engine can be fetched only
        // after it, as the manager sets it up there.
        scene.navigationMethod = method;
        scene.navMesh = area;
        manager.OnAwake(area);
        engine = manager.navigationEngine;
    }

    /// From one corner of the ground to the other.
    std::vector<engine::Vector3> FindWay() const
    {
        return engine->GetPointsArray({-9.8f, -4.8f}, engine::Vector3(9.8f, 4.8f), nullptr);
    }

private:
    // This name doesn't hide the namespace, since before "::" the language looks only for
    // namespaces and types.
    NavigationEngine* engine = nullptr;
    // As a member it exists before the body of the constructor runs, so it covers the building of
    // the scene too.
    engine::LogCapture log; // such a scene lacks much that the framework asks for

    static Outline MakeObstacle(int index)
    {
        // Index 13 is column 3, row 1, at (-2.8, -1.5), where odd columns sit 0.3 higher. With a
        // radius of 0.7, neighbours in a row are 1.9 apart and leave a gap to pass through. The 50
        // obstacles stay inside the ground and clear of the corners where FindWay begins and ends.
        const engine::Vector2 center{index % 10 * 1.9f - 8.5f, index / 10 * 1.8f - 3.6f + index % 2 * 0.3f};
        Outline outline;
        for (int corner = 0; corner < 8; ++corner)
        {
            // The corners lie 45 degrees apart, counterclockwise from the right.
            const float angle = std::numbers::pi_v<float> * corner / 4;
            outline.push_back(center + engine::Vector2(std::cos(angle), std::sin(angle)) * 0.7f);
        }
        return outline;
    }

    static engine::PolygonCollider& AddPolygon(const Outline& outline)
    {
        auto& polygon = engine::scenes.CreateObject("Polygon").AddComponent<engine::PolygonCollider>();
        polygon.SetPathCount(1);
        polygon.SetPath(0, outline);
        polygon.isTrigger = true;
        return polygon;
    }
};

void BuildGroundAndFindWay(benchmark::State& state, Vel_NavigationMethod method)
{
    const GroundGame game(method, 50);
    for (auto _ : state)
    {
        // Has the ground cut anew, so each round pays for the building as well as for the search.
        game.area->ResetHoles();
        benchmark::DoNotOptimize(game.FindWay());
    }
    // The number of points in the way found, which shows how the results of the two methods
    // differ.
    state.counters["corners"] = static_cast<double>(game.FindWay().size());
}
BENCHMARK_CAPTURE(BuildGroundAndFindWay, Polygons, Vel_NavigationMethod::PolygonCollider);
BENCHMARK_CAPTURE(BuildGroundAndFindWay, Grid, Vel_NavigationMethod::AStar2D);

void FindWayOverGround(benchmark::State& state, Vel_NavigationMethod method)
{
    const GroundGame game(method, 50);
    for (auto _ : state)
        benchmark::DoNotOptimize(game.FindWay());
}
BENCHMARK_CAPTURE(FindWayOverGround, Polygons, Vel_NavigationMethod::PolygonCollider);
BENCHMARK_CAPTURE(FindWayOverGround, Grid, Vel_NavigationMethod::AStar2D);

void FrameOfWalkingCharacters(benchmark::State& state)
{
    GroundGame game(Vel_NavigationMethod::PolygonCollider, 0);
    auto& path = engine::scenes.CreateObject("Path").AddComponent<Paths>();
    path.nodes = {{-9, -4}, {9, -4}, {9, 4}, {-9, 4}};
    path.pathType = Vel_PathType::Loop;
    for (int index = 0; index < state.range(0); ++index)
    {
        engine::SceneObject& object = engine::scenes.CreateObject("Walker");
        // 50 walkers stand from x = -8 to 6.7 on the lower side of the loop, between nodes 0 and
        // 1, the two indices that SetPath gets.
        object.transform.SetPosition({index * 0.3f - 8, -4});
        object.AddComponent<NPC>().SetPath(&path, 1, 0);
    }
    game.RunFrame();
    for (auto _ : state)
        game.RunFrame();
}
BENCHMARK(FrameOfWalkingCharacters)->Arg(0)->Arg(50);

} // namespace
