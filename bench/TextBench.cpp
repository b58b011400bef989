#include "engine/graphics/TextLayout.h"
#include <benchmark/benchmark.h>

using namespace engine;

namespace
{

/// Two lines that somebody says, with an outline and as large as on a phone.
void DrawSpokenLines(benchmark::State& state)
{
    TextStyle style;
    style.size = 34;
    style.outline = 4;
    style.outlineColor = {0.1f, 0.1f, 0.18f, 0.9f};
    const std::string text = "The lamp has burned every night for sixty years, and tonight, of all nights, the oil is "
                             "gone and the fog comes in from the sea.";
    const TextLayout layout(text, style, 900);
    for (auto _ : state)
        benchmark::DoNotOptimize(layout.Draw(1.5f));
}
BENCHMARK(DrawSpokenLines)->Unit(benchmark::kMillisecond);

} // namespace
