/*
 * Starts, crossfades, stops or resumes tracks on a soundtrack that the subclass supplies.
 * AssignValues has to come first, because Run and Skip do nothing while the soundtrack reference
 * is empty. The first Run acts and returns a waiting time; as long as isRunning is set, later
 * calls poll instead of acting again.
 */
#include "actions/sound/ActionSoundtrack.h"
#include "engine/reflect/Register.h"
#include "scripting/FieldBinder.h"
#include "sound/Soundtrack.h"

REGISTER_TYPE(Vel::ActionSoundtrack)

namespace Vel
{

void ActionSoundtrack::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(trackID, trackIDParameterID);
    bind(fadeTime, fadeTimeParameterID);
    soundtrack = GetSoundtrack();
}

float ActionSoundtrack::Run()
{
    if (!soundtrack) return 0;

    const bool waitsForEnd = willWaitComplete && CanWaitComplete();
    if (isRunning)
    {
        isRunning = waitsForEnd && soundtrack->IsPlayingTrack(trackID);
        return isRunning ? defaultPauseTime : 0;
    }

    const float time = Perform(fadeTime);
    // A step that does not wait for the end stays running just for a fade that takes time. If
    // Perform returns 2 with willWait set, the next Run finds waitsForEnd false, clears isRunning
    // and returns 0.
    isRunning = waitsForEnd || (willWait && time > 0 && !isQueued);
    return waitsForEnd ? defaultPauseTime : time;
}

bool ActionSoundtrack::CanFinish() const
{
    return IsDriven(soundtrack);
}

void ActionSoundtrack::Skip()
{
    // What has begun goes on by itself, but for a fade to silence.
    if (soundtrack && (!isRunning || musicAction == MusicAction::Stop)) Perform(0);
}

float ActionSoundtrack::Perform(float time)
{
    switch (musicAction)
    {
    case MusicAction::Play:
        return soundtrack->Play(trackID, loop, isQueued, time, resumeIfPlayedBefore, 0, loopingOverlapTime);
    case MusicAction::Crossfade:
        return soundtrack->Crossfade(trackID, loop, isQueued, time, resumeIfPlayedBefore, 0, loopingOverlapTime);
    case MusicAction::Stop: return soundtrack->StopAll(time, true);
    case MusicAction::ResumeLastStopped: return soundtrack->ResumeLastQueue(time, resumeFromStart);
    }
    return 0;
}

bool ActionSoundtrack::CanWaitComplete() const
{
    // A looping track has no end to wait for, and a queued one may not have begun, so polling
    // IsPlayingTrack would tell nothing useful.
    return !loop && !isQueued && (musicAction == MusicAction::Play || musicAction == MusicAction::Crossfade);
}

} // namespace Vel
