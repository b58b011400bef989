#pragma once
#include "engine/math/Rect.h"

namespace engine
{

/// What lies in both; without a size when they don't overlap.
constexpr Rect Intersect(const Rect& a, const Rect& b)
{
    const float x = std::max(a.XMin(), b.XMin()), y = std::max(a.YMin(), b.YMin());
    return {x, y, std::max(std::min(a.XMax(), b.XMax()) - x, 0.0f), std::max(std::min(a.YMax(), b.YMax()) - y, 0.0f)};
}

} // namespace engine
