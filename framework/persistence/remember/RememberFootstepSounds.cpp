/*
 * Saves the ground a character walks on as the ID of its Surface and looks that ID up again on
 * load.
 */
#include "persistence/remember/RememberFootstepSounds.h"
#include "characters/FootstepSounds.h"
#include "characters/Surface.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"

REGISTER_TYPE(Vel::FootstepSoundData)
REGISTER_TYPE(Vel::RememberFootstepSounds)

namespace Vel
{

bool RememberFootstepSounds::Fill(FootstepSoundData& data)
{
    const FootstepSounds* footsteps = Find(footstepSounds);
    if (footsteps) data.surfaceID = footsteps->CurrentSurface() ? footsteps->CurrentSurface()->ID : -1;
    return true;
}

void RememberFootstepSounds::Apply(const FootstepSoundData& data)
{
    FootstepSounds* footsteps = Find(footstepSounds);
    if (!footsteps) return;

    Surface* surface = KickStarter::settingsManager()->GetSurface(data.surfaceID);
    // A null surface is set on purpose when -1 was recorded; for another ID that finds nothing,
    // the current surface stays.
    if (surface || data.surfaceID == -1) footsteps->SetCurrentSurface(surface);
}

} // namespace Vel
