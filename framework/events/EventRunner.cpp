/*
 * Passes the component's bindings to ListenAll, with true on enabling and false on disabling.
 */
#include "events/EventRunner.h"
#include "engine/reflect/Register.h"
#include "events/EventBase.h"

REGISTER_TYPE(Vel::EventRunner)

namespace Vel
{

void EventRunner::OnEnabled()
{
    EventBase::ListenAll(events, true);
}

void EventRunner::OnDisabled()
{
    EventBase::ListenAll(events, false);
}

} // namespace Vel
