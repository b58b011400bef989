#pragma once
#include <vector>

namespace engine
{

struct CurveKey
{
    float time = 0;
    float value = 0;
    float inTangent = 0;  ///< slope just before the key
    float outTangent = 0; ///< slope just after it
};

/// A value that changes smoothly from key to key, and stands still before the first and after the last.
struct Curve
{
    std::vector<CurveKey> keys; ///< by rising time

    static Curve Linear(float startTime = 0, float startValue = 0, float endTime = 1, float endValue = 1);

    /// Slow at both ends.
    static Curve EaseInOut(float startTime = 0, float startValue = 0, float endTime = 1, float endValue = 1);

    /// Puts the key in its place by time, after one of the same time.
    void AddKey(const CurveKey& key);

    /// A curve without keys is 0 everywhere.
    float Evaluate(float time) const;
};

} // namespace engine
