/*
 * Declares a track bent into a circle or part of one, where value 0 lies on its right axis at the
 * given radius and value 1 at the full angle. Whether it loops decides the rest: a loop counts as
 * 360 degrees and has no end colliders, while an open arc can have one at each end.
 */
#pragma once
#include "interaction/dragging/DragTrack.h"

namespace Vel
{

/// An arc around its place, about its forward axis.
class DragTrack_Curved : public DragTrack
{
    REFLECT(DragTrack_Curved, DragTrack, maxAngle, radius, doLoop, generateColliders)

public:
    float maxAngle = 60; ///< degrees
    float radius = 2;
    bool doLoop = false;
    bool generateColliders = true;

    // Calculations use this and not the field, which a loop ignores: with doLoop set, 60 still
    // gives 360.
    float MaxAngle() const { return Loops() ? 360 : maxAngle; }

    bool TypeSupportsSnapConnections() const override { return true; }
    bool Loops() const override { return doLoop || maxAngle == 360; }
    // A loop has no end to stop at, so generateColliders counts only for an open arc.
    bool UsesEndColliders() const override { return !Loops() && generateColliders; }
    float GetDecimalAlong(const Moveable_Drag& draggable) const override;
    void SetPositionAlong(float proportionAlong, Moveable_Drag& draggable) override;
    void Connect(Moveable_Drag& draggable) override;
    void ApplyDragForce(const engine::Vector3& force, Moveable_Drag& draggable) override;
    float GetScreenPointProportionAlong(engine::Vector2 point, const engine::Vector3& grabRelativePosition,
                                        const Moveable_Drag* draggable) const override;
    void ApplyAutoForce(float position, float speed, Moveable_Drag& draggable, bool ignoreMaxSpeed) override;
    void UpdateDraggable(Moveable_Drag& draggable) override;
    void SnapToTrack(Moveable_Drag& draggable, bool onStart) override;
    engine::Vector3 GetGizmoPosition(float proportionAlong) const override;
    engine::Vector3 GetForceToPosition(const Moveable_Drag& draggable, float targetProportion) const override;
    float GetMoveSoundIntensity(float deltaTrackPosition) const override;
    float GetForceDotProduct(const engine::Vector3& force, const Moveable_Drag& draggable) const override;
    void AssignColliders(Moveable_Drag& draggable) override;

    /// Only the nearer end is solid, since both may lie at the same place.
    void UpdateColliders(float trackValue, Moveable_Drag& draggable) const;

private:
    // Connect must set this before AssignColliders, which swings both ends into place from here.
    engine::Vector3 startPosition;

    engine::Quaternion GetTurn(float proportionAlong) const;
};

} // namespace Vel
