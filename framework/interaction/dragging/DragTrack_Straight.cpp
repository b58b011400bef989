/*
 * Keeps a draggable on a straight segment that starts at the track's own position and runs
 * maxDistance along its up axis. Places are proportions, 0 at the start and 1 at the far end, and
 * GetGizmoPosition turns them into world points for the other methods. A drag force counts by its
 * part along one axis and goes to the rigidbody, or to ApplyWeightlessForce where there is none.
 * UpdateDraggable then pulls the object back onto the line and derives its rotation from the place
 * reached, so rolling and screwing follow from the position and not from physics.
 */
#include "interaction/dragging/DragTrack_Straight.h"
#include "engine/bodies/Body3D.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"
#include "engine/shapes/Collider.h"
#include "interaction/dragging/Moveable_Drag.h"
#include "kernel/KickStarter.h"

REGISTER_TYPE(Vel::DragTrack_Straight)

namespace Vel
{

// --- Places ---

float DragTrack_Straight::GetDecimalAlong(const Moveable_Drag& draggable) const
{
    // A plain distance has no sign: a point before the start would count as one after it.
    // UpdateDraggable therefore snaps the object between the ends before it asks.
    const float distance = Distance(draggable.GetTransform().GetPosition(), GetTransform().GetPosition());
    return maxDistance > 0 ? distance / maxDistance : 0;
}

engine::Vector3 DragTrack_Straight::GetGizmoPosition(float proportionAlong) const
{
    return GetTransform().GetPosition() + GetTransform().GetUp() * (proportionAlong * maxDistance);
}

void DragTrack_Straight::SetPositionAlong(float proportionAlong, Moveable_Drag& draggable)
{
    // The proportion isn't clamped here, so a value outside 0 to 1 lands beyond the ends. Callers
    // clamp it, as ApplyAutoForce does.
    draggable.GetTransform().SetPosition(GetGizmoPosition(proportionAlong));
    SetRotation(draggable, proportionAlong);
    DragTrack::SetPositionAlong(proportionAlong, draggable);
}

void DragTrack_Straight::SetRotation(Moveable_Drag& draggable, float proportionAlong) const
{
    // The radius is a divisor below, so an object without one keeps its rotation.
    if (rotationType == DragRotationType::None || draggable.colliderRadius == 0) return;

    // Half the distance covered over the radius, in radians, then in degrees. With maxDistance 2,
    // proportion 0.5 and radius 0.5 that is 1 radian, about 57.3 degrees.
    const float angle = maxDistance * proportionAlong / draggable.colliderRadius * 0.5f * engine::radiansToDegrees;
    const engine::Transform& own = GetTransform();
    const engine::Quaternion turn = rotationType == DragRotationType::Roll
                                        ? engine::Quaternion::AngleAxis(angle, own.GetForward())
                                        : engine::Quaternion::AngleAxis(angle * screwThread, own.GetUp());
    // The turn is applied on top of the track's rotation, not the object's last one, so repeated
    // calls don't add up.
    draggable.GetTransform().SetRotation(turn * own.GetRotation());
}

void DragTrack_Straight::SnapToTrack(Moveable_Drag& draggable, bool onStart)
{
    const engine::Vector3 up = GetTransform().GetUp();
    const engine::Vector3 fromStart = draggable.GetTransform().GetPosition() - GetTransform().GetPosition();
    // The dot product measures only along the track and drops any sideways offset. On a track of
    // length 2, an object 3 units along gives 1.5, clamped to 1; one behind the start gives 0.
    const float proportion = maxDistance > 0 ? engine::Clamp01(Dot(fromStart, up) / maxDistance) : 0;
    if (onStart)
    {
        SetRotation(draggable, proportion);
        draggable.StopBody();
    }
    draggable.GetTransform().SetPosition(GetGizmoPosition(proportion));
    // Only the speed along the track survives. Sideways speed would carry the body off the line
    // again in the next step.
    if (draggable.UsesRigidbody()) draggable.Rigidbody()->velocity = up * Dot(draggable.Rigidbody()->velocity, up);
}

void DragTrack_Straight::UpdateDraggable(Moveable_Drag& draggable)
{
    SnapToTrack(draggable, false);
    SetRotation(draggable, GetDecimalAlong(draggable));
    DragTrack::UpdateDraggable(draggable);
}

void DragTrack_Straight::AssignColliders(Moveable_Drag& draggable)
{
    if (UsesEndColliders() && draggable.UsesRigidbody() && CreateEndColliders(draggable))
    {
        const engine::Vector3 up = GetTransform().GetUp();
        // The end colliders sit one collider radius outside the ends, to leave room for the
        // object's own size when its centre is at 0 or 1.
        const engine::Vector3 beyond = up * draggable.colliderRadius;
        engine::Transform& upper = draggable.maxCollider->GetTransform();
        upper.SetPosition(GetGizmoPosition(1) + beyond);
        // Each end collider has its up axis pointing back at the track: down it at the far end, up
        // it at the start.
        upper.SetRotation(engine::Quaternion::FromToRotation(engine::Vector3::Up, -up));
        engine::Transform& lower = draggable.minCollider->GetTransform();
        lower.SetPosition(GetGizmoPosition(0) - beyond);
        lower.SetRotation(engine::Quaternion::FromToRotation(engine::Vector3::Up, up));
    }
    DragTrack::AssignColliders(draggable);
}

// --- Drags ---

bool DragTrack_Straight::IconIsStationary() const
{
    return dragMovementCalculation == DragMovementCalculation::CursorPosition ||
           rotationType == DragRotationType::Roll || (rotationType == DragRotationType::Screw && !dragMustScrew);
}

float DragTrack_Straight::GetScreenPointProportionAlong(engine::Vector2 point, const engine::Vector3&,
                                                        const Moveable_Drag*) const
{
    const engine::Camera* camera = KickStarter::CameraMain();
    if (!camera) return 0;

    const engine::Vector2 start(camera->WorldToScreen(GetGizmoPosition(0)));
    const engine::Vector2 end(camera->WorldToScreen(GetGizmoPosition(1)));
    const engine::Vector2 back = start - end;
    const float lengthSquared = back.LengthSquared();
    // Projects the point onto the line on screen. With start (100, 0), end (300, 0) and point
    // (150, 0) it is 1 - 30000 / 40000 = 0.25. The result can lie outside 0 to 1; a track seen
    // end-on has no length on screen and gives 0.
    return lengthSquared > 0 ? 1 - Dot(point - end, back) / lengthSquared : 0;
}

float DragTrack_Straight::GetForceDotProduct(const engine::Vector3& force, const Moveable_Drag& draggable) const
{
    if (force.LengthSquared() == 0) return 0;

    const bool isScrewed = rotationType == DragRotationType::Screw && dragMustScrew;
    return Dot(force, isScrewed ? draggable.GetScrewVector() : GetTransform().GetUp());
}

void DragTrack_Straight::ApplyDragForce(const engine::Vector3& force, Moveable_Drag& draggable)
{
    const float amount = GetForceDotProduct(force, draggable);
    // The sign of the amount tells the direction, so the check comes before either way of moving
    // the object.
    if (IsDirectionRefused(draggable, amount)) return;
    if (!draggable.UsesRigidbody())
        return ApplyWeightlessForce(amount, GetForceDotProduct(force.Normalized(), draggable), draggable);

    engine::Vector3 along = GetTransform().GetUp() * amount;
    if (rotationType == DragRotationType::Screw)
    {
        // The farther out it is held, the easier it turns.
        const float lever = Distance(draggable.GetGrabPosition(), draggable.GetTransform().GetPosition());
        // Normalizing keeps only the direction, forward or back, while the size comes from the
        // whole force. At a lever of 0 the division is impossible and the plain amount stays.
        if (dragMustScrew && lever > 0) along = along.Normalized() * (force.Length() / (std::sqrt(lever) / 0.4f));
        // A thread of 4 halves the force, as its root is 2.
        if (screwThread > 0) along /= std::sqrt(screwThread);
    }
    draggable.Rigidbody()->AddForce(along);
}

engine::Vector3 DragTrack_Straight::GetForceToPosition(const Moveable_Drag& draggable, float targetProportion) const
{
    return GetTransform().GetUp() * (GetRemainingPart(draggable, targetProportion) * 1000);
}

void DragTrack_Straight::ApplyAutoForce(float position, float speed, Moveable_Drag& draggable, bool ignoreMaxSpeed)
{
    if (!draggable.UsesRigidbody())
        return SetPositionAlong(engine::Clamp01(Approach(draggable, position, speed)), draggable);

    // Sets the velocity outright instead of adding a force, so earlier motion doesn't build up. A
    // heavier body gets less of it.
    draggable.Rigidbody()->velocity = draggable.LimitToMaxSpeed(
        GetForceToPosition(draggable, position) * speed / draggable.Rigidbody()->mass, ignoreMaxSpeed);
}

float DragTrack_Straight::GetMoveSoundIntensity(float deltaTrackPosition) const
{
    return std::abs(deltaTrackPosition) * engine::clock.GetFrameTime() * 250000 * maxDistance;
}

} // namespace Vel
