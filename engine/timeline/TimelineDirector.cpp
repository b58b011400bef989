/*
 * Moves a timeline's time forward and runs the behaviours of its clips and mixers at that time.
 * `Play` and `SetTime` only set state; the work is done from `OnTimeline` or `Evaluate`, where
 * `Process` builds the graph when there is none, and `Stop` lets it go. Behaviours may call back
 * into the director, so the walks hold the graph by a pointer of their own, and `isStopped` tells
 * `Process` and `Build` to end. Tracks and clips have the same places in the graph as in the
 * timeline, so these must not change while it plays.
 */
#include "engine/timeline/TimelineDirector.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scene.h"
#include <algorithm>
#include <cmath>

REGISTER_TYPE(engine::TimelineReference)
REGISTER_TYPE(engine::TimelineDirector)

namespace engine
{

// --- What it plays, and with whom ---

void TimelineDirector::SetTimeline(Timeline* newTimeline)
{
    if (timeline == newTimeline) return;

    Stop();
    timeline = newTimeline;
}

SceneObject* TimelineDirector::GetBinding(int track) const
{
    const bool isKnown = track >= 0 && track < static_cast<int>(bindings.size());
    return isKnown ? bindings[track].Get() : nullptr;
}

void TimelineDirector::SetBinding(int track, SceneObject* object)
{
    if (track < 0) return;
    if (track >= static_cast<int>(bindings.size())) bindings.resize(track + 1);
    bindings[track] = object;
}

SceneObject* TimelineDirector::FindReference(std::string_view name) const
{
    const auto found = std::ranges::find(references, name, &TimelineReference::name);
    // A listed name ends the search even when its object is empty; the scene is asked only for
    // names that are not in the list.
    if (found != references.end()) return found->object;
    return name.empty() || !GetScene() ? nullptr : GetScene()->FindObject(name);
}

// --- Control ---

void TimelineDirector::SetTime(double seconds)
{
    time = std::clamp(seconds, 0.0, GetDuration());
    // Set along with `time`, so that clips that were jumped over don't count as passed in `IsIn`.
    // `isNew` has the next frame show this very time.
    lastTime = time;
    isNew = true;
}

void TimelineDirector::OnEnabled()
{
    if (playOnEnabled) Play();
}

void TimelineDirector::Play()
{
    if (!timeline || IsPlaying() || !IsActiveAndEnabled()) return;

    // Only after a stop: one that was paused at the end stays there.
    if (state == State::Stopped && time >= GetDuration()) time = 0;
    state = State::Playing;
    lastTime = time;
    isNew = true;
}

void TimelineDirector::Pause()
{
    if (!IsPlaying()) return;

    state = State::Paused;
    const std::shared_ptr<Graph> current = graph;
    if (!current) return;
    for (PlayedTrack& played : current->tracks)
    {
        for (const PlayedClip& clip : played.clips)
        {
            if (clip.isActive && clip.behaviour) clip.behaviour->OnPause();
        }
    }
}

void TimelineDirector::Stop()
{
    state = State::Stopped;
    // Taken out before the callbacks, so that a `Stop` from within them finds no graph, and one
    // that they start anew is not touched.
    const std::shared_ptr<Graph> ended = std::exchange(graph, nullptr);
    if (!ended) return;

    ended->isStopped = true;
    for (PlayedTrack& played : ended->tracks)
    {
        for (PlayedClip& clip : played.clips)
        {
            Leave(clip);
            if (clip.behaviour) clip.behaviour->OnStop();
        }
        if (played.mixer) played.mixer->OnStop();
    }
}

void TimelineDirector::Evaluate()
{
    // The graph stays afterwards, so its behaviours live until `Stop` even if the director never
    // played.
    if (timeline) Process(true, 0);
}

// --- Each frame ---

void TimelineDirector::OnTimeline()
{
    if (state == State::Stopped) return;
    if (!timeline) return Stop();
    if (state == State::Paused) return Process(false, 0);

    const float frameTime = clock.GetFrameTime();
    const double duration = GetDuration();
    if (!std::exchange(isNew, false)) time += frameTime;
    const bool isOver = time >= duration;
    if (isOver && wrap == TimelineWrap::Loop) BeginAgain();
    else time = std::min(time, duration);

    // The last moment is shown before the stop. When a behaviour has set the time meanwhile, or
    // stopped and played anew, `isNew` is set again and the director goes on.
    Process(true, frameTime);
    const bool isMoved = isNew; // by one of the clips
    if (isOver && wrap == TimelineWrap::Stop && !isMoved) Stop();
}

void TimelineDirector::BeginAgain()
{
    // Keeps what ran over the end: 5.2 in a timeline of 5 seconds goes on at 0.2.
    time = GetDuration() > 0 ? std::fmod(time, GetDuration()) : 0;
    // Lies before a start at 0, so that a clip from 0 to 0.1 still has its turn when the round
    // begins at 0.2.
    lastTime = -1;
    const std::shared_ptr<Graph> current = graph;
    if (!current) return;
    for (PlayedTrack& played : current->tracks)
    {
        for (PlayedClip& clip : played.clips)
            Leave(clip);
    }
}

/// Any track or shot may stop it meanwhile, or start it anew.
std::shared_ptr<TimelineDirector::Graph> TimelineDirector::Build()
{
    // Stored before anything is made, so that `Stop` can mark it. What is being made at that
    // moment is not in the graph yet and gets its `OnStop` here.
    const std::shared_ptr<Graph> built = graph = std::make_shared<Graph>();
    for (const std::shared_ptr<TimelineTrack>& track : timeline->tracks)
    {
        // An empty track has its entry too, since bindings go by number.
        PlayedTrack& played = built->tracks.emplace_back(PlayedTrack{.track = track, .mixer = {}, .clips = {}});
        if (!track) continue;

        // The mixer first, since it may prepare the clips.
        played.mixer = track->CreateMixer(*this);
        if (built->isStopped && played.mixer) played.mixer->OnStop();
        for (const TimelineClip& clip : track->clips)
        {
            if (built->isStopped) return built;

            PlayedClip& added = played.clips.emplace_back(clip.shot ? clip.shot->CreateBehaviour(*this) : nullptr);
            if (built->isStopped && added.behaviour) added.behaviour->OnStop();
        }
    }
    return built;
}

bool TimelineDirector::IsIn(const TimelineClip& clip) const
{
    if (time < clip.start) return false;

    // The end belongs to what comes next, or else to the clip. A short clip between two frames has its turn too.
    const bool isLast = time == clip.GetEnd() && time >= GetDuration();
    // When time goes from 1.0 to 1.1, a clip from 1.02 to 1.05 is in for this one frame, though
    // its weight is 0.
    const bool isPassed = clip.start > lastTime;
    return time < clip.GetEnd() || isLast || isPassed;
}

void TimelineDirector::Process(bool isPlaying, float frameTime)
{
    const std::shared_ptr<Graph> current = graph ? graph : Build();
    if (current->isStopped) return;

    for (std::size_t index = 0; index < current->tracks.size(); ++index)
    {
        PlayedTrack& played = current->tracks[index];
        std::vector<TimelineInput> inputs;
        for (std::size_t clip = 0; clip < played.clips.size(); ++clip)
        {
            const TimelineClip& data = played.track->clips[clip];
            // At time 6, a clip from 2 to 5 gives weight 0, time 4 and duration 3, by which a
            // mixer can tell that it is over.
            inputs.push_back({.behaviour = played.clips[clip].behaviour.get(),
                              .weight = IsIn(data) ? played.track->GetWeight(clip, time) : 0,
                              .time = time - data.start,
                              .duration = data.duration});
        }
        TimelineFrame frame{.binding = GetBinding(static_cast<int>(index)),
                            .isPlaying = isPlaying,
                            .frameTime = frameTime,
                            .clip = {},
                            .inputs = {}};
        if (isPlaying) ProcessClips(*current, played, inputs, frame);
        if (current->isStopped) return;

        frame.inputs = inputs;
        if (played.mixer) played.mixer->ProcessFrame(frame);
        if (current->isStopped) return;
    }
    // Only after all tracks, since `IsIn` compares with the frame before.
    lastTime = time;
}

void TimelineDirector::ProcessClips(const Graph& current, PlayedTrack& played, std::span<const TimelineInput> inputs,
                                    TimelineFrame frame) const
{
    // What a clip has held is free before the next one wants it.
    for (std::size_t index = 0; index < inputs.size(); ++index)
    {
        if (!IsIn(played.track->clips[index])) Leave(played.clips[index]);
    }
    for (std::size_t index = 0; index < inputs.size() && !current.isStopped; ++index)
    {
        PlayedClip& clip = played.clips[index];
        if (!clip.behaviour || !IsIn(played.track->clips[index])) continue;

        if (!std::exchange(clip.isActive, true)) clip.behaviour->OnPlay();
        frame.clip = inputs[index];
        if (!current.isStopped) clip.behaviour->ProcessFrame(frame);
    }
}

void TimelineDirector::Leave(PlayedClip& clip)
{
    // Only clips with a behaviour become active, so it needs no check. The flag falls before the
    // call, so a `Stop` from `OnPause` doesn't repeat it.
    if (std::exchange(clip.isActive, false)) clip.behaviour->OnPause();
}

} // namespace engine
