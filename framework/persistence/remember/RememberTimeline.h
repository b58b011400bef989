#pragma once
#include "persistence/remember/Recorder.h"

namespace engine
{
class TimelineDirector;
}

namespace Vel
{

struct TimelineData : RememberData
{
    REFLECT_RECORD(TimelineData, RememberData, isPlaying, currentTime, trackObjectData, timelineAssetID)

    bool isPlaying = false;
    double currentTime = 0;      ///< in seconds
    std::string trackObjectData; ///< for each track the constant ID of its object, or 0
    std::string timelineAssetID;
};

/// Records where a timeline is, and with whom it plays.
class RememberTimeline : public Recorder<TimelineData>
{
    REFLECT(RememberTimeline, Remember, saveBindings, saveTimelineAsset, evaluateWhenStopped, playableDirectorToSave)

public:
    bool saveBindings = false;
    bool saveTimelineAsset = false;                               ///< also which timeline it is
    bool evaluateWhenStopped = false;                             ///< shows the recorded time
    engine::Ref<engine::TimelineDirector> playableDirectorToSave; ///< the object's when none is set

protected:
    bool Fill(TimelineData& data) override;
    void Apply(const TimelineData& data) override;

private:
    void RestoreBindings(const std::string& trackObjectData);
};

} // namespace Vel
