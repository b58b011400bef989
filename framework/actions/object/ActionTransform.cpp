/*
 * Moves, turns or scales a Moveable towards a marker or a vector. AssignValues first settles the
 * object, the marker, the time and the vector's source; Run and Skip then both go through Move,
 * which works out the target and hands it to the Moveable. Run is called again while it returns a
 * pause, with isRunning telling the first call from the later ones. Current and target values have
 * to be in the same space, which AssignValues ensures by limiting inWorldSpace.
 */
#include "actions/object/ActionTransform.h"
#include "characters/Player.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Register.h"
#include "interaction/dragging/Moveable.h"
#include "kernel/KickStarter.h"
#include "navigation/Marker.h"
#include "scripting/FieldBinder.h"
#include "scripting/GVar.h"
#include "scripting/LocalVariables.h"
#include "scripting/Variables.h"

REGISTER_TYPE(Vel::ActionTransform)

namespace Vel
{

// Common end of the public creators. It leaves inWorldSpace at false, so a world space move needs
// the field set afterwards.
ActionTransform::Pointer ActionTransform::Create(TransformType transformType, ToBy toBy, Moveable* objectToMove,
                                                 const engine::Vector3& vector, float transitionTime,
                                                 MoveMethod moveMethod, const engine::Curve& timeCurve)
{
    const auto step = Action::CreateNew<ActionTransform>();
    step->linkedProp = objectToMove;
    step->transformType = transformType;
    step->toBy = toBy;
    step->newVector = vector;
    step->transitionTime = transitionTime;
    step->moveMethod = moveMethod;
    step->timeCurve = timeCurve;
    return step;
}

ActionTransform::Pointer ActionTransform::CreateNew(Moveable* objectToMove, Marker* markerToMoveTo, bool inWorldSpace,
                                                    float transitionTime, MoveMethod moveMethod,
                                                    const engine::Curve& timeCurve)
{
    // The vector stays empty, because a CopyMarker move takes its target from the marker and never
    // reads it.
    const auto step =
        Create(TransformType::CopyMarker, ToBy::To, objectToMove, {}, transitionTime, moveMethod, timeCurve);
    step->marker = markerToMoveTo;
    step->inWorldSpace = inWorldSpace;
    return step;
}

void ActionTransform::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    if (isPlayer)
    {
        const Player* player = AssignPlayer(playerID, parameters, parameterID);
        // A player without a Moveable leaves this null as well; Run then logs a warning and goes
        // on.
        runtimeLinkedProp = player ? player->GetComponent<Moveable>() : nullptr;
    }
    else bind(runtimeLinkedProp, linkedProp, constantID, parameterID);
    bind(runtimeMarker, marker, markerID, markerParameterID);
    bind(transitionTime, transitionTimeParameterID);
    bind(newVector, newVectorParameterID);

    // World space counts only for a marker, or for moving or turning to a given value. Scales are
    // read and written against the parent, and a change by an amount starts from local values.
    // Translate with By and inWorldSpace set therefore ends up with false here, and GetCurrent
    // reads the local position.
    const bool hasSpace =
        transformType == TransformType::CopyMarker || (transformType != TransformType::Scale && toBy == ToBy::To);
    inWorldSpace = inWorldSpace && hasSpace;

    // Cleared before the early return, so that a variable from an earlier run isn't kept when none
    // is needed now.
    runtimeVariable = nullptr;
    if (transformType == TransformType::CopyMarker || setVectorMethod == SetVectorMethod::EnteredHere) return;
    engine::Ref<Variables> holder;
    bind.Variable(runtimeVariable, holder, variableLocation, vectorVarID, vectorVarParameterID, variables,
                  variablesConstantID, isAssetFile ? nullptr : localVariables.Get());
}

float ActionTransform::Run()
{
    // A later call, while the step waits: it only asks whether this kind of movement still goes
    // on, and returns 0 once it has ended.
    if (isRunning)
    {
        isRunning = runtimeLinkedProp->IsMoving(transformType);
        return isRunning ? defaultPauseTime : 0;
    }
    if (runtimeLinkedProp)
    {
        Move(false);
        // Without willWait the move goes on by itself and the step is done in this same call.
        isRunning = transitionTime > 0 && willWait;
        return isRunning ? defaultPauseTime : 0;
    }
    // Getting here means that there is no Moveable. Only the player's case is logged.
    const Player* player = KickStarter::player();
    if (isPlayer && player)
        LogWarning("The player " + player->GetName() + " requires a Moveable component to be moved.", player);
    return 0;
}

