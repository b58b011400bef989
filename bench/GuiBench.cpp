/*
 * Measures a pass of the immediate GUI with a hundred labels, once with texts that stay the same
 * and once with texts that are new in each frame. RunLabels opens the painter in memory and an
 * empty scene, and its loop runs the pass, the painting and the presenting in that order.
 */
#include "engine/graphics/Painter.h"
#include "engine/graphics/TextCache.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Scenes.h"
#include <benchmark/benchmark.h>

using namespace engine;

namespace
{

/// A hundred labels all over the picture.
class Labels : public Component
{
    REFLECT(Labels, Component)

public:
    std::string ending;

protected:
    void OnGui() override
    {
        for (int i = 0; i < 100; i++)
        {
            // Five columns and twenty rows: i = 7 is column 2, row 1, at (520, 45).
            const Rect place = {20 + 250.0f * (i % 5), 10 + 35.0f * (i / 5), 240, 30};
            gui.Label(place, "Label number " + std::to_string(i) + ending);
        }
    }
};

void RunLabels(benchmark::State& state, bool areNew)
{
    painter.OpenInMemory(1280, 720);
    scenes.OpenEmpty("Labels");
    Labels& labels = scenes.CreateObject("Labels").AddComponent<Labels>();
    lifecycle.StartNew();

    int frame = 0;
    for (auto _ : state)
    {
        // A new ending changes all the texts, so no text made for an earlier frame fits.
        if (areNew) labels.ending = " in frame " + std::to_string(frame++);
        gui.RunPass();
        painter.ReadPixels(); // in memory, only this paints
        painter.Present();
    }

    // The scenes, the GUI and the painter are shared by the whole program, so they are closed for
    // the next benchmark.
    scenes.Clear();
    gui.Close();
    painter.Close();
}

void Gui100Labels(benchmark::State& state)
{
    RunLabels(state, false);
}
BENCHMARK(Gui100Labels)->Unit(benchmark::kMillisecond);

void Gui100LabelsThatChange(benchmark::State& state)
{
    RunLabels(state, true);
}
BENCHMARK(Gui100LabelsThatChange)->Unit(benchmark::kMillisecond);

} // namespace

REGISTER_TYPE(Labels)
