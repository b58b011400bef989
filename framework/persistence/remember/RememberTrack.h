#pragma once
#include "persistence/remember/Recorder.h"

namespace Vel
{

class DragTrack;

struct TrackData : RememberData
{
    REFLECT_RECORD(TrackData, RememberData, isOn, enabledStates)

    bool isOn = false;         ///< of older saves
    std::string enabledStates; ///< "3:1|" for region 3, which is enabled
};

/// Records which regions of a track things snap to.
class RememberTrack : public Recorder<TrackData>
{
    REFLECT(RememberTrack, Remember, trackToSave)

public:
    engine::Ref<DragTrack> trackToSave; ///< the object's when none is set

protected:
    bool Fill(TrackData& data) override;
    void Apply(const TrackData& data) override;
};

} // namespace Vel
