#pragma once
#include "scripting/Action.h"
#include "scripting/ActionListSource.h"
#include <concepts>

namespace engine
{
class Animator;
}

namespace Vel
{

/// Gives a parameter another value: one of this list, or of another one.
class ActionParamSet : public Action
{
public:
    enum class SetParamMethod
    {
        EnteredHere,
        CopiedFromGlobalVariable,
        Random,
        CopiedFromParameter,
        CopiedFromAnimator,
        CopiedFromComponentVariable,
        CopiedFromLocalVariable
    };

private:
    REFLECT(ActionParamSet, Action, changeOwn, actionListSource, actionList, actionListConstantID, actionListAsset,
            parameterID, setParamMethod, intValue, intValueMax, floatValue, floatValueMax, stringValue,
            sceneobjectValue, sceneObjectConstantID, engineObjectValue, vector3Value, variables, ownParamID,
            parameterToCopyID, globalVariableID, globalVariableParameterID, animator, animatorConstantID,
            animatorParameterID, animatorParameterName)
    STEP(ActionList, "Set parameter", "Sets the value of a parameter in a list.")

public:
    bool changeOwn = false; ///< a parameter of this list, rather than of the one below
    ActionListSource actionListSource = ActionListSource::InScene;
    engine::Ref<ActionList> actionList;
    int actionListConstantID = 0;
    engine::Ref<ActionListAsset> actionListAsset;
    int parameterID = -1;
    SetParamMethod setParamMethod = SetParamMethod::EnteredHere;

    // The value, or the range of a random one
    int intValue = 0; ///< a number, a flag, or the ID of an item, a variable and the like
    int intValueMax = 0;
    float floatValue = 0;
    float floatValueMax = 0;
    std::string stringValue;
    engine::Ref<engine::SceneObject> sceneobjectValue;
    int sceneObjectConstantID = 0;
    engine::Ref<engine::Asset> engineObjectValue;
    engine::Vector3 vector3Value;
    engine::Ref<Variables> variables; ///< on the object with the number above
    int ownParamID = -1;              ///< the parameter of this list that supplies the value

    // What the value is copied from
    int parameterToCopyID = -1; ///< in the list of the changed parameter
    int globalVariableID = 0;   ///< also of a variable of the scene or of an object
    int globalVariableParameterID = -1;
    engine::Ref<engine::Animator> animator;
    int animatorConstantID = 0;
    int animatorParameterID = -1;
    std::string animatorParameterName;

    // With any value that `SetEnteredValue` takes, for a parameter of this list or of another one
    template <class... Value>
    static std::shared_ptr<ActionParamSet> CreateNew(int parameterID, const Value&... value)
    {
        const auto step = CreateForOwnList(parameterID);
        step->SetEnteredValue(value...);
        return step;
    }
    template <class List, class... Value>
    static std::shared_ptr<ActionParamSet> CreateNew(List* list, int parameterID, const Value&... value)
    {
        const auto step = CreateForList(list, parameterID);
        step->SetEnteredValue(value...);
        return step;
    }

    void SetEnteredValue(std::same_as<bool> auto value) { intValue = value ? 1 : 0; }
    void SetEnteredValue(int value) { intValue = value; }
    void SetEnteredValue(float value) { floatValue = value; }
    void SetEnteredValue(const std::string& value) { stringValue = value; }
    void SetEnteredValue(const engine::Vector3& value) { vector3Value = value; }
    void SetEnteredValue(Variables* component, int variableID);
    void SetEnteredValue(engine::SceneObject* value) { sceneobjectValue = value; }
    void SetEnteredValue(engine::Asset* value) { engineObjectValue = value; }

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    engine::Ref<ActionParameter> _parameter;
    engine::Ref<ActionParameter> _parameterToCopy;
    engine::Ref<engine::SceneObject> runtimeSceneobjectValue;
    int runtimeSceneObjectConstantID = 0;
    engine::Ref<Variables> runtimeVariables;
    engine::Ref<GVar> runtimeVariable;
    engine::Ref<engine::Animator> runtimeAnimator;

    static std::shared_ptr<ActionParamSet> CreateForOwnList(int parameterID);
    static std::shared_ptr<ActionParamSet> CreateForList(ActionList* list, int parameterID);
    static std::shared_ptr<ActionParamSet> CreateForList(ActionListAsset* asset, int parameterID);

    void FindConstantID();
    void AssignEnteredValue(const ActionParameters& parameters);
    void AssignVariableToCopy(const ActionParameters& parameters);

    void SetToEnteredValue();
    void SetToVariable();
    void SetToRandomValue();
    void SetToAnimator();
};
ENUM_NAMES(ActionParamSet::SetParamMethod, EnteredHere, CopiedFromGlobalVariable, Random, CopiedFromParameter,
           CopiedFromAnimator, CopiedFromComponentVariable, CopiedFromLocalVariable)

} // namespace Vel
