#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include <span>

namespace engine
{

class SceneObject;
class TimelineBehaviour;

/// One clip, as the mixer of its track sees it.
struct TimelineInput
{
    TimelineBehaviour* behaviour; ///< may be none
    float weight;                 ///< 0 while the timeline is not in the clip
    double time;                  ///< since the clip's start: negative before it, beyond its duration after it
    double duration;
};

/// What a behaviour is told in each frame.
struct TimelineFrame
{
    SceneObject* binding;                  ///< what the track is bound to; may be none
    bool isPlaying;                        ///< false while the timeline is paused
    float frameTime;                       ///< game time since the last frame
    TimelineInput clip;                    ///< of the clip itself; empty for a mixer
    std::span<const TimelineInput> inputs; ///< of a mixer: all clips of the track, in their order
};

/// What a timeline does with a clip while it is in it; or, as a track's mixer, with all of the track's clips. It lives
/// from when the timeline begins to play until it stops.
class TimelineBehaviour : public Object
{
    REFLECT(TimelineBehaviour, Object)

public:
    virtual void OnPlay() {} ///< the timeline comes into the clip
    virtual void ProcessFrame(const TimelineFrame& /*frame*/) {}
    virtual void OnPause() {} ///< the timeline leaves the clip, pauses or stops in it
    virtual void OnStop() {}  ///< the timeline stops, whether in the clip or not
};

} // namespace engine
