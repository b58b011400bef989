#pragma once
#include "scripting/ActionListStarter.h"

/// Runs its list when the game is about to save in the background.
class BackgroundActionListStarter : public Vel::ActionListStarter
{
    REFLECT(BackgroundActionListStarter, Vel::ActionListStarter)
    REFLECT_OPERATIONS(RunActionListBackground)

public:
    void RunActionListBackground();
};
