#pragma once
#include "engine/math/Numbers.h"

/// Angles are in degrees.
namespace engine
{

/// Wraps the value into [0, length).
inline float Repeat(float value, float length)
{
    if (length <= 0) return 0;

    float rest = std::fmod(value, length);
    if (rest < 0) rest += length;
    // A tiny negative rest rounds up to the whole length; adding 0 turns -0 into 0.
    return rest >= length ? 0 : rest + 0.0f;
}

/// The same angle in [0, 360).
inline float NormalizeAngle(float angle)
{
    return Repeat(angle, 360);
}

/// The shortest turn from one angle to the other, in (-180, 180].
inline float DeltaAngle(float from, float to)
{
    const float turn = NormalizeAngle(to - from);
    return turn > 180 ? turn - 360 : turn;
}

/// Turns the short way round by at most `maxDelta`, never past the target.
inline float MoveTowardsAngle(float current, float target, float maxDelta)
{
    const float turn = DeltaAngle(current, target);
    if (std::abs(turn) <= maxDelta) return target;
    return current + std::copysign(maxDelta, turn);
}

} // namespace engine
