#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/math/Quaternion.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"
#include "interaction/dragging/TrackSnapData.h"
#include <memory>

namespace Vel
{

/// How the player's drag moves what is on a track.
enum class DragMovementCalculation
{
    DragVector,    ///< pushes it
    CursorPosition ///< it comes to where the track is nearest to the cursor
};
ENUM_NAMES(DragMovementCalculation, DragVector, CursorPosition)

/// What a draggable can be moved along. Its place there is the track's value, from 0 to 1.
///
/// Draggables that move with a physics body are pushed, and stop at a collider at each end. The others are put where
/// they belong.
class DragTrack : public engine::Component
{
    REFLECT(DragTrack, engine::Component, colliderMaterial, discSize, handleColour, dragMovementCalculation, doSnapping,
            allTrackSnapData, snapSpeed, onlySnapOnPlayerRelease, preventEndToEndJumping, actionListSource)

public:
    std::string colliderMaterial; ///< of the colliders at its ends
    float discSize = 0.2f;        ///< this and the colour are for editing
    engine::Color handleColour = engine::Color::White;
    DragMovementCalculation dragMovementCalculation = DragMovementCalculation::DragVector;
    bool doSnapping = false; ///< draggables glide to the nearest region
    std::vector<std::shared_ptr<TrackSnapData>> allTrackSnapData;
    float snapSpeed = 100;
    bool onlySnapOnPlayerRelease = false;
    bool preventEndToEndJumping = false; ///< the cursor can't take a draggable from one end to the other by a short cut
    ActionListSource actionListSource = ActionListSource::InScene;

    // --- What each kind of track knows ---

    virtual bool TypeSupportsSnapConnections() const { return false; }
    virtual bool Loops() const { return false; }
    virtual bool UsesEndColliders() const { return false; }
    virtual float GetDecimalAlong(const Moveable_Drag& /*draggable*/) const { return 0; }
    virtual void SetPositionAlong(float proportionAlong, Moveable_Drag& draggable);
    virtual void Connect(Moveable_Drag& /*draggable*/) {}
    virtual void ApplyDragForce(const engine::Vector3& /*force*/, Moveable_Drag& /*draggable*/) {}
    /// The value where the track is nearest to a point on the screen. It may lie beyond the ends.
    virtual float GetScreenPointProportionAlong(engine::Vector2 /*point*/,
                                                const engine::Vector3& /*grabRelativePosition*/,
                                                const Moveable_Drag* /*draggable*/) const
    {
        return 0;
    }
    /// One step towards a value.
    virtual void ApplyAutoForce(float /*position*/, float /*speed*/, Moveable_Drag& /*draggable*/,
                                bool /*ignoreMaxSpeed*/)
    {
    }
    /// Once a frame.
    virtual void UpdateDraggable(Moveable_Drag& draggable);
    /// Puts the draggable back on the track where it has left it.
    virtual void SnapToTrack(Moveable_Drag& /*draggable*/, bool /*onStart*/) {}
    virtual bool IconIsStationary() const { return false; }
    virtual engine::Vector3 GetGizmoPosition(float proportionAlong) const;
    virtual engine::Vector3 GetForceToPosition(const Moveable_Drag& /*draggable*/, float /*targetProportion*/) const
    {
        return {};
    }
    virtual float GetMoveSoundIntensity(float /*deltaTrackPosition*/) const { return 0; }
    /// How far a force goes along the track.
    virtual float GetForceDotProduct(const engine::Vector3& /*force*/, const Moveable_Drag& /*draggable*/) const
    {
        return 0;
    }
    virtual void AssignColliders(Moveable_Drag& draggable);

    static bool IsDirectionRefused(const Moveable_Drag& draggable, float amount);
    void OnDisconnect(Moveable_Drag& draggable);
    void OnLetGo(Moveable_Drag& draggable) { DoSnapCheck(draggable); }
    float GetMinDistanceToScreenPoint(engine::Vector2 point, const Moveable_Drag& draggable) const;

    // --- Regions ---

    TrackSnapData* GetSnapData(int regionID) const;
    float GetRegionPositionAlong(int regionID) const;
    bool IsWithinTrackRegion(float trackValue, int regionID) const;

protected:
    void DoRegionAudioCheck(Moveable_Drag& draggable) const;
    void DoSnapCheck(Moveable_Drag& draggable);
    void DoConnectionCheck(Moveable_Drag& draggable);
    void SnapToNearest(Moveable_Drag& draggable);
    /// The draggable touches only the track's ends, other bodies, and the player unless told otherwise.
    void LimitCollisions(Moveable_Drag& draggable);
    /// At both ends, for a draggable with a body. True when it now has them.
    static bool CreateEndColliders(Moveable_Drag& draggable);
    static engine::Collider& CreateEndCollider();

    static engine::Vector3 RotatePointAroundPivot(const engine::Vector3& point, const engine::Vector3& pivot,
                                                  const engine::Quaternion& rotation)
    {
        return pivot + rotation * (point - pivot);
    }

    // What the kinds have in common

    /// The value a step nearer to the target, for what has no body.
    static float Approach(const Moveable_Drag& draggable, float target, float speed);
    /// Pushes a draggable without a body, unless the force goes mostly across.
    void ApplyWeightlessForce(float amount, float alignment, Moveable_Drag& draggable);
    /// Where a point on the screen lies on an arc from the track's start to its end, seen from its centre.
    float GetScreenAngleProportion(engine::Vector2 point, const engine::Vector3& offset, float extraAngle,
                                   const Moveable_Drag* draggable) const;
    /// The part of the way that is left, the short way round where the track loops.
    float GetRemainingPart(const Moveable_Drag& draggable, float target) const;
};

} // namespace Vel
