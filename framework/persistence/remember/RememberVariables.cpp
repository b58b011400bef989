/*
 * Writes the variables of a component into one string and reads them back, with a download before
 * saving and an upload after loading.
 */
#include "persistence/remember/RememberVariables.h"
#include "engine/reflect/Register.h"
#include "persistence/SaveSystem.h"
#include "scripting/GVar.h"
#include "scripting/Variables.h"

REGISTER_TYPE(Vel::VariablesData)
REGISTER_TYPE(Vel::RememberVariables)

namespace Vel
{

bool RememberVariables::Fill(VariablesData& data)
{
    Variables* variables = Find(variablesToSave);
    if (!variables) return false;

    // The downloads have to come before the string is made, since CreateVariablesData reads this
    // same list.
    for (const auto& variable : variables->vars)
    {
        if (variable) variable->Download(VariableLocation::Component, variables);
    }
    data.variablesData = SaveSystem::CreateVariablesData(variables->vars, false, VariableLocation::Component);
    return true;
}

void RememberVariables::Apply(const VariablesData& data)
{
    Variables* variables = Find(variablesToSave);
    if (!variables) return;

    // The returned list replaces the old one, so pointers taken from vars earlier may no longer
    // belong to the component.
    variables->vars = SaveSystem::UnloadVariablesData(data.variablesData, true, variables->vars, false);
    for (const auto& variable : variables->vars)
    {
        // What belongs to the options has kept its value.
        if (variable && variable->link != VarLink::OptionsData)
            variable->Upload(VariableLocation::Component, variables);
    }
}

} // namespace Vel
