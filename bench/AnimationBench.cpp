/*
 * Measures what a frame costs when many objects each play a looping clip. One clip with nine
 * tracks, three fields on each of three children, and one controller are built in memory and
 * shared by the animators. The run with no objects gives the cost of an empty frame to compare
 * with.
 */
#include "engine/animation/Animator.h"
#include "engine/resources/Resources.h"
#include "tests/support/TemporaryGame.h"
#include <benchmark/benchmark.h>

using namespace engine;

/// Each moves, turns and fades three parts of its object.
static void FrameOfAnimators(benchmark::State& state)
{
    TemporaryGame game;
    auto& clip = resources.Create<AnimationClip>("Wave");
    clip.loop = true;
    for (const char* child : {"", "Body", "Head"})
    {
        for (const char* field : {"position.x", "position.y", "rotation.z"})
            clip.tracks.push_back({.child = child, .field = field, .curve = Curve::EaseInOut(0, 0, 1, 5)});
    }
    auto& controller = resources.Create<AnimatorController>("Waver");
    controller.layers.push_back({.states = {{.name = "Wave", .clip = &clip}}});
    for (int index = 0; index < state.range(0); ++index)
    {
        SceneObject& object = scenes.CreateObject("Waver");
        object.AddChild(std::make_unique<SceneObject>("Body")).AddChild(std::make_unique<SceneObject>("Head"));
        object.AddComponent<Animator>().SetController(&controller);
    }
    // One frame before the timing keeps the first frame of the new objects out of the result.
    game.RunFrame();
    for (auto _ : state)
        game.RunFrame();
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(FrameOfAnimators)->Arg(0)->Arg(1'000)->Unit(benchmark::kMillisecond);
