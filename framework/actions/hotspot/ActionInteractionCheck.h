/*
 * Declares a check on one interaction of a hotspot, chosen by type and number as in
 * HotspotReference's FindButton.
 */
#pragma once
#include "actions/hotspot/HotspotReference.h"
#include "scripting/ActionCheck.h"

namespace Vel
{

class ActionInteractionCheck : public ActionCheck, public HotspotReference
{
    REFLECT(ActionInteractionCheck, ActionCheck, hotspot, parameterID, constantID, interactionType, number)
    STEP(Hotspot, "Check interaction enabled", "Checks the enabled state of individual Interactions on a Hotspot.")

public:
    InteractionType interactionType = InteractionType::Use;
    // With Examine it is ignored. For the other types, a number out of range makes the check
    // false.
    int number = 0; ///< which of them, from 0

    static std::shared_ptr<ActionInteractionCheck> CreateNew(Hotspot* hotspotToCheck, InteractionType interactionType,
                                                             int index = 0);

    // CheckCondition reads the hotspot resolved here.
    void AssignValues(const ActionParameters& parameters) override { FindHotspot(parameters); }
    bool CheckCondition() override;
};

} // namespace Vel
