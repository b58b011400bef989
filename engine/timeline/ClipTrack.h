#pragma once
#include "engine/animation/Pose.h"
#include "engine/timeline/Timeline.h"

namespace engine
{

/// An animation clip in a timeline.
class ClipShot : public TimelineShot
{
    REFLECT(ClipShot, TimelineShot, clip, speed)

public:
    Ref<AnimationClip> clip;
    float speed = 1;
};

/// Animates the bound object and those below it. After a clip things stay where it has left them.
class ClipTrack : public TimelineTrack
{
    REFLECT(ClipTrack, TimelineTrack)

public:
    std::shared_ptr<TimelineBehaviour> CreateMixer(TimelineDirector& director) override;
};

class ClipMixer : public TimelineBehaviour
{
    REFLECT(ClipMixer, TimelineBehaviour)

public:
    std::vector<std::shared_ptr<ClipShot>> shots;

    void ProcessFrame(const TimelineFrame& frame) override;

private:
    Ref<SceneObject> object;
    std::vector<Pose::Tracks> tracks; ///< by shot
    Pose pose{Pose::Rest::Start};

    void Mix(std::size_t shot, double time, float weight);
};

} // namespace engine
