/*
 * Holds the variables and presets of a scene and gives static access to them by ID or label. The
 * static methods go through VariablesOf, which picks the list of a given component or else that of
 * the current scene. Getters fall back to a default and setters do nothing when the lookup fails,
 * in both cases without a warning. The other methods work on the component's own list, where
 * entries may be null.
 */
#include "scripting/LocalVariables.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/GVar.h"
#include "scripting/Records.h"

REGISTER_TYPE(Vel::LocalVariables)

namespace Vel
{

// Creates the translations for each variable up front; empty places in the list are skipped.
void LocalVariables::OnInitGameEngine()
{
    for (const auto& variable : localVars)
    {
        if (variable) variable->CreateRuntimeTranslations();
    }
}

// --- Presets ---

void LocalVariables::AssignFromPreset(const VarPreset& preset)
{
    // The result of AssignPreset is ignored, so a preset may cover just some of the variables.
    for (const auto& variable : localVars)
    {
        if (variable) variable->AssignPreset(preset);
    }
}

// An ID that matches no preset changes nothing.
void LocalVariables::AssignFromPreset(int presetID)
{
    if (const VarPreset* preset = GetPreset(presetID)) AssignFromPreset(*preset);
}

const VarPreset* LocalVariables::GetPreset(int presetID) const
{
    return FindRecord(varPresets, &VarPreset::ID, presetID);
}

// --- Translations ---

std::string LocalVariables::GetTranslatableString(int index) const
{
    // The index is a place in the list and not a variable's ID. It is also handed on to the
    // variable that is found there.
    const GVar* variable = RecordAt(localVars, index);
    return variable ? variable->GetTranslatableString(index) : std::string();
}

// Returns -1, the mark for no translation, when there is no variable at this place.
int LocalVariables::GetTranslationID(int index) const
{
    const GVar* variable = RecordAt(localVars, index);
    return variable ? variable->GetTranslationID(index) : -1;
}

// --- Those of the current scene ---

namespace
{

// Tries the given component first, then the one of the current scene, and ends with an empty list.
// That list is static because a reference to it is returned and must outlive the call.
const GVars& VariablesOf(const LocalVariables* localVariables)
{
    static const GVars none;
    if (!localVariables) localVariables = KickStarter::localVariables();
    return localVariables ? localVariables->localVars : none;
}

} // namespace

const GVars& LocalVariables::GetAllVars()
{
    return VariablesOf(nullptr);
}

// Searches a single list. A component passed in replaces the current scene's and is not combined
// with it, so an ID missing there yields null even if the scene has it.
GVar* LocalVariables::GetVariable(int id, const LocalVariables* localVariables)
{
    return FindRecord(VariablesOf(localVariables), &GVar::id, id);
}

GVar* LocalVariables::GetVariable(const std::string& label, const LocalVariables* localVariables)
{
    return FindRecord(VariablesOf(localVariables), &GVar::label, label);
}

int LocalVariables::GetIntegerValue(int id)
{
    const GVar* variable = GetVariable(id);
    return variable ? variable->IntegerValue() : 0;
}

// As with global variables, only a stored 1 is true; a missing variable gives false.
bool LocalVariables::GetBooleanValue(int id)
{
    const GVar* variable = GetVariable(id);
    return variable && variable->BooleanValue();
}

std::string LocalVariables::GetStringValue(int id, int languageNumber)
{
    const GVar* variable = GetVariable(id);
    return variable ? variable->GetValue(languageNumber) : std::string();
}

float LocalVariables::GetFloatValue(int id)
{
    const GVar* variable = GetVariable(id);
    return variable ? variable->FloatValue() : 0;
}

engine::Vector3 LocalVariables::GetVector3Value(int id)
{
    const GVar* variable = GetVariable(id);
    return variable ? variable->Vector3Value() : engine::Vector3();
}

// Uses the stored integer as the index of the label, so a value of 0 asks for the first one.
std::string LocalVariables::GetPopupValue(int id, int languageNumber)
{
    const GVar* variable = GetVariable(id);
    return variable ? variable->GetPopUpForIndex(variable->IntegerValue(), languageNumber) : std::string();
}

// Unlike the setters of GlobalVariables, those here take no synchronise flag and make no upload
// call of their own.
void LocalVariables::SetIntegerValue(int id, int value)
{
    if (GVar* variable = GetVariable(id)) variable->SetIntegerValue(value);
}

void LocalVariables::SetBooleanValue(int id, bool value)
{
    if (GVar* variable = GetVariable(id)) variable->SetBooleanValue(value);
}

void LocalVariables::SetStringValue(int id, const std::string& value)
{
    if (GVar* variable = GetVariable(id)) variable->SetTextValue(value);
}

void LocalVariables::SetFloatValue(int id, float value)
{
    if (GVar* variable = GetVariable(id)) variable->SetFloatValue(value);
}

void LocalVariables::SetVector3Value(int id, const engine::Vector3& value)
{
    if (GVar* variable = GetVariable(id)) variable->SetVector3Value(value);
}

// The chosen label is stored as an integer index, so this needs no setter of its own on the
// variable.
void LocalVariables::SetPopupValue(int id, int value)
{
    SetIntegerValue(id, value);
}

} // namespace Vel
