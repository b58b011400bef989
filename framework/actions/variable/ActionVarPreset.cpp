/*
 * Applies a preset, found by its ID, to the local variables of the scene or to the global ones.
 * AssignParentList supplies the local variables and AssignValues the ID, both before Run. An
 * unknown preset leaves the variables as they are, without a warning.
 */
#include "actions/variable/ActionVarPreset.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/LocalVariables.h"
#include "scripting/RuntimeVariables.h"

REGISTER_TYPE(Vel::ActionVarPreset)

namespace Vel
{

std::shared_ptr<ActionVarPreset> ActionVarPreset::CreateNew_Global(int presetID)
{
    const auto step = Action::CreateNew<ActionVarPreset>();
    step->presetID = presetID;
    return step;
}

std::shared_ptr<ActionVarPreset> ActionVarPreset::CreateNew_Local(int presetID)
{
    const auto step = CreateNew_Global(presetID);
    step->location = VariableLocation::Local;
    return step;
}

void ActionVarPreset::AssignParentList(ActionList* list)
{
    localVariables = LocalVariablesOf(list);
}

void ActionVarPreset::AssignValues(const ActionParameters& parameters)
{
    presetID = AssignVariableID(parameters, parameterID, presetID);
}

float ActionVarPreset::Run()
{
    // A list kept as an asset passes over this branch even if its location is Local, and goes on
    // to the globals.
    if (location == VariableLocation::Local && !isAssetFile)
    {
        const VarPreset* preset = localVariables ? localVariables->GetPreset(presetID) : nullptr;
        if (!preset) return 0;

        localVariables->AssignFromPreset(*preset);
        return 0;
    }
    RuntimeVariables* globals = KickStarter::runtimeVariables();
    const VarPreset* preset = globals->GetPreset(presetID);
    if (!preset) return 0;

    // ignoreOptionLinked has an effect just here; the local branch doesn't pass it on.
    globals->AssignFromPreset(*preset, ignoreOptionLinked);
    return 0;
}

} // namespace Vel
