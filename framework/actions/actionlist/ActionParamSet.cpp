/*
 * Changes the value of a parameter in this step's own action list or in another one. AssignValues
 * finds the target and prepares the source that setParamMethod selects: entered fields, a variable
 * or an animator. Run then writes to the target, and the target's type decides which kind of value
 * is written. The runtime fields carry the resolved objects from the first call to the second, so
 * AssignValues has to come before Run. If the target, or the variable, animator or parameter to
 * copy from, cannot be found, Run changes nothing.
 */
#include "actions/actionlist/ActionParamSet.h"
#include "actions/ListParameters.h"
#include "engine/animation/Animator.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "kernel/KickStarter.h"
#include "persistence/Options.h"
#include "persistence/Serializer.h"
#include "scripting/ActionList.h"
#include "scripting/ActionListAsset.h"
#include "scripting/FieldBinder.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "scripting/LocalVariables.h"
#include "scripting/PopUpLabelData.h"
#include "scripting/Variables.h"
#include "scripting/VariablesManager.h"
#include <limits>

REGISTER_TYPE(Vel::ActionParamSet)

namespace Vel
{

std::shared_ptr<ActionParamSet> ActionParamSet::CreateForOwnList(int parameterID)
{
    const auto step = Action::CreateNew<ActionParamSet>();
    // changeOwn starts as false, so it is set here, while the two factories for another list rely
    // on that default.
    step->changeOwn = true;
    step->parameterID = parameterID;
    return step;
}

std::shared_ptr<ActionParamSet> ActionParamSet::CreateForList(ActionList* list, int parameterID)
{
    const auto step = Action::CreateNew<ActionParamSet>();
    step->actionList = list;
    step->parameterID = parameterID;
    return step;
}

std::shared_ptr<ActionParamSet> ActionParamSet::CreateForList(ActionListAsset* asset, int parameterID)
{
    const auto step = Action::CreateNew<ActionParamSet>();
    step->actionListSource = ActionListSource::AssetFile;
    step->actionListAsset = asset;
    step->parameterID = parameterID;
    return step;
}

void ActionParamSet::SetEnteredValue(Variables* component, int variableID)
{
    variables = component;
    // The ID shares intValue with the plain numbers; it is read as a variable ID only when the
    // target is a ComponentVariable parameter.
    intValue = variableID;
}

// --- Finding the parameter and its value ---

void ActionParamSet::AssignValues(const ActionParameters& parameters)
{
    const ActionParameters& target =
        changeOwn ? parameters : GetListParameters(actionListSource, actionList, actionListConstantID, actionListAsset);
    // The target and the parameter to copy both come from the target list. The parameters that
    // supply an entered value, a variable or an animator are looked up in this step's own list
    // instead.
    _parameter = GetParameterWithID(target, parameterID);
    _parameterToCopy = GetParameterWithID(target, parameterToCopyID);

    // Has to follow the lookup of _parameter, whose type it tests, and precede the next two lines,
    // which read the number it may fill in.
    FindConstantID();
    runtimeSceneobjectValue = AssignFile(sceneObjectConstantID, sceneobjectValue);
    runtimeSceneObjectConstantID = sceneObjectConstantID;
    // Cleared on each call, so that a failed lookup cannot leave Run with a variable from an
    // earlier one.
    runtimeVariables = nullptr;
    runtimeVariable = nullptr;

    switch (setParamMethod)
    {
    case SetParamMethod::EnteredHere: AssignEnteredValue(parameters); break;
    case SetParamMethod::CopiedFromGlobalVariable:
    case SetParamMethod::CopiedFromLocalVariable:
    case SetParamMethod::CopiedFromComponentVariable: AssignVariableToCopy(parameters); break;
    case SetParamMethod::CopiedFromAnimator:
        runtimeAnimator = AssignFile(parameters, animatorParameterID, animatorConstantID, animator);
        break;
    case SetParamMethod::Random:
    case SetParamMethod::CopiedFromParameter: break;
    }
}

/// An asset knows an object of the scene by its number alone.
void ActionParamSet::FindConstantID()
{
    // The number matters in two cases: a list in an asset changes its own parameter, or a list in
    // the scene changes a parameter of an asset.
    const bool isForAsset = changeOwn ? isAssetFile : !isAssetFile && actionListSource == ActionListSource::AssetFile;
    // A number that is already there is kept. One found below stays in sceneObjectConstantID, so
    // later calls end here.
    if (!isForAsset || !sceneobjectValue || sceneObjectConstantID != 0) return;
    if (!_parameter || _parameter->parameterType != ParameterType::SceneObject) return;

    sceneObjectConstantID = Serializer::GetConstantID(sceneobjectValue, false);
    if (sceneObjectConstantID == 0)
    {
        // This does not stop the step: an entered object is still written, with the number 0,
        // unless ownParamID supplies another object.
        LogWarning("The object '" + sceneobjectValue->name +
                       "' must have a Constant ID component in order to be passed as a parameter to an asset file.",
                   sceneobjectValue);
    }
}

void ActionParamSet::AssignEnteredValue(const ActionParameters& parameters)
{
    // The type of the target selects the field to prepare, so without a target there is nothing to
    // do. Run logs the warning.
    if (!_parameter) return;

    const FieldBinder bind(parameters);
    const ActionParameter* own = GetParameterWithID(parameters, ownParamID);
    switch (_parameter->parameterType)
    {
    case ParameterType::SceneObject:
    {
        // Remembered to find out whether bind exchanges the object. If the designed object has the
        // number 7 and one numbered 12 is supplied, the number becomes 12; if the object stays, so
        // does the 7.
        const engine::SceneObject* designed = runtimeSceneobjectValue;
        bind(runtimeSceneobjectValue, sceneobjectValue, sceneObjectConstantID, ownParamID);
        // Steps look for an object by its number first, so another object brings its own.
        if (runtimeSceneobjectValue != designed)
            runtimeSceneObjectConstantID = Serializer::GetConstantID(runtimeSceneobjectValue, false);
        break;
    }
    case ParameterType::InventoryItem: bind.Item(intValue, ownParamID); break;
    case ParameterType::String: bind(stringValue, ownParamID); break;
    case ParameterType::Float: bind(floatValue, ownParamID); break;
    case ParameterType::Integer:
    case ParameterType::PopUp: bind(intValue, ownParamID); break;
    // Booleans share intValue with the numbers. Only 1 is passed on as true, and the result is
    // stored as 1 or 0 again.
    case ParameterType::Boolean: intValue = AssignBoolean(parameters, ownParamID, intValue == 1) ? 1 : 0; break;
    case ParameterType::EngineObject: bind(engineObjectValue, ownParamID); break;
    case ParameterType::Vector3: bind(vector3Value, ownParamID); break;
    case ParameterType::Document: bind.Document(intValue, ownParamID); break;
    case ParameterType::Objective: bind.Objective(intValue, ownParamID); break;
    case ParameterType::GlobalVariable:
    case ParameterType::LocalVariable: intValue = AssignVariableID(parameters, ownParamID, intValue); break;
    case ParameterType::ComponentVariable:
        runtimeVariables = AssignFile(sceneObjectConstantID, variables);
        // A supplied variable replaces both the component and the ID, since the ID alone would
        // point into the wrong component. A parameter of any other type is ignored here, and the
        // entered pair stays.
        if (own && own->parameterType == ParameterType::ComponentVariable)
        {
            runtimeVariables = own->variables;
            intValue = own->intValue;
        }
        break;
    }
}

void ActionParamSet::AssignVariableToCopy(const ActionParameters& parameters)
{
    const ParameterType type =
        setParamMethod == SetParamMethod::CopiedFromGlobalVariable  ? ParameterType::GlobalVariable
        : setParamMethod == SetParamMethod::CopiedFromLocalVariable ? ParameterType::LocalVariable
                                                                    : ParameterType::ComponentVariable;
    const ActionParameter* source = GetParameterWithID(parameters, globalVariableParameterID);
    // The parameter must refer to the same kind of variable as the method. If the method copies a
    // global variable and the parameter refers to a local one, the lookup goes on with
    // globalVariableID.
    if (source && source->parameterType == type)
    {
        runtimeVariable = source->GetVariable();
        return;
    }
    if (type == ParameterType::GlobalVariable)
    {
        runtimeVariable = GlobalVariables::GetVariable(globalVariableID, false);
        return;
    }
    if (type == ParameterType::LocalVariable)
    {
        runtimeVariable = LocalVariables::GetVariable(globalVariableID);
        return;
    }
    runtimeVariables = AssignFile(sceneObjectConstantID, variables);
    // runtimeVariable is still null from AssignValues, so SetToVariable will leave the target
    // alone.
    if (!runtimeVariables) return;

    // The result is written back to the field, so a later call starts from this ID.
    globalVariableID = AssignVariableID(parameters, globalVariableParameterID, globalVariableID);
    runtimeVariable = runtimeVariables->GetVariable(globalVariableID);
}

// --- Setting the value ---

float ActionParamSet::Run()
{
    // Tested once for the whole switch, because the setters use _parameter without a test of their
    // own.
    if (!_parameter)
    {
        LogWarning("Cannot set parameter value since it cannot be found!");
        return 0;
    }
    switch (setParamMethod)
    {
    case SetParamMethod::EnteredHere: SetToEnteredValue(); break;
    case SetParamMethod::CopiedFromGlobalVariable:
    case SetParamMethod::CopiedFromLocalVariable:
    case SetParamMethod::CopiedFromComponentVariable: SetToVariable(); break;
    case SetParamMethod::Random: SetToRandomValue(); break;
    case SetParamMethod::CopiedFromAnimator: SetToAnimator(); break;
    case SetParamMethod::CopiedFromParameter:
        if (_parameterToCopy) _parameter->CopyValues(*_parameterToCopy);
        else LogWarning("Cannot copy parameter value since it cannot be found!");
        break;
    }
    return 0;
}

void ActionParamSet::SetToEnteredValue()
{
    switch (_parameter->parameterType)
    {
    case ParameterType::SceneObject:
        // Object and number are written as a pair; otherwise the number of the previous object
        // would remain beside the new one.
        _parameter->sceneObject = runtimeSceneobjectValue;
        _parameter->intValue = runtimeSceneObjectConstantID;
        break;
    case ParameterType::String: _parameter->stringValue = stringValue; break;
    case ParameterType::Float: _parameter->floatValue = floatValue; break;
    case ParameterType::EngineObject: _parameter->objectValue = engineObjectValue; break;
    case ParameterType::Vector3: _parameter->vector3Value = vector3Value; break;
    case ParameterType::ComponentVariable: _parameter->SetValue(runtimeVariables, intValue); break;
    // The remaining types keep their value in intValue: integers, pop-ups and booleans as numbers,
    // and items, documents, objectives and global or local variables as IDs.
    default: _parameter->intValue = intValue; break;
    }
}

void ActionParamSet::SetToVariable()
{
    // A variable that was not found leaves the parameter as it was, without a warning.
    if (!runtimeVariable) return;

    const GVar& variable = *runtimeVariable;
    const bool isInteger = variable.type == VariableType::Integer;
    const bool isFloat = variable.type == VariableType::Float;
    switch (_parameter->parameterType)
    {
    case ParameterType::SceneObject: _parameter->SetValue(variable.SceneObjectValue()); break;
    case ParameterType::InventoryItem:
        if (variable.type == VariableType::String)
        {
            const InventoryManager* inventory = KickStarter::inventoryManager();
            // The text of the variable is used to look up the item, and the parameter receives the
            // item's ID. If no item is found the old value stays, without a warning.
            const InvItem* item = inventory->GetItem(variable.TextValue());
            if (item) _parameter->SetValue(item->id);
        }
        else if (isInteger) _parameter->SetValue(variable.IntegerValue());
        else LogWarning("Only variables of type Integer or String can update an Inventory item parameter");
        break;
    // The text is taken in the language that Options reports when the step runs.
    case ParameterType::String: _parameter->SetValue(variable.GetValue(Options::GetLanguage())); break;
    case ParameterType::Float:
        // A variable of any type but Float is read through IntegerValue, so an Integer 3 arrives
        // as 3.0.
        _parameter->SetValue(isFloat ? variable.FloatValue() : static_cast<float>(variable.IntegerValue()));
        break;
    case ParameterType::Integer:
    case ParameterType::Boolean:
    case ParameterType::PopUp:
        // A Float loses its fraction instead of being rounded, so 2.9 becomes 2.
        _parameter->SetValue(isFloat ? engine::TruncateToInt(variable.FloatValue()) : variable.IntegerValue());
        break;
    case ParameterType::EngineObject: _parameter->SetValue(variable.EngineObjectValue()); break;
    case ParameterType::Vector3: _parameter->SetValue(variable.Vector3Value()); break;
    case ParameterType::Document:
    case ParameterType::Objective:
        if (isInteger) _parameter->SetValue(variable.IntegerValue());
        else
            LogWarning("Only variables of type Integer can update a " +
                       std::string(engine::NameOf(_parameter->parameterType)) + " parameter");
        break;
    case ParameterType::GlobalVariable:
    case ParameterType::LocalVariable:
    // Parameters that refer to a variable are not changed by this method, and no warning is
    // logged.
    case ParameterType::ComponentVariable: break;
    }
}

void ActionParamSet::SetToRandomValue()
{
    // Picks a whole number with both ends included. The upper bound of Range is itself left out,
    // hence the 1 added: pick(0, 1) calls Range(0, 2) and gives 0 or 1. The limit keeps that
    // addition from overflowing, at the price that the largest int is not drawn when it is the
    // highest value.
    const auto pick = [](int lowest, int highest)
    {
        constexpr int limit = std::numeric_limits<int>::max() - 1;
        return engine::random.Range(lowest, std::min(highest, limit) + 1);
    };
    switch (_parameter->parameterType)
    {
    case ParameterType::Float: _parameter->SetValue(engine::random.Range(floatValue, floatValueMax)); break;
    case ParameterType::Integer: _parameter->SetValue(pick(intValue, intValueMax)); break;
    case ParameterType::Boolean: _parameter->SetValue(pick(0, 1)); break;
    case ParameterType::PopUp:
    {
        const VariablesManager* manager = KickStarter::variablesManager();
        const PopUpLabelData* labels = manager->GetPopUpLabelData(_parameter->popUpID);
        // Labels are numbered from 0, so three of them give 0, 1 or 2. Without label data the
        // parameter keeps its value.
        if (labels) _parameter->SetValue(pick(0, labels->Length() - 1));
        break;
    }
    default:
        LogWarning("Parameters of type '" + std::string(engine::NameOf(_parameter->parameterType)) +
                   "' cannot be set randomly.");
    }
}

void ActionParamSet::SetToAnimator()
{
    if (!runtimeAnimator)
    {
        LogWarning("Cannot set the value of parameter " + _parameter->label + ", because no Animator was found.");
        return;
    }
    // Caught before the switch, so that the animator is not asked for a parameter with an empty
    // name.
    if (animatorParameterName.empty())
    {
        LogWarning("Cannot set a parameter value from Animator because no Animator parameter was named.");
        return;
    }
    switch (_parameter->parameterType)
    {
    case ParameterType::Float: _parameter->SetValue(runtimeAnimator->GetFloat(animatorParameterName)); break;
    case ParameterType::Integer:
    case ParameterType::PopUp: _parameter->SetValue(runtimeAnimator->GetInteger(animatorParameterName)); break;
    // Stored as 1 or 0, the form that ActionParamCheck compares booleans in.
    case ParameterType::Boolean: _parameter->SetValue(runtimeAnimator->GetBool(animatorParameterName) ? 1 : 0); break;
    default:
        LogWarning("Parameters of type '" + std::string(engine::NameOf(_parameter->parameterType)) +
                   "' cannot be set from an Animator.");
    }
}

} // namespace Vel
