/*
 * Finds a timer by its ID in the variables manager when the step runs, and starts, resumes or
 * stops it. The step is done at once, whatever the timer goes on to do.
 */
#include "actions/variable/ActionTimerSet.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/Timer.h"
#include "scripting/VariablesManager.h"

REGISTER_TYPE(Vel::ActionTimerSet)

namespace Vel
{

std::shared_ptr<ActionTimerSet> ActionTimerSet::CreateNew(int timerID, TimerMethod timerMethod)
{
    const auto step = Action::CreateNew<ActionTimerSet>();
    step->timerID = timerID;
    step->timerMethod = timerMethod;
    return step;
}

float ActionTimerSet::Run()
{
    Timer* timer = KickStarter::variablesManager()->GetTimer(timerID);
    // An unknown ID is reported and the step ends normally, so the list is not held up.
    if (!timer)
    {
        LogWarning("Couldn't find the Timer with ID=" + std::to_string(timerID));
        return 0;
    }
    switch (timerMethod)
    {
    case TimerMethod::Start: timer->Start(); break;
    // resetTicker matters for this method alone; the other two ignore it.
    case TimerMethod::Resume: timer->Resume(resetTicker); break;
    case TimerMethod::Stop: timer->Stop(); break;
    }
    return 0;
}

} // namespace Vel
