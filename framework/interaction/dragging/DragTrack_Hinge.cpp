/*
 * Pins a draggable to the track's position and lets it only turn, so its value comes from the
 * angle between its up axis and the track's. An update measures that angle, stops the spin at the
 * ends, sets the exact rotation and, on a limited loop, counts the turns in the draggable. There
 * are no end colliders here; clamping does their work. Drags reach a body as torque and automatic
 * moves as angular velocity, while a draggable without a body gets its rotation directly.
 */
#include "interaction/dragging/DragTrack_Hinge.h"
#include "engine/bodies/Body3D.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"
#include "interaction/dragging/Moveable_Drag.h"

REGISTER_TYPE(Vel::DragTrack_Hinge)

namespace Vel
{

// --- Places ---

engine::Vector3 DragTrack_Hinge::GetGizmoPosition(float proportionAlong) const
{
    const engine::Transform& own = GetTransform();
    const auto turn = engine::Quaternion::AngleAxis(MaxAngle() * proportionAlong, own.GetForward());
    return own.GetPosition() + turn * (own.GetRight() * radius);
}

float DragTrack_Hinge::GetDecimalAlong(const Moveable_Drag& draggable) const
{
    const engine::Vector3 up = draggable.GetTransform().GetUp();
    float angle = Angle(GetTransform().GetUp(), up);
    // The plain angle can't tell the two directions apart. Turned by 30 degrees, the up axis leans
    // to the left and the angle stays 30; turned back by 10, it leans to the right and becomes
    // 350.
    if (Dot(up, -GetTransform().GetRight()) < 0) angle = 360 - angle;

    // An open hinge of 60 degrees has its limit at 210, the middle of the unused part, so 350
    // counts as the start and not as far beyond the end.
    const float limit = Loops() ? 360 : maxAngle / 2 + 180;
    return angle > limit || MaxAngle() == 0 ? 0 : angle / MaxAngle();
}

void DragTrack_Hinge::SetPositionAlong(float proportionAlong, Moveable_Drag& draggable)
{
    const engine::Transform& own = GetTransform();
    const auto turn = engine::Quaternion::AngleAxis(MaxAngle() * proportionAlong, own.GetForward());
    draggable.GetTransform().SetPosition(own.GetPosition());
    draggable.GetTransform().SetRotation(turn * own.GetRotation());
    DragTrack::SetPositionAlong(proportionAlong, draggable);
}

void DragTrack_Hinge::Connect(Moveable_Drag& draggable)
{
    // At least one turn is needed, or the last allowed count would be negative.
    maxRevolutions = std::max(maxRevolutions, 1);
    LimitCollisions(draggable);
}

void DragTrack_Hinge::SnapToTrack(Moveable_Drag& draggable, bool onStart)
{
    draggable.GetTransform().SetPosition(GetTransform().GetPosition());
    if (!onStart) return;

    draggable.GetTransform().SetRotation(GetTransform().GetRotation());
    draggable.trackValue = 0;
}

void DragTrack_Hinge::StopSpin(Moveable_Drag& draggable)
{
    if (draggable.UsesRigidbody()) draggable.Rigidbody()->angularVelocity = {};
}

void DragTrack_Hinge::UpdateDraggable(Moveable_Drag& draggable)
{
    // Read before SetPositionAlong overwrites it, because the count of turns compares the two.
    const float oldValue = draggable.trackValue;
    const float value = GetDecimalAlong(draggable);
    if (value <= 0 || value > 1) StopSpin(draggable);
    SetPositionAlong(engine::Clamp01(value), draggable);
    if (Loops() && limitRevolutions) CountRevolutions(oldValue, draggable);

    DoRegionAudioCheck(draggable);
    if (!onlySnapOnPlayerRelease) DoSnapCheck(draggable);
}

void DragTrack_Hinge::CountRevolutions(float oldValue, Moveable_Drag& draggable)
{
    // A drag leaves the old value beyond the end that it has passed.
    const float value = draggable.trackValue;
    // Passing the seam shows as a jump between the ends of the range. From 0.95 to 0.03 adds a
    // turn, and from 0.05 to 0.97 takes one away.
    if ((oldValue < 0 && value > 0.5f) || (oldValue < 0.1f && value > 0.9f)) --draggable.revolutions;
    else if ((oldValue > 1 && value < 0.5f) || (oldValue > 0.9f && value < 0.1f)) ++draggable.revolutions;

    // With a maximum of 3 the count runs from 0 to 2. Going from 0.98 to 0.02 on the last turn
    // would make it 3, so it returns to 2 and the value to 1, which looks the same as 0 but
    // belongs to the end of that turn.
    const int last = maxRevolutions - 1;
    if (draggable.revolutions >= 0 && draggable.revolutions <= last) return;

    const bool isAtStart = draggable.revolutions < 0;
    draggable.revolutions = isAtStart ? 0 : last;
    SetPositionAlong(isAtStart ? 0 : 1, draggable);
    StopSpin(draggable);
}

// --- Drags ---

engine::Vector3 DragTrack_Hinge::GetAxisOffset(const engine::Vector3& grabPosition) const
{
    const engine::Vector3 offset = grabPosition - GetTransform().GetPosition();
    const engine::Vector3 axis = GetTransform().GetForward();
    return offset - axis * Dot(offset, axis);
}

float DragTrack_Hinge::GetScreenPointProportionAlong(engine::Vector2 point, const engine::Vector3& grabRelativePosition,
                                                     const Moveable_Drag* draggable) const
{
    // What is held on its left side goes where the cursor's opposite points.
    const bool isHeldRight = !draggable || draggable->IsHeldOnRight();
    const engine::Vector3 axis = GetTransform().GetForward();
    // The circle is moved along the axis to the depth of the grab, so that angles on the screen
    // are measured where the player holds the object.
    return GetScreenAngleProportion(point, axis * Dot(grabRelativePosition, axis), isHeldRight ? 0 : 180, draggable);
}

void DragTrack_Hinge::ApplyDragForce(const engine::Vector3& force, Moveable_Drag& draggable)
{
    const engine::Transform& front = alignDragToFront ? GetTransform() : draggable.GetTransform();
    const engine::Vector3 offset = GetAxisOffset(alignDragToFront ? draggable.dragVector : draggable.GetGrabPosition());
    // The same pull turns the object the other way when it is held on the left of the axis.
    const float side = Dot(offset, front.GetRight()) >= 0 ? 1 : -1;
    const float amount = Dot(force, front.GetUp()) * side;
    if (IsDirectionRefused(draggable, amount)) return;
    if (!draggable.UsesRigidbody())
        return ApplyWeightlessForce(amount, Dot(force.Normalized(), front.GetUp()), draggable);

    const float lever = offset.Length();
    // A grab exactly on the axis has no lever, and the division below would fail.
    if (lever == 0) return;

    const engine::Vector3 axis = draggable.GetTransform().GetForward();
    // The amount gives only the direction of the torque. Its size comes from the whole force and
    // the lever: a force of 10 at 0.86 gives 10 / 2 = 5.
    draggable.Rigidbody()->AddTorque((axis * amount).Normalized() * (force.Length() / (lever / 0.43f)));
}

engine::Vector3 DragTrack_Hinge::GetForceToPosition(const Moveable_Drag& draggable, float targetProportion) const
{
    const float direct = targetProportion - draggable.trackValue;
    float part = GetRemainingPart(draggable, targetProportion);
    if (Loops() && limitRevolutions)
    {
        // The short way may lead past the first turn or the last one.
        const int revolution = draggable.revolutions + static_cast<int>(std::round(part - direct));
        if (revolution < 0 || revolution >= maxRevolutions) part = direct;
    }
    return draggable.GetTransform().GetForward() * (part * 1000);
}

void DragTrack_Hinge::ApplyAutoForce(float position, float speed, Moveable_Drag& draggable, bool ignoreMaxSpeed)
{
    if (!draggable.UsesRigidbody()) return SetPositionAlong(Approach(draggable, position, speed), draggable);

    draggable.Rigidbody()->angularVelocity = draggable.LimitToMaxSpeed(
        GetForceToPosition(draggable, position) * speed / draggable.Rigidbody()->mass, ignoreMaxSpeed);
}

float DragTrack_Hinge::GetMoveSoundIntensity(float deltaTrackPosition) const
{
    return std::abs(deltaTrackPosition) * engine::clock.GetFrameTime() * 2500 * MaxAngle();
}

} // namespace Vel
