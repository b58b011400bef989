/*
 * Sets the music's volume as a share of the player's own setting: 0.5 here and 0.8 in the options
 * give 0.4. AssignValues has to run before Run, since it fetches the music engine.
 */
#include "game/services/SetMusicVolume.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "persistence/Options.h"
#include "scripting/FieldBinder.h"
#include "sound/Music.h"

REGISTER_TYPE(SetMusicVolume)

void SetMusicVolume::AssignValues(const Vel::ActionParameters& parameters)
{
    const Vel::FieldBinder bind(parameters);
    bind(volume, volumeParameterID);
    music = Vel::KickStarter::stateHandler()->GetMusicEngine();
}

float SetMusicVolume::Run()
{
    if (music) music->SetVolume(volume * Vel::Options::GetMusicVolume());
    return 0;
}
