#pragma once
#include "camera/BackgroundConstraint.h"
#include "camera/_Camera.h"
#include "engine/reflect/EnumNames.h"

namespace engine
{
class SpriteRenderer;
}

namespace Vel
{

enum class RotationLock
{
    Free,
    Locked,
    Limited
};
ENUM_NAMES(RotationLock, Free, Locked, Limited)

/// The player drags the view of a 2D scene. It slows down towards its limits.
class GameCamera2DDrag : public _Camera
{
    REFLECT(GameCamera2DDrag, _Camera, xLock, yLock, xSpeed, ySpeed, xAcceleration, xDeceleration, yAcceleration,
            yDeceleration, invertX, invertY, minX, maxX, minY, maxY, xOffset, yOffset, xPadding, yPadding,
            backgroundConstraint, autoScaleToFitBackgroundConstraint)

public:
    RotationLock xLock = RotationLock::Free;
    RotationLock yLock = RotationLock::Free;
    float xSpeed = 5, ySpeed = 5;
    float xAcceleration = 5, xDeceleration = 5;
    float yAcceleration = 5, yDeceleration = 5;
    bool invertX = false, invertY = false; ///< the view goes with the drag, rather than the scene
    float minX = 0, maxX = 0;              ///< where the camera can be, in the world
    float minY = 0, maxY = 0;
    float xOffset = 0, yOffset = 0;
    float xPadding = 5, yPadding = 5;                         ///< from a limit, where it begins to slow down
    engine::Ref<engine::SpriteRenderer> backgroundConstraint; ///< gives the limits: the view stays within it
    bool autoScaleToFitBackgroundConstraint = false;          ///< zooms in when the view is larger

    void _Update() override;
    bool Is2D() const override { return isIn2D; }
    engine::Vector2 GetPerspectiveOffset() const override { return perspectiveOffset; }
    virtual engine::Vector2 GetInputVector() const;

    void UpdateBackgroundConstraint();
    void SetOriginalPosition();

    /// How far and how fast the view was dragged.
    engine::Vector2 GetPosition() const { return position; }
    void SetPosition(engine::Vector2 newPosition) { position = newPosition; }
    engine::Vector2 DeltaPosition() const { return deltaPosition; }
    void SetDeltaPosition(engine::Vector2 newDelta) { deltaPosition = newDelta; }

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    engine::Vector2 deltaPosition;
    engine::Vector2 position;
    engine::Vector2 perspectiveOffset;
    engine::Vector3 originalPosition;
    bool isIn2D = false;
    float lastOrthographicSize = 0;
    BackgroundConstraint constraint;

    static void StopAtLimit(engine::Vector2 limits, float origin, float& delta, float& dragged);
    void SetProjection();
};

} // namespace Vel
