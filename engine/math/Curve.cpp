/*
 * Builds curves from keys and evaluates them as cubic Hermite pieces between neighbours. Adding
 * and evaluating both search by time, so `keys` must stay sorted, even when filled directly.
 */
#include "engine/math/Curve.h"

#include <algorithm>

namespace engine
{

Curve Curve::Linear(float startTime, float startValue, float endTime, float endValue)
{
    // Equal times would divide by 0, so they get a flat slope.
    const float slope = endTime == startTime ? 0 : (endValue - startValue) / (endTime - startTime);
    return {{{startTime, startValue, slope, slope}, {endTime, endValue, slope, slope}}};
}

Curve Curve::EaseInOut(float startTime, float startValue, float endTime, float endValue)
{
    return {{{startTime, startValue}, {endTime, endValue}}};
}

void Curve::AddKey(const CurveKey& key)
{
    keys.insert(std::ranges::upper_bound(keys, key.time, {}, &CurveKey::time), key);
}

float Curve::Evaluate(float time) const
{
    if (keys.empty()) return 0;

    // The first key later than `time`; the one before it is not later, so the duration below is
    // above 0.
    const auto next = std::ranges::upper_bound(keys, time, {}, &CurveKey::time);
    if (next == keys.begin()) return keys.front().value;
    if (next == keys.end()) return keys.back().value;

    const CurveKey& from = *(next - 1);
    const CurveKey& to = *next;
    const float duration = to.time - from.time;
    const float t = (time - from.time) / duration;
    const float rest = 1 - t;
    // Tangents are slopes over time, so the duration scales them. Flat keys of 0 and 1 give 0.25 *
    // 2 * 1 = 0.5 halfway.
    return rest * rest * ((1 + 2 * t) * from.value + t * duration * from.outTangent) +
           t * t * ((1 + 2 * rest) * to.value - rest * duration * to.inTangent);
}

} // namespace engine
