/*
 * Times how long it takes to draw a perspective view of a hilly mesh and present it in a window,
 * for several mesh sizes and with the camera moving or still. The setup opens the window, places
 * the camera and the mesh, and runs one frame before the timing begins. The loop then calls only
 * the renderers and the painter, not the whole game frame.
 */
#include "engine/graphics/Camera.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Renderers.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Transform.h"
#include "tests/support/TemporaryGame.h"
#include <benchmark/benchmark.h>
#include <cstdlib>

using namespace engine;

namespace
{

/// Hills of so many triangles that lie around the origin.
Mesh& MakeHills(int triangles)
{
    // The hills are a grid of side by side squares with two triangles each, rounded down: 1000
    // triangles give a side of 22 and so 968 triangles. Fewer than 2 would give a side of 0, by
    // which the positions are divided.
    const int side = static_cast<int>(std::sqrt(triangles / 2.0));
    Mesh& hills = resources.Create<Mesh>();
    for (int i = 0; i < (side + 1) * (side + 1); i++)
    {
        const int column = i % (side + 1), row = i / (side + 1);
        const float x = column * 40.0f / side - 20, z = row * 40.0f / side - 20;
        hills.vertices.emplace_back(x, std::sin(x) * std::cos(z), z);
        hills.texturePositions.emplace_back(column % 2, row % 2);
        // The last column and row only close the grid; no square begins at their points.
        if (column == side || row == side) continue;
        const int above = i + side + 1;
        // With a side of 22, the square at point 0 becomes the triangles 0, 1, 24 and 0, 24, 23.
        hills.triangles.insert(hills.triangles.end(), {i, i + 1, above + 1, i, above + 1, above});
    }
    return hills;
}

/// With so many triangles, 0 for the same without any mesh. The second argument tells whether the camera moves.
void ShowMeshesInAWindow(benchmark::State& state)
{
    // Must come before the window is opened, because SDL chooses its video driver when its video
    // part starts.
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    TemporaryGame game;
    game.Start();
    painter.OpenWindow("Bench", 1280, 720);
    painter.StartCard();
    Camera& camera = scenes.CreateObject("Camera").AddComponent<Camera>();
    camera.isOrthographic = false;
    camera.GetTransform().SetPosition({0, 4, -18});
    camera.GetTransform().SetEuler({15, 0, 0});
    if (state.range(0) > 0)
        scenes.CreateObject("Hills").AddComponent<MeshRenderer>().mesh = &MakeHills(static_cast<int>(state.range(0)));
    game.RunFrame();

    for (auto _ : state)
    {
        if (state.range(1))
            camera.GetTransform().SetPosition(camera.GetTransform().GetPosition() + Vector3(1e-3f, 0, 0));
        renderers.Draw();
        painter.Present();
    }
    painter.ReadPixels(); // waits for the card
    state.SetLabel(painter.HasCard() ? "with a card" : "without a card");
}
BENCHMARK(ShowMeshesInAWindow)
    ->ArgNames({"triangles", "moves"})
    ->ArgsProduct({{0, 1000, 100'000}, {1, 0}})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

} // namespace
