/*
 * Turns a hotspot on or off, and on request the hotspots below it too.
 */
#include "actions/hotspot/ActionHotspotEnable.h"
#include "engine/reflect/Register.h"
#include "interaction/hotspots/Hotspot.h"

REGISTER_TYPE(Vel::ActionHotspotEnable)

namespace Vel
{

std::shared_ptr<ActionHotspotEnable> ActionHotspotEnable::CreateNew(Hotspot* hotspotToAffect, ChangeType changeToMake)
{
    const auto step = Action::CreateNew<ActionHotspotEnable>();
    step->hotspot = hotspotToAffect;
    step->changeType = changeToMake;
    return step;
}

float ActionHotspotEnable::Run()
{
    if (!runtimeHotspot) return 0;

    const auto change = [this](Hotspot& found) { changeType == ChangeType::Enable ? found.TurnOn() : found.TurnOff(); };
    // Taken before the first change, so that what TurnOn or TurnOff does can't alter which
    // hotspots are visited.
    const auto below = runtimeHotspot->Owner().GetComponentsInChildren<Hotspot>();
    change(*runtimeHotspot);
    for (Hotspot* found : below)
    {
        // The search can include the hotspot itself, which has already been changed.
        if (affectChildren && found != runtimeHotspot) change(*found);
    }
    return 0;
}

} // namespace Vel
