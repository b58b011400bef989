#pragma once
#include "camera/CursorInfluenceCamera.h"
#include <optional>

namespace Vel
{

/// What of the target's movement drives the camera's place, pitch or lens.
enum class CameraLocConstrainType
{
    TargetX,
    TargetZ,
    TargetAcrossScreen,
    TargetIntoScreen,
    SideScrolling, ///< keeps the target in a band around the camera
    TargetHeight
};
ENUM_NAMES(CameraLocConstrainType, TargetX, TargetZ, TargetAcrossScreen, TargetIntoScreen, SideScrolling, TargetHeight)

/// What of it drives the camera's spin.
enum class CameraRotConstrainType
{
    TargetX,
    TargetZ,
    TargetAcrossScreen,
    TargetIntoScreen,
    LookAtTarget
};
ENUM_NAMES(CameraRotConstrainType, TargetX, TargetZ, TargetAcrossScreen, TargetIntoScreen, LookAtTarget)

/// A camera of a 3D scene. Each part of its place, its rotation and its lens is locked or moves with the target.
class GameCamera : public CursorInfluenceCamera
{
    REFLECT(GameCamera, CursorInfluenceCamera, actFromDefaultPlayerStart, lockXLocAxis, lockYLocAxis, lockZLocAxis,
            lockXRotAxis, lockYRotAxis, lockFOV, xLocConstrainType, yLocConstrainType, zLocConstrainType,
            xRotConstrainType, yRotConstrainType, xGradient, yGradientLoc, zGradient, xGradientRot, yGradient,
            FOVGradient, xOffset, yOffsetLoc, zOffset, xOffsetRot, yOffset, FOVOffset, xFreedom, yFreedom, zFreedom,
            limitX, limitYLoc, limitZ, limitXRot, limitY, limitFOV, targetHeight, targetXOffset, targetZOffset,
            constrainX, constrainYLoc, constrainZ, constrainXRot, constrainY, constrainFOV, directionInfluence,
            dampSpeed, focalPointIsTarget)

public:
    bool actFromDefaultPlayerStart = true; ///< the target's movement counts from there, not from where it stood
    bool lockXLocAxis = true, lockYLocAxis = true, lockZLocAxis = true;
    bool lockXRotAxis = true; ///< the pitch
    bool lockYRotAxis = true; ///< the spin
    bool lockFOV = true;      ///< the size of an orthographic camera
    CameraLocConstrainType xLocConstrainType = CameraLocConstrainType::TargetX;
    CameraLocConstrainType yLocConstrainType = CameraLocConstrainType::TargetHeight;
    CameraLocConstrainType zLocConstrainType = CameraLocConstrainType::TargetX;
    CameraLocConstrainType xRotConstrainType = CameraLocConstrainType::TargetHeight;
    CameraRotConstrainType yRotConstrainType = CameraRotConstrainType::TargetX;
    // For each unit that the target moves
    float xGradient = 1, yGradientLoc = 1, zGradient = 1;
    float xGradientRot = 2, yGradient = 2;
    float FOVGradient = 2;
    float xOffset = 0, yOffsetLoc = 0, zOffset = 0;
    float xOffsetRot = 0, yOffset = 0;
    float FOVOffset = 0;
    float xFreedom = 2, yFreedom = 2, zFreedom = 2; ///< half the band of side-scrolling
    bool limitX = false, limitYLoc = false, limitZ = false;
    bool limitXRot = false, limitY = false;
    bool limitFOV = false;
    // The point to look at, from the target
    float targetHeight = 0;
    float targetXOffset = 0, targetZOffset = 0;
    engine::Vector2 constrainX, constrainYLoc, constrainZ;
    engine::Vector2 constrainXRot, constrainY;
    engine::Vector2 constrainFOV;
    float directionInfluence = 0; ///< looks ahead in the direction of the target
    float dampSpeed = 0.9f;       ///< the part of the way that is gone in a second
    bool focalPointIsTarget = false;

    void SwitchTarget(engine::Transform* newTarget) override;
    void _Update() override;
    void MoveCameraInstant() override;
    bool AllLocked() const;

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    engine::Vector3 trackedPosition; ///< of side-scrolling, with nothing added
    engine::Vector3 desiredPosition;
    float desiredSpin = 0, desiredPitch = 0, desiredFOV = 0;
    std::optional<engine::Vector3> originalTargetPosition; ///< from where its movement counts
    engine::Vector3 originalPosition;
    float originalSpin = 0, originalPitch = 0, originalFOV = 0;
    bool haveSetOriginalPosition = false;

    void SetOriginalPosition();
    void SetTargetOriginalPosition();
    float GetDesiredPosition(float originalValue, float gradient, float offset, CameraLocConstrainType constrainType);
    void SetDesired();
    void SetDesiredAxes();
    float ReadLens();
    void WriteLens(float value);
    void Turn(float pitch, float speed);
    void SetFocalPoint();
};

} // namespace Vel
