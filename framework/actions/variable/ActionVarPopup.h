/*
 * Declares the switch over a pop-up variable, with creators for global and local variables.
 */
#pragma once
#include "actions/VariableReference.h"
#include "scripting/ActionCheckMultiple.h"

namespace Vel
{

/// Goes on with the output that belongs to a pop-up variable's value.
class ActionVarPopup : public ActionCheckMultiple, public VariableReference
{
    REFLECT(ActionVarPopup, ActionCheckMultiple, location, variableID, parameterID, variables, variablesConstantID)
    STEP(Variable, "Pop Up switch", "Continues through the output that belongs to the value of a pop-up variable.")

public:
    static std::shared_ptr<ActionVarPopup> CreateNew_Global(int variableID);
    static std::shared_ptr<ActionVarPopup> CreateNew_Local(int variableID);

    void AssignParentList(ActionList* list) override { SetParentList(list, LocalVariablesOf(list)); }
    // The lookup is repeated for each assignment, which also restores the reference that
    // GetNextOutputIndex clears for a variable of the wrong type.
    void AssignValues(const ActionParameters& parameters) override { FindVariable(parameters, isAssetFile); }
    int GetNextOutputIndex() override;

private:
    // Accepts a null variable; the step is still made, with its number of outputs left alone.
    static std::shared_ptr<ActionVarPopup> CreateFor(const GVar* variable, VariableLocation location, int variableID);
};

} // namespace Vel
