/*
 * Finds a step's variable and passes its changes on. `SetParentList` comes first, as
 * `FindVariable` uses the local variables it stores.
 */
#include "actions/VariableReference.h"
#include "scripting/ActionList.h"
#include "scripting/FieldBinder.h"
#include "scripting/GVar.h"
#include "scripting/LocalVariables.h"
#include "scripting/Variables.h"

namespace Vel
{

void VariableReference::SetParentList(ActionList* list, LocalVariables* variablesOfScene)
{
    parentList = list;
    localVariables = variablesOfScene;
}

void VariableReference::FindVariable(const ActionParameters& parameters, bool isAssetFile)
{
    FieldBinder(parameters)
        .Variable(runtimeVariable, runtimeVariables, location, variableID, parameterID, variables, variablesConstantID,
                  isAssetFile ? nullptr : localVariables.Get());
}

void VariableReference::UploadVariable()
{
    // Only after `FindVariable` has found a variable, as it is used here directly.
    runtimeVariable->Upload(location, runtimeVariables);
}

} // namespace Vel
