#include "events/EventRunner.h"
#include "engine/reflect/Register.h"
#include "events/EventBase.h"
#include "kernel/KickStarter.h"

REGISTER_TYPE(Vel::EventRunner)

namespace Vel
{

void EventRunner::OnEnabled()
{
    if (KickStarter::settingsManager()) EventBase::ListenAll(events, true);
}

void EventRunner::OnDisabled()
{
    if (KickStarter::settingsManager()) EventBase::ListenAll(events, false);
}

} // namespace Vel
