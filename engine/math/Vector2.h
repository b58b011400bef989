#pragma once
#include "engine/math/Numbers.h"

namespace engine
{

struct Vector3;

struct Vector2
{
    float x = 0;
    float y = 0;

    constexpr Vector2() = default;
    constexpr Vector2(float x, float y) : x(x), y(y) {}
    explicit constexpr Vector2(const Vector3& vector);

    static const Vector2 Zero;
    static const Vector2 One;
    static const Vector2 Up;
    static const Vector2 Right;

    constexpr float LengthSquared() const { return x * x + y * y; }
    float Length() const { return std::sqrt(LengthSquared()); }

    /// Zero when the vector is too short to have a direction.
    Vector2 Normalized() const;

    constexpr Vector2& operator+=(Vector2 other) { return *this = {x + other.x, y + other.y}; }
    constexpr Vector2& operator-=(Vector2 other) { return *this = {x - other.x, y - other.y}; }
    constexpr Vector2& operator*=(float factor) { return *this = {x * factor, y * factor}; }
    constexpr Vector2& operator/=(float divisor) { return *this = {x / divisor, y / divisor}; }
};

inline constexpr Vector2 Vector2::Zero{0, 0};
inline constexpr Vector2 Vector2::One{1, 1};
inline constexpr Vector2 Vector2::Up{0, 1};
inline constexpr Vector2 Vector2::Right{1, 0};

constexpr Vector2 operator+(Vector2 a, Vector2 b)
{
    return a += b;
}
constexpr Vector2 operator-(Vector2 a, Vector2 b)
{
    return a -= b;
}
constexpr Vector2 operator-(Vector2 vector)
{
    return {-vector.x, -vector.y};
}
constexpr Vector2 operator*(Vector2 vector, float factor)
{
    return vector *= factor;
}
constexpr Vector2 operator*(float factor, Vector2 vector)
{
    return vector *= factor;
}
constexpr Vector2 operator*(Vector2 a, Vector2 b)
{
    return {a.x * b.x, a.y * b.y};
}
constexpr Vector2 operator/(Vector2 vector, float divisor)
{
    return vector /= divisor;
}

/// The same point but for rounding noise.
constexpr bool operator==(Vector2 a, Vector2 b)
{
    return (a - b).LengthSquared() < 1e-10f;
}

inline Vector2 Vector2::Normalized() const
{
    const float length = Length();
    return length > 1e-5f ? *this / length : Zero;
}

constexpr float Dot(Vector2 a, Vector2 b)
{
    return a.x * b.x + a.y * b.y;
}

/// Positive when `b` lies anticlockwise of `a`.
constexpr float Cross(Vector2 a, Vector2 b)
{
    return a.x * b.y - a.y * b.x;
}

inline float Distance(Vector2 a, Vector2 b)
{
    return (a - b).Length();
}

constexpr Vector2 Lerp(Vector2 from, Vector2 to, float t)
{
    return {Lerp(from.x, to.x, t), Lerp(from.y, to.y, t)};
}

constexpr Vector2 LerpUnclamped(Vector2 from, Vector2 to, float t)
{
    return from + (to - from) * t;
}

/// A step of at most `maxDistance` towards the target, never past it.
inline Vector2 MoveTowards(Vector2 current, Vector2 target, float maxDistance)
{
    const float distance = Distance(current, target);
    return distance <= maxDistance || distance == 0 ? target : current + (target - current) * (maxDistance / distance);
}

/// The angle between the two in degrees, from 0 to 180; 0 when one of them has no length.
inline float Angle(Vector2 from, Vector2 to)
{
    if (from.Length() * to.Length() < 1e-15f) return 0;
    return std::atan2(std::abs(Cross(from, to)), Dot(from, to)) * radiansToDegrees;
}

/// The angle between the two, negative when `to` lies clockwise of `from`.
inline float SignedAngle(Vector2 from, Vector2 to)
{
    const float angle = Angle(from, to);
    return Cross(from, to) < 0 ? -angle : angle;
}

} // namespace engine
