/*
 * Declares the step that moves a draggable object along its track, or onto another one. Speed,
 * isInstant and willWait together decide whether it takes time and whether the step lasts until
 * the object arrives.
 */
#pragma once
#include "engine/scene/Layers.h"
#include "scripting/Action.h"

namespace Vel
{

class DragTrack;
class Moveable_Drag;

class ActionTrackSet : public Action
{
    REFLECT(ActionTrackSet, Action, dragObject, dragConstantID, dragParameterID, newTrack, newTrackConstantID,
            positionAlong, positionParameterID, speed, isInstant, removePlayerControl, stopOnCollide, layerMask)
    STEP(Moveable, "Set track position",
         "Moves a Draggable object along its track automatically to a specific point. The effect will be disabled once "
         "the object reaches the intended point, or the Action is run again with the speed value set as a negative "
         "number.")

public:
    engine::Ref<Moveable_Drag> dragObject;
    int dragConstantID = 0;
    int dragParameterID = -1;
    // If set, the object is snapped there and the speed and collision fields are ignored.
    engine::Ref<DragTrack> newTrack; ///< to which it comes at once
    int newTrackConstantID = 0;
    // AssignValues writes the parameter's value, clamped, back into this field, so there is no
    // separate runtime copy.
    float positionAlong = 0; ///< from 0 to 1
    int positionParameterID = -1;
    float speed = 200;
    // Outranks speed: the move is then made with a speed of 0, and without the collision layers.
    bool isInstant = false;
    bool removePlayerControl = false;
    bool stopOnCollide = false; ///< with what is on the layers below
    // Passed on only if stopOnCollide is set and the move isn't instant.
    engine::LayerMask layerMask = 0;

    // Leaving out the speed makes the step instant, unlike the field's own default of 200.
    static std::shared_ptr<ActionTrackSet> CreateNew(Moveable_Drag* draggableObject, float newTrackPosition,
                                                     float movementSpeed = 0, bool removePlayerControl = false,
                                                     bool stopUponCollision = false,
                                                     engine::LayerMask collisionLayer = 0,
                                                     bool waitUntilFinish = false);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    bool CanFinish() const override;
    void Skip() override;

private:
    engine::Ref<Moveable_Drag> runtimeDragObject;
    engine::Ref<DragTrack> runtimeNewTrack;
};

} // namespace Vel
