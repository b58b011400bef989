/*
 * Writes to a global variable, each frame, whether an action list or the enforced cutscene mode
 * blocks gameplay, so scripts can read one value for both.
 */
#include "game/services/scene/GameplayStateChecker.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "scripting/ActionListManager.h"

REGISTER_TYPE(GameplayStateChecker)

void GameplayStateChecker::OnFrame()
{
    const Vel::ActionListManager* lists = Vel::KickStarter::actionListManager();
    const bool isBlocked =
        (lists && lists->IsGameplayBlocked()) || Vel::KickStarter::stateHandler()->EnforceCutsceneMode();
    _gameplayStateVariable.Set(isBlocked);
}
