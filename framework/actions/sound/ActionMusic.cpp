/*
 * Points the shared soundtrack step at the music engine, which is asked of the state handler at
 * each call.
 */
#include "actions/sound/ActionMusic.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "sound/Music.h"

REGISTER_TYPE(Vel::ActionMusic)

namespace Vel
{

Soundtrack* ActionMusic::GetSoundtrack() const
{
    return KickStarter::stateHandler()->GetMusicEngine();
}

} // namespace Vel
