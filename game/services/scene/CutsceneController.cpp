/*
 * Switches the framework's enforced cutscene mode and the ban on saving together, through the
 * kernel's state handler and player menus.
 */
#include "game/services/scene/CutsceneController.h"
#include "engine/reflect/Register.h"
#include "game/services/NamedVariable.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "menus/PlayerMenus.h"

REGISTER_TYPE(CutsceneController)

void CutsceneController::CutsceneOn()
{
    Vel::KickStarter::stateHandler()->SetEnforceCutsceneMode(true);
    Vel::KickStarter::playerMenus()->SetPreventSaving(true);
}

void CutsceneController::CutsceneOff()
{
    Vel::KickStarter::stateHandler()->SetEnforceCutsceneMode(false);
    // The variable is read at this moment: if it is on, the ban is lifted, otherwise it stays.
    Vel::KickStarter::playerMenus()->SetPreventSaving(!NamedVariable(IS_SAVE_ENABLE_GVAR_NAME).IsOn());
}
