#pragma once
#include "engine/math/Quaternion.h"

#include <array>

namespace engine
{

/// A transformation of points. `matrix(row, column)` reads and writes one element; points are columns.
struct Matrix4
{
    /// Column after column, as the graphics interface takes them.
    std::array<float, 16> elements{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    static const Matrix4 Identity;

    /// Scales first, then rotates, then moves.
    static Matrix4 TRS(const Vector3& position, const Quaternion& rotation, const Vector3& scale);

    // Projections of a view that looks along -z; the visible depth becomes -1 to 1.
    static Matrix4 Orthographic(float left, float right, float bottom, float top, float near, float far);
    static Matrix4 Perspective(float verticalDegrees, float aspect, float near, float far);
    static Matrix4 Frustum(float left, float right, float bottom, float top, float near, float far);

    constexpr float& operator()(int row, int column) { return elements[static_cast<size_t>(column * 4 + row)]; }
    constexpr float operator()(int row, int column) const { return elements[static_cast<size_t>(column * 4 + row)]; }

    /// For matrices that don't project.
    Vector3 MultiplyPoint(const Vector3& point) const;

    /// Zero for a point that has no place on the screen, as it lies in the plane of the eye.
    Vector3 MultiplyPointProjective(const Vector3& point) const;

    /// Turns and scales, but doesn't move.
    Vector3 MultiplyVector(const Vector3& vector) const;

    /// All zeros when there is none, as with a scale of 0.
    Matrix4 Inverse() const;

    bool operator==(const Matrix4&) const = default;
};

inline constexpr Matrix4 Matrix4::Identity{};

/// Applies `b` first, then `a`.
Matrix4 operator*(const Matrix4& a, const Matrix4& b);

inline Vector3 Matrix4::MultiplyVector(const Vector3& vector) const
{
    const Matrix4& m = *this;
    return {m(0, 0) * vector.x + m(0, 1) * vector.y + m(0, 2) * vector.z,
            m(1, 0) * vector.x + m(1, 1) * vector.y + m(1, 2) * vector.z,
            m(2, 0) * vector.x + m(2, 1) * vector.y + m(2, 2) * vector.z};
}

inline Vector3 Matrix4::MultiplyPoint(const Vector3& point) const
{
    return MultiplyVector(point) + Vector3{(*this)(0, 3), (*this)(1, 3), (*this)(2, 3)};
}

} // namespace engine
