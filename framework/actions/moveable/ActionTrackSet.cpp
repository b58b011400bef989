/*
 * Sends a draggable object to a point on its track, or puts it on another track at that point.
 * AssignValues must come first, as it resolves the references and brings the position into range.
 * Run starts the move and, if it is to be waited for, is called again to ask whether the object is
 * still moving. Skip goes straight to the end point.
 */
#include "actions/moveable/ActionTrackSet.h"
#include "engine/reflect/Register.h"
#include "interaction/dragging/DragTrack.h"
#include "interaction/dragging/Moveable_Drag.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionTrackSet)

namespace Vel
{

std::shared_ptr<ActionTrackSet> ActionTrackSet::CreateNew(Moveable_Drag* draggableObject, float newTrackPosition,
                                                          float movementSpeed, bool removePlayerControl,
                                                          bool stopUponCollision, engine::LayerMask collisionLayer,
                                                          bool waitUntilFinish)
{
    const auto step = Action::CreateNew<ActionTrackSet>();
    step->dragObject = draggableObject;
    step->positionAlong = newTrackPosition;
    step->speed = movementSpeed;
    // A speed of 0 or less means a jump, so the factory's default speed of 0 gives an instant
    // step.
    step->isInstant = movementSpeed <= 0;
    step->removePlayerControl = removePlayerControl;
    step->stopOnCollide = stopUponCollision;
    step->layerMask = collisionLayer;
    step->willWait = waitUntilFinish;
    return step;
}

void ActionTrackSet::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeDragObject, dragObject, dragConstantID, dragParameterID);
    runtimeNewTrack = AssignFile(newTrackConstantID, newTrack);
    bind(positionAlong, positionParameterID);
    // Clamped after the binding so that a parameter is held to the range too: 1.5 becomes 1.
    positionAlong = std::clamp(positionAlong, 0.0f, 1.0f);
}

float ActionTrackSet::Run()
{
    // Later calls only poll the move; starting it again here would restart it on each poll.
    if (isRunning)
    {
        isRunning = runtimeDragObject->IsAutoMoving(false);
        return isRunning ? defaultPauseTime : 0;
    }
    if (!runtimeDragObject) return 0;
    // A new track takes precedence: speed, collision and waiting play no part in it.
    if (runtimeNewTrack)
    {
        runtimeDragObject->SnapToTrack(runtimeNewTrack, positionAlong);
        return 0;
    }
    if (isInstant) runtimeDragObject->AutoMoveAlongTrack(positionAlong, 0, removePlayerControl);
    else if (stopOnCollide) runtimeDragObject->AutoMoveAlongTrack(positionAlong, speed, removePlayerControl, layerMask);
    else runtimeDragObject->AutoMoveAlongTrack(positionAlong, speed, removePlayerControl);

    // Only a move that takes time is waited for; an instant one, or one with a speed of 0 or
    // below, ends the step in the same call.
    isRunning = willWait && !isInstant && speed > 0;
    return isRunning ? defaultPauseTime : 0;
}

bool ActionTrackSet::CanFinish() const
{
    return IsDriven(runtimeDragObject);
}

void ActionTrackSet::Skip()
{
    if (!runtimeDragObject) return;

    // A new track is reached at once, played or skipped.
    if (runtimeNewTrack) runtimeDragObject->SnapToTrack(runtimeNewTrack, positionAlong);
    else runtimeDragObject->AutoMoveAlongTrack(positionAlong, 0, removePlayerControl);
}

} // namespace Vel
