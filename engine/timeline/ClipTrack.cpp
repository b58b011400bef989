/*
 * Plays the animation clips of a track on its bound object. `CreateMixer` lists one shot per clip,
 * and in a playing frame `ClipMixer` mixes the finished clips, then the running ones by weight,
 * into one `Pose` that it writes once.
 */
#include "engine/timeline/ClipTrack.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(engine::ClipShot)
REGISTER_TYPE(engine::ClipTrack)
REGISTER_TYPE(engine::ClipMixer)

namespace engine
{

std::shared_ptr<TimelineBehaviour> ClipTrack::CreateMixer(TimelineDirector& /*director*/)
{
    auto mixer = std::make_shared<ClipMixer>();
    // A shot of another kind becomes null but keeps its place, since `frame.inputs` is read by the
    // same index.
    for (const TimelineClip& clip : clips)
        mixer->shots.push_back(std::dynamic_pointer_cast<ClipShot>(clip.shot));
    return mixer;
}

void ClipMixer::ProcessFrame(const TimelineFrame& frame)
{
    if (!frame.isPlaying || !frame.binding) return;

    // The tracks are bound to one object, so another one needs all shots bound anew.
    if (object != frame.binding)
    {
        object = frame.binding;
        tracks.clear();
        pose.Clear();
        for (const std::shared_ptr<ClipShot>& shot : shots)
            tracks.push_back(shot && shot->clip ? pose.Bind(*object, *shot->clip) : Pose::Tracks());
    }
    pose.Begin();
    // Those that are over count too: a timeline that is skipped leaves things where it would have.
    for (std::size_t index = 0; index < shots.size(); ++index)
    {
        const TimelineInput& input = frame.inputs[index];
        if (input.time >= input.duration) Mix(index, input.duration, 1);
    }
    pose.BeginLayer();
    for (std::size_t index = 0; index < shots.size(); ++index)
    {
        const TimelineInput& input = frame.inputs[index];
        if (input.time < input.duration && input.weight > 0) Mix(index, input.time, input.weight);
    }
    pose.Write();
}

void ClipMixer::Mix(std::size_t shot, double time, float weight)
{
    if (!shots[shot] || !shots[shot]->clip) return;

    AnimationClip& clip = *shots[shot]->clip;
    // Counted in clip lengths: 3 seconds at speed 2 in a clip of 4 give 1.5.
    const double part = clip.length > 0 ? time * shots[shot]->speed / clip.length : 0;
    pose.Mix(tracks[shot], clip, clip.GetTime(part), weight);
}

} // namespace engine
