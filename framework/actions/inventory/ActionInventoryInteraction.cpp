/*
 * Switches an interaction of a carried item on or off, either a standard one or one for combining
 * items. AssignValues resolves the item ID, and Run applies the change to each stack of that item
 * the player holds.
 */
#include "actions/inventory/ActionInventoryInteraction.h"
#include "engine/reflect/Register.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionInventoryInteraction)

namespace Vel
{

std::shared_ptr<ActionInventoryInteraction>
ActionInventoryInteraction::CreateNew_StandardInteraction(int itemID, int interactionID, ChangeType changeType)
{
    const auto step = Action::CreateNew<ActionInventoryInteraction>();
    step->invID = itemID;
    step->interactionID = interactionID;
    step->changeType = changeType;
    return step;
}

std::shared_ptr<ActionInventoryInteraction>
ActionInventoryInteraction::CreateNew_CombineInteraction(int itemID, int interactionID, ChangeType changeType)
{
    // Reuses the standard factory and changes just the type, so the other settings are filled in
    // alike.
    const auto step = CreateNew_StandardInteraction(itemID, interactionID, changeType);
    step->invInteractionType = InvInteractionType::Combine;
    return step;
}

void ActionInventoryInteraction::AssignValues(const ActionParameters& parameters)
{
    FieldBinder(parameters).Item(invID, parameterID);
}

float ActionInventoryInteraction::Run()
{
    const bool isStandard = invInteractionType == InvInteractionType::Standard;
    // Just standard interactions depend on this setting; combine interactions go ahead in either
    // mode.
    if (isStandard && KickStarter::settingsManager()->InventoryInteractions() == InventoryInteractions::Single)
    {
        LogWarning("Cannot change the state of Standard Inventory interactions unless 'Inventory interactions' is set "
                   "to 'Multiple'.");
        return 0;
    }
    // An item can be held in several stacks, and each has its own state. With none, a warning is
    // logged and the loop below has nothing to do.
    const auto stacks = KickStarter::runtimeInventory()->GetInstances(invID);
    if (stacks.empty())
        LogWarning("Cannot change the Interaction state of the Inventory Item " + std::to_string(invID) +
                   " because no instances of the item are currently held by the Player!");

    const bool isOn = changeType == ChangeType::Enable;
    // Goes along with `interactionID` to tell the setters whether that ID refers to an icon.
    const bool isByIcon = interactionReferences == InteractionReferences::Icon;
    for (const auto& stack : stacks)
    {
        if (isStandard) stack->SetInteractionState(interactionID, isOn, isByIcon);
        else stack->SetCombineInteractionState(interactionID, isOn, isByIcon);
    }
    return 0;
}

} // namespace Vel
