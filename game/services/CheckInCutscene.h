#pragma once
#include "scripting/ActionCheck.h"

/// Whether a script has declared a cutscene. One that only blocks the player doesn't count.
class CheckInCutscene : public Vel::ActionCheck
{
    REFLECT(CheckInCutscene, Vel::ActionCheck)
    STEP(Custom, "CheckInCutscene", "CheckInCutscene")

public:
    bool CheckCondition() override;
};
