/*
 * Checks where a dragged object is on its track, either against a position from 0 to 1 or against
 * a region of the track. AssignValues resolves the object, the track and the numbers;
 * CheckCondition then reads the object's current track and place. An object that is missing or on
 * another track than the required one fails both kinds of check.
 */
#include "actions/moveable/ActionTrackCheck.h"
#include "engine/reflect/Register.h"
#include "interaction/dragging/DragTrack.h"
#include "interaction/dragging/Moveable_Drag.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionTrackCheck)

namespace Vel
{

std::shared_ptr<ActionTrackCheck> ActionTrackCheck::CreateNew(Moveable_Drag* dragObject, float trackPosition,
                                                              IntCondition condition, float errorMargin)
{
    const auto step = Action::CreateNew<ActionTrackCheck>();
    step->dragObject = dragObject;
    step->checkPosition = trackPosition;
    step->condition = condition;
    step->errorMargin = errorMargin;
    return step;
}

std::shared_ptr<ActionTrackCheck> ActionTrackCheck::CreateNew(Moveable_Drag* dragObject, int trackRegionID)
{
    const auto step = Action::CreateNew<ActionTrackCheck>();
    step->dragObject = dragObject;
    step->method = TrackCheckMethod::WithinTrackRegion;
    step->snapID = trackRegionID;
    return step;
}

void ActionTrackCheck::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeDragObject, dragObject, dragConstantID, dragParameterID);
    bind(runtimeDragTrack, dragTrack, dragTrackConstantID, dragTrackParameterID);
    bind(checkPosition, checkPositionParameterID);
    bind(snapID, snapParameterID);
    // Clamped after binding, as a parameter can bring in a number outside the track: 1.4 becomes
    // 1.
    checkPosition = std::clamp(checkPosition, 0.0f, 1.0f);
}

bool ActionTrackCheck::CheckCondition()
{
    if (!runtimeDragObject) return false;

    const DragTrack* track = runtimeDragObject->track;
    // The track is an extra demand; if none is set, the object may be on whichever track it likes.
    if (runtimeDragTrack && runtimeDragTrack != track) return false;
    // Regions belong to a track, so an object without one is in none.
    if (method == TrackCheckMethod::WithinTrackRegion)
        return track && track->IsWithinTrackRegion(runtimeDragObject->trackValue, snapID);

    const float position = runtimeDragObject->GetPositionAlong();
    const float difference = std::abs(position - checkPosition);
    switch (condition)
    {
    // Positions are floats and seldom match exactly, hence the margin. With checkPosition 0.5 and
    // a margin of 0.05, 0.52 counts as equal and 0.58 as not equal. Both comparisons are strict,
    // so a margin of 0 makes EqualTo false even for an exact match.
    case IntCondition::EqualTo: return difference < errorMargin;
    case IntCondition::NotEqualTo: return difference > errorMargin;
    // The other conditions compare the plain positions, without the margin.
    default: return Holds(condition, position, checkPosition);
    }
}

} // namespace Vel
