/*
 * Gives a hotspot a new name, together with the ID of that name's translations.
 */
#include "actions/hotspot/ActionRename.h"
#include "engine/reflect/Register.h"
#include "interaction/hotspots/Hotspot.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionRename)

namespace Vel
{

std::shared_ptr<ActionRename> ActionRename::CreateNew(Hotspot* hotspotToRename, const std::string& newName,
                                                      int translationID)
{
    const auto step = Action::CreateNew<ActionRename>();
    step->hotspot = hotspotToRename;
    step->newName = newName;
    step->lineID = translationID;
    return step;
}

// Both the hotspot and the name can come from parameters, so this has to precede Run.
void ActionRename::AssignValues(const ActionParameters& parameters)
{
    FindHotspot(parameters);
    const FieldBinder bind(parameters);
    bind(newName, newNameParameterID);
}

float ActionRename::Run()
{
    // Nothing happens without a hotspot, and an empty name is skipped so that the old one stays.
    if (runtimeHotspot && !newName.empty()) runtimeHotspot->SetName(newName, lineID);
    return 0;
}

} // namespace Vel
