/*
 * Runs one interaction of a hotspot from an action list, if its conditions hold. AssignValues
 * resolves the hotspot and the index; Run finds the button and, for inventory interactions, may
 * ask IsItemHeld first. The button's own playerAction can be replaced for the length of the call.
 */
#include "actions/hotspot/ActionInteractionRun.h"
#include "engine/reflect/Register.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"
#include <utility>

REGISTER_TYPE(Vel::ActionInteractionRun)

namespace Vel
{

std::shared_ptr<ActionInteractionRun> ActionInteractionRun::CreateNew(Hotspot* hotspot, InteractionType interactionType,
                                                                      int index)
{
    const auto step = Action::CreateNew<ActionInteractionRun>();
    step->hotspot = hotspot;
    step->interactionType = interactionType;
    step->index = index;
    return step;
}

void ActionInteractionRun::AssignValues(const ActionParameters& parameters)
{
    FindHotspot(parameters);
    const FieldBinder bind(parameters);
    bind(index, indexParameterID);
}

float ActionInteractionRun::Run()
{
    if (!runtimeHotspot) return 0;

    // Kept in a Ref because the button is tested again after the interaction has run.
    const engine::Ref<Button> button = FindButton(interactionType, index, "Cannot run Hotspot ", "interaction");
    const bool needsItem = interactionType == InteractionType::Inventory && requireItemHeld;
    if (!button || (needsItem && !IsItemHeld(*button))) return 0;

    const PlayerAction playerAction = button->playerAction;
    // Written into the hotspot's own button, so the old value has to be put back below or later
    // runs would lose it.
    if (ignorePlayerAction) button->playerAction = PlayerAction::DoNothing;
    runtimeHotspot->RunInteraction(button);
    if (button) button->playerAction = playerAction;
    return 0;
}

bool ActionInteractionRun::IsItemHeld(const Button& button) const
{
    const RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    const auto selected = inventory.selectedInstance;
    const bool isSelected = InvInstance::IsValid(selected.get()) && selected->itemID == button.invID;
    // Either is enough: an item that is selected but has a count of 0 still passes.
    return isSelected || inventory.GetCount(button.invID) > 0;
}

} // namespace Vel
