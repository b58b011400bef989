#pragma once
#include "actions/VariableReference.h"
#include "scripting/ActionCheckMultiple.h"

namespace Vel
{

/// Goes on with the next output each time it runs.
class ActionVarSequence : public ActionCheckMultiple, public VariableReference
{
    REFLECT(ActionVarSequence, ActionCheckMultiple, doLoop, saveToVariable, location, variableID, parameterID,
            variables, variablesConstantID, ownVarValue)
    STEP(Variable, "Run sequence", "Continues through the next output each time it runs.")

public:
    bool doLoop = false;         ///< begins anew after the last output, rather than stay there
    bool saveToVariable = false; ///< keeps the place in an Integer variable, which counts from 1
    int ownVarValue = 0;         ///< the output to come, where no variable keeps it

    static std::shared_ptr<ActionVarSequence> CreateNew(int numOutcomes, bool doLoop);

    void AssignParentList(ActionList* list) override { SetParentList(list, LocalVariablesOf(list)); }
    void AssignValues(const ActionParameters& parameters) override;
    int GetNextOutputIndex() override;
    void ResetAssetValues() override { ownVarValue = 0; }

private:
    int TakeFromVariable();
};

} // namespace Vel
