#pragma once
#include "actions/Conditions.h"
#include "actions/VariableReference.h"
#include "scripting/ActionCheck.h"
#include <concepts>

namespace Vel
{

/// Compares a variable with a value or with another variable.
class ActionVarCheck : public ActionCheck, public VariableReference
{
public:
    enum class GetVarMethod
    {
        EnteredValue,
        GlobalVariable,
        LocalVariable,
        ComponentVariable
    };

private:
    REFLECT(ActionVarCheck, ActionCheck, location, variableID, parameterID, variables, variablesConstantID,
            getVarMethod, checkParameterID, compareVariableID, compareVariables, compareVariablesConstantID, intValue,
            floatValue, boolValue, stringValue, vector3Value, sceneObjectValue, engineObjectValue, intCondition,
            boolCondition, vectorCondition, checkCase)
    STEP(Variable, "Check", "Compares a variable with a value or with another variable.")

public:
    GetVarMethod getVarMethod = GetVarMethod::EnteredValue;
    int checkParameterID = -1; ///< the parameter that supplies the value, or names the other variable

    // The other variable
    int compareVariableID = 0;
    engine::Ref<Variables> compareVariables;
    int compareVariablesConstantID = 0;

    // The value. The variable's type decides which field counts.
    int intValue = 0; ///< also the ConstantID of the object below
    float floatValue = 0;
    bool boolValue = true;
    std::string stringValue; ///< may hold text tokens
    engine::Vector3 vector3Value;
    engine::Ref<engine::SceneObject> sceneObjectValue;
    engine::Ref<engine::Asset> engineObjectValue;

    IntCondition intCondition = IntCondition::EqualTo;    ///< for numbers and pop-ups
    BoolCondition boolCondition = BoolCondition::EqualTo; ///< for flags, texts and objects
    VectorCondition vectorCondition = VectorCondition::EqualTo;
    bool checkCase = true; ///< capitals make a difference

    template <class Value>
    static std::shared_ptr<ActionVarCheck> CreateNew_Global(int variableID, const Value& checkValue)
    {
        return CreateNew(VariableLocation::Global, nullptr, variableID, checkValue);
    }
    template <class Value>
    static std::shared_ptr<ActionVarCheck> CreateNew_Local(int variableID, const Value& checkValue)
    {
        return CreateNew(VariableLocation::Local, nullptr, variableID, checkValue);
    }
    template <class Value>
    static std::shared_ptr<ActionVarCheck> CreateNew_Component(Variables* variables, int variableID,
                                                               const Value& checkValue)
    {
        return CreateNew(VariableLocation::Component, variables, variableID, checkValue);
    }

    void SetCheckValue(std::same_as<bool> auto value) { intValue = boolValue = value; }
    void SetCheckValue(int value) { intValue = value; }
    void SetCheckValue(float value) { floatValue = value; }
    void SetCheckValue(const engine::Vector3& value) { vector3Value = value; }
    void SetCheckValue(const std::string& value) { stringValue = value; }

    void AssignParentList(ActionList* list) override { SetParentList(list, LocalVariablesOf(list)); }
    void AssignValues(const ActionParameters& parameters) override;
    /// None when there is nothing to compare.
    int GetNextOutputIndex() override;
    bool CheckCondition() override;

private:
    engine::Ref<GVar> runtimeCompareVariable;
    engine::Ref<engine::SceneObject> runtimeSceneObjectValue;
    engine::Ref<engine::Asset> runtimeEngineObjectValue;

    template <class Value>
    static std::shared_ptr<ActionVarCheck> CreateNew(VariableLocation location, Variables* variables, int variableID,
                                                     const Value& checkValue)
    {
        const auto step = CreateFor(location, variables, variableID);
        step->SetCheckValue(checkValue);
        return step;
    }
    static std::shared_ptr<ActionVarCheck> CreateFor(VariableLocation location, Variables* variables, int variableID);

    void FindCompareVariable(const ActionParameters& parameters);
    bool CheckText(const GVar& variable, const GVar* other) const;
    bool CheckVector(const GVar& variable, const GVar* other) const;
    bool CheckSceneObject(const GVar& variable, const GVar* other) const;
};
ENUM_NAMES(ActionVarCheck::GetVarMethod, EnteredValue, GlobalVariable, LocalVariable, ComponentVariable)

} // namespace Vel
