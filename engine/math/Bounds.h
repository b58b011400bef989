/*
 * Holds a box as its centre and half its size, and derives the corners from these. Growing and the
 * test for a point go through the least and greatest corner.
 */
#pragma once
#include "engine/math/Vector3.h"
#include <array>

namespace engine
{

/// A box along the axes.
struct Bounds
{
    Vector3 center;
    Vector3 extents; ///< half its size

    static constexpr Bounds FromMinMax(const Vector3& min, const Vector3& max)
    {
        return {(min + max) / 2, (max - min) / 2};
    }

    constexpr Vector3 Min() const { return center - extents; }
    constexpr Vector3 Max() const { return center + extents; }
    constexpr Vector3 Size() const { return extents * 2; }
    constexpr std::array<Vector3, 8> Corners() const
    {
        std::array<Vector3, 8> corners;
        // Bits 0, 1 and 2 of `i` choose the side in x, y and z: corner 5 (101) has the greatest x
        // and z but the least y.
        for (std::size_t i = 0; i < corners.size(); i++)
            corners[i] = center + extents * Vector3(i & 1 ? 1 : -1, i & 2 ? 1 : -1, i & 4 ? 1 : -1);
        return corners;
    }

    /// Grows just enough to hold the other as well.
    constexpr void Encapsulate(const Bounds& other)
    {
        const Vector3 min = Min(), max = Max(), otherMin = other.Min(), otherMax = other.Max();
        *this = FromMinMax({std::min(min.x, otherMin.x), std::min(min.y, otherMin.y), std::min(min.z, otherMin.z)},
                           {std::max(max.x, otherMax.x), std::max(max.y, otherMax.y), std::max(max.z, otherMax.z)});
    }
    // A point is a box without size. With x from -1 to 1, a point at x = 3 gives -1 to 3, so
    // centre 1 and extents 2.
    constexpr void Encapsulate(const Vector3& point) { Encapsulate(Bounds{point, {}}); }

    constexpr bool Contains(const Vector3& point) const
    {
        // Points on the faces count as inside.
        const Vector3 min = Min(), max = Max();
        return point.x >= min.x && point.x <= max.x && point.y >= min.y && point.y <= max.y && point.z >= min.z &&
               point.z <= max.z;
    }
};

} // namespace engine
