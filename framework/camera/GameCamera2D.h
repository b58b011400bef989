#pragma once
#include "camera/BackgroundConstraint.h"
#include "camera/CursorInfluenceCamera.h"

namespace engine
{
class Renderer;
}

namespace Vel
{

/// Follows its target in a 2D scene: an orthographic camera moves, a perspective one shifts its vanishing point.
class GameCamera2D : public CursorInfluenceCamera
{
    REFLECT(GameCamera2D, CursorInfluenceCamera, lockHorizontal, lockVertical, limitHorizontal, limitVertical,
            backgroundConstraint, autoScaleToFitBackgroundConstraint, constrainHorizontal, constrainVertical, freedom,
            dampSpeed, directionInfluence, afterOffset, doSnapping, unitSnap)

public:
    bool lockHorizontal = true; ///< doesn't follow along this axis
    bool lockVertical = true;
    bool limitHorizontal = false; ///< keeps to the range below
    bool limitVertical = false;
    engine::Ref<engine::Renderer> backgroundConstraint; ///< gives the ranges: the view stays within it
    bool autoScaleToFitBackgroundConstraint = false;    ///< zooms in when the view is larger
    engine::Vector2 constrainHorizontal;
    engine::Vector2 constrainVertical;
    engine::Vector2 freedom;            ///< by how much the target can move without the camera
    float dampSpeed = 0.9f;             ///< the part of the way that is gone in a second
    engine::Vector2 directionInfluence; ///< looks ahead in the direction of the target
    engine::Vector2 afterOffset;
    bool doSnapping = false;
    float unitSnap = 0.1f;

    void _Update() override;
    void MoveCameraInstant() override;
    void MoveCamera();
    void SnapToOffset();
    /// Goes on from where it was in a saved game, since it leaves its target some freedom.
    void ReturnTo(const engine::Vector3& position);
    bool Is2D() const override { return true; }
    engine::DepthSorting TransparencySortMode() override;
    engine::Vector2 CreateRotationOffset() override;
    engine::Vector2 GetPerspectiveOffset() const override { return GetSnapOffset(); }
    void SetPerspectiveOffset(engine::Vector2 offset) { perspectiveOffset = offset; }
    engine::Vector2 GetSnapOffset() const;
    /// With which the camera would have a place in its middle.
    engine::Vector2 GetOffsetForPosition(const engine::Vector3& targetPosition);

    void UpdateBackgroundConstraint();
    /// The place from which offsets count.
    void SetOriginalPosition();
    void ForceRecordOriginalPosition() { SetOriginalPosition(); }

    /// As the scene needs it, for those who prepare scenes.
    void SetCorrectRotation();
    bool IsCorrectRotation() const;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;

private:
    engine::Vector2 perspectiveOffset;
    engine::Vector2 trackedOffset; ///< where the target leads the camera, with nothing added
    engine::Vector2 desiredOffset;
    engine::Vector3 originalPosition;
    bool haveSetOriginalPosition = false;
    float lastOrthographicSize = 0;
    BackgroundConstraint constraint;

    void SetDesired();
    void SetProjection();
    void OnTeleport(engine::SceneObject* object);
};

} // namespace Vel
