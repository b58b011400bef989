/*
 * Tells whether one interaction of a hotspot exists and is enabled.
 */
#include "actions/hotspot/ActionInteractionCheck.h"
#include "engine/reflect/Register.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"

REGISTER_TYPE(Vel::ActionInteractionCheck)

namespace Vel
{

std::shared_ptr<ActionInteractionCheck> ActionInteractionCheck::CreateNew(Hotspot* hotspotToCheck,
                                                                          InteractionType interactionType, int index)
{
    const auto step = Action::CreateNew<ActionInteractionCheck>();
    step->hotspot = hotspotToCheck;
    step->interactionType = interactionType;
    step->number = index;
    return step;
}

bool ActionInteractionCheck::CheckCondition()
{
    // Without a hotspot the check fails before FindButton, which would dereference it.
    if (!runtimeHotspot) return false;

    const Button* button = FindButton(interactionType, number, "Cannot check Hotspot ", "button");
    // A missing button counts as disabled: with two Use buttons, number 2 gives false.
    return button && !button->isDisabled;
}

} // namespace Vel
