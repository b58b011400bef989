#pragma once
#include "scripting/Action.h"

namespace Vel
{

/// To copy for a new step: it takes one frame.
class ActionTemplate : public Action
{
    REFLECT(ActionTemplate, Action)
    STEP(Custom, "Template", "This is a blank Action template.")

public:
    float Run() override
    {
        isRunning = !isRunning;
        return isRunning ? defaultPauseTime : 0;
    }
};

} // namespace Vel
