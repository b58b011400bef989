/*
 * Declares the copying step, whose stored fields describe a source (old) and a target (new) in the
 * same way. These descriptions are kept apart from the private references, which are looked up
 * anew by AssignValues.
 */
#pragma once
#include "scripting/Action.h"
#include "scripting/VariableLocation.h"

namespace Vel
{

/// Gives the value of one variable to another, of whatever type.
class ActionVarCopy : public Action
{
    REFLECT(ActionVarCopy, Action, oldLocation, oldVariableID, oldParameterID, oldVariables, oldVariablesConstantID,
            newLocation, newVariableID, newParameterID, newVariables, newVariablesConstantID)
    STEP(Variable, "Copy", "Copies the value of one variable into another.")

public:
    // Where the value comes from
    VariableLocation oldLocation = VariableLocation::Global;
    int oldVariableID = 0;
    int oldParameterID = -1;
    // Names the holder for a component variable; a global or local source needs just its ID.
    engine::Ref<Variables> oldVariables;
    int oldVariablesConstantID = 0;

    // Where it goes to
    VariableLocation newLocation = VariableLocation::Global;
    int newVariableID = 0;
    int newParameterID = -1;
    engine::Ref<Variables> newVariables;
    int newVariablesConstantID = 0;

    static std::shared_ptr<ActionVarCopy> CreateNew(VariableLocation fromVariableLocation, Variables* fromVariables,
                                                    int fromVariableID, VariableLocation toVariableLocation,
                                                    Variables* toVariables, int toVariableID);

    void AssignParentList(ActionList* list) override;
    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    // Taken from the parent list, and used for both ends if they are local.
    engine::Ref<LocalVariables> localVariables;
    engine::Ref<GVar> oldRuntimeVariable;
    engine::Ref<GVar> newRuntimeVariable;
    // Whoever holds the target, remembered because Upload needs it along with the location.
    engine::Ref<Variables> newRuntimeVariables;
};

} // namespace Vel
