/*
 * Enables or disables one interaction of a hotspot, then resets the hotspot's main icon.
 */
#include "actions/hotspot/ActionInteraction.h"
#include "engine/reflect/Register.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"

REGISTER_TYPE(Vel::ActionInteraction)

namespace Vel
{

std::shared_ptr<ActionInteraction> ActionInteraction::CreateNew(Hotspot* hotspot, ChangeType changeType,
                                                                InteractionType interactionType, int interactionIndex)
{
    const auto step = Action::CreateNew<ActionInteraction>();
    step->hotspot = hotspot;
    step->changeType = changeType;
    step->interactionType = interactionType;
    step->number = interactionIndex;
    return step;
}

float ActionInteraction::Run()
{
    // FindButton reads runtimeHotspot without a test of its own, so an unresolved one has to end
    // here.
    if (!runtimeHotspot) return 0;

    if (Button* button = FindButton(interactionType, number, "Cannot change Hotspot ", "interaction"))
        runtimeHotspot->SetButtonState(button, changeType == ChangeType::Enable);
    // Reached even when FindButton returned null, so the icon is reset whether or not a button
    // changed.
    runtimeHotspot->ResetMainIcon();
    return 0;
}

} // namespace Vel
