/*
 * Runs the inherited action lists between two log lines, which show when the call began and when
 * it returned.
 */
#include "game/services/scene/BackgroundActionListStarter.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(BackgroundActionListStarter)

void BackgroundActionListStarter::RunActionListBackground()
{
    engine::LogInfo("Before starting run save action lists");
    RunActionLists();
    engine::LogInfo("After starting run save action lists");
}
