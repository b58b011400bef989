/*
 * Declares a track along a straight line, with the settings that decide how an object turns on the
 * way, how long the line is and whether its ends are closed by colliders. The overrides share
 * these public fields and read them on each call, so a changed length or rotation type takes
 * effect the next time the object is placed or pushed.
 */
#pragma once
#include "interaction/dragging/DragTrack.h"

namespace Vel
{

/// How something turns while it goes along a straight track.
enum class DragRotationType
{
    None,
    // About the track's forward axis, by an angle that depends on the collider radius.
    Roll,
    // About the track's up axis, by the same angle times screwThread.
    Screw
};
ENUM_NAMES(DragRotationType, None, Roll, Screw)

/// A line from its place along its up axis.
class DragTrack_Straight : public DragTrack
{
    REFLECT(DragTrack_Straight, DragTrack, rotationType, maxDistance, dragMustScrew, screwThread, generateColliders)

public:
    DragRotationType rotationType = DragRotationType::None;
    // At 0 the track has no extent, and the proportions measured from an object's position are 0
    // instead of a division by zero.
    float maxDistance = 2;      ///< its length
    bool dragMustScrew = false; ///< the player has to turn a screw rather than push it
    // Scales the angle turned over the track's length; when positive, its square root also divides
    // the drag force.
    float screwThread = 1;
    // Matters only for objects moved by a rigidbody; AssignColliders makes no end colliders for
    // others.
    bool generateColliders = true;

    bool TypeSupportsSnapConnections() const override { return true; }
    bool UsesEndColliders() const override { return generateColliders; }
    float GetDecimalAlong(const Moveable_Drag& draggable) const override;
    void SetPositionAlong(float proportionAlong, Moveable_Drag& draggable) override;
    void Connect(Moveable_Drag& draggable) override { AssignColliders(draggable); }
    void ApplyDragForce(const engine::Vector3& force, Moveable_Drag& draggable) override;
    float GetScreenPointProportionAlong(engine::Vector2 point, const engine::Vector3& grabRelativePosition,
                                        const Moveable_Drag* draggable) const override;
    void ApplyAutoForce(float position, float speed, Moveable_Drag& draggable, bool ignoreMaxSpeed) override;
    void UpdateDraggable(Moveable_Drag& draggable) override;
    void SnapToTrack(Moveable_Drag& draggable, bool onStart) override;
    bool IconIsStationary() const override;
    engine::Vector3 GetGizmoPosition(float proportionAlong) const override;
    engine::Vector3 GetForceToPosition(const Moveable_Drag& draggable, float targetProportion) const override;
    float GetMoveSoundIntensity(float deltaTrackPosition) const override;
    float GetForceDotProduct(const engine::Vector3& force, const Moveable_Drag& draggable) const override;
    void AssignColliders(Moveable_Drag& draggable) override;

    void SetRotation(Moveable_Drag& draggable, float proportionAlong) const;
};

} // namespace Vel
