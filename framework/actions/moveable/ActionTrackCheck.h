/*
 * Declares a condition step on how far a draggable object has come along its track. The method
 * field chooses between comparing the position with a number and asking for a named region. The
 * public fields hold the designer's choices, while the two private references hold the object and
 * track in use at run time.
 */
#pragma once
#include "actions/Conditions.h"
#include "scripting/ActionCheck.h"

namespace Vel
{

class DragTrack;
class Moveable_Drag;

class ActionTrackCheck : public ActionCheck
{
public:
    enum class TrackCheckMethod
    {
        PositionValue,
        WithinTrackRegion
    };

private:
    REFLECT(ActionTrackCheck, ActionCheck, dragObject, dragConstantID, dragParameterID, dragTrack, dragTrackConstantID,
            dragTrackParameterID, method, checkPosition, checkPositionParameterID, condition, errorMargin, snapID,
            snapParameterID)
    STEP(Moveable, "Check track position", "Queries how far a Draggable object is along its track.")

public:
    // The constant ID and the parameter ID that follow are further ways to name the same object.
    engine::Ref<Moveable_Drag> dragObject;
    int dragConstantID = 0;
    int dragParameterID = -1;
    engine::Ref<DragTrack> dragTrack; ///< on which it has to be, if there is one
    int dragTrackConstantID = 0;
    int dragTrackParameterID = -1;
    TrackCheckMethod method = TrackCheckMethod::PositionValue;
    float checkPosition = 0; ///< from 0 to 1
    int checkPositionParameterID = -1;
    IntCondition condition = IntCondition::EqualTo;
    // With the default, a target of 0.5 is met from about 0.45 to 0.55.
    float errorMargin = 0.05f; ///< how far off still counts as equal
    int snapID = 0;            ///< the region
    int snapParameterID = -1;

    // Compares with MoreThan unless told otherwise, whereas a step whose field is left alone
    // compares with EqualTo.
    static std::shared_ptr<ActionTrackCheck> CreateNew(Moveable_Drag* dragObject, float trackPosition,
                                                       IntCondition condition = IntCondition::MoreThan,
                                                       float errorMargin = 0.05f);
    static std::shared_ptr<ActionTrackCheck> CreateNew(Moveable_Drag* dragObject, int trackRegionID);

    void AssignValues(const ActionParameters& parameters) override;
    bool CheckCondition() override;

private:
    engine::Ref<Moveable_Drag> runtimeDragObject;
    engine::Ref<DragTrack> runtimeDragTrack;
};
ENUM_NAMES(ActionTrackCheck::TrackCheckMethod, PositionValue, WithinTrackRegion)

} // namespace Vel
