// Movement from a start to an end
#include "engine/core/Clock.h"
#include "engine/math/Quaternion.h"
#include "scripting/AdvGame.h"
#include "scripting/MoveMethod.h"
#include <cmath>
#include <numbers>

namespace Vel
{

// Halfway, at 0.5, Smooth gives 0.5, EaseIn about 0.29 and EaseOut about 0.71. The weight isn't
// clamped, so the default case returns 1.5 for 1.5.
float AdvGame::Interpolate(float weight, MoveMethod moveMethod, const engine::Curve& customCurve)
{
    constexpr float pi = std::numbers::pi_v<float>;
    switch (moveMethod)
    {
    case MoveMethod::Smooth:
    case MoveMethod::Curved: return (1 - std::cos(pi * weight)) / 2;
    case MoveMethod::EaseIn: return 1 - std::cos(weight * pi / 2);
    case MoveMethod::EaseOut: return std::sin(weight * pi / 2);
    case MoveMethod::CustomCurve:
        // Without keys there is no first or last time to read, so the movement counts as finished.
        if (customCurve.keys.empty()) return 1;
        // The weight is stretched over the times of the keys: with keys from 2 to 6, a weight of
        // 0.25 reads the curve at 3.
        return customCurve.Evaluate(Lerp(customCurve.keys.front().time, customCurve.keys.back().time, weight));
    default: return weight;
    }
}

float AdvGame::Interpolate(double startTime, float duration, MoveMethod moveMethod, const engine::Curve& customCurve)
{
    // The subtraction is done in double and only the small difference becomes a float, which keeps
    // short steps exact late in a long game.
    const auto passed = static_cast<float>(engine::clock.GetTime() - startTime);
    // A duration of zero or less would divide badly, so it counts as over at once.
    return Interpolate(duration > 0 ? passed / duration : 1, moveMethod, customCurve);
}

float AdvGame::Lerp(float from, float to, float t)
{
    return engine::LerpUnclamped(from, to, t);
}

engine::Vector3 AdvGame::Lerp(const engine::Vector3& from, const engine::Vector3& to, float t)
{
    return engine::LerpUnclamped(from, to, t);
}

engine::Quaternion AdvGame::Lerp(const engine::Quaternion& from, const engine::Quaternion& to, float t)
{
    if (t >= 0 && t <= 1) return engine::Lerp(from, to, t);

    // Beyond the ends each angle goes on by itself, the short way round.
    const auto goOn = [t](float start, float end)
    {
        const float turn = end - start;
        // From 350 to 10 the turn is -340, so the end becomes 370. With t at 1.5 the result is
        // 380, which is 20 degrees: 10 beyond the end, not a long way back.
        return Lerp(start, turn < -180 ? end + 360 : turn > 180 ? end - 360 : end, t);
    };
    const engine::Vector3 start = from.ToEuler();
    const engine::Vector3 end = to.ToEuler();
    return engine::Quaternion::FromEuler({goOn(start.x, end.x), goOn(start.y, end.y), goOn(start.z, end.z)});
}

} // namespace Vel
