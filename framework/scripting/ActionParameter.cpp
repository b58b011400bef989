/*
 * Holds one script parameter as a set of typed fields, of which parameterType decides the one that
 * counts. The SetValue overloads first clear the old value through ClearValues and then fill their
 * own field, so a value of an earlier kind does not linger. Reading goes by type: GetValueAsString
 * gives the plain text, GetLabel tries for a readable name and falls back on that text, and
 * GetSaveData writes the form that LoadData reads back. The type has to be set before LoadData or
 * the integer and object setters run, since they branch on it.
 */
#include "scripting/ActionParameter.h"
#include "characters/Char.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Asset.h"
#include "interaction/hotspots/Hotspot.h"
#include "inventory/Document.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/Objective.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "persistence/ConstantID.h"
#include "persistence/Options.h"
#include "persistence/Serializer.h"
#include "scripting/AdvGame.h"
#include "scripting/AssetLoader.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "scripting/LocalVariables.h"
#include "scripting/PopUpLabelData.h"
#include "scripting/Records.h"
#include "scripting/Variables.h"
#include "scripting/VariablesManager.h"

REGISTER_TYPE(Vel::ActionParameter)

namespace Vel
{
namespace
{

engine::SceneObject* FindByConstantID(int constantID)
{
    // A null result means that nothing was found under the number; callers store it as it is, so
    // the parameter then has no object.
    const ConstantID* found = ConstantID::GetComponent(constantID);
    return found ? &found->Owner() : nullptr;
}

} // namespace

ActionParameter::ActionParameter(const std::vector<int>& usedIDs) : ID(FindFreeID(usedIDs))
{
    // The label is set in the body because it is declared before ID and so is initialised first,
    // when ID has no value yet. IDs count from 0 and labels from 1: ID 0 becomes "Parameter 1".
    label = "Parameter " + std::to_string(ID + 1);
}

ActionParameter::ActionParameter(int id) : label("Parameter " + std::to_string(id + 1)), ID(id) {}

// Without alsoCopyValues the copy keeps the field defaults of the class, such as an intValue of
// -1, and shares only label, description, ID and type with the other.
ActionParameter::ActionParameter(const ActionParameter& other, bool alsoCopyValues)
    : label(other.label), description(other.description), ID(other.ID), parameterType(other.parameterType)
{
    if (alsoCopyValues) CopyValues(other);
}

void ActionParameter::Reset()
{
    // Copying from a fresh parameter also puts back constantID, popUpID and the reference mode,
    // which ClearValues leaves alone. Label, description, ID and type stay.
    CopyValues(ActionParameter());
}

void ActionParameter::CopyValues(const ActionParameter& other)
{
    intValue = other.intValue;
    floatValue = other.floatValue;
    stringValue = other.stringValue;
    sceneObject = other.sceneObject;
    objectValue = other.objectValue;
    vector3Value = other.vector3Value;
    sceneObjectParameterReferences = other.sceneObjectParameterReferences;
    variables = other.variables;
    constantID = other.constantID;
    popUpID = other.popUpID;
}

// --- Setting ---

void ActionParameter::ClearValues()
{
    // The number goes back to -1, not 0, because 0 can be a real ID. popUpID, constantID and the
    // reference mode are settings rather than values and must survive: SetValue(int) reads the
    // mode right after this call, and GetValueAsString needs popUpID to find the labels.
    intValue = -1;
    floatValue = 0;
    stringValue.clear();
    sceneObject = nullptr;
    objectValue = nullptr;
    vector3Value = {};
    variables = nullptr;
}

void ActionParameter::SetValue(int value)
{
    ClearValues();
    intValue = value;
    // Only a parameter that refers to scene instances looks its object up. If none is found, the
    // number stays in intValue, and GetSaveData can still write it.
    if (parameterType == ParameterType::SceneObject &&
        sceneObjectParameterReferences == SceneObjectParameterReferences::ReferenceSceneInstance)
    {
        sceneObject = FindByConstantID(value);
    }
}

void ActionParameter::SetValue(float value)
{
    ClearValues();
    floatValue = value;
}

void ActionParameter::SetValue(const std::string& value)
{
    // The conversion comes before the clearing because value may refer to this parameter's own
    // stringValue, which ClearValues empties.
    std::string text = AdvGame::ConvertTokens(value);
    ClearValues();
    stringValue = std::move(text);
}

void ActionParameter::SetValue(const engine::Vector3& value)
{
    const engine::Vector3 vector = value; // may be this parameter's own
    ClearValues();
    vector3Value = vector;
}

void ActionParameter::SetValue(engine::SceneObject* value)
{
    ClearValues();
    sceneObject = value;
}

void ActionParameter::SetValue(engine::Object* value)
{
    ClearValues();
    const auto* component = engine::Cast<engine::Component>(value);
    // A component stands for the object that it sits on, but only for a SceneObject parameter.
    // With another type it goes through the cast to an asset like the rest.
    if (component && parameterType == ParameterType::SceneObject) sceneObject = &component->Owner();
    else objectValue = engine::Cast<engine::Asset>(value);
}

void ActionParameter::SetValue(engine::SceneObject* value, int id)
{
    ClearValues();
    sceneObject = value;
    // Must follow ClearValues, which has just set the number to -1. It lets the caller keep an ID
    // beside the object.
    intValue = id;
}

void ActionParameter::SetValue(Variables* value, int variableID)
{
    ClearValues();
    variables = value;
    intValue = variableID;
}

// --- Reading ---

bool ActionParameter::IsIntegerBased() const
{
    // Types not listed here count as integer based, so a new type that keeps its value in another
    // field needs a case of its own. SceneObject falls under the default, as intValue can hold its
    // ConstantID.
    switch (parameterType)
    {
    case ParameterType::String:
    case ParameterType::Float:
    case ParameterType::EngineObject:
    case ParameterType::Vector3: return false;
    default: return true;
    }
}

GVar* ActionParameter::GetVariable() const
{
    // The three variable types keep the variable's ID in intValue and differ in where it is looked
    // up. A ComponentVariable also needs its Variables component and gives null without one, so
    // callers have to check the result.
    switch (parameterType)
    {
    case ParameterType::GlobalVariable: return GlobalVariables::GetVariable(intValue, true);
    case ParameterType::LocalVariable: return LocalVariables::GetVariable(intValue);
    case ParameterType::ComponentVariable: return variables ? variables->GetVariable(intValue) : nullptr;
    default: return nullptr;
    }
}

std::string ActionParameter::GetValueAsString() const
{
    switch (parameterType)
    {
    case ParameterType::SceneObject:
    {
        if (!sceneObject) return {};
        // A number of 0 means that the object has no ConstantID. The text is then empty, after a
        // warning, since a name could not be turned back into the object by LoadData.
        const int number = Serializer::GetConstantID(sceneObject, false);
        if (number != 0) return std::to_string(number);

        VelDebug::LogWarning("Could not save parameter data for '" + sceneObject->name +
                                 "' as it has no Constant ID number.",
                             sceneObject);
        return {};
    }
    case ParameterType::String: return stringValue;
    case ParameterType::Float: return engine::ToText(floatValue);
    case ParameterType::EngineObject: return objectValue ? objectValue->name : std::string();
    case ParameterType::Vector3: return AdvGame::VectorToText(vector3Value);
    case ParameterType::PopUp:
    {
        const VariablesManager* manager = KickStarter::variablesManager();
        // A PopUp gives the text of the chosen label, not its number. Without the preset the
        // number serves as text, so the result is still usable in messages.
        if (const PopUpLabelData* labels = manager->GetPopUpLabelData(popUpID)) return labels->GetValue(intValue);

        VelDebug::LogWarning("Could not get parameter text for PopUp parameter " + label +
                             " as no PopUp preset with ID = " + std::to_string(popUpID) + " was found");
        return std::to_string(intValue);
    }
    default: return std::to_string(intValue);
    }
}

std::string ActionParameter::GetLabel() const
{
    const int language = Options::GetLanguage();
    const InventoryManager* inventory = KickStarter::inventoryManager();

    switch (parameterType)
    {
    case ParameterType::SceneObject:
        if (!sceneObject) return {};
        // The order matters for an object with both components: the Hotspot's name wins over the
        // Char's, and the object's own name comes last.
        if (const auto* hotspot = sceneObject->GetComponent<Hotspot>()) return hotspot->GetName(language);
        if (const auto* character = sceneObject->GetComponent<Char>()) return character->GetName(language);
        return sceneObject->name;
    case ParameterType::InventoryItem:
        if (const InvItem* item = inventory->GetItem(intValue)) return item->GetLabel(language);
        break;
    case ParameterType::Document:
        if (const Document* document = inventory->GetDocument(intValue)) return document->GetTitleText(language);
        break;
    case ParameterType::Objective:
        if (const Objective* objective = inventory->GetObjective(intValue)) return objective->GetTitle(language);
        break;
    case ParameterType::GlobalVariable:
    case ParameterType::LocalVariable:
    case ParameterType::ComponentVariable:
        if (const GVar* variable = GetVariable()) return variable->label;
        break;
    default: break;
    }
    // Reached by the plain types and by an ID with no entry behind it: an item number 7 that the
    // inventory doesn't know is shown as "7".
    return GetValueAsString();
}

// --- Saving ---

std::string ActionParameter::GetSaveData() const
{
    switch (parameterType)
    {
    // With no object and an intValue of 12 this saves "12"; with an object its own ConstantID is
    // saved instead. An intValue of -1 or 0 and no object give an empty text.
    case ParameterType::SceneObject:
        // Scripts in assets name an object by its number alone.
        return !sceneObject && intValue > 0 ? std::to_string(intValue) : GetValueAsString();
    case ParameterType::String:
    case ParameterType::Vector3: return AdvGame::PrepareStringForSaving(GetValueAsString());
    case ParameterType::EngineObject: return AdvGame::PrepareStringForSaving(AssetLoader::GetSavedName(objectValue));
    // The number is written directly because GetValueAsString would give the label's text, which
    // LoadData could not parse as an integer.
    case ParameterType::PopUp: return std::to_string(intValue);
    default: return GetValueAsString();
    }
}

void ActionParameter::LoadData(const std::string& data)
{
    // Only the field of the current type is written, with no ClearValues before it. A
    // ComponentVariable depends on this: its data holds just the variable's ID, and the Variables
    // reference must stay as it was.
    switch (parameterType)
    {
    case ParameterType::SceneObject:
        // Cleared first, so data that is no number leaves the parameter without an object, while
        // intValue keeps what it had.
        sceneObject = nullptr;
        if (const auto number = engine::ParseInt(data))
        {
            // The number too: steps look for the object by it first.
            intValue = *number;
            sceneObject = FindByConstantID(*number);
        }
        return;
    case ParameterType::String: stringValue = AdvGame::PrepareStringForLoading(data); return;
    case ParameterType::Float: floatValue = engine::ParseFloat(data).value_or(0); return;
    case ParameterType::EngineObject:
        if (data.empty()) objectValue = nullptr;
        else objectValue = AssetLoader::RetrieveAsset(objectValue.Get(), AdvGame::PrepareStringForLoading(data));
        return;
    case ParameterType::Vector3:
        // Empty data keeps the present vector, unlike the float case, where it gives 0. Text
        // without exactly three parts becomes the zero vector in ParseVector.
        if (!data.empty()) vector3Value = AdvGame::ParseVector(AdvGame::PrepareStringForLoading(data));
        return;
    default: intValue = engine::ParseInt(data).value_or(0); return;
    }
}

std::string ActionParameter::ToString() const
{
    // An empty label is left out together with its separator. ID 2 with the label "Speed" and the
    // type Float reads "ID 2; Speed; Float Parameter".
    return "ID " + std::to_string(ID) + "; " + (label.empty() ? "" : label + "; ") +
           std::string(engine::NameOf(parameterType)) + " Parameter";
}

} // namespace Vel
