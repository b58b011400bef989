/*
 * Declares a step that enables or disables a single region of a drag track, found by its ID.
 */
#pragma once
#include "scripting/Action.h"

namespace Vel
{

class DragTrack;

class ActionTrackRegion : public Action
{
    REFLECT(ActionTrackRegion, Action, track, trackConstantID, trackRegionID, trackRegionParameterID, enable)
    STEP(Moveable, "Toggle track region", "Enables or disables a Track region")

public:
    engine::Ref<DragTrack> track;
    int trackConstantID = 0;
    int trackRegionID = 0;
    int trackRegionParameterID = -1;
    // The default makes a new step disable its region.
    bool enable = false;

    static std::shared_ptr<ActionTrackRegion> CreateNew(DragTrack* track, int regionID, bool enable);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    // The track Run works on, set by AssignValues from the fields above.
    engine::Ref<DragTrack> runtimeTrack;
};

} // namespace Vel
