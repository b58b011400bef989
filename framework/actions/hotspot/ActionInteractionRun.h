#pragma once
#include "actions/hotspot/HotspotReference.h"
#include "scripting/Action.h"

namespace Vel
{

/// As if the player had clicked. The list goes on at once.
class ActionInteractionRun : public Action, public HotspotReference
{
    REFLECT(ActionInteractionRun, Action, hotspot, parameterID, constantID, interactionType, index, indexParameterID,
            ignorePlayerAction, requireItemHeld)
    NEEDS(hotspot)
    STEP(Hotspot, "Run interaction", "Runs individual Interactions on a Hotspot.")

public:
    InteractionType interactionType = InteractionType::Use;
    int index = 0; ///< which of them, from 0
    int indexParameterID = -1;
    bool ignorePlayerAction = false; ///< the player doesn't go there first
    bool requireItemHeld = false;    ///< only when the player carries or holds its item

    static std::shared_ptr<ActionInteractionRun> CreateNew(Hotspot* hotspot, InteractionType interactionType,
                                                           int index = 0);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    bool IsItemHeld(const Button& button) const;
};

} // namespace Vel
