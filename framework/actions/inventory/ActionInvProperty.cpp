/*
 * Copies one property value between an inventory item and a variable, in either direction.
 * AssignParentList has to come before AssignValues, which needs the list's local variables to
 * resolve the variable; Run then picks the direction by `method`. Reading goes through
 * FindInstance and uses one item, while writing goes straight to the player's inventory and can
 * change several stacks. A missing variable, item or property, or a type that doesn't fit, leaves
 * the target as it was.
 */
#include "actions/inventory/ActionInvProperty.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Asset.h"
#include "engine/scene/SceneObject.h"
#include "inventory/Container.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "persistence/Options.h"
#include "scripting/FieldBinder.h"
#include "scripting/LocalVariables.h"
#include "scripting/Variables.h"

REGISTER_TYPE(Vel::ActionInvProperty)

namespace Vel
{

std::shared_ptr<ActionInvProperty> ActionInvProperty::CreateNew_ToGlobalVariable(int variableID, int propertyID,
                                                                                 int itemID)
{
    const auto step = Action::CreateNew<ActionInvProperty>();
    step->variableID = variableID;
    step->propertyID = propertyID;
    step->invID = itemID;
    // Zero counts as a real ID: -1 gives SelectedItem, 0 gives SpecificItem.
    step->setVarAsPropertyMethod =
        itemID < 0 ? SetVarAsPropertyMethod::SelectedItem : SetVarAsPropertyMethod::SpecificItem;
    return step;
}

std::shared_ptr<ActionInvProperty> ActionInvProperty::CreateNew_ToLocalVariable(int variableID, int propertyID,
                                                                                int itemID)
{
    // Builds the global step first and then overrides the location, so the rule for negative IDs
    // stays in one place.
    const auto step = CreateNew_ToGlobalVariable(variableID, propertyID, itemID);
    step->varLocation = VariableLocation::Local;
    return step;
}

std::shared_ptr<ActionInvProperty>
ActionInvProperty::CreateNew_ToComponentVariable(Variables* variables, int variableID, int propertyID, int itemID)
{
    const auto step = CreateNew_ToGlobalVariable(variableID, propertyID, itemID);
    step->varLocation = VariableLocation::Component;
    step->variables = variables;
    return step;
}

void ActionInvProperty::AssignParentList(ActionList* list)
{
    localVariables = LocalVariablesOf(list);
}

void ActionInvProperty::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind.Item(invID, invParameterID);
    // A step in an asset file passes no local variables, even if AssignParentList has stored some.
    bind.Variable(runtimeVariable, runtimeVariables, varLocation, variableID, varParameterID, variables,
                  variablesConstantID, isAssetFile ? nullptr : localVariables.Get());
    bind(runtimeContainer, container, containerConstantID, containerParameterID);
}

void ActionInvProperty::Upgrade()
{
    Action::Upgrade();
    if (!useLiveValues) return;

    // Clearing the flag makes the conversion happen once; a later call leaves an `itemSource`
    // chosen since then alone.
    useLiveValues = false;
    itemSource = ItemSource::PlayerInventory;
}

float ActionInvProperty::Run()
{
    // The methods called from here on, HasSameType included, dereference `runtimeVariable` without
    // testing it again.
    if (!runtimeVariable) return 0;

    if (method == Method::PropertyToVariable) RunPropertyToVariable();
    else RunVariableToProperty();
    return 0;
}

/// None unless something is selected.
std::shared_ptr<InvInstance> ActionInvProperty::ChosenInstance() const
{
    const RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    // Anything but SelectedItem reads the last selected instance, so both callers rule out
    // SpecificItem first.
    const auto chosen = setVarAsPropertyMethod == SetVarAsPropertyMethod::SelectedItem ? inventory.selectedInstance
                                                                                       : inventory.lastSelectedInstance;
    if (InvInstance::IsValid(chosen.get())) return chosen;

    LogWarning("No Inventory item currently selected");
    return nullptr;
}

/// None, after a warning, when there is no such item.
std::shared_ptr<InvInstance> ActionInvProperty::FindInstance() const
{
    int itemID = invID;
    if (setVarAsPropertyMethod != SetVarAsPropertyMethod::SpecificItem)
    {
        const auto chosen = ChosenInstance();
        // The player's inventory as source means the chosen stack itself. Other sources take just
        // its ID and look again: with item 7 selected and a container as source, the container's
        // first stack of 7 is read.
        if (!chosen || itemSource == ItemSource::PlayerInventory) return chosen;
        itemID = chosen->itemID;
    }

    std::shared_ptr<InvInstance> found;
    std::string place;
    switch (itemSource)
    {
    // Builds a new stack of one from the ID instead of looking for one, so the item need not be
    // held by anybody. `place` stays empty, and the warning below then names no location.
    case ItemSource::NoSource: found = std::make_shared<InvInstance>(itemID, 1); break;
    case ItemSource::PlayerInventory:
        found = KickStarter::runtimeInventory()->GetInstance(itemID);
        place = " in the Player's inventory";
        break;
    case ItemSource::Container:
        // Has its own warning and return, because the container is dereferenced right after.
        if (!runtimeContainer)
        {
            LogWarning("Container not set");
            return nullptr;
        }
        found = runtimeContainer->invCollection->GetFirstInstance(itemID);
        place = " in Container " + runtimeContainer->GetName();
        break;
    }
    if (InvInstance::IsValid(found.get())) return found;

    LogWarning("Cannot find Inventory item with ID " + std::to_string(itemID) + place);
    return nullptr;
}

