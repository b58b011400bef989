#pragma once
#include "actions/Conditions.h"
#include "scripting/ActionCheck.h"
#include "scripting/ActionListSource.h"
#include <concepts>

namespace Vel
{

/// Compares a parameter, of this list or of another one, with a value or with another parameter.
class ActionParamCheck : public ActionCheck
{
public:
    enum class SceneObjectCompareType
    {
        SceneObject,
        ConstantID
    };

private:
    REFLECT(ActionParamCheck, ActionCheck, checkOwn, actionListSource, actionList, actionListConstantID,
            actionListAsset, parameterID, compareParameterID, intValue, floatValue, stringValue, vector3Value,
            boolValue, intCondition, boolCondition, vectorCondition, compareVariableID, compareVariables, compareObject,
            compareObjectConstantID, compareEngineObject, sceneObjectCompareType)
    STEP(ActionList, "Check parameter", "Queries the value of a parameter in a list.")

public:
    bool checkOwn = true; ///< a parameter of this list, rather than of the one below
    ActionListSource actionListSource = ActionListSource::InScene;
    engine::Ref<ActionList> actionList;
    int actionListConstantID = 0;
    engine::Ref<ActionListAsset> actionListAsset;
    int parameterID = -1;
    int compareParameterID = -1; ///< in the same list, to compare with in place of the value below

    int intValue = 0;
    float floatValue = 0;
    std::string stringValue; ///< may hold text tokens
    engine::Vector3 vector3Value;
    bool boolValue = true;
    IntCondition intCondition = IntCondition::EqualTo;
    BoolCondition boolCondition = BoolCondition::EqualTo;
    VectorCondition vectorCondition = VectorCondition::EqualTo;
    int compareVariableID = 0;               ///< of an item, document, objective or variable; -1 for none
    engine::Ref<Variables> compareVariables; ///< on the object with the number below
    engine::Ref<engine::SceneObject> compareObject;
    int compareObjectConstantID = 0;
    engine::Ref<engine::Asset> compareEngineObject;
    SceneObjectCompareType sceneObjectCompareType = SceneObjectCompareType::SceneObject;

    // With whatever `SetExpectedValue` takes, for a parameter of this list or of another one
    template <class... Value>
    static std::shared_ptr<ActionParamCheck> CreateNew(int parameterID, const Value&... value)
    {
        const auto step = CreateForOwnList(parameterID);
        step->SetExpectedValue(value...);
        return step;
    }
    template <class List, class... Value>
    static std::shared_ptr<ActionParamCheck> CreateNew(List* list, int parameterID, const Value&... value)
    {
        const auto step = CreateForList(list, parameterID);
        step->SetExpectedValue(value...);
        return step;
    }

    void SetExpectedValue(std::same_as<bool> auto value) { boolValue = value; }
    void SetExpectedValue(int value, IntCondition condition = IntCondition::EqualTo);
    void SetExpectedValue(float value, IntCondition condition = IntCondition::EqualTo);
    void SetExpectedValue(const std::string& value) { stringValue = value; }
    void SetExpectedValue(const engine::Vector3& value, VectorCondition condition = VectorCondition::EqualTo);
    void SetExpectedValue(Variables* component, int variableID);
    void SetExpectedValue(engine::SceneObject* value) { compareObject = value; }
    void SetExpectedValue(engine::Asset* value) { compareEngineObject = value; }

    void AssignValues(const ActionParameters& parameters) override;
    /// None when there is nothing to compare.
    int GetNextOutputIndex() override;
    bool CheckCondition() override;

private:
    engine::Ref<ActionParameter> _parameter;
    engine::Ref<ActionParameter> _compareParameter;
    engine::Ref<Variables> runtimeCompareVariables;
    engine::Ref<engine::SceneObject> runtimeCompareObject;

    static std::shared_ptr<ActionParamCheck> CreateForOwnList(int parameterID);
    static std::shared_ptr<ActionParamCheck> CreateForList(ActionList* list, int parameterID);
    static std::shared_ptr<ActionParamCheck> CreateForList(ActionListAsset* asset, int parameterID);

    /// The other parameter, when it is of this type.
    const ActionParameter* GetOther(ParameterType type) const;
    bool IsSameObject() const;
    bool IsSameRecord() const;
    bool CheckVector() const;
};
ENUM_NAMES(ActionParamCheck::SceneObjectCompareType, SceneObject, ConstantID)

} // namespace Vel
