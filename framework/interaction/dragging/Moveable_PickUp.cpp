/*
 * Carries a physics body in front of the camera, lets the player turn, zoom and throw it, and
 * gives it some of its speed on release. Grab fixes the distance to the camera and takes away
 * gravity. Each frame then reads the inputs, and the late frame works out the wanted place in
 * worldMousePosition and a smoothed deltaMovement. The physics step applies the torque and moves
 * the body a limited way, stopping at obstacles. LetGo undoes the body settings and turns
 * deltaMovement into a push, which a charged throw replaces with its own force.
 */
#include "interaction/dragging/Moveable_PickUp.h"
#include "engine/bodies/Bodies.h"
#include "engine/bodies/Body3D.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/Collider.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Interaction.h"
#include "sound/Sound.h"

REGISTER_TYPE(Vel::Moveable_PickUp)

namespace Vel
{

void Moveable_PickUp::OnCreated()
{
    DragBase::OnCreated();
    if (!Rigidbody()) VelDebug::LogWarning("A Rigidbody component is required for " + GetName(), this);
    else if (allowRotation) Rigidbody()->maxAngularVelocity = maxAngularVelocity;
}

void Moveable_PickUp::OnStarted()
{
    LimitCollisions();
    DragBase::OnStarted();
}

void Moveable_PickUp::RunInteraction(bool onGrab)
{
    if (onGrab) RunList(actionListSource, interactionOnGrab, actionListAssetOnGrab, moveParameterID, true);
    else RunList(actionListSource, interactionOnDrop, actionListAssetOnDrop, dropParameterID, false);
}

// --- Grabbing and letting go ---

void Moveable_PickUp::Grab(const engine::Vector3& grabPosition)
{
    const engine::Transform* camera = KickStarter::CameraMainTransform();
    engine::Body3D* body = Rigidbody();
    // Returns before the base Grab and the grab script, so without a camera or body nothing
    // begins.
    if (!camera || !body) return;

    lockedScreenOffset = {};
    inRotationMode = isChargingThrow = false;
    throwCharge = 0;
    currentTorque = deltaMovement = {};

    const float distance = Distance(camera->GetPosition(), GetTransform().GetPosition());
    // The inner max keeps the bounds in order, as std::clamp requires: with minDistance 2 and
    // maxDistance 1 the distance becomes 2.
    originalDistanceToCamera = std::clamp(distance, minDistance, std::max(minDistance, maxDistance));
    const engine::Vector3 way = (grabPosition - camera->GetPosition()).Normalized();
    // Lies on the ray through the touched point, but at the distance of the object's middle within
    // the limits.
    worldMousePosition = camera->GetPosition() + way * originalDistanceToCamera;

    body->velocity = body->angularVelocity = {};
    body->gravityScale = 0;
    // Keeps it from tumbling while carried. SetRotationMode frees the axes for turning, and LetGo
    // frees them at the end.
    if (autoSetConstraints) body->frozenRotation = engine::Axes::All;
    DragBase::Grab(worldMousePosition);
    // Follows the base call, which was given the carrying place, so that the point really touched
    // is the one that remains.
    grabPoint->transform.SetPosition(grabPosition);
    RunInteraction(true);
}

void Moveable_PickUp::LetGo(bool ignoreInteractions)
{
    // Must come before the constraints are cleared: leaving rotation mode freezes the rotation
    // again, and the released body would stay stiff. It also gives the cursor back.
    SetRotationMode(false);
    if (engine::Body3D* body = Rigidbody())
    {
        if (autoSetConstraints) body->frozenRotation = body->frozenPosition = engine::Axes::None;
        // A call while nothing is held leaves the drag values of the body alone.
        if (isHeld)
        {
            body->drag = originalDrag;
            body->angularDrag = originalAngularDrag;
        }
        // It keeps the speed at which it was carried.
        constexpr float fastest = 3;
        const float speed = deltaMovement.Length();
        // Shortens the vector and keeps its direction: a length of 12 is scaled by 0.25 to 3.
        if (speed > fastest) deltaMovement *= fastest / speed;
        // Acting for one physics step, this adds half of deltaMovement as speed. With mass 2,
        // deltaMovement 3 and a step of 0.02 the force is 150, which gives 1.5. A throw skips it
        // and adds its own force afterwards.
        if (!isChargingThrow && !ignoreInteractions)
            body->AddForce(deltaMovement * (body->mass * 0.5f / engine::clock.physicsStep));
        body->gravityScale = 1;
    }
    DragBase::LetGo(ignoreInteractions);
    RunInteraction(false);
}

void Moveable_PickUp::UnsetFixedJoint()
{
    if (isHeld) LetGo();
}

// --- Each frame ---

void Moveable_PickUp::UpdateMovement()
{
    // In rotation mode the sound is neither started nor stopped.
    if (!Rigidbody() || !moveSound || !moveSoundClip || inRotationMode) return;

    // It slides only along something.
    if (numCollisions > 0) PlayMoveSound(Rigidbody()->velocity.Length());
    else if (moveSound->IsPlaying()) moveSound->Stop();
}

void Moveable_PickUp::OnFrame()
{
    DragBase::OnFrame(); // the moves of scripts
    if (isHeld && KickStarter::playerInput()) ReadInputs();
}

void Moveable_PickUp::ReadInputs()
{
    PlayerInput& input = *KickStarter::playerInput();
    if (allowThrow)
    {
        // Letting the button go throws the object, so the remaining inputs are skipped for
        // something no longer held.
        if (input.InputGetButton("ThrowMoveable")) ChargeThrow();
        else if (isChargingThrow) return ReleaseThrow();
    }
    if (allowRotation)
    {
        // Called in each frame in which the button is down. The switch happens once, but the
        // velocity is cleared again each time.
        if (input.InputGetButton("RotateMoveable")) SetRotationMode(true);
        else if (input.InputGetButtonUp("RotateMoveable")) return SetRotationMode(false);
        if (input.InputGetButtonDown("RotateMoveableToggle"))
        {
            SetRotationMode(!inRotationMode);
            if (!inRotationMode) return;
        }
    }
    if (allowZooming) UpdateZoom();
}

void Moveable_PickUp::OnLateFrame()
{
    if (!isHeld || !Rigidbody()) return;

    worldMousePosition = GetWorldMousePosition();
    const engine::Vector3 way = worldMousePosition - GetTransform().GetPosition();
    // Moves towards 100 times the remaining way, by 12 percent at a frame time of 0.02. A way of
    // 0.02 aims at 2, so the first frame gives 0.24. LetGo reads the result.
    deltaMovement = engine::Lerp(deltaMovement, way * 100, engine::Clamp01(engine::clock.GetFrameTime() * 6));
}

engine::Vector3 Moveable_PickUp::GetWorldMousePosition()
{
    const engine::Camera* camera = KickStarter::CameraMain();
    const PlayerInput* input = KickStarter::playerInput();
    // Without a camera or input the last place stays valid.
    if (!camera || !input) return worldMousePosition;

    // While the cursor turns it, it stays where it is.
    if (!inRotationMode)
        screenMousePosition =
            (input->IsCursorLocked() ? input->LockedCursorPosition() : input->GetMousePosition()) + lockedScreenOffset;
    // Charging draws it nearer: half a charge with pullbackDistance 1 takes 0.5 off the depth.
    const float depth = GetAlignedDistance(screenMousePosition) - throwCharge * pullbackDistance;
    return camera->ScreenToWorld({screenMousePosition.x, screenMousePosition.y, depth}) +
           engine::Vector3::Up * initialLift;
}

float Moveable_PickUp::GetAlignedDistance(engine::Vector2 screenPosition) const
{
    const engine::Camera& camera = *KickStarter::CameraMain();
    const engine::Transform& place = camera.GetTransform();
    const engine::Vector3 way = camera.ScreenToWorld({screenPosition.x, screenPosition.y, 1}) - place.GetPosition();
    // Turns the straight distance into a depth along the view axis, so the object keeps its
    // distance when it moves to the edge of the screen. At 60 degrees from the middle, a distance
    // of 2 gives a depth of 1. The caller has checked the camera.
    return originalDistanceToCamera * std::cos(Angle(place.GetForward(), way) * engine::degreesToRadians);
}

void Moveable_PickUp::UpdateZoom()
{
    const float zoom = GetZoomInput();
    // Blocks only zooming further out of the range; the way back in stays open.
    const bool isAtLimit =
        (originalDistanceToCamera <= minZoom && zoom < 0) || (originalDistanceToCamera >= maxZoom && zoom > 0);
    if (!isAtLimit) originalDistanceToCamera += engine::clock.GetFrameTime() * zoom * zoomSpeed / 10;
    // Runs without zoom input too. An object grabbed at 4 with maxZoom 3 comes to 3 on the first
    // update.
    originalDistanceToCamera = std::clamp(originalDistanceToCamera, minZoom, std::max(minZoom, maxZoom));
}

void Moveable_PickUp::SetRotationMode(bool isOn)
{
    PlayerInput* input = KickStarter::playerInput();
    engine::Body3D* body = Rigidbody();
    if (!input || !body) return;

    // Stops the body on entering, on leaving and on repeated calls during the mode. Switching off
    // what is already off changes nothing.
    if (isOn || inRotationMode) body->velocity = {};
    if (inRotationMode == isOn) return;

    inRotationMode = isOn;
    if (autoSetConstraints) body->frozenRotation = isOn ? engine::Axes::None : engine::Axes::All;
    if (isOn)
    {
        // Remembered so that the way the cursor goes while turning can be taken back out at the
        // end.
        startRotationMousePosition = input->GetMousePosition();
        cursorUnlockedWhenRotate = !input->IsCursorLocked();
        input->forceGameplayCursor = PlayerInput::ForceGameplayCursor::KeepUnlocked;
        return;
    }
    input->forceGameplayCursor = PlayerInput::ForceGameplayCursor::None;
    // A cursor that went from 400 to 460 while turning gives -60, so the object still aims at 400
    // and doesn't jump. Offsets of several turns add up until the next grab or a turn begun with a
    // locked cursor.
    if (cursorUnlockedWhenRotate) lockedScreenOffset += startRotationMousePosition - input->GetMousePosition();
    else lockedScreenOffset = {};
}

// --- Throwing ---

void Moveable_PickUp::ChargeThrow()
{
    if (!isChargingThrow)
    {
        // The first frame only notes the time, so the charge starts at 0.
        isChargingThrow = true;
        chargeStartTime = engine::clock.GetTime();
        throwCharge = 0;
        return;
    }
    const float passed = static_cast<float>(engine::clock.GetTime() - chargeStartTime);
    // With chargeTime 2, half a second gives 0.25, and the charge stops growing at 1. A chargeTime
    // of zero gives full strength from the second frame on.
    throwCharge = chargeTime > 0 ? std::min(passed / chargeTime, 1.0f) : 1;
}

void Moveable_PickUp::ReleaseThrow()
{
    // isChargingThrow must still be set here, since LetGo checks it to leave out the carrying
    // push. It is cleared only afterwards.
    LetGo(false);
    isChargingThrow = false;
    const engine::Transform* camera = KickStarter::CameraMainTransform();
    if (!camera || !Rigidbody()) return;

    // Leads from the camera through the object, not towards the cursor.
    const engine::Vector3 way = (GetTransform().GetPosition() - camera->GetPosition()).Normalized();
    Rigidbody()->AddForce(way * throwForce * throwCharge);
    EventManager::Call_OnPickUpThrow(this);
}

// --- Each physics step while it is held ---

void Moveable_PickUp::ApplyDragForce(const engine::Vector3& force, const engine::Vector3& /*mousePosition*/,
                                     float newDistanceToCamera)
{
    distanceToCamera = newDistanceToCamera;
    engine::Body3D* body = Rigidbody();
    const engine::Transform* camera = KickStarter::CameraMainTransform();
    if (!body || !camera) return;

    const float frameTime = engine::clock.GetFrameTime();
    const float lever = Distance(GetGrabPosition(), GetTransform().GetPosition());
    // Outside rotation mode the leftover torque fades: half of it goes at a frame time of 0.01,
    // and the rest at once from 0.02 upwards.
    if (!inRotationMode) currentTorque = engine::Lerp(currentTorque, {}, engine::Clamp01(frameTime * 50));
    else if (lever > 0 && rotationFactor != 0)
    {
        engine::Vector3 turning = force * (speedFactor * body->drag * distanceToCamera * frameTime);
        if (turning.Length() > maxSpeed) turning *= maxSpeed / turning.Length();
        // The lever counts by its root, so one four times as long gives half the torque. The check
        // above rules out a divisor of zero.
        currentTorque = Cross(turning, camera->GetForward()) / (std::sqrt(lever) * 2.4f * rotationFactor);
    }
    body->AddTorque(currentTorque);
    UpdateFixedJoint();
}

void Moveable_PickUp::UpdateFixedJoint()
{
    constexpr float speed = 10;
    // Goes at most 0.2 units in a physics step of 0.02, so a far goal is approached over several
    // steps.
    SetFixedJointPosition(MoveTowards(FixedJointPosition(), MoveToPosition(), engine::clock.physicsStep * speed));
}

engine::Vector3 Moveable_PickUp::FixedJointPosition() const
{
    return GetTransform().GetPosition();
}

void Moveable_PickUp::SetFixedJointPosition(const engine::Vector3& position)
{
    const engine::Vector3 start = FixedJointPosition();
    const engine::Vector3 way = position - start;
    engine::Vector3 end = position;
    // Looks along the way from the middle of the object to the new place, so that a step can't
    // carry it through a wall. The first hit on another object ends the search, so the order of
    // the hits decides which one counts.
    for (const engine::BodyHit& hit : engine::bodies.RayCastAll({start, way.Normalized()}, way.Length()))
    {
        if (&hit.collider->Owner() == &Owner()) continue;

        // With its middle on the surface of a mesh, it might come out on either side. A trigger must let it pass.
        constexpr float clearance = 0.01f;
        // A hit at height 1 on a floor facing up puts the middle at 1.01; on a trigger it goes to
        // the hit point itself.
        end = hit.collider->isTrigger ? hit.point : hit.point + hit.normal * clearance;
        break;
    }
    if (Rigidbody()) Rigidbody()->MovePosition(end);
}

} // namespace Vel
