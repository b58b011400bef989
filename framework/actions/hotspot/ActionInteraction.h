/*
 * Declares a step that switches a single interaction of a hotspot, picked by its type and its
 * place among those of that type.
 */
#pragma once
#include "actions/ChangeType.h"
#include "actions/hotspot/HotspotReference.h"
#include "scripting/Action.h"

namespace Vel
{

class ActionInteraction : public Action, public HotspotReference
{
    REFLECT(ActionInteraction, Action, hotspot, parameterID, constantID, interactionType, number, changeType)
    NEEDS(hotspot)
    STEP(Hotspot, "Change interaction", "Enables and disables individual Interactions on a Hotspot.")

public:
    InteractionType interactionType = InteractionType::Use;
    // Not used with Examine, for which a hotspot has a single button.
    int number = 0; ///< which of them, from 0
    ChangeType changeType = ChangeType::Enable;

    static std::shared_ptr<ActionInteraction> CreateNew(Hotspot* hotspot, ChangeType changeType,
                                                        InteractionType interactionType, int interactionIndex = 0);

    // Run needs the runtimeHotspot that this resolves.
    void AssignValues(const ActionParameters& parameters) override { FindHotspot(parameters); }
    float Run() override;
};

} // namespace Vel
