#pragma once
#include "scripting/ActionListStarter.h"

/// Runs its list as soon as it exists, also where no scene of the framework begins.
class ActionListEngineStarter : public Vel::ActionListStarter
{
    REFLECT(ActionListEngineStarter, Vel::ActionListStarter)

protected:
    void OnStarted() override { RunActionLists(); }
};
