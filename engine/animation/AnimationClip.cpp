/*
 * Prepares clips for playing: GetTime turns a count of plays into seconds, and GetChannels turns
 * the names and texts of the tracks into fields and values. A check added to DataReader reports
 * clips whose changes could never be seen.
 */
#include "engine/animation/AnimationClip.h"
#include "engine/core/Log.h"
#include "engine/reflect/DataReader.h"
#include "engine/reflect/Register.h"
#include <algorithm>
#include <cmath>

REGISTER_TYPE(engine::AnimationTrack)
REGISTER_TYPE(engine::AnimationEvent)
REGISTER_TYPE(engine::AnimationClip)

namespace engine
{

namespace
{

void CheckClip(const AnimationClip& clip, const DataReader::ReportFault& report)
{
    const auto changes = [](const AnimationTrack& track)
    { return track.curve.keys.size() > 1 || track.values.size() > 1; };
    if (clip.length <= 0 && std::ranges::any_of(clip.tracks, changes))
        report("with a 'length' of 0 only its beginning is seen");
}

// The variable exists for its initializer, which adds the check when the program starts.
const bool areClipsChecked = DataReader::AddCheck(CheckClip);

} // namespace

float AnimationClip::GetTime(double normalizedTime) const
{
    // For a length of 2 seconds, 2.25 plays give 0.5 seconds in a loop and 2 seconds, the end,
    // without one. A loop at exactly 1 is back at 0.
    const double part = loop ? normalizedTime - std::floor(normalizedTime) : std::clamp(normalizedTime, 0.0, 1.0);
    return static_cast<float>(part) * length;
}

const std::vector<AnimationClip::Channel>& AnimationClip::GetChannels()
{
    // Equal counts mean that the work is done. This needs a channel even for a track that failed,
    // which also keeps channels and tracks at the same indices.
    if (channels.size() == tracks.size()) return channels;

    channels.clear();
    for (const AnimationTrack& track : tracks)
    {
        Channel& channel = channels.emplace_back(AnimatedField(track.child, track.component, track.field));
        const std::string place = track.component + (track.component.empty() ? "" : ".") + track.field;
        if (!channel.field.IsValid())
        {
            LogError("The animation clip '" + name + "' can't animate '" + place + "'");
            continue;
        }
        for (const std::string& text : track.values)
        {
            const std::optional<AnimatedValue> value = channel.field.Parse(text);
            if (!value) LogError("The animation clip '" + name + "' sets '" + place + "' to an unknown '" + text + "'");
            // An unknown text still takes its place, or the values after it would come at other
            // times.
            channel.values.push_back(value.value_or(AnimatedValue()));
        }
    }
    return channels;
}

} // namespace engine
