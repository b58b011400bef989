/*
 * Compares a variable with an entered value or with a second variable and chooses the output to
 * follow. AssignValues looks up both variables, GetNextOutputIndex makes sure that they exist, and
 * CheckCondition compares them. A variable that can't be found gives no output, with a warning,
 * rather than counting as a failed comparison.
 */
#include "actions/variable/ActionVarCheck.h"
#include "engine/reflect/Register.h"
#include "scripting/FieldBinder.h"
#include "scripting/GVar.h"
#include "scripting/LocalVariables.h"
#include "scripting/Variables.h"

REGISTER_TYPE(Vel::ActionVarCheck)

namespace Vel
{

std::shared_ptr<ActionVarCheck> ActionVarCheck::CreateFor(VariableLocation location, Variables* variables,
                                                          int variableID)
{
    const auto step = Action::CreateNew<ActionVarCheck>();
    step->location = location;
    step->variables = variables;
    step->variableID = variableID;
    return step;
}

void ActionVarCheck::AssignValues(const ActionParameters& parameters)
{
    ValueCheck::AssignValues(parameters);
    FindVariable(parameters, isAssetFile);
    FindCompareVariable(parameters);
}

void ActionVarCheck::FindCompareVariable(const ActionParameters& parameters)
{
    // Cleared first, so a variable from an earlier run does not remain after a switch to an
    // entered value.
    runtimeCompareVariable = nullptr;
    // EnteredValue is 0 and has no location, so it has to leave before the subtraction, which
    // would make it -1. LocalVariable, which is 2, becomes location 1.
    if (getVarMethod == GetVarMethod::EnteredValue) return;

    // They are in the same order.
    const auto compareLocation = static_cast<VariableLocation>(static_cast<int>(getVarMethod) - 1);
    // The lookup also reports who holds the variable, which is dropped here because the second
    // variable is read and not written.
    engine::Ref<Variables> holder;
    FieldBinder(parameters)
        .Variable(runtimeCompareVariable, holder, compareLocation, compareVariableID, checkParameterID,
                  compareVariables, compareVariablesConstantID, isAssetFile ? nullptr : localVariables.Get());
}

int ActionVarCheck::GetNextOutputIndex()
{
    const std::string halted = "The 'Variable: Check' Action halted the ActionList because it cannot find the ";
    if (getVarMethod != GetVarMethod::EnteredValue && !runtimeCompareVariable)
    {
        LogWarning(halted + std::string(engine::NameOf(getVarMethod)) + " to compare with.");
        return -1;
    }
    if (!runtimeVariable)
    {
        LogWarning(halted + std::string(engine::NameOf(location)) + " Variable with an ID of " +
                   std::to_string(variableID));
        return -1;
    }
    return ActionCheck::GetNextOutputIndex();
}

bool ActionVarCheck::CheckCondition()
{
    // This method is public and may be called without GetNextOutputIndex, so it tests the variable
    // again before using it.
    if (!runtimeVariable)
    {
        LogWarning("Cannot check state of variable since it cannot be found!");
        return false;
    }
    const GVar& variable = *runtimeVariable;
    const GVar* other = runtimeCompareVariable;
    // A String variable may be compared with any type. For the others the types must match: an
    // Integer against a Float warns and gives false.
    if (other && other->type != variable.type && variable.type != VariableType::String)
    {
        LogWarning("Cannot compare " + variable.label + " and " + other->label + " as they are not the same type!");
        return false;
    }
    return Compare(variable, other, localVariables);
}

} // namespace Vel
