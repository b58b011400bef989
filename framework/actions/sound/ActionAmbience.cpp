/*
 * Points the shared soundtrack step at the ambience engine, which is asked of the state handler at
 * each call.
 */
#include "actions/sound/ActionAmbience.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "sound/Ambience.h"

REGISTER_TYPE(Vel::ActionAmbience)

namespace Vel
{

Soundtrack* ActionAmbience::GetSoundtrack() const
{
    return KickStarter::stateHandler()->GetAmbienceEngine();
}

} // namespace Vel
