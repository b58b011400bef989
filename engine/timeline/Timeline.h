#pragma once
#include "engine/resources/Asset.h"
#include "engine/timeline/TimelineBehaviour.h"
#include <memory>
#include <string>
#include <vector>

namespace engine
{

class TimelineDirector;

/// The content of a clip: it makes the behaviour that does it.
class TimelineShot : public Object
{
    REFLECT(TimelineShot, Object)

public:
    /// References to scene objects are resolved by the director. None for a clip that only its track's mixer minds.
    virtual std::shared_ptr<TimelineBehaviour> CreateBehaviour(TimelineDirector& /*director*/) { return nullptr; }
};

/// When something happens. Clips that overlap blend into one another.
struct TimelineClip
{
    REFLECT_VALUE(TimelineClip, name, start, duration, easeIn, easeOut, shot)

    std::string name = {};
    double start = 0; ///< in seconds, as all times
    double duration = 1;
    double easeIn = 0; ///< until it has its full weight, where it overlaps with none
    double easeOut = 0;
    std::shared_ptr<TimelineShot> shot = {};

    double GetEnd() const { return start + duration; }
};

/// Clips of one kind, for whatever the director binds the track to.
class TimelineTrack : public Object
{
    REFLECT(TimelineTrack, Object, name, clips)

public:
    std::string name;
    std::vector<TimelineClip> clips; ///< by their start

    const std::string& GetName() const override { return name; }

    /// None for a track whose clips act by themselves.
    virtual std::shared_ptr<TimelineBehaviour> CreateMixer(TimelineDirector& /*director*/) { return nullptr; }

    /// How much the clip counts at this time of the timeline: from 0 to 1.
    float GetWeight(std::size_t clip, double time) const;
};

/// What happens in a cutscene, and when.
class Timeline : public Asset
{
    REFLECT(Timeline, Asset, duration, tracks)

public:
    double duration = 0; ///< until the end of the last clip when 0
    std::vector<std::shared_ptr<TimelineTrack>> tracks;

    double GetDuration() const;
};

} // namespace engine
