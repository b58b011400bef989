/*
 * Compares three ways to ask which polygons lie under a point: a plain loop over the outlines, the
 * engine's query in a scene at rest, and that query after a move each time. FillScene and
 * MakePoints start from fixed seeds, so the benchmarks work on the same polygons and points, and
 * the first two report their hits for comparison. The scene is shared global state, which
 * FillScene opens anew and each benchmark clears when it is done.
 */
#include "engine/core/Random.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "engine/shapes/PolygonCollider.h"
#include "engine/shapes/Shapes.h"
#include <benchmark/benchmark.h>

using namespace engine;

namespace
{

constexpr int polygonCount = 200;
constexpr int cornerCount = 50;
constexpr int queryCount = 10000;

/// A scene as wide as five screens, full of jagged hotspots.
std::vector<Region::Path> FillScene()
{
    scenes.OpenEmpty("Bench");
    Random random(1);
    std::vector<Region::Path> outlines;
    for (int index = 0; index < polygonCount; ++index)
    {
        const Vector2 center(random.Range(0.0f, 80.0f), random.Range(0.0f, 10.0f));
        Region::Path outline;
        for (int corner = 0; corner < cornerCount; ++corner)
        {
            // The corners go round in equal steps, 7.2 degrees for 50 of them, but each gets its
            // own distance of 0.5 to 1.5 from the center, which makes the outline jagged.
            const float angle = 360.0f * static_cast<float>(corner) / cornerCount * degreesToRadians;
            outline.push_back(center + Vector2(std::cos(angle), std::sin(angle)) * random.Range(0.5f, 1.5f));
        }
        auto& collider = scenes.CreateObject("Polygon").AddComponent<PolygonCollider>();
        collider.SetPathCount(1);
        collider.SetPath(0, outline);
        outlines.push_back(std::move(outline));
    }
    return outlines;
}

std::vector<Vector2> MakePoints()
{
    Random random(2);
    std::vector<Vector2> points;
    for (int index = 0; index < queryCount; ++index)
    {
        points.emplace_back(random.Range(0.0f, 80.0f), random.Range(0.0f, 10.0f));
    }
    return points;
}

// Goes by the even-odd rule: a point is inside when an odd number of edges lies to its right. For
// the square from (0, 0) to (2, 2) and the point (1, 1), only the right edge counts, so the result
// is true. The path must not be empty.
bool IsEnclosed(const Region::Path& path, Vector2 point)
{
    bool isInside = false;
    // Starting from the last corner includes the edge that closes the outline.
    Vector2 from = path.back();
    for (const Vector2 to : path)
    {
        // An edge counts only if its ends lie on different sides of the point's height. That rules
        // out level edges, so the division is never by zero, and a corner shared by two edges
        // isn't counted twice when the outline passes through it.
        const bool isPassed = (from.y > point.y) != (to.y > point.y) &&
                              point.x < from.x + (to.x - from.x) * (point.y - from.y) / (to.y - from.y);
        isInside ^= isPassed;
        from = to;
    }
    return isInside;
}

void PointQueriesPlainLoop(benchmark::State& state)
{
    const std::vector<Region::Path> outlines = FillScene();
    const std::vector<Vector2> points = MakePoints();
    std::int64_t hits = 0;
    for (auto _ : state)
    {
        // Starts again in each iteration, so the counter tells the hits of one pass, however many
        // iterations there are.
        hits = 0;
        for (const Vector2 point : points)
        {
            for (const Region::Path& outline : outlines)
                hits += IsEnclosed(outline, point);
        }
        benchmark::DoNotOptimize(hits);
    }
    state.counters["hits"] = static_cast<double>(hits);
    scenes.Clear();
}

void PointQueries(benchmark::State& state)
{
    FillScene();
    const std::vector<Vector2> points = MakePoints();
    // Has room for all polygons at once, the most that one point can hit.
    std::array<Ref<Collider>, polygonCount> found;
    std::int64_t hits = 0;
    for (auto _ : state)
    {
        hits = 0;
        for (const Vector2 point : points)
            hits += shapes.OverlapPoint(point, found);
        benchmark::DoNotOptimize(hits);
    }
    state.counters["hits"] = static_cast<double>(hits);
    scenes.Clear();
}

/// The worst case: something has moved before each query.
void PointQueriesWhileOneMoves(benchmark::State& state)
{
    FillScene();
    const std::vector<Vector2> points = MakePoints();
    std::array<Ref<Collider>, polygonCount> found;
    Transform& moving = scenes.CreateObject("Moving").transform;
    for (auto _ : state)
    {
        for (const Vector2 point : points)
        {
            // The move is part of the measured time, along with whatever it makes the next query
            // do again.
            moving.SetPosition(point);
            benchmark::DoNotOptimize(shapes.OverlapPoint(point, found));
        }
    }
    scenes.Clear();
}

BENCHMARK(PointQueriesPlainLoop)->Unit(benchmark::kMillisecond);
BENCHMARK(PointQueries)->Unit(benchmark::kMillisecond);
BENCHMARK(PointQueriesWhileOneMoves)->Unit(benchmark::kMillisecond);

} // namespace
