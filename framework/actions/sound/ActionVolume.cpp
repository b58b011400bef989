/*
 * Changes the relative volume of one sound, at once or over a time. AssignValues settles the sound
 * and the numbers, and Run passes them on a single time. If the step waits, a second Run merely
 * ends it.
 */
#include "actions/sound/ActionVolume.h"
#include "engine/reflect/Register.h"
#include "scripting/FieldBinder.h"
#include "sound/Sound.h"

REGISTER_TYPE(Vel::ActionVolume)

namespace Vel
{

std::shared_ptr<ActionVolume> ActionVolume::CreateNew(Sound* sound, float newVolume, float transitionTime,
                                                      bool waitUntilFinish)
{
    const auto step = Action::CreateNew<ActionVolume>();
    step->soundObject = sound;
    step->newRelativeVolume = newVolume;
    step->changeTime = transitionTime;
    step->willWait = waitUntilFinish;
    return step;
}

void ActionVolume::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeSoundObject, soundObject, constantID, parameterID);
    bind(newRelativeVolume, newRelativeVolumeParameterID);
    bind(changeTime, changeTimeParameterID);
}

float ActionVolume::Run()
{
    // The call after the wait ends here, so the volume change is not started twice. A missing
    // sound ends the step too.
    if (isRunning || !runtimeSoundObject)
    {
        isRunning = false;
        return 0;
    }
    runtimeSoundObject->ChangeRelativeVolume(newRelativeVolume, changeTime);
    isRunning = willWait && changeTime > 0;
    return isRunning ? changeTime : 0;
}

} // namespace Vel
