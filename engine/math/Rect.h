#pragma once
#include "engine/math/Vector2.h"

namespace engine
{

/// A rectangle from its corner (x, y) on, which is the lower or the upper left one, as the y axis runs.
struct Rect
{
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    constexpr float XMin() const { return x; }
    constexpr float YMin() const { return y; }
    constexpr float XMax() const { return x + width; }
    constexpr float YMax() const { return y + height; }
    constexpr Vector2 Position() const { return {x, y}; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }

    /// The far edges lie outside, so that of two neighbours only one contains a point.
    constexpr bool Contains(Vector2 point) const
    {
        return point.x >= x && point.x < XMax() && point.y >= y && point.y < YMax();
    }

    constexpr bool Overlaps(const Rect& other) const
    {
        return x < other.XMax() && other.x < XMax() && y < other.YMax() && other.y < YMax();
    }

    constexpr bool operator==(const Rect&) const = default;
};

} // namespace engine
