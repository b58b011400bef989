/*
 * Looks up a global variable by its label, then reads or sets it through the kept reference. Each
 * access goes through Find, which searches again while there is none, so a variable that turns up
 * later still works.
 */
#include "game/services/NamedVariable.h"
#include "engine/core/Log.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"

Vel::GVar* NamedVariable::Find()
{
    if (!variable) variable = Vel::GlobalVariables::GetVariable(label);

    // The exchange yields the former state, so the warning comes when the variable goes missing
    // and is not repeated until it has been found again.
    const bool wasMissing = std::exchange(isMissing, !variable);
    if (isMissing && !wasMissing) engine::LogWarning("There is no global variable '" + label + "'.");
    return variable;
}

bool NamedVariable::IsOn()
{
    const Vel::GVar* found = Find();
    return found && found->BooleanValue();
}

void NamedVariable::Set(bool value)
{
    if (Vel::GVar* found = Find()) found->SetBooleanValue(value);
}

void NamedVariable::SetIndex(int value)
{
    if (Vel::GVar* found = Find()) found->SetIntegerValue(value);
}
