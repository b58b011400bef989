/*
 * Declares the variable check, which joins the value comparison of ValueCheck with the variable
 * lookup of VariableReference. The public templates build a check for a global, local or component
 * variable, and all three go through the private CreateNew. The second variable is described by
 * stored fields and resolved into runtimeCompareVariable before the comparison.
 */
#pragma once
#include "actions/ValueCheck.h"
#include "actions/VariableReference.h"

namespace Vel
{

/// Compares a variable with a value or with another variable.
class ActionVarCheck : public ValueCheck, public VariableReference
{
public:
    // The order matters, because FindCompareVariable subtracts 1 to get a VariableLocation.
    // EnteredValue has to stay first and the others have to follow the order of that enum.
    enum class GetVarMethod
    {
        EnteredValue,
        GlobalVariable,
        LocalVariable,
        ComponentVariable
    };

private:
    REFLECT(ActionVarCheck, ValueCheck, location, variableID, parameterID, variables, variablesConstantID, getVarMethod,
            compareVariableID, compareVariables, compareVariablesConstantID)
    STEP(Variable, "Check", "Compares a variable with a value or with another variable.")

public:
    GetVarMethod getVarMethod = GetVarMethod::EnteredValue;

    // The other variable, unless the parameter for the value names it
    int compareVariableID = 0;
    engine::Ref<Variables> compareVariables;
    int compareVariablesConstantID = 0;

    // Global and local variables are found by their ID alone, so these two creators pass null for
    // the holder that the component form needs.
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

    void AssignParentList(ActionList* list) override { SetParentList(list, LocalVariablesOf(list)); }
    void AssignValues(const ActionParameters& parameters) override;
    /// None when there is nothing to compare.
    int GetNextOutputIndex() override;
    bool CheckCondition() override;

private:
    // Null for an entered value as well as for a variable that wasn't found; getVarMethod tells
    // the two cases apart.
    engine::Ref<GVar> runtimeCompareVariable;

    // The part that depends on the type of the value is just SetCheckValue, for which ValueCheck
    // must accept that type.
    template <class Value>
    static std::shared_ptr<ActionVarCheck> CreateNew(VariableLocation location, Variables* variables, int variableID,
                                                     const Value& checkValue)
    {
        const auto step = CreateFor(location, variables, variableID);
        step->SetCheckValue(checkValue);
        return step;
    }
    // Not a template, so its body can stay in the source file.
    static std::shared_ptr<ActionVarCheck> CreateFor(VariableLocation location, Variables* variables, int variableID);

    void FindCompareVariable(const ActionParameters& parameters);
};
ENUM_NAMES(ActionVarCheck::GetVarMethod, EnteredValue, GlobalVariable, LocalVariable, ComponentVariable)

} // namespace Vel
