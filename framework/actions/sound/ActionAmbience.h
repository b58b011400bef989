/*
 * Plays, queues, stops or resumes ambience by way of the shared soundtrack step. The factories
 * only name the step type and pass their arguments on to the makers of the base class.
 * GetSoundtrack is what sets this step apart: it tells the base class which soundtrack to act on.
 */
#pragma once
#include "actions/sound/ActionSoundtrack.h"

namespace Vel
{

class ActionAmbience : public ActionSoundtrack
{
    REFLECT(ActionAmbience, ActionSoundtrack)
    STEP(Sound, "Play ambience", "Plays or queues ambience clips.")

public:
    // With the defaults the track isn't queued, has no transition time or crossfade, and the step
    // doesn't wait for it.
    static std::shared_ptr<ActionAmbience> CreateNew_Play(int trackID, bool loop, bool addToQueue = false,
                                                          float transitionTime = 0, bool doCrossfade = false,
                                                          bool waitUntilFinish = false)
    {
        return MakePlay<ActionAmbience>(trackID, loop, addToQueue, transitionTime, doCrossfade, waitUntilFinish);
    }
    static std::shared_ptr<ActionAmbience> CreateNew_Stop(float transitionTime = 0, bool waitUntilFinish = false)
    {
        return MakeStop<ActionAmbience>(transitionTime, waitUntilFinish);
    }
    static std::shared_ptr<ActionAmbience> CreateNew_ResumeLastTrack(float transitionTime = 0, bool doRestart = false,
                                                                     bool waitUntilFinish = false)
    {
        return MakeResume<ActionAmbience>(transitionTime, doRestart, waitUntilFinish);
    }

protected:
    Soundtrack* GetSoundtrack() const override;
};

} // namespace Vel
