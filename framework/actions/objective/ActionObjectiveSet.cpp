/*
 * Puts an objective into a new state and then recalculates the menus that PlayerMenus returns, in
 * that order so that they work with the new state.
 */
#include "actions/objective/ActionObjectiveSet.h"
#include "engine/reflect/Register.h"
#include "inventory/InventoryManager.h"
#include "inventory/RuntimeObjectives.h"
#include "kernel/KickStarter.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionObjectiveSet)

namespace Vel
{

void ActionObjectiveSet::AssignValues(const ActionParameters& parameters)
{
    FieldBinder(parameters).Objective(objectiveID, objectiveParameterID);
}

float ActionObjectiveSet::Run()
{
    RuntimeObjectives& objectives = *KickStarter::runtimeObjectives();
    // playerID counts just for an objective that is kept per player; otherwise setPlayer is
    // ignored and selectAfter applies instead.
    if (setPlayer && KickStarter::inventoryManager()->ObjectiveIsPerPlayer(objectiveID))
        objectives.SetObjectiveState(objectiveID, newStateID, playerID);
    else objectives.SetObjectiveState(objectiveID, newStateID, selectAfter);

    for (Menu* menu : PlayerMenus::GetMenus(true))
        menu->Recalculate();
    return 0;
}

} // namespace Vel
