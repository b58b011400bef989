/*
 * Keeps a draggable on an arc by turning the track's own rotation about its forward axis. An
 * update reads the angle from the draggable's position, sets it back on the circle, switches the
 * end colliders and leaves regions and snapping to the base class. The draggable's right axis then
 * points away from the centre and its up axis along the arc, and the methods for forces and
 * velocity rely on that.
 */
#include "interaction/dragging/DragTrack_Curved.h"
#include "engine/bodies/Body3D.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"
#include "engine/shapes/Collider.h"
#include "interaction/dragging/Moveable_Drag.h"

REGISTER_TYPE(Vel::DragTrack_Curved)

namespace Vel
{

// --- Places ---

engine::Quaternion DragTrack_Curved::GetTurn(float proportionAlong) const
{
    // The proportion isn't clamped: on an arc of 60 degrees, 0.5 turns by 30 and 1.2 by 72.
    return engine::Quaternion::AngleAxis(MaxAngle() * proportionAlong, GetTransform().GetForward());
}

engine::Vector3 DragTrack_Curved::GetGizmoPosition(float proportionAlong) const
{
    return GetTransform().GetPosition() + GetTurn(proportionAlong) * (GetTransform().GetRight() * radius);
}

float DragTrack_Curved::GetDecimalAlong(const Moveable_Drag& draggable) const
{
    const engine::Transform& own = GetTransform();
    const engine::Vector3 toDraggable = draggable.GetTransform().GetPosition() - own.GetPosition();
    // The angle is taken from the side opposite the start and then reversed, which gives 0 to 360
    // counted from the start. A draggable 30 degrees along is 150 from the back, so the result is
    // 30, or 0.5 of 60. One that is 30 degrees before the start gives -150 and so 330. The test
    // for 180 keeps the start itself at 0 instead of 360.
    float fromBack = Angle(-own.GetRight(), toDraggable);
    if (fromBack < 180 && Dot(toDraggable, own.GetUp()) < 0) fromBack = -fromBack;

    const float angle = 180 - fromBack;
    // The limit is the middle of the gap between end and start. With 60 degrees it is 210: at 330
    // the draggable counts as at the start, but at 200 as beyond the end.
    const bool isBeforeStart = !Loops() && angle > 180 + maxAngle / 2;
    return isBeforeStart || MaxAngle() == 0 ? 0 : angle / MaxAngle();
}

void DragTrack_Curved::Connect(Moveable_Drag& draggable)
{
    startPosition = GetTransform().GetPosition() + GetTransform().GetRight() * radius;
    AssignColliders(draggable);
}

void DragTrack_Curved::SetPositionAlong(float proportionAlong, Moveable_Drag& draggable)
{
    // Computed again here because the track may have moved since Connect.
    startPosition = GetTransform().GetPosition() + GetTransform().GetRight() * radius;
    const engine::Quaternion turn = GetTurn(proportionAlong);
    draggable.GetTransform().SetPosition(RotatePointAroundPivot(startPosition, GetTransform().GetPosition(), turn));
    draggable.GetTransform().SetRotation(turn * GetTransform().GetRotation());
    if (UsesEndColliders()) UpdateColliders(proportionAlong, draggable);
    DragTrack::SetPositionAlong(proportionAlong, draggable);
}

void DragTrack_Curved::SnapToTrack(Moveable_Drag& draggable, bool onStart)
{
    engine::Transform& place = draggable.GetTransform();
    if (draggable.UsesRigidbody())
    {
        const engine::Vector3 up = place.GetUp();
        // Only the speed along the arc is kept, or the body would go on pulling away from the
        // circle.
        draggable.Rigidbody()->velocity = up * Dot(draggable.Rigidbody()->velocity, up);
    }
    const float proportion = engine::Clamp01(GetDecimalAlong(draggable));
    // The rotation has to be set first, since the position is found from the right axis that it
    // gives.
    place.SetRotation(GetTurn(proportion) * GetTransform().GetRotation());
    place.SetPosition(GetTransform().GetPosition() + place.GetRight() * radius);
    if (onStart) SetPositionAlong(proportion, draggable);
}

void DragTrack_Curved::UpdateDraggable(Moveable_Drag& draggable)
{
    draggable.trackValue = GetDecimalAlong(draggable);
    SnapToTrack(draggable, false);
    if (UsesEndColliders()) UpdateColliders(draggable.trackValue, draggable);
    // The base class measures again after the snap, so a value of 1.1 ends up at about 1.
    DragTrack::UpdateDraggable(draggable);
}

void DragTrack_Curved::AssignColliders(Moveable_Drag& draggable)
{
    if (UsesEndColliders() && draggable.UsesRigidbody() && CreateEndColliders(draggable))
    {
        const engine::Vector3 up = GetTransform().GetUp();
        const engine::Vector3 axis = GetTransform().GetForward();
        // The ends stand back by the angle at which the draggable touches them just as its centre
        // reaches 0 or 1. A collider radius of 0.2 on an arc of radius 2 gives about 5.7 degrees.
        // The clamp keeps the arcsine defined when the collider is larger than the arc.
        const float beyond =
            std::asin(engine::Clamp01(draggable.colliderRadius / std::max(radius, 1e-5f))) * engine::radiansToDegrees;
        const auto place = [&](engine::Collider& end, const engine::Vector3& inward, float angle)
        {
            engine::Transform& transform = end.GetTransform();
            transform.SetPosition(startPosition);
            transform.SetRotation(engine::Quaternion::FromToRotation(engine::Vector3::Up, inward));
            transform.RotateAround(GetTransform().GetPosition(), axis, angle);
        };
        place(*draggable.maxCollider, -up, maxAngle + beyond);
        place(*draggable.minCollider, up, -beyond);
    }
    DragTrack::AssignColliders(draggable);
}

void DragTrack_Curved::UpdateColliders(float trackValue, Moveable_Drag& draggable) const
{
    // A value beyond 1 leaves the pair as it was.
    if (trackValue > 1 || !draggable.UsesRigidbody() || !draggable.maxCollider || !draggable.minCollider) return;

    draggable.maxCollider->SetEnabled(trackValue > 0.5f);
    draggable.minCollider->SetEnabled(trackValue <= 0.5f);
}

// --- Drags ---

float DragTrack_Curved::GetScreenPointProportionAlong(engine::Vector2 point, const engine::Vector3&,
                                                      const Moveable_Drag* draggable) const
{
    return GetScreenAngleProportion(point, {}, 0, draggable);
}

float DragTrack_Curved::GetForceDotProduct(const engine::Vector3& force, const Moveable_Drag& draggable) const
{
    return Dot(force, draggable.GetTransform().GetUp());
}

void DragTrack_Curved::ApplyDragForce(const engine::Vector3& force, Moveable_Drag& draggable)
{
    const float amount = GetForceDotProduct(force, draggable);
    if (IsDirectionRefused(draggable, amount)) return;
    if (!draggable.UsesRigidbody())
        return ApplyWeightlessForce(amount, GetForceDotProduct(force.Normalized(), draggable), draggable);

    draggable.Rigidbody()->AddForce(draggable.GetTransform().GetUp() * amount);
}

engine::Vector3 DragTrack_Curved::GetForceToPosition(const Moveable_Drag& draggable, float targetProportion) const
{
    return draggable.GetTransform().GetUp() * (GetRemainingPart(draggable, targetProportion) * 1000);
}

void DragTrack_Curved::ApplyAutoForce(float position, float speed, Moveable_Drag& draggable, bool ignoreMaxSpeed)
{
    // Without a body the target is approached directly, so on a loop only a target such as 1.1
    // leads across the seam from 0.9.
    if (!draggable.UsesRigidbody()) return SetPositionAlong(Approach(draggable, position, speed), draggable);

    // The velocity is replaced, not added to, and shrinks with the way that is left. Half the
    // track at speed 0.01 and mass 2 gives 500 * 0.01 / 2 = 2.5 before the limit.
    draggable.Rigidbody()->velocity = draggable.LimitToMaxSpeed(
        GetForceToPosition(draggable, position) * speed / draggable.Rigidbody()->mass, ignoreMaxSpeed);
}

float DragTrack_Curved::GetMoveSoundIntensity(float deltaTrackPosition) const
{
    return std::abs(deltaTrackPosition) * engine::clock.GetFrameTime() * 2500 * MaxAngle();
}

} // namespace Vel
