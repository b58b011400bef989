#pragma once
#include "interaction/dragging/DragBase.h"
#include "interaction/dragging/TrackMove.h"
#include "scripting/LerpUtils.h"
#include <optional>

namespace Vel
{

class DragTrack;
class Interaction;
class Player;

/// What a drag does to an object.
enum class DragMode
{
    LockToTrack,
    RotateOnly,
    MoveAlongPlane
};
ENUM_NAMES(DragMode, LockToTrack, RotateOnly, MoveAlongPlane)

enum class AlignDragMovement
{
    AlignToCamera,
    AlignToPlane
};
ENUM_NAMES(AlignDragMovement, AlignToCamera, AlignToPlane)

enum class DragTrackDirection
{
    NoRestriction,
    ForwardOnly,
    BackwardOnly
};
ENUM_NAMES(DragTrackDirection, NoRestriction, ForwardOnly, BackwardOnly)

/// An object that the player drags along a track, across a plane, or round itself.
class Moveable_Drag : public DragBase
{
    REFLECT(Moveable_Drag, DragBase, dragMode, track, dragTrackDirection, retainOriginalTransform, setOnStart,
            trackValueOnStart, applyGravity, actionListSource, interactionOnMove, interactionOnDrop,
            actionListAssetOnMove, actionListAssetOnDrop, moveParameterID, dropParameterID, alignMovement, plane,
            noGravityWhenHeld, moveWithRigidbody, simulatedMass)

public:
    DragMode dragMode = DragMode::LockToTrack;
    engine::Ref<DragTrack> track;
    DragTrackDirection dragTrackDirection = DragTrackDirection::NoRestriction; ///< which drags along it count
    bool retainOriginalTransform = false; ///< the children stay where they are when it comes to the track
    bool setOnStart = true;               ///< begins at `trackValueOnStart`, and otherwise at the nearest place
    float trackValueOnStart = 0;
    bool applyGravity = false; ///< also falls while it is on a track
    ActionListSource actionListSource = ActionListSource::InScene;
    engine::Ref<Interaction> interactionOnMove; ///< over and over, while it moves
    engine::Ref<Interaction> interactionOnDrop;
    engine::Ref<ActionListAsset> actionListAssetOnMove;
    engine::Ref<ActionListAsset> actionListAssetOnDrop;
    int moveParameterID = -1; ///< the script's parameter that takes this object; -1 for none
    int dropParameterID = -1;
    AlignDragMovement alignMovement = AlignDragMovement::AlignToCamera;
    engine::Ref<engine::SceneObject> plane; ///< its up axis leads away from the plane
    bool noGravityWhenHeld = true;
    bool moveWithRigidbody = true;
    float simulatedMass = 0.2f; ///< without a physics body: how soon it comes to rest

    // What tracks use

    float trackValue = 0;
    int revolutions = 0;        ///< whole turns on a hinge
    engine::Vector3 dragVector; ///< where a hinge was grabbed
    float colliderRadius = 0.5f;
    int regionID = 0;                          ///< the region of the track that it is in; -1 for none
    bool canCallSnapEvents = true;             ///< of a region, once for each release
    engine::Ref<engine::Collider> maxCollider; ///< at the ends of the track
    engine::Ref<engine::Collider> minCollider;

    bool UsesRigidbody() const { return moveWithRigidbody && Rigidbody(); }
    void StopBody();
    engine::Vector3 LimitToMaxSpeed(const engine::Vector3& force, bool ignoreMaxSpeed) const;
    /// The way in which pushing at the grab point turns it about its up axis.
    engine::Vector3 GetScrewVector() const;

    /// The track's value, and a whole one for each turn on a hinge.
    float GetPositionAlong() const;
    void SnapToTrack(DragTrack* newTrack, float positionAlong);
    void SnapToTrack(DragTrack* newTrack, int snapRegionID);

    /// At once without a speed. It ends where it hits something on one of the layers, or when the player grabs it.
    void AutoMoveAlongTrack(float targetValue, float speed, bool removePlayerControl,
                            engine::LayerMask blockLayers = engine::Layers::MaskOf(0), int snapID = -1);
    void StopAutoMove(bool snapToTarget = true);
    /// Unless it has to be accurate, it counts as over a little before its end.
    bool IsAutoMoving(bool beAccurate = true);
    /// For a save, from which it goes on.
    TrackMove GetAutoMove() const;
    void GoOnMoving(const TrackMove& move);

    void UpdateMovement() override;
    void _FixedUpdate() override;
    void DrawGrabIcon() override;
    void Grab(const engine::Vector3& grabPosition) override;
    void LetGo(bool ignoreInteractions = false) override;
    void ApplyDragForce(const engine::Vector3& force, const engine::Vector3& mousePosition,
                        float newDistanceToCamera) override;

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnCollisionEntered(engine::Collider& other) override;
    void OnSetPlayer(Player* player) override;

private:
    static constexpr float torqueDamping = 10;

    engine::Vector3 grabPositionRelative;
    float grabDistance = 0.5f;
    std::optional<TrackMove> activeAutoMove;
    bool canPlayCollideSound = false;
    float lastFrameTrackValue = 0;

    // Without a physics body
    engine::Vector3 thisFrameTorque; ///< degrees for each physics step
    LerpUtils::Vector3Lerp torqueDampingLerp = LerpUtils::Vector3Lerp(true);
    engine::Vector3 lastFrameForce;
    float lastFrameTotalPositionAlong = 0;
    float heldIntensity = 0; ///< how much of the last drag goes on after the release

    // While it follows the cursor
    float screenToWorldOffset = 0;
    float lastFrameTotalCursorPositionAlong = 0;
    bool endLocked = false; ///< the cursor has left the ends of the track

    bool IsOnTrack() const { return dragMode == DragMode::LockToTrack && track; }
    void FindColliderRadius();
    /// The wall at an end of the track lets it go.
    bool IsLeaving(const engine::Collider& wall) const;
    void InitToTrack();
    void SetGravity(bool isOn);
    void CheckGameplayBlockers() const;
    void RunInteraction(bool onMove);

    void ComeToRest();
    void GrabOnTrack(const engine::Vector3& grabPosition);
    void MoveAcrossPlane(const engine::Vector3& force);
    void RotateByDrag(const engine::Vector3& force);
    void FollowCursor(engine::Vector2 cursor);
    /// On a track that loops, the same place, but not more than half a turn away.
    float TakeShortWay(float target) const;
    void PushAlongTrack(engine::Vector3 force);
    void MoveOnTrack();
    void GlideOn();
    void PlayEndSound();
    /// Also runs the script of the region there. What comes of the move then shows in the next frame.
    bool HasReachedTarget(TrackMove move, bool beAccurate);
};

} // namespace Vel
