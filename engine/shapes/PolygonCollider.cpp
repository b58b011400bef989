/*
 * Keeps paths in the object's own units and places a copy of them in the world for the region.
 * `SetPathCount` and `SetPaths` leave the cached region alone when nothing differs; `SetPath` does
 * not compare.
 */
#include "engine/shapes/PolygonCollider.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::PolygonCollider)

namespace engine
{

void PolygonCollider::SetPathCount(std::size_t count)
{
    if (count == paths.size()) return;

    paths.resize(count);
    MarkChanged();
}

void PolygonCollider::SetPath(std::size_t index, Region::Path path)
{
    // `at` throws for an index past the end, so `SetPathCount` has to make room first.
    paths.at(index) = std::move(path);
    MarkChanged();
}

void PolygonCollider::SetPaths(std::vector<Region::Path> newPaths)
{
    if (newPaths == paths) return;

    paths = std::move(newPaths);
    MarkChanged();
}

Region PolygonCollider::MakeRegion(const Matrix4& localToWorld) const
{
    std::vector<Region::Path> placed = paths;
    for (Region::Path& path : placed)
    {
        for (Vector2& corner : path)
            corner = ToWorld(localToWorld, corner);
    }
    return Region(placed);
}

} // namespace engine
