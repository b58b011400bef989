#pragma once
#include "engine/core/Clock.h"
#include "engine/math/Quaternion.h"
#include <cmath>

/// Values that follow a target smoothly, in the same game time at every frame rate.
///     FloatLerp speedLerp;
///     speed = speedLerp.Update(speed, targetSpeed, acceleration);
namespace Vel::LerpUtils
{

template <class Value>
class Mover
{
public:
    /// Slows down towards the target, unless its motion is linear.
    explicit Mover(bool linearMotion = false) : linearMotion(linearMotion) {}

    /// The next value, once in each frame. It takes 2 / speed seconds; another target or speed begins anew.
    Value Update(const Value& current, const Value& newTarget, float newSpeed)
    {
        if (IsSame(current, newTarget)) return End(current, newTarget);

        if (!isRunning || !IsSame(targetValue, newTarget) || !engine::Approximately(moveSpeed, newSpeed))
        {
            moveSpeed = newSpeed;
            startValue = current;
            targetValue = newTarget;
            percentageComplete = 0;
            isRunning = true;
        }
        percentageComplete += engine::clock.GetFrameTime() * moveSpeed * 0.5f;
        if (percentageComplete >= 1) return End(current, newTarget);

        const float left = 1 - percentageComplete;
        return Blend(startValue, targetValue, engine::Clamp01(linearMotion ? percentageComplete : 1 - left * left));
    }

    /// As if it had been moving since the start, and had already gone a part of the way.
    void GoOn(const Value& start, const Value& target, float speed, float partOfWay)
    {
        const float left = 1 - engine::Clamp01(partOfWay);
        moveSpeed = speed;
        startValue = start;
        targetValue = target;
        percentageComplete = 1 - (linearMotion ? left : std::sqrt(left));
        isRunning = true;
    }

    /// The target when it was on its way there, and stops.
    Value End(const Value& current, const Value& target)
    {
        const bool wasRunning = isRunning;
        isRunning = false;
        return wasRunning ? target : current;
    }

    void Reset() { isRunning = false; }

protected:
    virtual Value Blend(const Value& from, const Value& to, float part) const
    {
        return engine::LerpUnclamped(from, to, part);
    }

private:
    bool linearMotion;
    float moveSpeed = 0;
    bool isRunning = false;
    float percentageComplete = 0; ///< from 0 to 1
    Value startValue = {};
    Value targetValue = {};

    static bool IsSame(const Value& a, const Value& b)
    {
        if constexpr (std::is_same_v<Value, float>) return engine::Approximately(a, b);
        else return a == b;
    }
};

using FloatLerp = Mover<float>;
using Vector2Lerp = Mover<engine::Vector2>;
using Vector3Lerp = Mover<engine::Vector3>;

class QuaternionLerp : public Mover<engine::Quaternion>
{
public:
    /// Turns at an even speed with `useSlerp`; without, it is a little faster in the middle.
    explicit QuaternionLerp(bool linearMotion = false, bool useSlerp = false) : Mover(linearMotion), useSlerp(useSlerp)
    {
    }

protected:
    engine::Quaternion Blend(const engine::Quaternion& from, const engine::Quaternion& to, float part) const override
    {
        return useSlerp ? engine::Slerp(from, to, part) : engine::Lerp(from, to, part);
    }

private:
    bool useSlerp;
};

} // namespace Vel::LerpUtils
