/*
 * Carries out what the kinds of track share, while the subclasses supply the geometry. An update
 * measures where a draggable is, stores that value in the draggable and then tests it against the
 * regions for a sound, a snap or a connection. The end colliders are also kept in the draggable,
 * so one track can carry several. A subclass creates and places them before AssignColliders here
 * turns them, attaches them to the track and settles what collides; OnDisconnect destroys them.
 */
#include "interaction/dragging/DragTrack.h"
#include "characters/Player.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/bodies/Bodies.h"
#include "engine/bodies/Body3D.h"
#include "engine/bodies/BoxCollider3D.h"
#include "engine/bodies/Collider3D.h"
#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Scenes.h"
#include "interaction/dragging/Moveable_Drag.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/Resource.h"
#include "kernel/VelDebug.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"
#include "scripting/Cutscene.h"
#include "scripting/Vel_Trigger.h"
#include <limits>

REGISTER_TYPE(Vel::DragTrack)

namespace Vel
{

void DragTrack::SetPositionAlong(float proportionAlong, Moveable_Drag& draggable)
{
    draggable.trackValue = proportionAlong;
}

engine::Vector3 DragTrack::GetGizmoPosition(float /*proportionAlong*/) const
{
    return GetTransform().GetPosition();
}

void DragTrack::UpdateDraggable(Moveable_Drag& draggable)
{
    // The value is renewed first because the checks below read it, so a subclass corrects the
    // draggable's place before it calls this.
    draggable.trackValue = GetDecimalAlong(draggable);
    DoRegionAudioCheck(draggable);
    if (!onlySnapOnPlayerRelease) DoSnapCheck(draggable);
    DoConnectionCheck(draggable);
}

float DragTrack::GetMinDistanceToScreenPoint(engine::Vector2 point, const Moveable_Drag& draggable) const
{
    const engine::Camera* camera = KickStarter::CameraMain();
    if (!camera) return std::numeric_limits<float>::infinity();

    const float along = GetScreenPointProportionAlong(point, {}, &draggable);
    return Distance(point, engine::Vector2(camera->WorldToScreen(GetGizmoPosition(along))));
}

// --- Regions ---

TrackSnapData* DragTrack::GetSnapData(int regionID) const
{
    // Empty entries are skipped, and the first match wins where regions share an ID.
    for (const auto& region : allTrackSnapData)
    {
        if (region && region->id == regionID) return region.get();
    }
    return nullptr;
}

float DragTrack::GetRegionPositionAlong(int regionID) const
{
    if (const TrackSnapData* region = GetSnapData(regionID)) return region->positionAlong;

    VelDebug::LogWarning("Could not find snap point with ID " + engine::ToText(regionID) + " on Track " + GetName(),
                         this);
    return 0;
}

bool DragTrack::IsWithinTrackRegion(float trackValue, int regionID) const
{
    const TrackSnapData* region = GetSnapData(regionID);
    return region && region->IsWithinRegion(trackValue);
}

// The first region in the list that contains the value wins where regions overlap. Its sound plays
// once on entering, since regionID then matches until the draggable leaves, and -1 lets it play
// again.
void DragTrack::DoRegionAudioCheck(Moveable_Drag& draggable) const
{
    for (const auto& region : allTrackSnapData)
    {
        if (!region || !IsWithinTrackRegion(draggable.trackValue, region->id)) continue;
        if (draggable.regionID == region->id) return;

        draggable.regionID = region->id;
        if (region->soundOnEnter)
            engine::AudioSource::PlayAtPoint(region->soundOnEnter, region->GetWorldPosition(*this));
        return;
    }
    draggable.regionID = -1;
}

// A held draggable is left alone, so OnLetGo has an effect only once isHeld is false.
void DragTrack::DoSnapCheck(Moveable_Drag& draggable)
{
    // What a script moves isn't pulled back.
    if (doSnapping && !draggable.isHeld && !draggable.IsAutoMoving(true)) SnapToNearest(draggable);
}

void DragTrack::SnapToNearest(Moveable_Drag& draggable)
{
    const TrackSnapData* nearest = nullptr;
    float least = std::numeric_limits<float>::infinity();
    for (const auto& region : allTrackSnapData)
    {
        // An empty entry gets the least distance so far and is dropped by the next line, which
        // also keeps the earlier of two equally near regions.
        const float distance = region ? region->GetDistanceFrom(draggable.trackValue) : least;
        if (distance >= least) continue;

        nearest = region.get();
        least = distance;
    }
    if (nearest) nearest->MoveTo(draggable, snapSpeed);
}

void DragTrack::DoConnectionCheck(Moveable_Drag& draggable)
{
    const PlayerInput* input = KickStarter::playerInput();
    if (!TypeSupportsSnapConnections() || !input) return;

    for (const auto& region : allTrackSnapData)
    {
        if (region && std::abs(region->GetDistanceFrom(draggable.GetPositionAlong())) < 0.01f)
            region->EvaluateConnectionPoints(*this, draggable, input->GetDragForce(&draggable));
    }
}

// --- Colliders ---

/// From the game's template, or else a thick wall whose face is where the object stands.
engine::Collider& DragTrack::CreateEndCollider()
{
    if (const engine::Collider* original = Resource::DragCollider())
        return *engine::scenes.Instantiate(original->Owner()).GetComponent<engine::Collider>();

    auto& wall = engine::scenes.CreateObject(Resource::dragColliderName).AddComponent<engine::BoxCollider3D>();
    wall.size = {1, 1, 1};
    // A depth of 1 centred at 0.5 reaches from 0 to 1 on the forward axis, which puts the face at
    // the object's own place.
    wall.center = {0, 0, 0.5f};
    return wall;
}

bool DragTrack::CreateEndColliders(Moveable_Drag& draggable)
{
    for (engine::Ref<engine::Collider>* end : {&draggable.maxCollider, &draggable.minCollider})
    {
        // An end that exists is kept, so connecting again doesn't make a second pair.
        if (*end) continue;

        *end = &CreateEndCollider();
        for (auto* part : (*end)->Owner().GetComponentsInChildren<engine::Collider>(true))
        {
            part->isForOneBody = true;
            part->onlyBody = draggable.Rigidbody();
        }
    }
    return draggable.maxCollider && draggable.minCollider;
}

void DragTrack::AssignColliders(Moveable_Drag& draggable)
{
    if (UsesEndColliders() && draggable.minCollider && draggable.maxCollider)
    {
        for (engine::Collider* end : {draggable.maxCollider.Get(), draggable.minCollider.Get()})
        {
            engine::Transform& place = end->GetTransform();
            // The quarter turn is added to the rotation that the end has now, so a subclass must
            // set that rotation afresh before each call. It points the wall's depth against its
            // former up axis.
            place.SetRotation(engine::Quaternion::AngleAxis(90, place.GetRight()) * place.GetRotation());
            if (!colliderMaterial.empty()) end->material = colliderMaterial;
            end->Owner().SetParent(&Owner());
            const bool isUpper = end == draggable.maxCollider;
            end->Owner().name = draggable.GetName() + (isUpper ? "_UpperLimit" : "_LowerLimit");
        }
    }
    // This comes last so that the scan meets the ends just placed.
    LimitCollisions(draggable);
}

void DragTrack::OnDisconnect(Moveable_Drag& draggable)
{
    for (engine::Collider* end : {draggable.maxCollider.Get(), draggable.minCollider.Get()})
    {
        if (end) engine::Destroy(&end->Owner());
    }
    // CreateEndColliders skips an end that is set, so both are cleared to get new ones at the next
    // connection.
    draggable.maxCollider = draggable.minCollider = nullptr;
}

void DragTrack::LimitCollisions(Moveable_Drag& draggable)
{
    const auto own = draggable.Owner().GetComponentsInChildren<engine::Collider3D>();
    const engine::Collider* upper = draggable.maxCollider;
    const engine::Collider* lower = draggable.minCollider;
    const Player* player = KickStarter::player();
    for (const engine::Collider3D* other : engine::scenes.FindAll<engine::Collider3D>())
    {
        if (!other->IsEnabled()) continue;

        const bool isEnd = other == upper || other == lower;
        if (other->GetComponent<Vel_Trigger>()) continue;

        const bool isElsewhere = &other->Owner() != &draggable.Owner();
        // Later tests override earlier ones. Objects without a body are ignored at first, then
        // moveables and the player follow the draggable's settings, and the ends come last so that
        // nothing before can switch them off.
        bool isIgnored = !other->GetComponent<engine::Body>() || !isElsewhere;
        if (draggable.ignoreMoveableRigidbodies && other->GetComponent<Moveable>()) isIgnored = true;
        if (player && &other->Owner() == &player->Owner()) isIgnored = draggable.ignorePlayerCollider;
        if (isEnd) isIgnored = false;
        for (const engine::Collider3D* part : own)
        {
            if (part->IsEnabled()) engine::bodies.IgnoreCollision(*other, *part, isIgnored);
        }
    }
}

// --- What the kinds have in common ---

bool DragTrack::IsDirectionRefused(const Moveable_Drag& draggable, float amount)
{
    switch (draggable.dragTrackDirection)
    {
    case DragTrackDirection::NoRestriction: return false;
    case DragTrackDirection::ForwardOnly: return amount < 0;
    case DragTrackDirection::BackwardOnly: return amount > 0;
    }
    return false;
}

float DragTrack::Approach(const Moveable_Drag& draggable, float target, float speed)
{
    // With a frame time of 0.02 and a speed of 0.1 the part is 0.2, so a value of 0.5 goes to 0.6
    // on its way to 1. The clamp keeps a long frame from overshooting.
    const float part = engine::Clamp01(engine::clock.GetFrameTime() * speed * 100);
    return draggable.trackValue + (target - draggable.trackValue) * part;
}

void DragTrack::ApplyWeightlessForce(float amount, float alignment, Moveable_Drag& draggable)
{
    // The subclasses pass the dot product of two unit vectors, so 0.3 rejects a force more than
    // about 73 degrees off the direction of travel. The mass test also guards the division below.
    if (std::abs(alignment) < 0.3f || draggable.simulatedMass <= 0) return;

    const float speed = engine::clock.GetFrameTime() * 0.01f / draggable.simulatedMass;
    ApplyAutoForce(draggable.trackValue + amount, speed, draggable, false);
}

float DragTrack::GetRemainingPart(const Moveable_Drag& draggable, float target) const
{
    if (!Loops()) return engine::Clamp01(target) - draggable.trackValue;

    // On a loop, going from 0.9 to 0.1 gives -0.8, which becomes 0.2 across the seam.
    const float part = target - draggable.trackValue;
    if (part > 0.5f) return part - 1;
    if (part < -0.5f) return part + 1;
    return part;
}

float DragTrack::GetScreenAngleProportion(engine::Vector2 point, const engine::Vector3& offset, float extraAngle,
                                          const Moveable_Drag* draggable) const
{
    const engine::Camera* camera = KickStarter::CameraMain();
    if (!camera) return 0;

    const auto onScreen = [&](const engine::Vector3& place)
    { return engine::Vector2(camera->WorldToScreen(place + offset)); };
    const engine::Vector2 centre = onScreen(GetTransform().GetPosition());
    const engine::Vector2 start = onScreen(GetGizmoPosition(0)) - centre;
    float angle = AdvGame::SignedAngle(start, point - centre);
    float end = AdvGame::SignedAngle(start, onScreen(GetGizmoPosition(1)) - centre);
    // Seen from behind, it turns the other way.
    if (Dot(GetTransform().GetForward(), camera->GetTransform().GetForward()) < 0)
    {
        angle = -angle;
        end = -end;
    }
    angle += extraAngle;
    // Both angles are counted forward from the start, so an arc that ends at -90 is one of 270
    // degrees and not a short one backwards.
    if (angle < 0) angle += 360;
    if (end < 0) end += 360;

    const float whole = Loops() ? 360 : end;
    if (whole == 0) return 0;
    // The gap outside the arc is split in the middle. For an end at 60 the limit is 210, so 350
    // becomes -10, just before the start, while 200 stays beyond the end.
    if (angle > whole / 2 + 180) angle -= 360;

    const float proportion = angle / whole;
    if (!Loops() || !draggable) return proportion;

    // The result is kept within half a turn of the draggable, so that a step towards it can cross
    // the seam: at 0.9, a proportion of 0.1 is returned as 1.1.
    const float current = draggable->GetPositionAlong();
    if (current - proportion > 0.5f) return proportion + 1;
    if (proportion - current > 0.5f) return proportion - 1;
    return proportion;
}

} // namespace Vel
