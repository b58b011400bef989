/*
 * Measures the stages of drawing one after another: preparing the sprites, painting them in
 * memory, showing them in a window, drawing the frame again at a smaller size and encoding it as
 * JPEG. LeavesScene builds the same picture for each of them and runs one frame, so the first
 * loading stays out of the timed loops. The benchmarks then call the shared renderers and painter
 * directly instead of running whole frames. One more benchmark measures how a drawing is turned
 * into pixels, with and without a store of drawings made before.
 */
#include "engine/core/Background.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Drawing.h"
#include "engine/graphics/DrawnPictures.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Renderers.h"
#include "engine/graphics/ScaledPicture.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Transform.h"
#include "tests/support/TemporaryGame.h"
#include <benchmark/benchmark.h>
#include <cstdlib>
#include <thread>

using namespace engine;

namespace
{

/// A background of 1280 by 720 with 500 leaves of 64 by 64 pixels, half of them turned.
class LeavesScene
{
public:
    TemporaryGame game;
    std::vector<Transform*> leaves;

    LeavesScene()
    {
        game.WriteFile("pictures/sky.svg", R"SVG(
            <svg xmlns="http://www.w3.org/2000/svg" width="1280" height="720">
                <linearGradient id="sky" x2="0" y2="1">
                    <stop stop-color="#28406a"/><stop offset="1" stop-color="#f2b880"/>
                </linearGradient>
                <rect width="1280" height="720" fill="url(#sky)"/>
            </svg>)SVG");
        game.WriteFile("pictures/leaf.svg", R"SVG(
            <svg xmlns="http://www.w3.org/2000/svg" width="64" height="64">
                <path d="M4 60C0 20 30 4 60 4C60 40 44 64 4 60Z" fill="#7a9c3c" stroke="#33481c" stroke-width="3"/>
                <path d="M4 60L48 16" stroke="#33481c" stroke-width="2"/>
            </svg>)SVG");
        game.Start();

        Camera& camera = scenes.CreateObject("Camera").AddComponent<Camera>();
        // Half the height of the view: 720 pixels at 100 pixels a unit are 7.2 units, from -3.6 to
        // 3.6.
        camera.size = 3.6f;
        camera.GetTransform().SetPosition({0, 0, -10});
        // The lower order puts the sky behind the leaves.
        Add("sky").order = -1;
        for (int i = 0; i < 500; i++)
        {
            Transform& leaf = Add("leaf").GetTransform();
            // The remainders spread the leaves without chance, so each run draws the same picture.
            // 1216 is 1280 less the 64 pixels of a leaf, and 656 is 720 less 64, which keeps
            // unturned leaves inside the view. For i = 100 they are 52 and 52, which gives (-5.56,
            // -2.76).
            leaf.SetPosition({i * 37 % 1216 / 100.0f - 6.08f, i * 53 % 656 / 100.0f - 3.28f, 0});
            if (i % 2) leaf.SetLocalEuler({0, 0, static_cast<float>(i)});
            leaves.push_back(&leaf);
        }
        game.RunFrame();
    }

private:
    static SpriteRenderer& Add(const char* sprite)
    {
        SpriteRenderer& renderer = scenes.CreateObject(sprite).AddComponent<SpriteRenderer>();
        renderer.sprite = resources.Load<Sprite>(sprite);
        return renderer;
    }
};

/// What a frame costs before the graphics card gets it.
void Sort500Sprites(benchmark::State& state)
{
    LeavesScene scene;
    for (auto _ : state)
    {
        // Each leaf moves by a hundredth of a pixel, so its position is new in each frame while
        // the picture hardly changes. Without ReadPixels, nothing is painted in memory here.
        for (Transform* leaf : scene.leaves)
            leaf->SetPosition(leaf->GetPosition() + Vector3(0, 1e-4f, 0));
        renderers.Draw();
        painter.Present();
    }
    state.counters["drawCalls"] = painter.GetDrawCalls();
}
BENCHMARK(Sort500Sprites)->Unit(benchmark::kMillisecond);

void Paint500SpritesInMemory(benchmark::State& state)
{
    LeavesScene scene;
    for (auto _ : state)
    {
        renderers.Draw();
        benchmark::DoNotOptimize(painter.ReadPixels());
        painter.Present();
    }
}
BENCHMARK(Paint500SpritesInMemory)->Unit(benchmark::kMillisecond);

/// With the argument 1 it was drawn before, and is only read.
void MakeADrawingReady(benchmark::State& state)
{
    const LeavesScene scene;
    std::string fault;
    // WriteFile puts its files under "game" in the temporary folder, hence the longer path.
    const auto sky = Drawing::Load(scene.game.folder.path / "game/pictures/sky.svg", fault);
    if (state.range(0) == 1)
    {
        drawnPictures.Open(scene.game.folder.path / "kept");
        ScaledPicture::Make(*sky, 1.5f, fault);
        // The drawing is kept by work in the background. The timing must not begin before that is
        // done, or the first rounds would not find it.
        while (background.HasMore())
            std::this_thread::yield();
    }
    for (auto _ : state)
        benchmark::DoNotOptimize(ScaledPicture::Make(*sky, 1.5f, fault));
    drawnPictures.Close();
}
BENCHMARK(MakeADrawingReady)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

void ShowTheSameFrameInAWindow(benchmark::State& state)
{
    // SDL's dummy driver needs no display. The variable must be set before the window opens, as
    // SDL reads it when its video starts.
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    const LeavesScene scene;
    painter.OpenWindow("Bench", 1280, 720);
    painter.StartCard();
    for (auto _ : state)
    {
        renderers.Draw();
        painter.Present();
    }
}
BENCHMARK(ShowTheSameFrameInAWindow)->Unit(benchmark::kMillisecond);

/// As for the picture of a saved game.
void DrawTheFrameAgainInAQuarterOfItsSize(benchmark::State& state)
{
    const LeavesScene scene;
    // There has to be a drawn frame before it can be drawn again. 320 by 180 is a quarter of each
    // side, so a sixteenth of the pixels.
    renderers.Draw();
    for (auto _ : state)
        benchmark::DoNotOptimize(painter.DrawAgain({0, 0, 1280, 720}, 320, 180));
}
BENCHMARK(DrawTheFrameAgainInAQuarterOfItsSize)->Unit(benchmark::kMillisecond);

void EncodeScreenAsJpeg(benchmark::State& state)
{
    LeavesScene scene;
    // The pixels are read once before the loop, so only the encoding is timed.
    const Picture screen{painter.GetWidth(), painter.GetHeight(), painter.ReadPixels()};
    for (auto _ : state)
        benchmark::DoNotOptimize(EncodeJpeg(screen));
}
BENCHMARK(EncodeScreenAsJpeg)->Unit(benchmark::kMillisecond);

} // namespace
