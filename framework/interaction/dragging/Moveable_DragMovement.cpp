// How it moves while it is held, and afterwards
#include "engine/bodies/Bodies.h"
#include "engine/bodies/Body3D.h"
#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "interaction/dragging/DragTrack_Hinge.h"
#include "interaction/dragging/Moveable_Drag.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "sound/Sound.h"

namespace Vel
{

// --- Grabbing ---

void Moveable_Drag::Grab(const engine::Vector3& grabPosition)
{
    isHeld = true;
    StopWay();
    grabPoint->transform.SetPosition(grabPosition);
    // Offset and distance are fixed at the moment of grabbing. The cursor calculation, the
    // stationary icon and MoveAcrossPlane use them later.
    grabPositionRelative = grabPosition - GetTransform().GetPosition();
    grabDistance = grabPositionRelative.Length();
    // Off a track the move script starts with the grab itself. On a track it waits for the pushing
    // or moving code further down.
    if (dragMode != DragMode::LockToTrack) RunInteraction(true);
    else if (track) GrabOnTrack(grabPosition);

    SetGravity(false);
    // Takes away any drift but keeps the spin, since this mode is only meant to turn.
    if (dragMode == DragMode::RotateOnly && UsesRigidbody()) Rigidbody()->velocity = {};
    EventManager::Call_OnGrabMoveable(this);
}

void Moveable_Drag::GrabOnTrack(const engine::Vector3& grabPosition)
{
    StopAutoMove(false);
    lastFrameForce = {};
    const PlayerInput* input = KickStarter::playerInput();
    if (track->dragMovementCalculation == DragMovementCalculation::CursorPosition && input)
    {
        const float cursorValue =
            track->GetScreenPointProportionAlong(input->GetMousePosition(), grabPositionRelative, this);
        endLocked = false;
        // Keeps the object from jumping to the cursor. At 0.4 with the cursor at 0.3 the offset is
        // 0.1, which FollowCursor adds to each later cursor value.
        screenToWorldOffset = trackValue - cursorValue;
        lastFrameTotalCursorPositionAlong = GetPositionAlong();
        // Brings the offset back across the seam of a loop. At 0.05 with the cursor at 0.95 it
        // would be -0.9; adding 1 makes it 0.1.
        if (track->Loops() && trackValue < 0.5f && screenToWorldOffset < -0.5f) screenToWorldOffset += 1;
        else if (track->Loops() && trackValue > 0.5f && screenToWorldOffset > 0.5f) screenToWorldOffset -= 1;
    }
    if (engine::Cast<DragTrack_Hinge>(track.Get())) dragVector = grabPosition;
}

void Moveable_Drag::LetGo(bool ignoreInteractions)
{
    canCallSnapEvents = true;
    SetGravity(true);
    if (dragMode == DragMode::RotateOnly && UsesRigidbody()) Rigidbody()->velocity = {};
    if (!ignoreInteractions) RunInteraction(false);
    DragBase::LetGo(ignoreInteractions);
    // An object that can still be used keeps its last force and heldIntensity, and so glides on.
    if (!IsUsable()) ComeToRest();
    // Asks IsOnTrack only now, because the drop script above may have changed the mode or the
    // track. OnLetGo also finds the body already stopped if ComeToRest ran.
    if (IsOnTrack()) track->OnLetGo(*this);
}

/// Without gliding on.
void Moveable_Drag::ComeToRest()
{
    heldIntensity = 0;
    thisFrameTorque = lastFrameForce = {};
    StopBody();
}

void Moveable_Drag::DrawGrabIcon()
{
    const bool isStationary = IsOnTrack() && track->IconIsStationary();
    DrawIconAt(isStationary ? GetTransform().GetPosition() + grabPositionRelative : GetGrabPosition());
}

// --- Each physics step while it is held ---

void Moveable_Drag::ApplyDragForce(const engine::Vector3& force, const engine::Vector3& mousePosition,
                                   float newDistanceToCamera)
{
    distanceToCamera = newDistanceToCamera;
    // The limit applies after the scaling: with speedFactor 1 at a distance of 5, a tenth of the
    // force remains, and that is held to maxSpeed. FollowCursor uses the mouse position instead.
    const engine::Vector3 limited = LimitToMaxSpeed(force * (speedFactor * distanceToCamera / 50), false);
    switch (dragMode)
    {
    case DragMode::MoveAlongPlane: return MoveAcrossPlane(limited);
    case DragMode::RotateOnly: return RotateByDrag(limited);
    case DragMode::LockToTrack: break;
    }
    if (!track) return;

    if (track->dragMovementCalculation == DragMovementCalculation::CursorPosition)
        FollowCursor(engine::Vector2(mousePosition));
    else PushAlongTrack(limited);
}

void Moveable_Drag::MoveAcrossPlane(const engine::Vector3& force)
{
    const engine::Transform* camera = KickStarter::CameraMainTransform();
    if (alignMovement == AlignDragMovement::AlignToPlane && !plane)
        return VelDebug::LogWarning("No alignment plane assigned to " + GetName(), this);
    if (!Rigidbody() || !camera) return;

    const engine::Vector3 position = GetTransform().GetPosition();
    const engine::Vector3 view = camera->GetForward();
    // Acts at a point grabDistance from the middle towards the camera, so the push can also tip
    // the object over.
    if (alignMovement == AlignDragMovement::AlignToCamera)
        return Rigidbody()->AddForceAt(force, position - view * grabDistance);

    const engine::Vector3 up = plane->transform.GetUp();
    // The outer product is at right angles to up, so the force stays within the plane. With the
    // camera looking straight down, (0, -1, 0), and up (0, 1, 0), a force of (1, 0, 0) comes out
    // unchanged.
    Rigidbody()->AddForceAt(Cross(Cross(force, view), up), position + up * grabDistance);
}

void Moveable_Drag::RotateByDrag(const engine::Vector3& force)
{
    const engine::Transform* camera = KickStarter::CameraMainTransform();
    const float lever = Distance(GetGrabPosition(), GetTransform().GetPosition());
    // A lever or rotationFactor of zero would make the divisor below zero.
    if (!camera || lever == 0 || rotationFactor == 0) return;

    // The root softens the effect of the lever: one four times as long halves the torque.
    const engine::Vector3 torque = Cross(force, camera->GetForward()) / (std::sqrt(lever) * 2.4f * rotationFactor);
    // Without a body the torque is only stored here; _FixedUpdate turns the object by it.
    if (UsesRigidbody()) Rigidbody()->AddTorque(torque);
    else thisFrameTorque = torqueDampingLerp.Update(thisFrameTorque, torque, torqueDamping);
    if (allowZooming) UpdateZoom();
}

void Moveable_Drag::FollowCursor(engine::Vector2 cursor)
{
    float target = track->GetScreenPointProportionAlong(cursor, grabPositionRelative, this) + screenToWorldOffset;
    if (track->preventEndToEndJumping && !track->Loops())
    {
        // The cursor takes it to the end that it leaves by, and to no other.
        const bool isBeyond = target <= 0 || target >= 1;
        // The first value beyond an end is stored as that end and kept while the cursor stays
        // outside. After 1.3 it holds 1, even if -0.2 follows; a value of 0.6 frees it again.
        if (!isBeyond || !endLocked) lastFrameTotalCursorPositionAlong = engine::Clamp01(target);
        endLocked = isBeyond;
        target = lastFrameTotalCursorPositionAlong;
    }
    target = TakeShortWay(target);
    // A refused drag neither runs the script nor changes the goal for gliding. On a loop the
    // offset takes up the difference: with trackValue 0.35 and target 0.3 it grows by 0.05, so the
    // same cursor then gives 0.35.
    if (DragTrack::IsDirectionRefused(*this, target - trackValue))
    {
        // On a loop the hand slips, since half a turn back would be half a turn ahead.
        if (track->Loops()) screenToWorldOffset += trackValue - target;
        return;
    }

    RunInteraction(true);
    lastFrameTotalPositionAlong = target;
    // The check prevents a division by zero; a mass of zero or less means no pull. A mass of 0.2
    // gives a speed of 0.1 * speedFactor.
    if (simulatedMass > 0) track->ApplyAutoForce(target, speedFactor * 0.02f / simulatedMass, *this, false);
}

float Moveable_Drag::TakeShortWay(float target) const
{
    // From 0.9 to 0.1 the difference is -0.8, which rounds to -1, so the target becomes 1.1 and
    // the way is 0.2 forwards. The result may therefore lie outside 0 to 1.
    return track->Loops() ? target - std::round(target - trackValue) : target;
}

void Moveable_Drag::PushAlongTrack(engine::Vector3 force)
{
    // Eases from the last force to the new one, by a fifth at a frame time of 0.02. The result is
    // kept as lastFrameForce, from which GlideOn continues.
    if (!UsesRigidbody()) force = SlerpVector(lastFrameForce, force, engine::clock.GetFrameTime() * 10);
    track->ApplyDragForce(force, *this);
    lastFrameForce = force;
    if (!UsesRigidbody()) RunInteraction(true);
}

// --- Each frame ---

void Moveable_Drag::UpdateMovement()
{
    if (IsOnTrack()) MoveOnTrack();
    else if (isHeld && dragMode == DragMode::RotateOnly && allowZooming && distanceToCamera > 0) LimitZoom();

    if (IsOnTrack()) PlayMoveSound(track->GetMoveSoundIntensity(trackValue - lastFrameTrackValue));
    else if (Rigidbody()) PlayMoveSound(Rigidbody()->velocity.Length());
    // Stored only after the sound has used the difference; earlier it would be zero.
    lastFrameTrackValue = trackValue;
}

void Moveable_Drag::MoveOnTrack()
{
    track->UpdateDraggable(*this);
    if (UsesRigidbody())
    {
        const engine::Body3D& body = *Rigidbody();
        // With a body the move script depends on real motion, so it also runs while the object
        // rolls on after the release.
        if (body.velocity != engine::Vector3::Zero || body.angularVelocity != engine::Vector3::Zero)
            RunInteraction(true);
    }
    if (activeAutoMove)
    {
        // If a region's script has just started another move, HasReachedTarget gives false, and
        // that new move isn't stopped here.
        if (HasReachedTarget(*activeAutoMove, true)) StopAutoMove(true);
    }
    else if (!UsesRigidbody()) GlideOn();
    PlayEndSound();
}

void Moveable_Drag::GlideOn()
{
    // Full strength while held, fading after the release. Gliding needs a place strictly between
    // the ends, so it stops on reaching 0 or 1.
    if (isHeld) heldIntensity = 1;
    else if (heldIntensity > 0.01f && trackValue > 0 && trackValue < 1)
    {
        if (track->dragMovementCalculation == DragMovementCalculation::DragVector)
            track->ApplyDragForce(lastFrameForce * heldIntensity, *this);
        else if (simulatedMass > 0)
        {
            // Pulled past its end, it goes all the way; it would slow down before a goal that lies there.
            const float goal = endLocked ? lastFrameTotalPositionAlong * 1.2f - 0.1f : lastFrameTotalPositionAlong;
            // For an end at 1 the goal becomes 1.1, and for one at 0 it becomes -0.1.
            track->ApplyAutoForce(TakeShortWay(goal), heldIntensity * speedFactor * 0.02f / simulatedMass, *this,
                                  false);
            // The goal lies beyond the end, so the position is brought back into 0 to 1.
            if (endLocked) track->SetPositionAlong(engine::Clamp01(trackValue), *this);
        }
    }
    // Skips the fading, so the pull towards the end keeps its strength until it gets there.
    if (endLocked && !isHeld) return;

    // With simulatedMass 0.2 and a frame time of 0.02, about 4.4 percent is lost in a frame. A
    // greater mass comes to rest sooner.
    heldIntensity *= 1 - engine::Clamp01(engine::clock.GetFrameTime() * (simulatedMass + 2));
}

void Moveable_Drag::PlayEndSound()
{
    if (!collideSound || track->UsesEndColliders()) return;

    const bool isAtEnd =
        engine::Approximately(trackValue, 0) || (!onlyPlayLowerCollisionSound && engine::Approximately(trackValue, 1));
    // The sound is armed again only well away from both ends, so trembling at an end doesn't
    // repeat it.
    if (trackValue > 0.03f && trackValue < 0.97f) canPlayCollideSound = true;
    else if (isAtEnd && std::exchange(canPlayCollideSound, false)) PlayCollideSound();
}

void Moveable_Drag::_FixedUpdate()
{
    if (activeAutoMove && track) track->ApplyAutoForce(activeAutoMove->targetValue, activeAutoMove->speed, *this, true);
    else if (dragMode == DragMode::RotateOnly && !UsesRigidbody())
    {
        engine::Transform& own = GetTransform();
        own.SetRotation(engine::Quaternion::FromEuler(thisFrameTorque) * own.GetRotation());
        // While it is held, RotateByDrag does the smoothing; from the release on, the turning
        // fades to nothing here.
        if (!isHeld) thisFrameTorque = torqueDampingLerp.Update(thisFrameTorque, {}, torqueDamping);
    }
    if (!UsesRigidbody() || isHeld || !applyGravity || activeAutoMove) return;

    // What the body itself doesn't weigh
    engine::Body3D& body = *Rigidbody();
    // At gravityScale 0 this adds the full weight, at 0.25 three quarters, and from 1 upwards
    // nothing. The max keeps a scale above 1 from pushing it upwards.
    body.AddForce(engine::bodies.gravity * (body.mass * std::max(1 - body.gravityScale, 0.0f)));
}

} // namespace Vel
