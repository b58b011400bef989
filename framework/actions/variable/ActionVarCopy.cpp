/*
 * Copies the value of one variable into another, each of which may be global, local or held by a
 * component. AssignParentList stores the scene's variables, AssignValues uses them to find both
 * ends, and Run copies and then uploads the target. The calls have to come in that order.
 */
#include "actions/variable/ActionVarCopy.h"
#include "engine/reflect/Register.h"
#include "scripting/FieldBinder.h"
#include "scripting/GVar.h"
#include "scripting/LocalVariables.h"
#include "scripting/Variables.h"

REGISTER_TYPE(Vel::ActionVarCopy)

namespace Vel
{

std::shared_ptr<ActionVarCopy> ActionVarCopy::CreateNew(VariableLocation fromVariableLocation, Variables* fromVariables,
                                                        int fromVariableID, VariableLocation toVariableLocation,
                                                        Variables* toVariables, int toVariableID)
{
    const auto step = Action::CreateNew<ActionVarCopy>();
    step->oldLocation = fromVariableLocation;
    step->oldVariables = fromVariables;
    step->oldVariableID = fromVariableID;
    step->newLocation = toVariableLocation;
    step->newVariables = toVariables;
    step->newVariableID = toVariableID;
    return step;
}

void ActionVarCopy::AssignParentList(ActionList* list)
{
    localVariables = LocalVariablesOf(list);
}

void ActionVarCopy::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    // A list kept as an asset gets null here, so its lookups don't use the variables of a scene.
    const LocalVariables* ofScene = isAssetFile ? nullptr : localVariables.Get();
    // The source is just read, so its holder can be dropped, while the holder of the target is
    // kept for the upload.
    engine::Ref<Variables> holder;
    bind.Variable(oldRuntimeVariable, holder, oldLocation, oldVariableID, oldParameterID, oldVariables,
                  oldVariablesConstantID, ofScene);
    bind.Variable(newRuntimeVariable, newRuntimeVariables, newLocation, newVariableID, newParameterID, newVariables,
                  newVariablesConstantID, ofScene);
}

float ActionVarCopy::Run()
{
    // If either end is missing nothing is changed, and no warning is given here.
    if (!oldRuntimeVariable || !newRuntimeVariable) return 0;

    newRuntimeVariable->CopyFromVariable(*oldRuntimeVariable, oldLocation);
    // The upload has to follow the copy, or it would pass on the old value.
    newRuntimeVariable->Upload(newLocation, newRuntimeVariables);
    return 0;
}

} // namespace Vel
