/*
 * Carries a director's play state and time and, on request, its timeline and track bindings
 * between the scene and a record. Fill stops early where there is nothing further to read. Apply
 * keeps a fixed order of timeline, bindings, play or stop, then time, as the bindings belong to
 * the timeline's tracks.
 */
#include "persistence/remember/RememberTimeline.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "engine/timeline/TimelineDirector.h"
#include "scripting/AssetLoader.h"

REGISTER_TYPE(Vel::TimelineData)
REGISTER_TYPE(Vel::RememberTimeline)

namespace Vel
{

bool RememberTimeline::Fill(TimelineData& data)
{
    const engine::TimelineDirector* director = Find(playableDirectorToSave);
    if (!director) return false;

    data.isPlaying = director->IsPlaying();
    data.currentTime = director->GetTime();
    const engine::Timeline* timeline = director->GetTimeline();
    if (!timeline) return true;

    if (saveTimelineAsset) data.timelineAssetID = AssetLoader::GetAssetInstanceID(timeline);
    if (!saveBindings) return true;

    std::vector<std::string> numbers;
    // The place in the list is the track number, so a track whose object has no ID still takes up
    // a 0: 120,0,77 speaks for tracks 0 and 2.
    for (int track = 0; track < std::ssize(timeline->tracks); ++track)
        numbers.push_back(std::to_string(Serializer::GetConstantID(director->GetBinding(track), false)));
    data.trackObjectData = engine::Join(numbers, ",");
    return true;
}

void RememberTimeline::Apply(const TimelineData& data)
{
    engine::TimelineDirector* director = Find(playableDirectorToSave);
    if (!director) return;

    engine::Timeline* current = director->GetTimeline();
    engine::Timeline* recorded =
        current && saveTimelineAsset ? AssetLoader::RetrieveAsset(current, data.timelineAssetID) : current;
    if (recorded != current) director->SetTimeline(recorded);
    if (saveBindings && recorded) RestoreBindings(data.trackObjectData);

    // One that holds its end would begin anew, were it there already.
    if (data.isPlaying) director->Play();
    else director->Stop();
    director->SetTime(data.currentTime);
    if (!data.isPlaying && evaluateWhenStopped) director->Evaluate();
}

void RememberTimeline::RestoreBindings(const std::string& trackObjectData)
{
    const std::vector<std::string> numbers = engine::Split(trackObjectData, ",");
    // Only places found on both sides count: three numbers against two tracks leave the third
    // unread. The caller has made sure that there is a timeline.
    const int count = static_cast<int>(std::min(numbers.size(), playableDirectorToSave->GetTimeline()->tracks.size()));
    for (int track = 0; track < count; ++track)
    {
        // A 0 or an unreadable number keeps the binding that the track has.
        const int number = engine::ParseInt(numbers[track]).value_or(0);
        const ConstantID* found = number != 0 ? ConstantID::GetComponent(number, GetScene(), true) : nullptr;
        if (found) playableDirectorToSave->SetBinding(track, &found->Owner());
    }
}

} // namespace Vel
