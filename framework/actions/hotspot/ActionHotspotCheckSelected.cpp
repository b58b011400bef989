/*
 * Finds the hotspot that counts as selected and tests it against the step's own hotspot, or tests
 * that there is none. AssignValues has to come first, since it resolves both the hotspot and the
 * output parameter. CheckCondition then asks FindSelected once, stores the answer in the parameter
 * if there is one, and compares.
 */
#include "actions/hotspot/ActionHotspotCheckSelected.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "interaction/hotspots/DetectHotspots.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionHotspotCheckSelected)

namespace Vel
{

std::shared_ptr<ActionHotspotCheckSelected>
ActionHotspotCheckSelected::CreateNew_SpecificHotspot(Hotspot* hotspot, bool includeLastSelected)
{
    const auto step = Action::CreateNew<ActionHotspotCheckSelected>();
    step->hotspot = hotspot;
    step->includeLast = includeLastSelected;
    return step;
}

std::shared_ptr<ActionHotspotCheckSelected> ActionHotspotCheckSelected::CreateNew_NoneSelected()
{
    const auto step = Action::CreateNew<ActionHotspotCheckSelected>();
    step->selectedCheckMethod = SelectedCheckMethod::NoneSelected;
    return step;
}

void ActionHotspotCheckSelected::AssignValues(const ActionParameters& parameters)
{
    FindHotspot(parameters);
    const FieldBinder bind(parameters);
    bind.Output(runtimeSelectedHotspotParameter, selectedHotspotParameterID, ParameterType::SceneObject);
}

Hotspot* ActionHotspotCheckSelected::FindSelected() const
{
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    if (!interaction) return nullptr;
    if (Hotspot* active = interaction->GetActiveHotspot()) return active;

    const Player* player = KickStarter::player();
    const DetectHotspots* detector = player ? player->hotspotDetector : nullptr;
    if (detector)
    {
        // With no active hotspot, the first one left in the player's detector counts; empty
        // entries are passed over.
        for (Hotspot* near : detector->GetAllDetectedHotspots())
        {
            if (near) return near;
        }
    }
    // The last hotspot is left out for NoneSelected, where it would make the check fail though
    // nothing is selected any more.
    const bool isLastMeant = selectedCheckMethod == SelectedCheckMethod::SpecificHotspot && includeLast;
    return isLastMeant ? interaction->GetLastOrActiveHotspot() : nullptr;
}

bool ActionHotspotCheckSelected::CheckCondition()
{
    Hotspot* selected = FindSelected();
    // Without a selection the parameter gets -1, so it doesn't keep the hotspot of an earlier
    // check.
    if (runtimeSelectedHotspotParameter)
    {
        if (selected) runtimeSelectedHotspotParameter->SetValue(static_cast<engine::Object*>(selected));
        else runtimeSelectedHotspotParameter->SetValue(-1);
    }
    return selectedCheckMethod == SelectedCheckMethod::NoneSelected ? !selected : selected == runtimeHotspot;
}

} // namespace Vel
