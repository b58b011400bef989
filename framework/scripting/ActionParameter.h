#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Reflect.h"
#include "scripting/ParameterType.h"
#include "scripting/SceneObjectParameterReferences.h"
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
class Variables;

/// A value that a script is given before it runs, or changes while it does. The type decides which field counts.
class ActionParameter : public engine::Object
{
    REFLECT(ActionParameter, engine::Object, label, description, ID, parameterType, intValue, constantID, popUpID,
            floatValue, stringValue, sceneObject, objectValue, vector3Value, sceneObjectParameterReferences, variables)

public:
    std::string label;
    std::string description;
    int ID = 0; ///< unique in its script
    ParameterType parameterType = ParameterType::SceneObject;
    int intValue = -1; ///< a number, a flag (1 is true), an ID, or a scene object's ConstantID
    int constantID = 0;
    int popUpID = 0; ///< the shared labels of a PopUp
    float floatValue = 0;
    std::string stringValue;
    engine::Ref<engine::SceneObject> sceneObject;
    engine::Ref<engine::Asset> objectValue;
    engine::Vector3 vector3Value;
    SceneObjectParameterReferences sceneObjectParameterReferences = SceneObjectParameterReferences::ReferenceTemplate;
    engine::Ref<Variables> variables; ///< holds the variable of a ComponentVariable

    ActionParameter() = default;
    /// With an ID that is none of these.
    explicit ActionParameter(const std::vector<int>& usedIDs);
    explicit ActionParameter(int id);
    ActionParameter(const ActionParameter& other, bool alsoCopyValues);

    void Reset();
    /// All but label, description, ID and type.
    void CopyValues(const ActionParameter& other);

    // Each clears the values that it does not set.
    void SetValue(int value);
    void SetValue(float value);
    void SetValue(const std::string& value); ///< expands the text's tokens
    void SetValue(const engine::Vector3& value);
    void SetValue(engine::SceneObject* value);
    void SetValue(engine::Object* value); ///< an asset; or a component, for a SceneObject
    void SetValue(engine::SceneObject* value, int id);
    void SetValue(Variables* value, int variableID);

    bool IsIntegerBased() const;
    GVar* GetVariable() const;

    std::string GetValueAsString() const;
    /// As the player may read it: an item's name rather than its ID.
    std::string GetLabel() const;
    std::string GetSaveData() const;
    void LoadData(const std::string& data);
    std::string ToString() const;

private:
    void ClearValues();
};

/// The parameters of a script; empty when it uses none.
using ActionParameters = std::vector<std::shared_ptr<ActionParameter>>;

} // namespace Vel
