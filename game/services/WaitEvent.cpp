/*
 * Subscribes on the first call of Run, then returns defaultPauseTime until OnArrival has set the
 * flag; the next call clears the state and returns 0.
 */
#include "game/services/WaitEvent.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(WaitEvent)

float WaitEvent::Run()
{
    const auto* event = FindEvent();
    if (!event) return 0;

    if (!isRunning)
    {
        event->unsubscribe(this); // from a run that was stopped
        event->subscribe(this);
        isEventInvoked = false;
        willWait = isRunning = true;
    }
    if (!isEventInvoked) return defaultPauseTime;

    willWait = isRunning = isEventInvoked = false;
    return 0;
}

void WaitEvent::OnArrival()
{
    // One post is enough, so the subscription ends with it.
    FindEvent()->unsubscribe(this);
    isEventInvoked = true;
}
