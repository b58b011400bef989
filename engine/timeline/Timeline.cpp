/*
 * Works out how long a timeline lasts and how much a clip counts at a given time, from the clips'
 * starts, ends and neighbours.
 */
#include "engine/timeline/Timeline.h"
#include "engine/reflect/Register.h"
#include <algorithm>

REGISTER_TYPE(engine::TimelineBehaviour)
REGISTER_TYPE(engine::TimelineShot)
REGISTER_TYPE(engine::TimelineClip)
REGISTER_TYPE(engine::TimelineTrack)
REGISTER_TYPE(engine::Timeline)

namespace engine
{

namespace
{

float Part(double passed, double duration)
{
    return duration > 0 ? static_cast<float>(std::clamp(passed / duration, 0.0, 1.0)) : 1;
}

} // namespace

// An overlap replaces the clip's own ease, and only direct neighbours are looked at, hence the
// order by start. With clips from 0 to 4 and from 3 to 6, at 3.25 the first has 0.75 and the
// second 0.25.
float TimelineTrack::GetWeight(std::size_t index, double time) const
{
    const TimelineClip& clip = clips[index];
    if (time < clip.start || time > clip.GetEnd()) return 0;

    double easeIn = clip.easeIn;
    double easeOut = clip.easeOut;
    if (index > 0 && clips[index - 1].GetEnd() > clip.start) easeIn = clips[index - 1].GetEnd() - clip.start;
    if (index + 1 < clips.size() && clips[index + 1].start < clip.GetEnd())
        easeOut = clip.GetEnd() - clips[index + 1].start;
    return std::min(Part(time - clip.start, easeIn), Part(clip.GetEnd() - time, easeOut));
}

double Timeline::GetDuration() const
{
    if (duration > 0) return duration;

    double end = 0;
    for (const auto& track : tracks)
    {
        if (!track) continue;
        for (const TimelineClip& clip : track->clips)
            end = std::max(end, clip.GetEnd());
    }
    return end;
}

} // namespace engine
