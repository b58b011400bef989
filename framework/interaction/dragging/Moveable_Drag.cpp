/*
 * Sets up an object that can be dragged, ties it to a track and carries out scripted moves along
 * it. Setup measures the collider, connects the track and then places the object; SnapToTrack does
 * the connecting again when the track changes. A scripted move lives in activeAutoMove:
 * AutoMoveAlongTrack fills it, the physics step pushes towards its target, and the frame update
 * asks HasReachedTarget and ends it through StopAutoMove. A collision or a grab can end it sooner.
 * The flag canCallSnapEvents is shared with LetGo and decides whether a region's script may still
 * run.
 */
#include "interaction/dragging/Moveable_Drag.h"
#include "characters/Player.h"
#include "engine/bodies/Bodies.h"
#include "engine/bodies/Body3D.h"
#include "engine/bodies/SphereCollider.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "interaction/dragging/DragTrack_Hinge.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Interaction.h"

REGISTER_TYPE(Vel::Moveable_Drag)
REGISTER_TYPE(Vel::TrackMove)

namespace Vel
{

// --- Its life ---

void Moveable_Drag::OnCreated()
{
    DragBase::OnCreated();
    if (UsesRigidbody())
    {
        SetGravity(true);
        const engine::Axes& frozen = Rigidbody()->frozenRotation;
        // Adds up the frozen axes as 0 or 1 each. One or three frozen axes bring the warning; x
        // and z together give 2, which leaves one free axis to turn about and passes silently.
        const int frozenCount = frozen.x + frozen.y + frozen.z;
        if (dragMode == DragMode::RotateOnly && (frozenCount == 1 || frozenCount == 3))
            VelDebug::LogWarning(
                "Draggable " + GetName() +
                    " has a Drag Mode of 'RotateOnly', but its rigidbody rotation is constrained. This "
                    "may lead to inconsistent behaviour, and using a HingeTrack is advised instead.",
                this);
    }
    // Has to come before InitToTrack, so that colliderRadius is measured by the time Connect
    // receives this object.
    FindColliderRadius();
    if (dragMode == DragMode::LockToTrack) InitToTrack();
    CheckGameplayBlockers();
}

void Moveable_Drag::FindColliderRadius()
{
    // Only the x scale counts, so the radius fits an evenly scaled object: radius 0.5 at scale 2
    // gives 1. Without a sphere colliderRadius keeps its default.
    if (const auto* sphere = GetComponent<engine::SphereCollider>())
        colliderRadius = sphere->radius * GetTransform().GetLocalScale().x;
    else if (IsOnTrack() && track->UsesEndColliders())
        VelDebug::LogWarning("Cannot calculate collider radius for Draggable object '" + GetName() +
                                 "' - it should have either a SphereCollider attached, even if it's disabled.",
                             this);
}

void Moveable_Drag::CheckGameplayBlockers() const
{
    const bool isAsset = actionListSource == ActionListSource::AssetFile;
    // Looks only at the source in use, so a pausing list in the other field brings no warning. An
    // empty field counts as not pausing.
    const bool isPausing =
        isAsset ? actionListAssetOnMove && actionListAssetOnMove->actionListType == ActionListType::PauseGameplay
                : interactionOnMove && interactionOnMove->actionListType == ActionListType::PauseGameplay;
    if (!isPausing) return;

    VelDebug::LogWarning("The Draggable " + GetName() +
                             (isAsset ? "'s 'ActionList on move'" : "'s 'Interaction on move'") +
                             " is set to Pause Gameplay - this should be set to Run In Background to prevent issues.",
                         this);
}

void Moveable_Drag::OnStarted()
{
    if (dragMode != DragMode::LockToTrack) LimitCollisions();
    DragBase::OnStarted();
}

void Moveable_Drag::OnSetPlayer(Player* player)
{
    if (dragMode != DragMode::LockToTrack) return DragBase::OnSetPlayer(player);
    if (!track || !player) return;

    // Goes through each pair of colliders. The flag is handed on rather than tested, so a false
    // value reaches IgnoreCollision as well.
    for (const auto* own : Owner().GetComponentsInChildren<engine::Collider3D>())
    {
        for (const auto* other : player->Owner().GetComponentsInChildren<engine::Collider3D>())
            engine::bodies.IgnoreCollision(*own, *other, ignorePlayerCollider);
    }
}

void Moveable_Drag::InitToTrack()
{
    if (!track) return;

    struct Child
    {
        engine::Ref<engine::SceneObject> object;
        engine::Vector3 position;
        engine::Quaternion rotation;
    };
    // World places are noted before Connect and SnapToTrack, because moving the parent takes its
    // children along.
    std::vector<Child> children;
    for (const auto& child : Owner().GetChildren())
        children.push_back({child.get(), child->transform.GetPosition(), child->transform.GetRotation()});

    track->Connect(*this);
    if (retainOriginalTransform)
    {
        track->SnapToTrack(*this, true);
        for (const Child& child : children)
        {
            child.object->transform.SetPosition(child.position);
            child.object->transform.SetRotation(child.rotation);
        }
    }
    // Comes after the children were put back, so this placement carries them along with the
    // object.
    if (setOnStart) track->SetPositionAlong(trackValueOnStart, *this);
    else track->SnapToTrack(*this, true);
    trackValue = track->GetDecimalAlong(*this);
}

// --- The body ---

void Moveable_Drag::SetGravity(bool isOn)
{
    // On a track gravityScale stays as it was set on the body; _FixedUpdate adds weight there if
    // applyGravity asks for it.
    if (dragMode != DragMode::LockToTrack && noGravityWhenHeld && Rigidbody()) Rigidbody()->gravityScale = isOn ? 1 : 0;
}

void Moveable_Drag::StopBody()
{
    if (UsesRigidbody()) Rigidbody()->velocity = Rigidbody()->angularVelocity = {};
}

engine::Vector3 Moveable_Drag::LimitToMaxSpeed(const engine::Vector3& force, bool ignoreMaxSpeed) const
{
    const float length = force.Length();
    // The division is reached only when the length exceeds maxSpeed. With maxSpeed 10, a force of
    // (30, 0, 40) has length 50 and becomes (6, 0, 8).
    return ignoreMaxSpeed || length <= maxSpeed ? force : force * (maxSpeed / length);
}

engine::Vector3 Moveable_Drag::GetScrewVector() const
{
    const engine::Transform& own = GetTransform();
    const engine::Vector3 toGrab = GetGrabPosition() - own.GetPosition();
    // Leaves out the part of toGrab along the up axis and turns the rest by a quarter. A grab
    // point 2 units ahead gives 2 * right, so the result grows with the distance from the axis.
    return own.GetRight() * Dot(toGrab, own.GetForward()) - own.GetForward() * Dot(toGrab, own.GetRight());
}

bool Moveable_Drag::IsLeaving(const engine::Collider& wall) const
{
    // The wall behind is the one at the end it moves away from: from 0.8 to 0.2 that is
    // maxCollider. Reads activeAutoMove without a check, so a move must be active when this is
    // called.
    const engine::Collider* behind = activeAutoMove->targetValue < trackValue ? maxCollider : minCollider;
    return behind && wall.Owner().IsChildOf(behind->Owner());
}

void Moveable_Drag::OnCollisionEntered(engine::Collider& other)
{
    const bool isBlocked =
        activeAutoMove && (engine::Layers::MaskOf(other.Owner().layer) & activeAutoMove->blockLayers);
    // Passes false so that it stays where it was stopped instead of jumping to the target. The
    // wall that it starts from doesn't count as an obstacle.
    if (isBlocked && !IsLeaving(other)) StopAutoMove(false);
    DragBase::OnCollisionEntered(other);
}

// --- Scripts ---

void Moveable_Drag::RunInteraction(bool onMove)
{
    if (onMove) RunList(actionListSource, interactionOnMove, actionListAssetOnMove, moveParameterID, true);
    else RunList(actionListSource, interactionOnDrop, actionListAssetOnDrop, dropParameterID, false);
}

float Moveable_Drag::GetPositionAlong() const
{
    const bool isOnHinge = IsOnTrack() && engine::Cast<DragTrack_Hinge>(track.Get());
    // Two whole turns and a trackValue of 0.25 give 2.25. Off a hinge, revolutions is left out.
    return isOnHinge ? trackValue + static_cast<float>(revolutions) : trackValue;
}

void Moveable_Drag::SnapToTrack(DragTrack* newTrack, float positionAlong)
{
    if (!newTrack) return;

    // A move under way is completed on the old track before that track is given up.
    if (activeAutoMove && track) track->SetPositionAlong(activeAutoMove->targetValue, *this);
    activeAutoMove.reset();
    dragMode = DragMode::LockToTrack;
    // The old track is told before the pointer changes. Snapping to the same track skips both
    // calls and only sets the position.
    if (track != newTrack)
    {
        if (track) track->OnDisconnect(*this);
        track = newTrack;
        track->Connect(*this);
    }
    track->SetPositionAlong(positionAlong, *this);
    StopBody();
}

void Moveable_Drag::SnapToTrack(DragTrack* newTrack, int snapRegionID)
{
    if (newTrack) SnapToTrack(newTrack, newTrack->GetRegionPositionAlong(snapRegionID));
}

void Moveable_Drag::AutoMoveAlongTrack(float targetValue, float speed, bool removePlayerControl,
                                       engine::LayerMask blockLayers, int snapID)
{
    if (!IsOnTrack())
        return VelDebug::LogWarning(
            "Cannot move " + GetName() + " along a track, because no track has been assigned to it", this);

    // A move without a region re-arms the snap events. One with a region leaves the flag alone, so
    // events already used up stay so until LetGo or another such move.
    if (snapID < 0) canCallSnapEvents = true;
    heldIntensity = 0; // the last drag doesn't pull it back afterwards
    // A speed of 60 is stored as 0.01. The stored value goes to ApplyAutoForce as it is.
    const TrackMove move = {targetValue, speed / 6000, blockLayers, snapID};
    const bool isThere = std::abs(trackValue - targetValue) < 0.001f;
    if (speed > 0 && !isThere)
    {
        // Clears the flag directly instead of calling LetGo, so the drop script doesn't run.
        if (removePlayerControl) isHeld = false;
        activeAutoMove = move;
        return;
    }

    activeAutoMove.reset();
    track->SetPositionAlong(targetValue, *this);
    // UpdateMovement feeds the difference of these two to the move sound, so they are made equal
    // here.
    lastFrameTrackValue = trackValue;
    if (speed <= 0) return;

    HasReachedTarget(move, true); // whoever arrives at a region is there, also without a way
}

void Moveable_Drag::StopAutoMove(bool snapToTarget)
{
    if (!activeAutoMove) return;

    lastFrameForce = {};
    // The move is cleared before the track places the object, so nothing called from there finds
    // it still active.
    const float target = std::exchange(activeAutoMove, std::nullopt)->targetValue;
    if (snapToTarget && track) track->SetPositionAlong(target, *this);
    StopBody();
}

TrackMove Moveable_Drag::GetAutoMove() const
{
    return activeAutoMove.value_or(TrackMove());
}

void Moveable_Drag::GoOnMoving(const TrackMove& move)
{
    // Takes the speed as GetAutoMove gave it. Going through AutoMoveAlongTrack would divide it by
    // 6000 a second time.
    if (move.speed > 0) activeAutoMove = move;
}

bool Moveable_Drag::IsAutoMoving(bool beAccurate)
{
    // Asking with beAccurate false isn't a mere query: within 0.01 of the target HasReachedTarget
    // may run the region's script.
    return activeAutoMove && (beAccurate || !HasReachedTarget(*activeAutoMove, false));
}

bool Moveable_Drag::HasReachedTarget(TrackMove move, bool beAccurate)
{
    if (!track) return true;

    float value = trackValue;
    // Measures across the seam of a loop. At 0.95 with a target of 0.02, value becomes -0.05 and
    // the distance 0.07 instead of 0.93.
    if (track->Loops() && move.targetValue - value > 0.5f) value += 1;
    else if (track->Loops() && value - move.targetValue > 0.5f) value -= 1;

    const float distance = std::abs(move.targetValue - value);
    if (distance >= 0.01f) return false;

    TrackSnapData* region = move.snapID >= 0 ? track->GetSnapData(move.snapID) : nullptr;
    // The exchange stands last, so the flag is used up only when there is an enabled region to
    // run.
    if (region && region->IsEnabled() && std::exchange(canCallSnapEvents, false))
    {
        // Keeps hold of the track that was reached, since the script may put the object on another
        // one. It is checked again before the event goes out.
        const engine::Ref<DragTrack> reached = track;
        region->RunSnapCutscene(track->actionListSource);
        if (reached) EventManager::Call_OnDraggableSnap(this, reached, region);
        return false; // the script may have sent it elsewhere
    }
    return !beAccurate || distance < 0.001f;
}

} // namespace Vel
