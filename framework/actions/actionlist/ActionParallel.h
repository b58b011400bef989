/*
 * Declares a step that reports numSockets outputs and, through RunAllOutputs, asks for all of them
 * to be followed instead of a single one.
 */
#pragma once
#include "scripting/Action.h"

namespace Vel
{

/// Follows all its outputs side by side.
class ActionParallel : public Action
{
    REFLECT(ActionParallel, Action, numSockets)
    STEP(ActionList, "Run in parallel", "Runs all of its outputs at the same time.")

public:
    int numSockets = 2;

    static std::shared_ptr<ActionParallel> CreateNew(const std::vector<ActionEnd>& actionEnds);

    int NumSockets() const override { return numSockets; }
    bool RunAllOutputs() const override { return true; }
};

} // namespace Vel
