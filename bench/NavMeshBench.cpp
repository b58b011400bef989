/*
 * Measures how long an agent waits before it sets out over ground that has just been made, and how
 * long the worst frame takes meanwhile. Each round builds a floor with walls outside the timing,
 * then adds the surface and the agent and runs frames until the agent moves. Frames start 16 ms
 * apart as in a real game, so the reported time includes the pauses between them.
 */
#include "engine/bodies/BoxCollider3D.h"
#include "engine/core/Background.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavMeshSurface.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "tests/support/TemporaryGame.h"
#include <benchmark/benchmark.h>
#include <chrono>
#include <thread>

using namespace engine;

namespace
{

void AddBox(Vector3 position, Vector3 size)
{
    auto& box = scenes.CreateObject("Box").AddComponent<BoxCollider3D>();
    box.size = size;
    box.GetTransform().SetPosition(position);
}

/// Until somebody sets out over a square ground of that many metres with a wall at every 20, and the longest frame
/// meanwhile, at the usual pace.
void SetOutOverNewGround(benchmark::State& state)
{
    using Clock = std::chrono::steady_clock;
    const auto side = static_cast<float>(state.range(0));
    Clock::duration longest{};
    for (auto _ : state)
    {
        state.PauseTiming();
        TemporaryGame game;
        background.isAwaited = false;
        // The floor is 1 thick with its centre at -0.5, so its top lies at 0.
        AddBox({0, -0.5f, 0}, {side, 1, side});
        // For a side of 40, x and z take -10 and 10, which makes 4 walls. A side of 400 makes 400.
        for (float x = 10 - side / 2; x < side / 2; x += 20)
            for (float z = 10 - side / 2; z < side / 2; z += 20)
                AddBox({x, 1, z}, {10, 2, 0.5f});
        // One unit in from both edges: (-19, 0, -19) for a side of 40. The goal is the opposite
        // corner.
        const Vector3 corner(1 - side / 2, 0, 1 - side / 2);
        state.ResumeTiming();

        scenes.CreateObject("Ground").AddComponent<NavMeshSurface>();
        NavAgent& agent = scenes.CreateObject("Agent").AddComponent<NavAgent>();
        agent.GetTransform().SetPosition(corner);
        agent.SetDestination({-corner.x, 0, -corner.z});
        while (agent.GetVelocity().Length() < 0.1f)
        {
            const Clock::time_point start = Clock::now();
            game.RunFrame();
            // Taken before the sleep, so the pause doesn't count as part of the frame.
            longest = std::max(longest, Clock::now() - start);
            std::this_thread::sleep_until(start + std::chrono::milliseconds(16));
        }
    }
    state.counters["longestFrameMs"] = std::chrono::duration<double, std::milli>(longest).count();
}
BENCHMARK(SetOutOverNewGround)->Arg(40)->Arg(200)->Arg(400)->Unit(benchmark::kMillisecond)->Iterations(1);

} // namespace
