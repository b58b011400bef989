/*
 * Finds the game's variables in the list held by the runtime variables and reads or writes them by
 * ID. Getters pass through FindOrWarn, which can download from the link before the value is read.
 * Setters pass through Set, which can upload to the link after the value is written. Both paths
 * end in the same lookup by ID, so callers always work on the stored variable itself and not on a
 * copy.
 */
#include "scripting/GlobalVariables.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "scripting/GVar.h"
#include "scripting/Records.h"
#include "scripting/RuntimeVariables.h"

namespace Vel
{
namespace
{

// Passes a failed lookup through as null, so callers need only one check. The download comes
// before the return because callers read the value straight away.
GVar* Synchronised(GVar* variable, bool synchronise)
{
    if (variable && synchronise) variable->Download(VariableLocation::Global);
    return variable;
}

// Used by the getters that return a default. Set does its own lookup and stays silent about an
// unknown ID.
GVar* FindOrWarn(int id, bool synchronise)
{
    GVar* variable = GlobalVariables::GetVariable(id, synchronise);
    if (!variable) VelDebug::LogWarning("Variable with ID=" + std::to_string(id) + " not found!");
    return variable;
}

// Value and Parameter are deduced separately because they can differ: for a text, Value is
// std::string while the setter's Parameter is const std::string&. A single template parameter
// would make that deduction fail.
template <class Value, class Parameter>
void Set(int id, void (GVar::*setter)(Parameter), const Value& value, bool synchronise)
{
    // Looked up without synchronising, since a downloaded value would be overwritten by the setter
    // at once.
    GVar* variable = GlobalVariables::GetVariable(id);
    if (!variable) return;

    (variable->*setter)(value);
    // Must follow the setter, or the link would receive the old value.
    if (synchronise) variable->Upload(VariableLocation::Global);
}

} // namespace

const GVars& GlobalVariables::GetAllVars()
{
    static const GVars none;
    const RuntimeVariables* store = KickStarter::runtimeVariables();
    return store->globalVars;
}

GVar* GlobalVariables::GetVariable(int id, bool synchronise)
{
    return Synchronised(FindRecord(GetAllVars(), &GVar::id, id), synchronise);
}

GVar* GlobalVariables::GetVariable(const std::string& label, bool synchronise)
{
    return Synchronised(FindRecord(GetAllVars(), &GVar::label, label), synchronise);
}

// --- Values ---

int GlobalVariables::GetIntegerValue(int id, bool synchronise)
{
    const GVar* variable = FindOrWarn(id, synchronise);
    return variable ? variable->IntegerValue() : 0;
}

// Only a stored 1 counts as true, so a variable that holds 2 reads as false here.
bool GlobalVariables::GetBooleanValue(int id, bool synchronise)
{
    const GVar* variable = FindOrWarn(id, synchronise);
    return variable && variable->BooleanValue();
}

std::string GlobalVariables::GetStringValue(int id, bool synchronise, int languageNumber)
{
    const GVar* variable = FindOrWarn(id, synchronise);
    return variable ? variable->GetValue(languageNumber) : std::string();
}

float GlobalVariables::GetFloatValue(int id, bool synchronise)
{
    const GVar* variable = FindOrWarn(id, synchronise);
    return variable ? variable->FloatValue() : 0;
}

engine::Vector3 GlobalVariables::GetVector3Value(int id, bool synchronise)
{
    const GVar* variable = FindOrWarn(id, synchronise);
    return variable ? variable->Vector3Value() : engine::Vector3();
}

// The stored integer is the index of the label: with a value of 2, the label at index 2 is
// returned in the requested language.
std::string GlobalVariables::GetPopupValue(int id, bool synchronise, int languageNumber)
{
    const GVar* variable = FindOrWarn(id, synchronise);
    return variable ? variable->GetPopUpForIndex(variable->IntegerValue(), languageNumber) : std::string();
}

void GlobalVariables::SetIntegerValue(int id, int value, bool synchronise)
{
    Set(id, &GVar::SetIntegerValue, value, synchronise);
}

void GlobalVariables::SetBooleanValue(int id, bool value, bool synchronise)
{
    Set(id, &GVar::SetBooleanValue, value, synchronise);
}

void GlobalVariables::SetStringValue(int id, const std::string& value, bool synchronise)
{
    Set(id, &GVar::SetTextValue, value, synchronise);
}

void GlobalVariables::SetFloatValue(int id, float value, bool synchronise)
{
    Set(id, &GVar::SetFloatValue, value, synchronise);
}

void GlobalVariables::SetVector3Value(int id, const engine::Vector3& value, bool synchronise)
{
    Set(id, &GVar::SetVector3Value, value, synchronise);
}

// A pop-up keeps its index in the same field as an integer, so the integer setter serves both.
void GlobalVariables::SetPopupValue(int id, int value, bool synchronise)
{
    SetIntegerValue(id, value, synchronise);
}

// --- All variables ---

void GlobalVariables::UploadAll()
{
    // Writing the options first takes the value of every link, which must not be an old one. Once writes them all.
    GVar* inOptions = nullptr;
    for (const auto& variable : GetAllVars())
    {
        // Keeps just the last variable linked to the options. With three of them, two pointers are
        // overwritten and one upload follows after the loop, when the other links have already
        // been uploaded.
        if (variable->link == VarLink::OptionsData) inOptions = variable.get();
        else variable->Upload(VariableLocation::Global);
    }
    if (inOptions) inOptions->Upload(VariableLocation::Global);
}

void GlobalVariables::DownloadAll()
{
    for (const auto& variable : GetAllVars())
        variable->Download(VariableLocation::Global);
}

} // namespace Vel
