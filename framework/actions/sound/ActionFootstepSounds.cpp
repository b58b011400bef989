/*
 * Switches a FootstepSounds component to another surface. AssignValues resolves both halves, the
 * component and the surface, and Run joins them, so Run depends on AssignValues having gone first.
 * If either half is missing, Run warns and leaves the current surface as it is.
 */
#include "actions/sound/ActionFootstepSounds.h"
#include "characters/FootstepSounds.h"
#include "characters/Player.h"
#include "characters/Surface.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionFootstepSounds)

namespace Vel
{

std::shared_ptr<ActionFootstepSounds> ActionFootstepSounds::CreateNew(FootstepSounds* footstepSounds, int surfaceID)
{
    const auto step = Action::CreateNew<ActionFootstepSounds>();
    step->footstepSounds = footstepSounds;
    step->surfaceID = surfaceID;
    return step;
}

void ActionFootstepSounds::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    if (isPlayer)
    {
        // For a player the component is searched for from the player's owner, and footstepSounds
        // isn't looked at. Without a player the result is null, which Run reports.
        const Player* player = AssignPlayer(playerID, parameters, playerParameterID);
        runtimeFootstepSounds = player ? player->Owner().GetComponentInChildren<FootstepSounds>(true) : nullptr;
    }
    else bind(runtimeFootstepSounds, footstepSounds, constantID, parameterID);

    // The ID has to be bound before the surface is looked up, or a value given by parameter would
    // come too late.
    bind(surfaceID, surfaceIDParameterID);
    runtimeSurface = KickStarter::settingsManager()->GetSurface(surfaceID);
}

float ActionFootstepSounds::Run()
{
    if (!runtimeFootstepSounds) LogWarning("No FootstepSounds component set.");
    else if (!runtimeSurface) LogWarning("Surface with ID " + std::to_string(surfaceID) + " not found");
    else runtimeFootstepSounds->SetCurrentSurface(runtimeSurface);
    return 0;
}

} // namespace Vel
