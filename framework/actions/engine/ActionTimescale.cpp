/*
 * Changes the time scale through the player input, either to a fixed value or along a curve. The
 * first Run hands the value or the curve over. If the step waits for its curve, later calls poll
 * the input until it has no curve left.
 */
#include "actions/engine/ActionTimescale.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionTimescale)

namespace Vel
{

std::shared_ptr<ActionTimescale> ActionTimescale::CreateNew(float newTimeScale)
{
    const auto step = Action::CreateNew<ActionTimescale>();
    step->timeScale = newTimeScale;
    return step;
}

std::shared_ptr<ActionTimescale> ActionTimescale::CreateNew(const engine::Curve& timeCurve, bool waitUntilFinish)
{
    const auto step = Action::CreateNew<ActionTimescale>();
    step->useTimeCurve = true;
    step->timeCurve = timeCurve;
    step->willWait = waitUntilFinish;
    return step;
}

void ActionTimescale::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(timeScale, parameterID);
    // A bound parameter may be negative. It becomes 0 here, which Run then refuses with a warning.
    timeScale = std::max(timeScale, 0.0f);
}

float ActionTimescale::Run()
{
    PlayerInput* input = KickStarter::playerInput();
    if (isRunning)
    {
        isRunning = input && input->HasTimeCurve();
        return isRunning ? defaultPauseTime : 0;
    }
    if (!input) return 0;

    if (HasCurve())
    {
        input->SetTimeCurve(timeCurve, affectFixedDeltaTime);
        isRunning = willWait;
        return isRunning ? defaultPauseTime : 0;
    }
    if (timeScale > 0) input->SetTimeScale(timeScale, affectFixedDeltaTime);
    else LogWarning("Cannot set timescale to zero!");
    return 0;
}

float ActionTimescale::SkippedTime() const
{
    // The last key's time is taken as the length: keys at 0 and 2 give 2. HasCurve comes first
    // because back() on an empty list is undefined.
    return willWait && HasCurve() ? timeCurve.keys.back().time : 0;
}

} // namespace Vel
