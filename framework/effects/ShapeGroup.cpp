/*
 * Moves the keys of a group from their present values to new targets and collects the resulting
 * weights of blend shapes. SetActive prepares a change, and UpdateKeys then moves all keys over
 * the same span of time. The weights go into a map that the caller passes in and must empty
 * between frames. A timeline override sets the keys directly and keeps UpdateKeys out until it is
 * released.
 */
#include "effects/ShapeGroup.h"
#include "engine/core/Clock.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Register.h"
#include "scripting/AdvGame.h"
#include <algorithm>

REGISTER_TYPE(Vel::ShapeKeyBlendshape)
REGISTER_TYPE(Vel::ShapeKey)
REGISTER_TYPE(Vel::ShapeGroup)

namespace Vel
{

void ShapeKeyBlendshape::Update(float keyValue, BlendshapeValues& values) const
{
    // Both factors are percentages: a relativeIntensity of 80 and a key at 50 give 80 * 50 / 100 =
    // 40.
    const float weight = relativeIntensity * keyValue / 100;
    // An entry that is already there stays as it is and is returned, so 40 arriving after 60
    // leaves 60.
    const auto [entry, isNew] = values.try_emplace(index, weight);
    if (!isNew) entry->second = std::max(entry->second, weight);
}

// An old index of 2 without a list becomes one shape, 2 at 100 percent; where a list exists, the
// old index is just dropped. The -1 marks the work as done, so SetValue can call this each time.
void ShapeKey::Upgrade()
{
    if (!blendshapes.empty() && index < 0) return;
    if (index >= 0 && blendshapes.empty()) blendshapes = {{index, 100}};
    index = -1;
}

void ShapeKey::SetValue(float newValue, BlendshapeValues& values)
{
    Upgrade();
    value = newValue;
    for (const ShapeKeyBlendshape& shape : blendshapes)
        shape.Update(value, values);
}

template <class IsActive>
void ShapeGroup::Change(IsActive isActive, float intensity, float newChangeTime, MoveMethod newMoveMethod,
                        const engine::Curve& newTimeCurve)
{
    if (newChangeTime < 0) return;

    activeKeyID = noKey;
    for (ShapeKey& key : shapeKeys)
    {
        key.targetValue = isActive(key) ? intensity : 0;
        if (isActive(key)) activeKeyID = key.ID;
        key.Upgrade();
        // The key starts from where it is now, even halfway through an earlier change, so the look
        // doesn't jump.
        key.ResetInitialValue();
    }
    timeCurve = newTimeCurve;
    moveMethod = newMoveMethod;
    changeTime = newChangeTime;
    startTime = engine::clock.GetTime();
}

void ShapeGroup::SetActive(int keyID, float intensity, float newChangeTime, MoveMethod newMoveMethod,
                           const engine::Curve& newTimeCurve)
{
    Change([&](const ShapeKey& key) { return key.ID == keyID; }, intensity, newChangeTime, newMoveMethod, newTimeCurve);
}

void ShapeGroup::SetActive(const std::string& keyLabel, float intensity, float newChangeTime, MoveMethod newMoveMethod,
                           const engine::Curve& newTimeCurve)
{
    Change([&](const ShapeKey& key) { return key.label == keyLabel; }, intensity, newChangeTime, newMoveMethod,
           newTimeCurve);
}

void ShapeGroup::UpdateKeys(BlendshapeValues& values)
{
    if (isTimelineOverride) return;

    const float progress =
        changeTime > 0 ? engine::Clamp01(AdvGame::Interpolate(startTime, changeTime, moveMethod, timeCurve)) : 1;
    // At a progress of 0.5, a key on its way from 20 to 100 gets 60. Keys at rest are written too,
    // since the map holds nothing from the frame before.
    for (ShapeKey& key : shapeKeys)
        key.SetValue(engine::Lerp(key.initialValue, key.targetValue, progress), values);
    // From the next call on, progress is 1, so the keys rest exactly on their targets whatever the
    // curve gave last.
    if (engine::clock.GetTime() > startTime + changeTime) changeTime = 0;
}

void ShapeGroup::SetTimelineOverride(int keyID, int intensity, BlendshapeValues& values)
{
    SetTimelineOverride(keyID, intensity, noKey, 0, values);
}

void ShapeGroup::SetTimelineOverride(int keyID_A, int intensityA, int keyID_B, int intensityB, BlendshapeValues& values)
{
    isTimelineOverride = true;
    for (ShapeKey& key : shapeKeys)
    {
        const int intensity = key.ID == keyID_A ? intensityA : key.ID == keyID_B ? intensityB : 0;
        key.SetValue(static_cast<float>(intensity), values);
    }
}

const ShapeKey* ShapeGroup::FindActiveKey() const
{
    const auto found = std::ranges::find(shapeKeys, activeKeyID, &ShapeKey::ID);
    // noKey is tested apart from the search, so that a key whose own ID is -1 isn't taken for the
    // active one.
    return activeKeyID == noKey || found == shapeKeys.end() ? nullptr : &*found;
}

int ShapeGroup::GetActiveKeyID() const
{
    const ShapeKey* key = FindActiveKey();
    return key ? key->ID : noKey;
}

// This is the value the key is heading for, not the one it has during a change.
float ShapeGroup::GetActiveKeyValue() const
{
    const ShapeKey* key = FindActiveKey();
    return key ? key->targetValue : 0;
}

} // namespace Vel
