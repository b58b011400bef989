/*
 * Branches a script by the surface under the player. The outputs follow the order of the surfaces
 * in the settings manager, so output 2 belongs to the third surface. AssignValues finds the
 * player's footstep sounds, which GetNextOutputIndex then asks for the current surface.
 */
#include "game/services/RunWithActiveFootsteps.h"
#include "characters/FootstepSounds.h"
#include "characters/Player.h"
#include "characters/Surface.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"

REGISTER_TYPE(RunWithActiveFootsteps)

int RunWithActiveFootsteps::NumSockets() const
{
    const Vel::SettingsManager* settings = Vel::KickStarter::settingsManager();
    return settings ? static_cast<int>(settings->surfaces.size()) : 0;
}

void RunWithActiveFootsteps::AssignValues(const Vel::ActionParameters& parameters)
{
    const Vel::Player* player = AssignPlayer(playerID, parameters, parameterID);
    if (player) runtimeFootstepSounds = player->Owner().GetComponentInChildren<Vel::FootstepSounds>();
}

int RunWithActiveFootsteps::GetNextOutputIndex()
{
    if (!runtimeFootstepSounds)
    {
        engine::LogWarning("There is no player with footstep sounds, whose ground could be told.");
        return -1;
    }
    // Without a settings manager NumSockets is 0, so the loop body, which uses the manager
    // unchecked, isn't reached.
    for (int output = 0; output < NumSockets(); ++output)
    {
        const auto& surface = Vel::KickStarter::settingsManager()->surfaces[output];
        // An empty entry is passed over, as it would otherwise equal a missing current surface.
        if (surface && surface.get() == runtimeFootstepSounds->CurrentSurface()) return output;
    }
    return -1;
}
