/*
 * Moves, turns and zooms a camera after a target, inside the locks and limits set for each axis.
 * SetDesired works out a goal from the camera's original pose and the way the target has gone
 * since its own origin; _Update then goes part of the way there in each frame, while
 * MoveCameraInstant jumps to it. Position comes before rotation in both, since looking at the
 * target depends on where the camera stands.
 */
#include "camera/GameCamera.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "navigation/PlayerStart.h"

REGISTER_TYPE(Vel::GameCamera)

namespace Vel
{

// --- Its life ---

void GameCamera::OnCreated()
{
    CursorInfluenceCamera::OnCreated();
    SetOriginalPosition();

    desiredPosition = trackedPosition = originalPosition;
    desiredSpin = originalSpin;
    desiredPitch = originalPitch;
    desiredFOV = originalFOV;
    const auto constrain = [](float& value, bool isLocked, bool isLimited, engine::Vector2 range, bool isAngle = false)
    {
        // A locked axis keeps its original value, even outside its limits.
        if (!isLocked && isLimited) value = ConstrainAxis(value, range, isAngle);
    };
    constrain(desiredPosition.x, lockXLocAxis, limitX, constrainX);
    constrain(desiredPosition.y, lockYLocAxis, limitYLoc, constrainYLoc);
    constrain(desiredPosition.z, lockZLocAxis, limitZ, constrainZ);
    constrain(desiredPitch, lockXRotAxis, limitXRot, constrainXRot, true);
    constrain(desiredSpin, lockYRotAxis, limitY, constrainY, true);
    constrain(desiredFOV, lockFOV, limitFOV, constrainFOV);
}

void GameCamera::OnStarted()
{
    CursorInfluenceCamera::OnStarted();
    ResetTarget();
    if (!target) return;

    SetTargetOriginalPosition();
    MoveCameraInstant();
}

void GameCamera::SetOriginalPosition()
{
    // Only the first call counts. MoveCameraInstant calls this again later, and taking a moved
    // camera as the origin would add the target's way twice.
    if (std::exchange(haveSetOriginalPosition, true)) return;

    const engine::Vector3 angles = GetTransform().GetEuler();
    originalPosition = GetTransform().GetPosition();
    originalPitch = angles.x;
    originalSpin = angles.y;
    originalFOV = ReadLens();
}

void GameCamera::SwitchTarget(engine::Transform* newTarget)
{
    // Compared while target is still the old one. The same target keeps its origin, so that its
    // way isn't counted anew from here.
    if (newTarget != target) originalTargetPosition.reset();
    CursorInfluenceCamera::SwitchTarget(newTarget);
    if (newTarget) SetTargetOriginalPosition();
}

void GameCamera::SetTargetOriginalPosition()
{
    if (originalTargetPosition) return;
    if (!target) return ResetTarget(); // which leads back here

    const SceneSettings* scene = KickStarter::sceneSettings();
    // Measured from the player start, the goal for a given spot is the same wherever the target
    // was when it was first followed.
    const PlayerStart* start = scene && actFromDefaultPlayerStart ? scene->defaultPlayerStart.Get() : nullptr;
    originalTargetPosition = start ? start->GetTransform().GetPosition() : target->GetPosition();
}

bool GameCamera::AllLocked() const
{
    return lockXLocAxis && lockYLocAxis && lockZLocAxis && lockXRotAxis && lockYRotAxis && lockFOV;
}

// --- Where it is heading ---

float GameCamera::GetDesiredPosition(float originalValue, float gradient, float offset,
                                     CameraLocConstrainType constrainType)
{
    // Needs a target, which the callers check. With an original value of 5, an offset of 1, a
    // gradient of 0.5 and a target that has gone 4 along the axis, the result is 5 + 1 + 2 = 8.
    // Without a known origin the way counts from the world's zero.
    const engine::Vector3 way = target->GetPosition() - originalTargetPosition.value_or(engine::Vector3::Zero);
    float movement = 0;
    switch (constrainType)
    {
    case CameraLocConstrainType::TargetX: movement = way.x; break;
    case CameraLocConstrainType::TargetZ: movement = way.z; break;
    case CameraLocConstrainType::TargetHeight: movement = way.y; break;
    case CameraLocConstrainType::TargetAcrossScreen: movement = -PositionRelativeToCamera(way).z; break;
    case CameraLocConstrainType::TargetIntoScreen: movement = -PositionRelativeToCamera(way).x; break;
    case CameraLocConstrainType::SideScrolling: break;
    }
    return originalValue + offset + gradient * movement;
}

void GameCamera::SetDesired()
{
    SetDesiredAxes();

    const engine::Vector3 angles = GetTransform().GetEuler();
    if (lockXRotAxis) desiredPitch = angles.x;
    else
    {
        if (target && xRotConstrainType != CameraLocConstrainType::SideScrolling)
            desiredPitch = GetDesiredPosition(originalPitch, xGradientRot, xOffsetRot, xRotConstrainType);
        if (limitXRot) desiredPitch = ConstrainAxis(desiredPitch, constrainXRot, true);
        // Stays short of straight up or down, where spin and roll can no longer be told apart.
        desiredPitch = std::clamp(desiredPitch, -85.0f, 85.0f);
    }

    if (lockYRotAxis) desiredSpin = 0;
    else
    {
        if (target)
        {
            // The cast needs both enums to give matching cases the same numbers.
            desiredSpin = GetDesiredPosition(originalSpin, yGradient, yOffset,
                                             static_cast<CameraLocConstrainType>(yRotConstrainType));
            // With a positive influence, a target that faces the camera's right adds to the spin,
            // and one that faces left takes from it.
            desiredSpin += directionInfluence * Dot(TargetForward(), GetTransform().GetRight());
        }
        if (limitY) desiredSpin = ConstrainAxis(desiredSpin, constrainY, true);
    }

    if (lockFOV) desiredFOV = ReadLens();
    else
    {
        if (target)
            desiredFOV =
                GetDesiredPosition(originalFOV, FOVGradient, FOVOffset, CameraLocConstrainType::TargetIntoScreen);
        if (limitFOV) desiredFOV = ConstrainAxis(desiredFOV, constrainFOV, false);
    }
}

void GameCamera::SetDesiredAxes()
{
    struct Axis
    {
        float engine::Vector3::*part;
        bool isLocked;
        CameraLocConstrainType type;
        float gradient, offset, freedom;
        bool isLimited;
        engine::Vector2 range;
    };
    const Axis axes[] = {
        {&engine::Vector3::x, lockXLocAxis, xLocConstrainType, xGradient, xOffset, xFreedom, limitX, constrainX},
        {&engine::Vector3::y, lockYLocAxis, yLocConstrainType, yGradientLoc, yOffsetLoc, yFreedom, limitYLoc,
         constrainYLoc},
        {&engine::Vector3::z, lockZLocAxis, zLocConstrainType, zGradient, zOffset, zFreedom, limitZ, constrainZ},
    };
    const engine::Vector3 position = GetTransform().GetPosition();
    for (const Axis& axis : axes)
    {
        float& desired = desiredPosition.*axis.part;
        if (axis.isLocked)
        {
            // The goal is where it already is, so the position can be blended as a whole without
            // moving this axis.
            desired = position.*axis.part;
            continue;
        }
        if (target && axis.type == CameraLocConstrainType::SideScrolling)
        {
            const float place = target->GetPosition().*axis.part, way = place - position.*axis.part;
            // Inside the freedom the tracked place stays. With the target at 10, the camera at 6
            // and a freedom of 3, the way of 4 is too long and the tracked place becomes 10 - 3 =
            // 7.
            if (std::abs(way) > axis.freedom) trackedPosition.*axis.part = place - std::copysign(axis.freedom, way);
            desired = trackedPosition.*axis.part + axis.offset;
        }
        else if (target)
            desired = GetDesiredPosition(originalPosition.*axis.part, axis.gradient, axis.offset, axis.type);
        if (axis.isLimited) desired = ConstrainAxis(desired, axis.range, false);
    }
}

// --- On its way ---

void GameCamera::_Update()
{
    if (!target) return;

    SetDesired();
    engine::Transform& transform = GetTransform();
    const float speed = GetLerpSpeed(dampSpeed);
    if (!lockXLocAxis || !lockYLocAxis || !lockZLocAxis)
        transform.SetPosition(Lerp(transform.GetPosition(), desiredPosition, speed));
    if (!lockFOV) WriteLens(engine::Lerp(ReadLens(), desiredFOV, speed));

    float pitch = transform.GetEuler().x;
    // An angle of -10 may be read as 350; without the change, the blend towards 10 would run down
    // through 180 instead of up through 0.
    if (!lockXRotAxis) pitch = engine::Lerp(pitch > 180 ? pitch - 360 : pitch, desiredPitch, speed);
    Turn(pitch, speed);
    SetFocalPoint();
}

void GameCamera::MoveCameraInstant()
{
    if (targetIsPlayer) ResetTarget();
    SetOriginalPosition();
    SetDesired();
    if (!lockXLocAxis || !lockYLocAxis || !lockZLocAxis) GetTransform().SetPosition(desiredPosition);
    Turn(lockXRotAxis ? GetTransform().GetEuler().x : desiredPitch, 1);
    if (!lockFOV) WriteLens(desiredFOV);
    SetFocalPoint();
}

/// By this part of the way.
void GameCamera::Turn(float pitch, float speed)
{
    engine::Transform& transform = GetTransform();
    engine::Vector3 angles = transform.GetEuler();
    if (lockYRotAxis) return transform.SetEuler({pitch, angles.y, angles.z});

    if (yRotConstrainType != CameraRotConstrainType::LookAtTarget)
    {
        // Takes the short way round: from 10 to 350 the goal becomes -10, and from 350 to 10 the
        // start does.
        if (desiredSpin > angles.y + 180) desiredSpin -= 360;
        else if (angles.y > desiredSpin + 180) angles.y -= 360;
        return transform.SetEuler({pitch, engine::Lerp(angles.y, desiredSpin, speed), angles.z});
    }
    if (!target) return;

    const engine::Vector3 aim = target->GetPosition() + engine::Vector3(targetXOffset, targetHeight, targetZOffset);
    const engine::Vector3 direction = aim - transform.GetPosition() + TargetForward() * directionInfluence;
    if (direction == engine::Vector3::Zero) return;

    transform.SetRotation(Slerp(transform.GetRotation(), engine::Quaternion::LookRotation(direction), speed));
    if (!limitY) return;

    // The limit on desiredSpin plays no part when looking at the target, so the spin is limited
    // here, after the turn.
    angles = transform.GetEuler();
    transform.SetEuler({angles.x, ConstrainAxis(angles.y, constrainY, true), angles.z});
}

float GameCamera::ReadLens()
{
    const engine::Camera* camera = Camera();
    if (!camera) return 0;
    // For an orthographic camera the FOV values of this class therefore mean its size.
    return camera->isOrthographic ? camera->size : camera->fieldOfView;
}

void GameCamera::WriteLens(float value)
{
    engine::Camera* camera = Camera();
    if (camera) (camera->isOrthographic ? camera->size : camera->fieldOfView) = value;
}

void GameCamera::SetFocalPoint()
{
    if (!focalPointIsTarget || !target) return;

    const engine::Vector3 way = target->GetPosition() - GetTransform().GetPosition();
    // Measured along the view, not straight to the target: 3 ahead and 4 aside gives 3, not 5. A
    // target behind the camera gives 0.
    focalDistance = std::max(Dot(GetTransform().GetForward(), way), 0.0f);
}

} // namespace Vel
