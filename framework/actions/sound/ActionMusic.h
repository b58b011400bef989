/*
 * Plays, queues, stops or resumes music by way of the shared soundtrack step. The factories only
 * name the step type and pass their arguments on to the makers of the base class. GetSoundtrack is
 * what sets this step apart: it tells the base class which soundtrack to act on.
 */
#pragma once
#include "actions/sound/ActionSoundtrack.h"

namespace Vel
{

class ActionMusic : public ActionSoundtrack
{
    REFLECT(ActionMusic, ActionSoundtrack)
    STEP(Sound, "Play music", "Plays or queues music clips.")

public:
    static std::shared_ptr<ActionMusic> CreateNew_Play(int trackID, bool loop, bool addToQueue = false,
                                                       float transitionTime = 0, bool doCrossfade = false,
                                                       bool waitUntilFinish = false)
    {
        return MakePlay<ActionMusic>(trackID, loop, addToQueue, transitionTime, doCrossfade, waitUntilFinish);
    }
    // With the defaults the music stops with no transition time, and the step doesn't wait.
    static std::shared_ptr<ActionMusic> CreateNew_Stop(float transitionTime = 0, bool waitUntilFinish = false)
    {
        return MakeStop<ActionMusic>(transitionTime, waitUntilFinish);
    }
    static std::shared_ptr<ActionMusic> CreateNew_ResumeLastTrack(float transitionTime = 0, bool doRestart = false,
                                                                  bool waitUntilFinish = false)
    {
        return MakeResume<ActionMusic>(transitionTime, doRestart, waitUntilFinish);
    }

protected:
    Soundtrack* GetSoundtrack() const override;
};

} // namespace Vel
