/*
 * Lets a script branch on whether the state handler is enforcing cutscene mode.
 */
#include "game/services/CheckInCutscene.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"

REGISTER_TYPE(CheckInCutscene)

bool CheckInCutscene::CheckCondition()
{
    return Vel::KickStarter::stateHandler()->EnforceCutsceneMode();
}
