#include "actions/variable/ActionVarCheck.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "persistence/Options.h"
#include "persistence/Serializer.h"
#include "scripting/AdvGame.h"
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
    const FieldBinder bind(parameters);
    bind(intValue, checkParameterID);
    bind(boolValue, checkParameterID);
    bind(floatValue, checkParameterID);
    bind(vector3Value, checkParameterID);
    bind(stringValue, checkParameterID);
    bind(runtimeSceneObjectValue, sceneObjectValue, intValue, checkParameterID);
    runtimeEngineObjectValue = AssignObject(parameters, checkParameterID, engineObjectValue);

    FindVariable(parameters, isAssetFile);
    FindCompareVariable(parameters);
}

void ActionVarCheck::FindCompareVariable(const ActionParameters& parameters)
{
    runtimeCompareVariable = nullptr;
    if (getVarMethod == GetVarMethod::EnteredValue) return;

    // They are in the same order.
    const auto compareLocation = static_cast<VariableLocation>(static_cast<int>(getVarMethod) - 1);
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
    if (!runtimeVariable)
    {
        LogWarning("Cannot check state of variable since it cannot be found!");
        return false;
    }
    const GVar& variable = *runtimeVariable;
    const GVar* other = runtimeCompareVariable;
    if (other && other->type != variable.type && variable.type != VariableType::String)
    {
        LogWarning("Cannot compare " + variable.label + " and " + other->label + " as they are not the same type!");
        return false;
    }

    switch (variable.type)
    {
    case VariableType::Boolean: return Holds(boolCondition, variable.val == (other ? other->val : boolValue ? 1 : 0));
    case VariableType::Integer:
    case VariableType::PopUp: return Holds(intCondition, variable.val, other ? other->val : intValue);
    case VariableType::Float: return Holds(intCondition, variable.floatVal, other ? other->floatVal : floatValue);
    case VariableType::String: return CheckText(variable, other);
    case VariableType::Vector3: return CheckVector(variable, other);
    case VariableType::SceneObject: return CheckSceneObject(variable, other);
    case VariableType::EngineObject:
        return Holds(boolCondition, variable.EngineObjectValue() ==
                                        (other ? other->EngineObjectValue() : runtimeEngineObjectValue.Get()));
    }
    return false;
}

bool ActionVarCheck::CheckText(const GVar& variable, const GVar* other) const
{
    const int language = Options::GetLanguage();
    const std::string expected =
        other ? other->GetValue(language) : AdvGame::ConvertTokens(stringValue, language, localVariables);
    const bool isEqual =
        checkCase ? variable.textVal == expected : engine::ToLower(variable.textVal) == engine::ToLower(expected);
    return Holds(boolCondition, isEqual);
}

bool ActionVarCheck::CheckVector(const GVar& variable, const GVar* other) const
{
    if (vectorCondition == VectorCondition::EqualTo)
        return variable.vector3Val == (other ? other->vector3Val : vector3Value);
    return variable.vector3Val.Length() > (other ? other->vector3Val.Length() : floatValue);
}

bool ActionVarCheck::CheckSceneObject(const GVar& variable, const GVar* other) const
{
    const engine::SceneObject* object = variable.SceneObjectValue();
    const engine::SceneObject* expected = other ? other->SceneObjectValue() : runtimeSceneObjectValue.Get();
    if (object == expected || boolCondition == BoolCondition::NotEqualTo)
        return Holds(boolCondition, object == expected);

    // A template and its copy in the scene can have the same number.
    const int constantID = Serializer::GetConstantID(object, false);
    return constantID != 0 && constantID == Serializer::GetConstantID(expected, false);
}

} // namespace Vel
