/*
 * Compares one parameter of an action list, this step's own list or another, with a stored value
 * or with a second parameter of the same list. AssignValues looks up both parameters and the
 * objects to compare with, so it has to come first. GetNextOutputIndex then gives no output if
 * there is nothing to compare, and otherwise leaves the choice to ActionCheck. CheckCondition
 * picks the comparison by the parameter's type. The second parameter counts only if it has the
 * type which that comparison asks for; otherwise the stored value is used.
 */
#include "actions/actionlist/ActionParamCheck.h"
#include "actions/ListParameters.h"
#include "engine/reflect/Register.h"
#include "inventory/Document.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/Objective.h"
#include "kernel/KickStarter.h"
#include "scripting/ActionList.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"
#include "scripting/FieldBinder.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "scripting/LocalVariables.h"
#include "scripting/Variables.h"

REGISTER_TYPE(Vel::ActionParamCheck)

namespace Vel
{

std::shared_ptr<ActionParamCheck> ActionParamCheck::CreateForOwnList(int parameterID)
{
    const auto step = Action::CreateNew<ActionParamCheck>();
    step->parameterID = parameterID;
    return step;
}

std::shared_ptr<ActionParamCheck> ActionParamCheck::CreateForList(ActionList* list, int parameterID)
{
    const auto step = CreateForOwnList(parameterID);
    // checkOwn starts as true, so without this line AssignValues would ignore the given list.
    step->checkOwn = false;
    step->actionList = list;
    return step;
}

std::shared_ptr<ActionParamCheck> ActionParamCheck::CreateForList(ActionListAsset* asset, int parameterID)
{
    const auto step = CreateForOwnList(parameterID);
    step->checkOwn = false;
    step->actionListSource = ActionListSource::AssetFile;
    step->actionListAsset = asset;
    return step;
}

void ActionParamCheck::SetExpectedValue(int value, IntCondition condition)
{
    intValue = value;
    intCondition = condition;
}

void ActionParamCheck::SetExpectedValue(float value, IntCondition condition)
{
    floatValue = value;
    intCondition = condition;
}

void ActionParamCheck::SetExpectedValue(const engine::Vector3& value, VectorCondition condition)
{
    vector3Value = value;
    // The length serves conditions other than EqualTo: (3, 4, 0) stores 5, and CheckVector then
    // asks for a vector longer than that.
    floatValue = value.Length();
    vectorCondition = condition;
}

void ActionParamCheck::SetExpectedValue(Variables* component, int variableID)
{
    compareVariables = component;
    compareVariableID = variableID;
}

void ActionParamCheck::AssignValues(const ActionParameters& parameters)
{
    const ActionParameters& tested =
        checkOwn ? parameters : GetListParameters(actionListSource, actionList, actionListConstantID, actionListAsset);
    _parameter = GetParameterWithID(tested, parameterID);
    _compareParameter = GetParameterWithID(tested, compareParameterID);
    // A parameter compared with itself would tell nothing, so the stored value takes over.
    if (_compareParameter == _parameter) _compareParameter = nullptr;

    // One number serves both lookups, because the type of the parameter decides whether the
    // component or the object is read.
    runtimeCompareVariables = AssignFile(compareObjectConstantID, compareVariables);
    runtimeCompareObject = AssignFile(compareObjectConstantID, compareObject);
}

int ActionParamCheck::GetNextOutputIndex()
{
    constexpr int none = -1;
    // With no parameter neither branch is chosen, whereas CheckCondition alone would answer false.
    if (!_parameter) return none;

    switch (_parameter->parameterType)
    {
    case ParameterType::InventoryItem:
    case ParameterType::Document:
    case ParameterType::Objective:
    case ParameterType::GlobalVariable:
    case ParameterType::LocalVariable:
    // For these types -1 means that no record was selected, which gives no output rather than a
    // failed comparison.
    case ParameterType::ComponentVariable: return compareVariableID == none ? none : ActionCheck::GetNextOutputIndex();
    default: return ActionCheck::GetNextOutputIndex();
    }
}

const ActionParameter* ActionParamCheck::GetOther(ParameterType type) const
{
    // Null tells the caller to use its stored value: an Integer parameter paired with a Float one
    // is compared with intValue.
    return _compareParameter && _compareParameter->parameterType == type ? _compareParameter.Get() : nullptr;
}

bool ActionParamCheck::CheckCondition()
{
    if (!_parameter) return false;

    const ParameterType type = _parameter->parameterType;
    const ActionParameter* other = GetOther(type);
    switch (type)
    {
    case ParameterType::SceneObject: return IsSameObject();
    case ParameterType::InventoryItem:
    case ParameterType::Document:
    case ParameterType::Objective:
    case ParameterType::GlobalVariable:
    case ParameterType::LocalVariable:
    case ParameterType::ComponentVariable: return IsSameRecord();
    case ParameterType::String:
        // Only the stored text has its tokens converted; the text of another parameter is compared
        // as it stands.
        return Holds(boolCondition,
                     _parameter->stringValue == (other ? other->stringValue : AdvGame::ConvertTokens(stringValue)));
    case ParameterType::Float:
        return Holds(intCondition, _parameter->floatValue, other ? other->floatValue : floatValue);
    case ParameterType::Integer:
    case ParameterType::PopUp: return Holds(intCondition, _parameter->intValue, other ? other->intValue : intValue);
    case ParameterType::Boolean:
        // A boolean parameter keeps its value in intValue, so boolValue is turned into 1 or 0
        // before the two are compared.
        return Holds(boolCondition, _parameter->intValue == (other ? other->intValue : boolValue ? 1 : 0));
    case ParameterType::EngineObject:
        return _parameter->objectValue == (other ? other->objectValue : compareEngineObject);
    case ParameterType::Vector3: return CheckVector();
    }
    return false;
}

bool ActionParamCheck::IsSameObject() const
{
    if (sceneObjectCompareType == SceneObjectCompareType::ConstantID)
    {
        const ActionParameter* number = GetOther(ParameterType::Integer);
        // Only the number counts in this mode; the object held by the parameter is not looked at.
        return _parameter->intValue == (number ? number->intValue : intValue);
    }
    const ActionParameter* other = GetOther(ParameterType::SceneObject);
    const engine::SceneObject* object = other ? other->sceneObject : runtimeCompareObject;
    const int constantID = other ? other->intValue : compareObjectConstantID;

    // An object that a script has set has the number -1, like any other such object.
    const bool hasNumber = constantID != 0 && constantID != -1;
    // The same object or the same usable number is enough. Two parameters that both have the
    // number -1 match only through the object itself.
    return _parameter->sceneObject == object || (hasNumber && _parameter->intValue == constantID);
}

bool ActionParamCheck::IsSameRecord() const
{
    const ParameterType type = _parameter->parameterType;
    const bool isComponentVariable = type == ParameterType::ComponentVariable;
    if (const ActionParameter* other = GetOther(type))
    {
        // A variable ID has meaning only within its component, so variable 3 of one component must
        // not match variable 3 of another.
        return _parameter->intValue == other->intValue &&
               (!isComponentVariable || _parameter->variables == other->variables);
    }
    // Equal IDs are not enough, because the record must also exist: if both sides hold 4 but the
    // inventory has no item 4, the check still fails.
    if (_parameter->intValue != compareVariableID) return false;

    const InventoryManager* inventory = KickStarter::inventoryManager();
    switch (type)
    {
    case ParameterType::InventoryItem: return inventory->GetItem(compareVariableID);
    case ParameterType::Document: return inventory->GetDocument(compareVariableID);
    case ParameterType::Objective: return inventory->GetObjective(compareVariableID);
    case ParameterType::GlobalVariable: return GlobalVariables::GetVariable(compareVariableID, true);
    // For a list in an asset file the answer is false, without a lookup.
    case ParameterType::LocalVariable: return !isAssetFile && LocalVariables::GetVariable(compareVariableID);
    default:
        // The null test comes first, so that two absent components do not count as equal and
        // GetVariable has a component to be called on.
        return runtimeCompareVariables && _parameter->variables == runtimeCompareVariables &&
               runtimeCompareVariables->GetVariable(compareVariableID);
    }
}

bool ActionParamCheck::CheckVector() const
{
    if (vectorCondition == VectorCondition::EqualTo)
    {
        const ActionParameter* other = GetOther(ParameterType::Vector3);
        return _parameter->vector3Value == (other ? other->vector3Value : vector3Value);
    }
    const ActionParameter* length = GetOther(ParameterType::Float);
    // The comparison is strict: against 5, the vector (3, 4, 0) fails and (0, 0, 6) passes. Here a
    // second parameter can supply only the length, and has to be a Float.
    return _parameter->vector3Value.Length() > (length ? length->floatValue : floatValue);
}

} // namespace Vel
