#pragma once
#include "actions/objective/ActionObjectiveCheck.h"

namespace Vel
{

/// The same by the kind of state: output 1 while it is under way, 2 when it is complete, 3 when it has failed.
class ActionObjectiveCheckType : public ActionObjectiveCheck
{
    REFLECT(ActionObjectiveCheckType, ActionObjectiveCheck)
    STEP(Objective, "Check state type", "Queries the current state type of an objective.")

public:
    ActionObjectiveCheckType() { numSockets = 4; }

    int GetNextOutputIndex() override;
};

} // namespace Vel
