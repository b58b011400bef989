/*
 * Measures a whole frame of a canvas in which a tenth of the elements change. The setup fills
 * panels with pairs of an image and a label and keeps pointers to both. The timed loop moves some
 * images and rewrites some labels through these pointers, then runs the frame.
 */
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Controls.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/RectTransform.h"
#include "engine/graphics/Painter.h"
#include "engine/scene/Scenes.h"
#include "tests/support/TemporaryGame.h"
#include <benchmark/benchmark.h>

using namespace engine;

namespace
{

/// 500 elements, half of them texts, in panels of ten. In each frame 50 of them change.
void CanvasOf500(benchmark::State& state)
{
    TemporaryGame game;
    SceneObject& root = scenes.CreateObject("Canvas").AddComponent<Canvas>().Owner();
    scenes.CreateObject("EventSystem").AddComponent<EventSystem>();
    std::vector<Image*> images;
    std::vector<Label*> labels;
    for (int i = 0; i < 250; i++)
    {
        // A new panel starts at i = 0, 10 and so on to 240, and takes the next ten pairs.
        if (i % 10 == 0) root.AddChild(std::make_unique<SceneObject>("Panel")).AddComponent<RectTransform>();
        // A grid of 25 columns: i = 26 is column 1, row 1, at (-550, -250).
        const Vector2 place(i % 25 * 50.0f - 600, i / 25 * 70.0f - 320);
        SceneObject& panel = *root.GetChildren().back();
        images.push_back(&Controls::AddPanel(panel, place, {46, 60}));
        labels.push_back(&Controls::AddLabel(panel, place, {46, 60}, std::to_string(i)));
    }

    int frame = 0;
    for (auto _ : state)
    {
        frame++;
        for (int i = 0; i < 25; i++)
        {
            // The step of ten picks the first pair of each panel, so no panel stays unchanged.
            images[i * 10]->GetRectTransform().SetAnchoredPosition({frame % 100 * 1.0f, i * 5.0f});
            labels[i * 10]->text = std::to_string(frame % 1000 + i);
        }
        game.RunFrame();
    }
}
BENCHMARK(CanvasOf500)->Unit(benchmark::kMicrosecond);

} // namespace
