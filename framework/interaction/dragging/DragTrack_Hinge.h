#pragma once
#include "interaction/dragging/DragTrack.h"

namespace Vel
{

/// Turns a draggable in place, about its forward axis.
class DragTrack_Hinge : public DragTrack
{
    REFLECT(DragTrack_Hinge, DragTrack, maxAngle, radius, doLoop, limitRevolutions, maxRevolutions, alignDragToFront)

public:
    float maxAngle = 60; ///< degrees
    float radius = 2;    ///< of the circle that its start and end are shown on
    bool doLoop = false;
    bool limitRevolutions = false;
    int maxRevolutions = 0;
    bool alignDragToFront = false; ///< the drag counts as if the draggable had not been turned

    float MaxAngle() const { return Loops() ? 360 : maxAngle; }
    /// From the axis straight to the point.
    engine::Vector3 GetAxisOffset(const engine::Vector3& grabPosition) const;

    bool Loops() const override { return doLoop || maxAngle >= 360; }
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

private:
    void CountRevolutions(float oldValue, Moveable_Drag& draggable);
    static void StopSpin(Moveable_Drag& draggable);
};

} // namespace Vel
