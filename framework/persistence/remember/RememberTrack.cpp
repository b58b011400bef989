/*
 * Packs the on or off state of a track's snap regions into one string and puts it back by region
 * ID, so their order may change between saving and loading.
 */
#include "persistence/remember/RememberTrack.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "interaction/dragging/DragTrack.h"

REGISTER_TYPE(Vel::TrackData)
REGISTER_TYPE(Vel::RememberTrack)

namespace Vel
{

bool RememberTrack::Fill(TrackData& data)
{
    const DragTrack* track = Find(trackToSave);
    if (!track) return false;

    for (const auto& region : track->allTrackSnapData)
    {
        if (region) data.enabledStates += std::to_string(region->id) + (region->IsEnabled() ? ":1|" : ":0|");
    }
    return true;
}

void RememberTrack::Apply(const TrackData& data)
{
    const DragTrack* track = Find(trackToSave);
    if (!track) return;

    for (const std::string& entry : engine::Split(data.enabledStates, "|"))
    {
        const std::vector<std::string> parts = engine::Split(entry, ":");
        // An entry that is not two readable numbers is skipped, such as an empty piece after the
        // last bar. From 5:0, region 5 is turned off.
        const auto id = parts.size() == 2 ? engine::ParseInt(parts[0]) : std::nullopt;
        const auto state = id ? engine::ParseInt(parts[1]) : std::nullopt;
        TrackSnapData* region = state ? track->GetSnapData(*id) : nullptr;
        if (region) region->SetEnabled(*state == 1);
    }
}

} // namespace Vel
