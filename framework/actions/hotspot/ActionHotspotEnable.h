/*
 * Declares a step that switches one hotspot, with the reference to it inherited from
 * HotspotReference.
 */
#pragma once
#include "actions/ChangeType.h"
#include "actions/hotspot/HotspotReference.h"
#include "scripting/Action.h"

namespace Vel
{

class ActionHotspotEnable : public Action, public HotspotReference
{
    REFLECT(ActionHotspotEnable, Action, hotspot, parameterID, constantID, changeType, affectChildren)
    NEEDS(hotspot)
    STEP(Hotspot, "Enable or disable",
         "Turns a Hotspot on or off. To record the state of a Hotspot in save games, be sure to add the "
         "RememberHotspot script to the Hotspot in question.")

public:
    ChangeType changeType = ChangeType::Enable;
    // The chosen hotspot is changed either way.
    bool affectChildren = false; ///< also the hotspots below it

    static std::shared_ptr<ActionHotspotEnable> CreateNew(Hotspot* hotspotToAffect, ChangeType changeToMake);

    // Has to come before Run, which reads the runtimeHotspot found here and does nothing without
    // one.
    void AssignValues(const ActionParameters& parameters) override { FindHotspot(parameters); }
    float Run() override;
};

} // namespace Vel
