#pragma once
#include "actions/VariableReference.h"
#include "scripting/ActionCheckMultiple.h"

namespace Vel
{

/// Goes on with a random output.
class ActionRandomCheck : public ActionCheckMultiple, public VariableReference
{
    REFLECT(ActionRandomCheck, ActionCheckMultiple, disallowSuccessive, saveToVariable, location, variableID,
            parameterID, variables, variablesConstantID, ownVarValue)
    STEP(Variable, "Check random number", "Continues through a random output.")

public:
    bool disallowSuccessive = false; ///< never the same output twice in a row
    bool saveToVariable = true;      ///< an Integer variable remembers the last output
    int ownVarValue = -1;            ///< the last output

    static std::shared_ptr<ActionRandomCheck> CreateNew(int numOutcomes, bool disallowSuccessive);

    void AssignParentList(ActionList* list) override { SetParentList(list, LocalVariablesOf(list)); }
    void AssignValues(const ActionParameters& parameters) override;
    int GetNextOutputIndex() override;
};

} // namespace Vel
