#pragma once
#include "engine/math/Curve.h"
#include "engine/reflect/Reflect.h"
#include "scripting/MoveMethod.h"
#include <map>
#include <string>
#include <vector>

namespace Vel
{

/// The weights of a figure's blend shapes, from 0 to 100, by their index.
using BlendshapeValues = std::map<int, float>;

struct ShapeKeyBlendshape
{
    REFLECT_VALUE(ShapeKeyBlendshape, index, relativeIntensity)

    int index = 0;
    float relativeIntensity = 100; ///< in percent of the key's value

    /// Where several keys use the same shape, the strongest counts.
    void Update(float keyValue, BlendshapeValues& values) const;
};

/// One look, made of blend shapes.
struct ShapeKey
{
    REFLECT_VALUE(ShapeKey, index, blendshapes, label, ID)

    int index = -1; ///< the only shape in older data; see `blendshapes`
    std::vector<ShapeKeyBlendshape> blendshapes;
    std::string label;
    int ID = 0;

    // From 0 to 100
    float value = 0;
    float targetValue = 0;
    float initialValue = 0; ///< when the change to the target began

    void SetValue(float newValue, BlendshapeValues& values);
    void Upgrade();
    void ResetInitialValue() { initialValue = value; }
};

/// Looks that exclude each other.
struct ShapeGroup
{
    REFLECT_VALUE(ShapeGroup, label, ID, shapeKeys)

    std::string label;
    int ID = 0;
    std::vector<ShapeKey> shapeKeys;
    bool isTimelineOverride = false; ///< a sequence alone gives the values

    /// The others go to 0. Nothing happens with a time below 0.
    void SetActive(int keyID, float intensity, float newChangeTime, MoveMethod newMoveMethod,
                   const engine::Curve& newTimeCurve);
    void SetActive(const std::string& keyLabel, float intensity, float newChangeTime, MoveMethod newMoveMethod,
                   const engine::Curve& newTimeCurve);
    /// Once a frame.
    void UpdateKeys(BlendshapeValues& values);

    void SetTimelineOverride(int keyID, int intensity, BlendshapeValues& values);
    void SetTimelineOverride(int keyID_A, int intensityA, int keyID_B, int intensityB, BlendshapeValues& values);
    void ReleaseTimelineOverride() { isTimelineOverride = false; }

    int GetActiveKeyID() const; ///< -1 for none
    float GetActiveKeyValue() const;

private:
    int activeKeyID = noKey;
    double startTime = 0;
    float changeTime = 0; ///< 0 when nothing changes
    engine::Curve timeCurve;
    MoveMethod moveMethod = MoveMethod::Linear;

    static constexpr int noKey = -1;

    const ShapeKey* FindActiveKey() const;
    template <class IsActive>
    void Change(IsActive isActive, float intensity, float newChangeTime, MoveMethod newMoveMethod,
                const engine::Curve& newTimeCurve);
};

} // namespace Vel
