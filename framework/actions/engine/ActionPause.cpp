/*
 * Holds up its list for a set time: the first Run returns the wait, and the next, told apart by
 * the flipped isRunning, returns 0.
 */
#include "actions/engine/ActionPause.h"
#include "engine/reflect/Register.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionPause)

namespace Vel
{

std::shared_ptr<ActionPause> ActionPause::CreateNew(float waitTime)
{
    const auto step = Action::CreateNew<ActionPause>();
    step->timeToPause = waitTime;
    return step;
}

void ActionPause::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(timeToPause, parameterID);
}

float ActionPause::Run()
{
    isRunning = !isRunning;
    if (!isRunning) return 0;
    // A time of 2.5 is returned as it is, while -1 gives defaultPauseTime.
    return timeToPause < 0 ? defaultPauseTime : timeToPause;
}

} // namespace Vel
