#pragma once
#include "engine/core/Ref.h"
#include "scripting/ActionParameter.h"
#include "scripting/VariableLocation.h"

namespace Vel
{

class ActionList;
class LocalVariables;

/// The variable that a step reads or changes, for steps to derive from. Their field tables begin with its fields.
class VariableReference
{
public:
    VariableLocation location = VariableLocation::Global;
    int variableID = 0;
    int parameterID = -1;             ///< the parameter that names the variable
    engine::Ref<Variables> variables; ///< what holds the variable of an object
    int variablesConstantID = 0;

protected:
    engine::Ref<GVar> runtimeVariable; ///< none when there is no such variable
    engine::Ref<Variables> runtimeVariables;
    engine::Ref<LocalVariables> localVariables; ///< those of the list's scene
    engine::Ref<ActionList> parentList;

    void SetParentList(ActionList* list, LocalVariables* variablesOfScene);
    /// Steps in assets can't reach the variables of a scene.
    void FindVariable(const ActionParameters& parameters, bool isAssetFile);
    /// After each change.
    void UploadVariable();
};

} // namespace Vel
