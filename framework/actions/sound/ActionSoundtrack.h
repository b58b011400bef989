/*
 * Declares the step that music and ambience share, with the subclass deciding through
 * GetSoundtrack which soundtrack is meant. Scripts either fill in the fields as data or build a
 * step through the protected Make templates, which a subclass can wrap with its own type. Two
 * kinds of waiting are kept apart: willWait is for the transition and willWaitComplete for the end
 * of the track.
 */
#pragma once
#include "engine/reflect/EnumNames.h"
#include "scripting/Action.h"

namespace Vel
{

class Soundtrack;

// A new value also has to be added to ENUM_NAMES and to the switch in Perform, which returns 0 for
// one it doesn't handle.
enum class MusicAction
{
    Play,
    Stop,
    Crossfade,
    ResumeLastStopped
};
ENUM_NAMES(MusicAction, Play, Stop, Crossfade, ResumeLastStopped)

/// What scripts do with music and ambience alike.
class ActionSoundtrack : public Action
{
    REFLECT(ActionSoundtrack, Action, musicAction, trackID, trackIDParameterID, fadeTime, fadeTimeParameterID, loop,
            isQueued, resumeFromStart, resumeIfPlayedBefore, willWaitComplete, loopingOverlapTime)

public:
    MusicAction musicAction = MusicAction::Play;
    int trackID = 0;
    int trackIDParameterID = -1;
    float fadeTime = 0;
    int fadeTimeParameterID = -1;
    bool loop = false;
    bool isQueued = false;             ///< begins when the one before has ended
    bool resumeFromStart = true;       ///< what was stopped last
    bool resumeIfPlayedBefore = false; ///< from where it was interrupted
    bool willWaitComplete = false;     ///< until the track has ended, where it does
    float loopingOverlapTime = 0;

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    bool CanFinish() const override;
    void Skip() override;
    // Counts the fade under the same terms as willWait in Run: a fadeTime of 2 gives 2, but 0 if
    // the track is queued.
    float SkippedTime() const override { return willWait && !isQueued ? fadeTime : 0; }

    /// Returns how long it takes.
    float Perform(float time);
    bool CanWaitComplete() const;

protected:
    // Asked again whenever AssignValues runs. A null result is allowed and turns the step into one
    // that does nothing.
    virtual Soundtrack* GetSoundtrack() const = 0;

    template <class T>
    static std::shared_ptr<T> MakePlay(int trackID, bool loop, bool addToQueue, float transitionTime, bool doCrossfade,
                                       bool waitUntilFinish)
    {
        const auto step = Create<T>(doCrossfade ? MusicAction::Crossfade : MusicAction::Play, transitionTime);
        step->trackID = trackID;
        step->loop = loop;
        step->isQueued = addToQueue;
        // This waits for the transition and not for the whole track, which is the part of
        // willWaitComplete.
        step->willWait = waitUntilFinish;
        return step;
    }
    template <class T>
    static std::shared_ptr<T> MakeStop(float transitionTime, bool waitUntilFinish)
    {
        const auto step = Create<T>(MusicAction::Stop, transitionTime);
        step->willWait = waitUntilFinish;
        return step;
    }
    template <class T>
    static std::shared_ptr<T> MakeResume(float transitionTime, bool doRestart, bool waitUntilFinish)
    {
        const auto step = Create<T>(MusicAction::ResumeLastStopped, transitionTime);
        step->resumeFromStart = doRestart;
        step->willWaitComplete = waitUntilFinish;
        return step;
    }

private:
    // Filled by AssignValues, so Perform, which uses it without a check, must not be called before
    // that.
    engine::Ref<Soundtrack> soundtrack;

    template <class T>
    static std::shared_ptr<T> Create(MusicAction action, float transitionTime)
    {
        const auto step = Action::CreateNew<T>();
        step->musicAction = action;
        step->fadeTime = transitionTime;
        return step;
    }
};

} // namespace Vel
