/*
 * Keeps the variables of one object in step with what they are linked to. Scene initialisation
 * makes a first exchange for each variable, and every later lookup through GetVariable downloads
 * again before returning, so callers get the linked value.
 */
#include "scripting/Variables.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "scripting/GVar.h"
#include "scripting/Records.h"

REGISTER_TYPE(Vel::Variables)

namespace Vel
{

void Variables::OnEnabled()
{
    Listen(EventManager::OnInitialiseScene, &Variables::OnInitialiseScene);
}

void Variables::OnStarted()
{
    for (const auto& variable : vars)
    {
        if (variable) variable->CreateRuntimeTranslations();
    }
}

void Variables::OnInitialiseScene()
{
    for (const auto& variable : vars)
    {
        if (!variable) continue;

        variable->CreateRuntimeTranslations();
        // The flag sets the direction: if set, the variable takes the linked value; if not, it
        // sends out its own.
        if (variable->updateLinkOnStart) variable->Download(VariableLocation::Component, this);
        else variable->Upload(VariableLocation::Component, this);
    }
}

GVar* Variables::Synchronised(GVar* variable)
{
    if (variable) variable->Download(VariableLocation::Component, this);
    return variable;
}

GVar* Variables::GetVariable(int id)
{
    return Synchronised(FindRecord(vars, &GVar::id, id));
}

GVar* Variables::GetVariable(const std::string& label)
{
    return Synchronised(FindRecord(vars, &GVar::label, label));
}

GVar* Variables::GetVariable(int id, VariableType type)
{
    // The lookup comes before the type test, so a variable of the wrong type is downloaded as
    // well, although the caller gets null.
    GVar* variable = GetVariable(id);
    return variable && variable->type == type ? variable : nullptr;
}

GVar* Variables::GetVariable(const std::string& label, VariableType type)
{
    GVar* variable = GetVariable(label);
    return variable && variable->type == type ? variable : nullptr;
}

std::string Variables::GetTranslatableString(int index) const
{
    const GVar* variable = RecordAt(vars, index);
    return variable ? variable->GetTranslatableString(index) : std::string();
}

int Variables::GetTranslationID(int index) const
{
    const GVar* variable = RecordAt(vars, index);
    // The index both picks the variable and is handed on to it. Where there is no variable, the ID
    // is -1 and the text above is empty.
    return variable ? variable->GetTranslationID(index) : -1;
}

} // namespace Vel