bool ActionInvProperty::HasSameType(const InvVar& property) const
{
    if (property.type == runtimeVariable->type) return true;

    LogWarning("Cannot assign " + std::string(engine::NameOf(varLocation)) + " Variable " + runtimeVariable->label +
               "'s value from '" + property.label + "' property because their types do not match.");
    return false;
}

void ActionInvProperty::RunPropertyToVariable() const
{
    const auto item = FindInstance();
    if (!item) return;

    const InvVar* property = item->GetProperty(propertyID);
    if (!property)
    {
        LogWarning("Cannot find property with ID " + std::to_string(propertyID) + " on Inventory item " +
                   std::to_string(item->itemID));
        return;
    }
    GVar& variable = *runtimeVariable;
    // A String variable takes a property of any type, since it can store the value as display
    // text. The others need an exact match.
    if (variable.type != VariableType::String && !HasSameType(*property)) return;

    // A value of 5 on a stack of 3 gives 15 with the option on, and 5 with it off or without a
    // source. Just the Integer and Float cases use the factor; display text shows the value of a
    // single item.
    const int factor = itemSource != ItemSource::NoSource && multiplyByItemCount ? item->count : 1;
    switch (variable.type)
    {
    case VariableType::String:
        // Translatable text is copied along with its line ID. In the other cases the variable gets
        // the text for the language in use at this moment.
        if (variable.canTranslate && property->type == VariableType::String)
            variable.SetStringValue(property->textVal, property->textValLineID);
        else variable.SetTextValue(property->GetDisplayValue(Options::GetLanguage()));
        break;
    case VariableType::Integer: variable.SetIntegerValue(property->val * factor); break;
    case VariableType::Float: variable.SetFloatValue(property->floatVal * static_cast<float>(factor)); break;
    // Not multiplied, as a count would turn a flag or a choice into a different value.
    case VariableType::Boolean:
    case VariableType::PopUp: variable.SetIntegerValue(property->val); break;
    case VariableType::Vector3: variable.SetVector3Value(property->vector3Val); break;
    case VariableType::SceneObject: variable.SetSceneObjectValue(property->sceneObjectVal); break;
    case VariableType::EngineObject: variable.SetEngineObjectValue(property->objectVal); break;
    }
    // Has to follow the switch, so that the value just set is the one uploaded.
    variable.Upload(varLocation, runtimeVariables);
}

void ActionInvProperty::RunVariableToProperty() const
{
    // Writing ignores `itemSource` and the container. A chosen item is changed directly, while a
    // specific ID changes every stack that GetInstances returns; if it returns none, nothing is
    // written or logged.
    if (setVarAsPropertyMethod != SetVarAsPropertyMethod::SpecificItem)
    {
        if (const auto chosen = ChosenInstance()) RunVariableToProperty(*chosen);
        return;
    }
    for (const auto& item : KickStarter::runtimeInventory()->GetInstances(invID))
        RunVariableToProperty(*item);
}

void ActionInvProperty::RunVariableToProperty(const InvInstance& item) const
{
    // The instance is const, but GetProperty gives a mutable pointer, so the setters below do
    // change the item's property.
    InvVar* property = item.GetProperty(propertyID);
    if (!property)
    {
        LogWarning("Cannot find property with ID " + std::to_string(propertyID) + " on Inventory item ID " +
                   std::to_string(item.itemID));
        return;
    }
    // Stricter than reading: a String variable needs a String property too, as no text is parsed
    // into other types here.
    if (!HasSameType(*property)) return;

    const GVar& variable = *runtimeVariable;
    switch (variable.type)
    {
    case VariableType::String:
        // A line ID of -1 goes with text that can't be translated.
        property->SetStringValue(variable.textVal, variable.canTranslate ? variable.textValLineID : -1);
        break;
    case VariableType::Float: property->SetFloatValue(variable.floatVal); break;
    case VariableType::Vector3: property->SetVector3Value(variable.vector3Val); break;
    case VariableType::SceneObject: property->SetSceneObjectValue(variable.sceneObjectVal); break;
    case VariableType::EngineObject: property->SetEngineObjectValue(variable.objectVal); break;
    // Integer, Boolean and PopUp end up here, as they share `val`.
    default: property->SetIntegerValue(variable.val); break;
    }
}

} // namespace Vel
