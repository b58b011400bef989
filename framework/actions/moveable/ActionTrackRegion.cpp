/*
 * Switches one region of a drag track on or off: AssignValues resolves the track and the region
 * ID, then Run applies the change at once and returns 0, so nothing is waited for.
 */
#include "actions/moveable/ActionTrackRegion.h"
#include "engine/reflect/Register.h"
#include "interaction/dragging/DragTrack.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionTrackRegion)

namespace Vel
{

std::shared_ptr<ActionTrackRegion> ActionTrackRegion::CreateNew(DragTrack* track, int regionID, bool enable)
{
    const auto step = Action::CreateNew<ActionTrackRegion>();
    step->track = track;
    step->trackRegionID = regionID;
    step->enable = enable;
    return step;
}

void ActionTrackRegion::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    runtimeTrack = AssignFile(trackConstantID, track);
    // Only the region can come from a parameter; the track has none.
    bind(trackRegionID, trackRegionParameterID);
}

float ActionTrackRegion::Run()
{
    // Without a track, or when the lookup gives null, the step does nothing.
    if (TrackSnapData* region = runtimeTrack ? runtimeTrack->GetSnapData(trackRegionID) : nullptr)
        region->SetEnabled(enable);
    return 0;
}

} // namespace Vel
