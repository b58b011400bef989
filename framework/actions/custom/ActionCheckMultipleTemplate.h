#pragma once
#include "scripting/Action.h"

namespace Vel
{

/// To copy for a new step with several outputs: it takes one at random.
class ActionCheckMultipleTemplate : public Action
{
    REFLECT(ActionCheckMultipleTemplate, Action, numSockets)
    STEP(Custom, "Check multiple template", "This is a blank 'Check multiple' Action template.")

public:
    int numSockets = 3;

    int NumSockets() const override { return numSockets; }
    int GetNextOutputIndex() override;
};

} // namespace Vel
