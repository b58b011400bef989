#pragma once
#include <algorithm>
#include <cmath>
#include <limits>

namespace engine
{

inline constexpr float degreesToRadians = 0.017453292519943295f;
inline constexpr float radiansToDegrees = 57.29577951308232f;

/// Equal but for rounding noise.
inline bool Approximately(float a, float b)
{
    const float largerMagnitude = std::max(std::abs(a), std::abs(b));
    return std::abs(a - b) < std::max(1e-6f * largerMagnitude, 8 * std::numeric_limits<float>::denorm_min());
}

/// A half goes to the even neighbour: 0.5 gives 0, 1.5 gives 2.
inline float RoundHalfToEven(float value)
{
    return std::nearbyint(value);
}
inline double RoundHalfToEven(double value)
{
    return std::nearbyint(value);
}

/// Cuts off the fraction. Not a number gives 0; what doesn't fit gives the nearest integer that does.
constexpr int TruncateToInt(double value)
{
    constexpr int lowest = std::numeric_limits<int>::min();
    constexpr int highest = std::numeric_limits<int>::max();

    if (value != value) return 0;
    if (value <= lowest) return lowest;
    if (value >= highest) return highest;
    return static_cast<int>(value);
}

inline int RoundToInt(double value)
{
    return TruncateToInt(RoundHalfToEven(value));
}

constexpr float Clamp01(float value)
{
    return std::clamp(value, 0.0f, 1.0f);
}

constexpr float LerpUnclamped(float from, float to, float t)
{
    return from + (to - from) * t;
}

/// Gives exactly `to` at the end.
constexpr float Lerp(float from, float to, float t)
{
    return t >= 1 ? to : LerpUnclamped(from, to, Clamp01(t));
}

/// Where the value lies between the two, from 0 to 1. Two equal ends give 0.
constexpr float InverseLerp(float from, float to, float value)
{
    return from == to ? 0 : Clamp01((value - from) / (to - from));
}

/// Like `Lerp`, but slow at both ends.
constexpr float SmoothStep(float from, float to, float t)
{
    t = Clamp01(t);
    return Lerp(from, to, t * t * (3 - 2 * t));
}

/// A step of at most `maxDelta` towards the target, never past it.
inline float MoveTowards(float current, float target, float maxDelta)
{
    if (std::abs(target - current) <= maxDelta) return target;
    return current + std::copysign(maxDelta, target - current);
}

} // namespace engine
