/*
 * Registers the event bindings when the component is enabled and unregisters them when it is
 * disabled, skipping empty entries. Without a settings manager it does neither.
 */
#include "events/EventRunner.h"
#include "engine/reflect/Register.h"
#include "events/EventBase.h"
#include "kernel/KickStarter.h"

REGISTER_TYPE(Vel::EventRunner)

namespace Vel
{

void EventRunner::OnEnabled()
{
    if (!KickStarter::settingsManager()) return;

    for (const auto& binding : events)
    {
        if (binding) binding->Register();
    }
}

void EventRunner::OnDisabled()
{
    if (!KickStarter::settingsManager()) return;

    for (const auto& binding : events)
    {
        if (binding) binding->Unregister();
    }
}

} // namespace Vel
