/*
 * Writes variables as text records and reads them back into GVar objects. Colons part the ID and
 * the value in a record, and pipes part the records. UnloadVariablesData splits the text, finds
 * the variables by ID and hands the fields to TakeValue, which must read a type the way ValueText
 * wrote it. It works either on the caller's own variables, as AssignVariables does for the running
 * game, or on copies, as ExtractSaveFileVariables does to look into a save.
 */
#include "engine/core/Text.h"
#include "engine/resources/Asset.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "persistence/ConstantID.h"
#include "persistence/SaveFile.h"
#include "persistence/SaveSystem.h"
#include "persistence/Serializer.h"
#include "persistence/iSaveFileHandler.h"
#include "scripting/AdvGame.h"
#include "scripting/AssetLoader.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "scripting/RuntimeVariables.h"
#include <algorithm>
#include <unordered_map>

namespace Vel
{

// --- Writing: "3:7|5:some text:12|6:0.5" ---

namespace
{

// For an object that goes by Constant ID, "0" and an empty text differ: TakeSceneObject clears the
// variable on "0" but leaves it alone on an empty text. So an object without an ID causes a
// warning here and does not wipe the variable at loading.
std::string SceneObjectText(const GVar& variable, VariableLocation location)
{
    const engine::SceneObject* object = variable.sceneObjectVal;
    const bool goesByName = location == VariableLocation::Global || variable.SaveTemplateReference();
    if (!object) return goesByName ? "" : "0";
    if (location == VariableLocation::Global) return AdvGame::PrepareStringForSaving(variable.textVal);
    if (variable.SaveTemplateReference()) return AdvGame::PrepareStringForSaving(object->name);

    const int constantID = Serializer::GetConstantID(object, false);
    if (constantID != 0) return std::to_string(constantID);

    VelDebug::LogWarning("Cannot save the value of the " + std::string(engine::NameOf(location)) + " variable '" +
                             variable.label + "', as the object '" + object->name + "' has no Constant ID value",
                         object);
    return {};
}

std::string ValueText(const GVar& variable, VariableLocation location)
{
    switch (variable.type)
    {
    case VariableType::String:
        // The text must hold no raw colon or pipe, since loading splits at both. The line ID
        // follows as a third field.
        return AdvGame::PrepareStringForSaving(variable.textVal) + ":" + std::to_string(variable.textValLineID);
    case VariableType::Float: return engine::ToText(variable.floatVal);
    case VariableType::Vector3: return AdvGame::VectorToText(variable.vector3Val);
    case VariableType::SceneObject: return SceneObjectText(variable, location);
    case VariableType::EngineObject:
        return AdvGame::PrepareStringForSaving(AssetLoader::GetSavedName(variable.objectVal));
    default: return std::to_string(variable.val);
    }
}

} // namespace

std::string SaveSystem::CreateVariablesData(const GVars& vars, bool isOptionsData, VariableLocation location)
{
    std::vector<std::string> records;
    for (const auto& variable : vars)
    {
        if (!variable) continue;
        // Global variables are stored in two sets, those linked to the options and the rest, and
        // the flag picks one. For other locations it has no effect.
        if (location == VariableLocation::Global && (variable->link == VarLink::OptionsData) != isOptionsData) continue;

        records.push_back(std::to_string(variable->id) + ":" + ValueText(*variable, location));
    }
    return engine::Join(records, "|");
}

// --- Reading ---

namespace
{

void TakeTemplate(GVar& variable, const std::string& name)
{
    // An empty name is a stored "none", whereas an unknown name keeps the variable's present
    // value.
    if (name.empty()) return variable.SetSceneObjectValue(nullptr);

    const std::vector<engine::SceneObject*> templates = AssetLoader::GetSaveableTemplates();

    const auto found = std::ranges::find(templates, name, &engine::SceneObject::name);
    if (found != templates.end()) return variable.SetSceneObjectValue(*found);

    VelDebug::LogWarning("Could not find the template '" + name + "' for the variable '" + variable.label +
                         "'. Is it placed in a resources folder?");
}

void TakeSceneObject(GVar& variable, const std::string& text)
{
    const int constantID = engine::ParseInt(text).value_or(0);
    // Text that is no number also comes out as 0, so the text itself decides: "0" sets no object,
    // and anything else that gets here keeps the current one.
    if (constantID == 0) return text == "0" ? variable.SetSceneObjectValue(nullptr) : void();

    const ConstantID* found = ConstantID::GetComponent(constantID);
    if (found) return variable.SetSceneObjectValue(&found->Owner());

    VelDebug::LogWarning("Could not find an object with the Constant ID " + std::to_string(constantID) +
                         " for the variable '" + variable.label + "'");
}

void TakeAsset(GVar& variable, const std::string& name)
{
    if (name.empty()) return variable.SetEngineObjectValue(nullptr);
    if (auto* asset = AssetLoader::FindAsset(variable.objectVal.Get(), name))
        return variable.SetEngineObjectValue(asset);

    VelDebug::LogWarning("Could not find the object '" + name + "' for the variable '" + variable.label +
                         "'. Is it placed in a resources folder?");
}

/// The fields are those of one record: ID, value and, for a text, its line ID.
void TakeValue(GVar& variable, const std::vector<std::string>& fields, bool isGlobal)
{
    const std::string& value = fields[1];
    switch (variable.type)
    {
    case VariableType::String:
    {
        // "5:some text:12" has three fields and gives line ID 12; a record without the third field
        // gives -1.
        const int lineID = fields.size() > 2 ? engine::ParseInt(fields[2]).value_or(-1) : -1;
        variable.SetStringValue(AdvGame::PrepareStringForLoading(value), lineID);
        break;
    }
    case VariableType::Float: variable.SetFloatValue(engine::ParseFloat(value).value_or(0)); break;
    case VariableType::Vector3:
        variable.SetVector3Value(AdvGame::ParseVector(AdvGame::PrepareStringForLoading(value)));
        break;
    case VariableType::SceneObject:
        if (isGlobal || variable.SaveTemplateReference())
            TakeTemplate(variable, AdvGame::PrepareStringForLoading(value));
        else TakeSceneObject(variable, value);
        break;
    case VariableType::EngineObject: TakeAsset(variable, AdvGame::PrepareStringForLoading(value)); break;
    default: variable.SetIntegerValue(engine::ParseInt(value).value_or(0)); break;
    }
}

// Null entries are dropped, so there can be fewer copies than originals, at other positions.
GVars CopyVariables(const GVars& variables)
{
    GVars copies;
    for (const auto& variable : variables)
    {
        if (!variable) continue;

        copies.push_back(std::make_shared<GVar>(*variable));
        copies.back()->CreateRuntimeTranslations();
    }
    return copies;
}

} // namespace

// With updateExistingVars, the list returned holds the same GVar objects as the caller's, so
// values written here reach the caller's variables at once. Otherwise they go into copies.
// Variables that have no record, or belong to the other set, keep their values.
GVars SaveSystem::UnloadVariablesData(const std::string& data, bool updateExistingVars, const GVars& existingVars,
                                      bool fromOptions)
{
    const GVars variables = updateExistingVars ? existingVars : CopyVariables(existingVars);
    if (data.empty() || variables.empty()) return variables;

    // The first variable speaks for the whole list, and a null first entry counts as not global.
    const bool isGlobal = existingVars.front() && existingVars.front()->IsGlobalVariable();
    // The plain pointers stay valid because the list above shares ownership of the variables.
    // Variables with the same ID all take the value of its record.
    std::unordered_multimap<int, GVar*> byID;
    for (const auto& variable : variables)
    {
        if (variable && (variable->link == VarLink::OptionsData) == fromOptions)
            byID.emplace(variable->id, variable.get());
    }
    for (const std::string& record : engine::Split(data, "|"))
    {
        const std::vector<std::string> fields = engine::Split(record, ":");
        if (fields.size() < 2) continue;

        const auto [first, last] = byID.equal_range(engine::ParseInt(fields[0]).value_or(0));
        for (auto variable = first; variable != last; ++variable)
            TakeValue(*variable->second, fields, isGlobal);
    }
    return variables;
}

void SaveSystem::AssignVariables(const std::string& runtimeVariablesData, bool fromOptions)
{
    RuntimeVariables* store = KickStarter::runtimeVariables();

    store->ClearSpeechLog();
    UnloadVariablesData(runtimeVariablesData, true, store->globalVars, fromOptions);
    // What comes from the options is there already, and no other variable has changed.
    if (!fromOptions) GlobalVariables::UploadAll();
}

void SaveSystem::ExtractSaveFileVariables(const SaveFile& saveFile, const std::function<void(const GVars*)>& callback)
{
    std::optional<std::string> text;
    // The handler must call back before Load returns, as the lambda writes to a local that the
    // next line reads. If it doesn't call at all, the text stays unset and the caller gets a null
    // pointer.
    SaveFileHandler()->Load(saveFile, false, [&](const SaveFile&, const std::string& data) { text = data; });
    if (text) text = GetSlotText(*text);

    const std::optional<SaveData> record = text ? ExtractMainData(*text) : std::nullopt;
    if (!record)
    {
        callback(nullptr);
        VelDebug::LogWarning("Cannot extract variable data from save file ID = " + std::to_string(saveFile.saveID));
        return;
    }
    const GVars variables =
        UnloadVariablesData(record->mainData.runtimeVariablesData, false, GlobalVariables::GetAllVars(), false);
    // The pointer is good only during this call, since the list is local. Variables linked to the
    // options have their present values in it, not values from the save.
    callback(&variables);
}

} // namespace Vel
