#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"

namespace engine
{
class Camera;
enum class DepthSorting;
} // namespace engine

namespace Vel
{

class Char;

/// A view of the scene that the main camera can take. Its own engine camera, on the same object or on a child, only
/// says what is seen, and draws nothing unless the screen is split.
class _Camera : public engine::Component
{
    REFLECT(_Camera, engine::Component, targetIsPlayer, target, isDragControlled, focalDistance, updateWhilePaused,
            is2D)

public:
    bool targetIsPlayer = true;
    engine::Ref<engine::Transform> target; ///< what it follows, when that is not the player
    bool isDragControlled = false;         ///< the player moves it by dragging
    float focalDistance = 10;
    bool updateWhilePaused = false;
    bool is2D = false;

    /// None, after a warning, when there is no engine camera.
    engine::Camera* Camera();
    /// That of the engine camera.
    engine::Transform& CameraTransform();

    /// Once a frame.
    virtual void _Update() {}
    virtual void SwitchTarget(engine::Transform* newTarget);
    /// Follows the player again, after another one became active.
    virtual void ResetTarget();
    /// To where it is heading.
    virtual void MoveCameraInstant() {}

    virtual bool Is2D() const { return is2D; }
    /// By how much the cursor moves the view.
    virtual engine::Vector2 CreateRotationOffset() { return {}; }
    /// Whether it moves the camera sideways, rather than turn it.
    virtual bool CursorOffsetForcesTranslation() const { return false; }
    virtual engine::Vector2 GetPerspectiveOffset() const { return {}; }
    virtual engine::DepthSorting TransparencySortMode();

    /// What it follows; may be none.
    engine::Transform* Target() const;
    engine::Vector3 TargetForward() const;

    /// The player sees through it.
    bool IsActive() const;
    void MakeActive();

    // As the camera stands on the ground
    engine::Vector3 ForwardVector() const;
    engine::Vector3 RightVector() const;
    /// x forwards, z to the right.
    engine::Vector3 PositionRelativeToCamera(const engine::Vector3& position) const;

    /// Draws beside the main camera.
    void SetSplitScreen();
    void RemoveSplitScreen();

    /// The ends of the range may come in either order. An angle may lie a turn beyond it.
    static float ConstrainAxis(float desired, engine::Vector2 range, bool isAngle);

protected:
    engine::Ref<Char> targetChar;

    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;

    /// The part of the way to go in this frame, when `speed` of it is gone in a second.
    float GetLerpSpeed(float speed) const;

private:
    engine::Ref<engine::Camera> ownCamera;
    bool isCameraMissed = false; ///< and was reported
};

} // namespace Vel
