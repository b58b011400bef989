#pragma once
#include "scripting/Action.h"

namespace Vel
{

/// A step with as many outputs as its designer wants.
class ActionCheckMultiple : public Action
{
    REFLECT(ActionCheckMultiple, Action, numSockets)

public:
    int numSockets = 2;

    int NumSockets() const override { return numSockets; }
};

} // namespace Vel
