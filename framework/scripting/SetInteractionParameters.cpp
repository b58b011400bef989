/*
 * Hands stored parameter values to an action list when a hotspot interaction event arrives. The
 * handler checks the event's hotspot and button against the configured ones, then passes the
 * values on to the button's scene interaction or to its asset, whichever the hotspot's source
 * setting selects. A button that does not match leaves both untouched.
 */
#include "scripting/SetInteractionParameters.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Interaction.h"
#include "scripting/Records.h"

REGISTER_TYPE(Vel::SetInteractionParameters)

namespace Vel
{

void SetInteractionParameters::OnEnabled()
{
    Listen(EventManager::OnHotspotInteract, &SetInteractionParameters::OnHotspotInteract);
}

void SetInteractionParameters::OnHotspotInteract(Hotspot* changedHotspot, Button* button)
{
    if (!button || changedHotspot != hotspot || !IsMeant(button)) return;

    if (hotspot->interactionSource == InteractionSource::InScene && button->interaction)
        AssignParameterValues(*button->interaction);
    if (hotspot->interactionSource == InteractionSource::AssetFile && button->assetFile)
        AssignParameterValues(*button->assetFile);
}

// Buttons are compared by address, so the event must carry the very object that the hotspot holds.
// An interaction type that is switched off on the hotspot does not match, even if its button does.
bool SetInteractionParameters::IsMeant(const Button* button) const
{
    switch (interactionType)
    {
    case InteractionType::Use:
        return hotspot->provideUseInteraction && button == RecordAt(hotspot->useButtons, buttonIndex);
    case InteractionType::Examine: return hotspot->provideLookInteraction && button == hotspot->lookButton.get();
    case InteractionType::Inventory:
        return hotspot->provideInvInteraction && button == RecordAt(hotspot->invButtons, buttonIndex);
    case InteractionType::UnhandledInventory:
        return hotspot->provideUnhandledInvInteraction && button == hotspot->unhandledInvButton.get();
    }
    return false;
}

} // namespace Vel
