/*
 * Hands stored parameter values to an inventory item's action list asset when an interaction with
 * that item is announced. The handler filters by item ID, FindAsset works out which asset the icon
 * of the event leads to, and the base class copies the values in. A null from FindAsset means that
 * nothing is assigned.
 */
#include "scripting/SetInventoryInteractionParameters.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorIcon.h"
#include "interaction/cursor/CursorManager.h"
#include "inventory/InvInstance.h"
#include "inventory/InvInteraction.h"
#include "inventory/InvItem.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Records.h"

REGISTER_TYPE(Vel::SetInventoryInteractionParameters)

namespace Vel
{

void SetInventoryInteractionParameters::OnEnabled()
{
    Listen(EventManager::OnInventoryInteract_Alt, &SetInventoryInteractionParameters::OnInventoryInteract);
}

void SetInventoryInteractionParameters::OnInventoryInteract(InvInstance* invInstance, int iconID)
{
    if (!InvInstance::IsValid(invInstance) || invInstance->itemID != itemID) return;
    if (ActionListAsset* asset = FindAsset(*invInstance, iconID)) AssignParameterValues(*asset);
}

ActionListAsset* SetInventoryInteractionParameters::FindAsset(const InvInstance& invInstance, int iconID) const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // Under this pair of settings cursorIndex picks the interaction and interactionType is
    // ignored; under others it is the reverse.
    if (!settings->IsContextSensitive() && settings->inventoryInteractions == InventoryInteractions::Multiple)
    {
        const InvInteraction* interaction = RecordAt(invInstance.enabledInteractions, cursorIndex);
        // If the picked interaction has an icon with ID 4, an event with iconID 4 yields its list
        // and one with iconID 2 yields null.
        const bool isMeant = interaction && interaction->icon && interaction->icon->id == iconID;
        return isMeant ? interaction->actionList : nullptr;
    }
    if (interactionType == InteractionType::Use) return iconID == 0 ? invInstance.invItem->useActionList : nullptr;

    const CursorManager* cursors = KickStarter::cursorManager();
    return iconID == cursors->lookCursor_ID ? invInstance.invItem->lookActionList : nullptr;
}

} // namespace Vel
