#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Reflect.h"
#include <memory>
#include <string>
#include <vector>

namespace engine
{
class Asset;
class SceneObject;
} // namespace engine

namespace Vel
{

class GVar;

/// What a preset gives to one variable, whose type decides which field counts.
struct PresetValue
{
    REFLECT_VALUE(PresetValue, id, val, floatVal, textVal, vector3Val, sceneObjectVal, objectVal)

    int id = 0; ///< the variable's
    int val = 0;
    float floatVal = 0;
    std::string textVal;
    engine::Vector3 vector3Val;
    engine::Ref<engine::SceneObject> sceneObjectVal;
    engine::Ref<engine::Asset> objectVal;

    PresetValue() = default;
    explicit PresetValue(const GVar& variable);
};

/// Values that many variables take at once.
struct VarPreset
{
    REFLECT_VALUE(VarPreset, label, ID, presetValues)

    std::string label = "New preset";
    int ID = 0;
    std::vector<PresetValue> presetValues;

    VarPreset() = default;
    /// With the variables' values, and an ID that is none of these.
    VarPreset(const std::vector<std::shared_ptr<GVar>>& variables, const std::vector<int>& usedIDs);

    PresetValue* GetPresetValue(int variableID);
    /// Made when there is none yet.
    PresetValue& GetPresetValue(const GVar& variable);
    void UpdateCollection(const GVar& variable) { GetPresetValue(variable); }
    /// One value for each of the variables, and for no other.
    void UpdateCollection(const std::vector<std::shared_ptr<GVar>>& variables);
};

} // namespace Vel