bool ActionTransform::CanFinish() const
{
    return IsDriven(runtimeLinkedProp);
}

void ActionTransform::Skip()
{
    if (!runtimeLinkedProp) return;

    // A move that Run has begun is ended rather than started anew: with By, a second Move would
    // add the vector to a place already on its way.
    if (isRunning) runtimeLinkedProp->EndMovement();
    else Move(true);
}

void ActionTransform::Move(bool isAtOnce)
{
    // Kept in the member even when the move is made at once, since SkippedTime reports it. A
    // negative time counts as 0.
    duration = std::max(transitionTime, 0.0f);
    if (transformType == TransformType::CopyMarker)
    {
        if (runtimeMarker)
            runtimeLinkedProp->Move(*runtimeMarker, moveMethod, inWorldSpace, isAtOnce ? 0 : duration, timeCurve);
        return;
    }
    const bool isTurn = transformType == TransformType::Rotate;
    const engine::Vector3 current = GetCurrent();
    const engine::Vector3 target = GetTarget(current);
    // The time is per 5 units of distance or per 100 degrees. With a transitionTime of 2, a way of
    // (3, 4, 0) has length 5 and takes 2 * 5 * 0.2 = 2 seconds; a turn by 90 degrees takes 2 * 90
    // * 0.01 = 1.8.
    if (scaleDuration) duration *= (target - current).Length() * (isTurn ? 0.01f : 0.2f);

    runtimeLinkedProp->Move(target, moveMethod, inWorldSpace, isAtOnce ? 0 : duration, transformType,
                            isTurn && doEulerRotation, timeCurve, clearExisting);
}

// The value that By adds to and that scaleDuration measures from, in the space that Move passes
// on. CopyMarker returns from Move before this is called.
engine::Vector3 ActionTransform::GetCurrent() const
{
    const engine::Transform& place = runtimeLinkedProp->GetTransform();
    switch (transformType)
    {
    case TransformType::Translate: return inWorldSpace ? place.GetPosition() : place.GetLocalPosition();
    case TransformType::Rotate: return inWorldSpace ? place.GetEuler() : place.GetLocalEuler();
    default: return place.GetLocalScale();
    }
}

engine::Vector3 ActionTransform::GetTarget(const engine::Vector3& current) const
{
    engine::Vector3 vector = newVector;
    // A variable that wasn't found counts as a zero vector, so a move by it leaves the object in
    // place.
    if (setVectorMethod == SetVectorMethod::FromVector3Variable)
        vector = runtimeVariable ? runtimeVariable->Vector3Value() : engine::Vector3();
    if (toBy == ToBy::To) return vector;
    if (transformType != TransformType::Rotate) return current + vector;

    // Counts the axes that don't turn. With (0, 90, 0) it is 2, and the angles are simply added:
    // 300 becomes 390, and a full turn of 360 isn't lost. With (45, 90, 0) it is 1, and as turns
    // about several axes don't add up angle by angle, they are combined as rotations.
    const int stillAxes =
        engine::Approximately(vector.x, 0) + engine::Approximately(vector.y, 0) + engine::Approximately(vector.z, 0);
    return stillAxes == 2 ? current + vector : GetTurnedAngles(vector);
}

/// Against the parent, after a turn in the world.
engine::Vector3 ActionTransform::GetTurnedAngles(const engine::Vector3& degrees) const
{
    // Turns the object itself for a moment to let the transform work out the local angles, then
    // puts it back before the move starts.
    engine::Transform& place = runtimeLinkedProp->GetTransform();
    const engine::Vector3 before = place.GetLocalEuler();
    // Multiplying from the left turns about the world's axes; the other order would turn about the
    // object's own.
    place.SetRotation(engine::Quaternion::FromEuler(degrees) * place.GetRotation());
    const engine::Vector3 after = place.GetLocalEuler();
    place.SetLocalEuler(before);
    return after;
}

} // namespace Vel
