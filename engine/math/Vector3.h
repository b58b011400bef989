#pragma once
#include "engine/math/Vector2.h"

namespace engine
{

/// Left-handed: x to the right, y up, z forward.
struct Vector3
{
    float x = 0;
    float y = 0;
    float z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vector3(Vector2 vector) : x(vector.x), y(vector.y) {}

    static const Vector3 Zero;
    static const Vector3 One;
    static const Vector3 Up;
    static const Vector3 Right;
    static const Vector3 Forward;

    constexpr float LengthSquared() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(LengthSquared()); }

    /// Zero when the vector is too short to have a direction.
    Vector3 Normalized() const;

    constexpr Vector3& operator+=(const Vector3& other) { return *this = {x + other.x, y + other.y, z + other.z}; }
    constexpr Vector3& operator-=(const Vector3& other) { return *this = {x - other.x, y - other.y, z - other.z}; }
    constexpr Vector3& operator*=(float factor) { return *this = {x * factor, y * factor, z * factor}; }
    constexpr Vector3& operator/=(float divisor) { return *this = {x / divisor, y / divisor, z / divisor}; }
};

inline constexpr Vector3 Vector3::Zero{0, 0, 0};
inline constexpr Vector3 Vector3::One{1, 1, 1};
inline constexpr Vector3 Vector3::Up{0, 1, 0};
inline constexpr Vector3 Vector3::Right{1, 0, 0};
inline constexpr Vector3 Vector3::Forward{0, 0, 1};

constexpr Vector2::Vector2(const Vector3& vector) : x(vector.x), y(vector.y) {}

constexpr Vector3 operator+(Vector3 a, const Vector3& b)
{
    return a += b;
}
constexpr Vector3 operator-(Vector3 a, const Vector3& b)
{
    return a -= b;
}
constexpr Vector3 operator-(const Vector3& vector)
{
    return {-vector.x, -vector.y, -vector.z};
}
constexpr Vector3 operator*(Vector3 vector, float factor)
{
    return vector *= factor;
}
constexpr Vector3 operator*(float factor, Vector3 vector)
{
    return vector *= factor;
}
constexpr Vector3 operator*(const Vector3& a, const Vector3& b)
{
    return {a.x * b.x, a.y * b.y, a.z * b.z};
}
constexpr Vector3 operator/(Vector3 vector, float divisor)
{
    return vector /= divisor;
}

/// The same point but for rounding noise.
constexpr bool operator==(const Vector3& a, const Vector3& b)
{
    return (a - b).LengthSquared() < 1e-10f;
}

inline Vector3 Vector3::Normalized() const
{
    const float length = Length();
    return length > 1e-5f ? *this / length : Zero;
}

constexpr float Dot(const Vector3& a, const Vector3& b)
{
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

constexpr Vector3 Cross(const Vector3& a, const Vector3& b)
{
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

inline float Distance(const Vector3& a, const Vector3& b)
{
    return (a - b).Length();
}

constexpr Vector3 Lerp(const Vector3& from, const Vector3& to, float t)
{
    return {Lerp(from.x, to.x, t), Lerp(from.y, to.y, t), Lerp(from.z, to.z, t)};
}

constexpr Vector3 LerpUnclamped(const Vector3& from, const Vector3& to, float t)
{
    return from + (to - from) * t;
}

/// A step of at most `maxDistance` towards the target, never past it.
inline Vector3 MoveTowards(const Vector3& current, const Vector3& target, float maxDistance)
{
    const float distance = Distance(current, target);
    return distance <= maxDistance || distance == 0 ? target : current + (target - current) * (maxDistance / distance);
}

/// The angle between the two in degrees, from 0 to 180; 0 when one of them has no length.
inline float Angle(const Vector3& from, const Vector3& to)
{
    if (from.Length() * to.Length() < 1e-15f) return 0;
    return std::atan2(Cross(from, to).Length(), Dot(from, to)) * radiansToDegrees;
}

/// The angle between the two, positive when a positive turn about the axis leads from `from` to `to`.
inline float SignedAngle(const Vector3& from, const Vector3& to, const Vector3& axis)
{
    const float angle = Angle(from, to);
    return Dot(axis, Cross(from, to)) < 0 ? -angle : angle;
}

} // namespace engine
