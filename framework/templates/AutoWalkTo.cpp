/*
 * Switches the cursor to the walking verb over hotspots that have a use button for it, and back
 * when the hotspot is left. Three events drive it, all tied to this component in OnEnabled. It
 * keeps no state of its own: each handler asks the cursor and the inventory what is chosen at that
 * moment.
 */
#include "templates/AutoWalkTo.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"

REGISTER_TYPE(Vel::Templates::NineVerbs::AutoWalkTo)

namespace Vel::Templates::NineVerbs
{

void AutoWalkTo::OnEnabled()
{
    Listen(EventManager::OnHotspotSelect, &AutoWalkTo::OnHotspotSelect);
    Listen(EventManager::OnHotspotDeselect, &AutoWalkTo::OnHotspotDeselect);
    Listen(EventManager::OnHotspotInteract, &AutoWalkTo::OnHotspotInteract);
}

void AutoWalkTo::OnHotspotSelect(Hotspot* hotspot)
{
    PlayerCursor* cursor = KickStarter::playerCursor();
    // A selected ID of -1 counts as no verb. A verb or an item the player has already chosen is
    // left alone.
    const bool isFree = cursor->GetSelectedCursorID() == -1 && !KickStarter::runtimeInventory()->SelectedItem();
    if (isFree && HotspotHasWalkToInteraction(hotspot)) cursor->SetCursorFromID(walkToIconID);
}

void AutoWalkTo::OnHotspotDeselect(Hotspot* hotspot)
{
    PlayerCursor* cursor = KickStarter::playerCursor();
    // Resets only while the walking verb is still the chosen one, so a verb picked in the meantime
    // survives leaving the hotspot.
    const bool isChosen =
        cursor->GetSelectedCursorID() == walkToIconID && !KickStarter::runtimeInventory()->SelectedItem();
    if (isChosen && HotspotHasWalkToInteraction(hotspot)) cursor->ResetSelectedCursor();
}

void AutoWalkTo::OnHotspotInteract(Hotspot* hotspot, Button* button)
{
    // After walking to the hotspot the verb is chosen again, under the same conditions as when the
    // hotspot was first selected.
    if (button && button->iconID == walkToIconID) OnHotspotSelect(hotspot);
}

bool AutoWalkTo::HotspotHasWalkToInteraction(const Hotspot* hotspot) const
{
    return hotspot && hotspot->GetUseButton(walkToIconID);
}

} // namespace Vel::Templates::NineVerbs
