#include "characters/Char.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "characters/animation/AnimEngine.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "navigation/Paths.h"

namespace Vel
{

// --- Where it goes ---

void Char::SetMoveDirection(const engine::Vector3& direction, bool useSmoothing, bool flatten3D)
{
    if (direction == engine::Vector3::Zero) return;

    const bool isFlattened = flatten3D && !SceneSettings::IsEngine2D();
    const engine::Vector3 goal = (isFlattened ? Flatten3D(direction) : direction).Normalized();
    if (useSmoothing) moveDirection += (goal - moveDirection) * engine::Clamp01(12 * engine::clock.GetFrameTime());
    else moveDirection = goal;
}

void Char::SetMoveDirectionAsForward()
{
    isReversing = false;
    moveDirection = TransformForward();
    if (SceneSettings::IsEngine2D()) moveDirection = {moveDirection.x, moveDirection.z};
    moveDirection = moveDirection.Normalized();
}

void Char::SetMoveDirectionAsBackward()
{
    SetMoveDirectionAsForward();
    isReversing = true;
    moveDirection = -moveDirection;
}

engine::Vector3 Char::Flatten3D(const engine::Vector3& vector) const
{
    const float length = upDirection.LengthSquared();
    if (length < std::numeric_limits<float>::denorm_min()) return vector;
    return vector - upDirection * (Dot(vector, upDirection) / length);
}

engine::Vector3 Char::GetSmartPosition(const engine::Vector3& point) const
{
    const engine::Vector3 position = GetTransform().GetPosition();
    if (SceneSettings::IsEngine2D()) return {point.x, point.y, position.z};
    return Flatten3D(point) + upDirection * GetUpAmount(position);
}

// --- The step of a frame ---

void Char::MoveUpdate()
{
    if (animEngine && motionControl == MotionControl::Automatic) Move();
    Turn(false);
    DoTurn(false);
}

void Char::Move()
{
    if (engine::Approximately(moveSpeed, 0)) newVel = {};
    if (moveSpeed <= 0 || GetRootMotionType() == RootMotionType::ThreeD) return;

    newVel = CalcVelocity();
    if (SceneSettings::IsEngine2D()) UpdatePushChars();
    if (antiGlideMode && _spriteRenderer && _spriteRenderer->sprite)
    {
        const std::string& spriteName = _spriteRenderer->sprite->GetName();
        if (spriteName == currentSpriteName) return;
        currentSpriteName = spriteName;
    }
    const float time = antiGlideMode ? engine::clock.physicsStep : engine::clock.GetFrameTime();
    if (AnimationControlledByAnimationShot() || time <= 0) return;

    if (SceneSettings::IsEngine2D()) MoveAcross(time);
    else GetTransform().SetPosition(GetTransform().GetPosition() + newVel * time);

    const MainCamera* mainCamera = antiGlideMode ? KickStarter::mainCamera() : nullptr;
    if (mainCamera && mainCamera->attachedCamera()) mainCamera->attachedCamera()->_Update();
}

engine::Vector3 Char::CalcVelocity() const
{
    if (retroPathfinding && IsMovingAlongPath())
    {
        const engine::Vector2 way(GetTargetPosition() - GetTransform().GetPosition());
        const engine::Vector3 direction = way.Normalized();
        const float speed = (isRunning ? runSpeedScale : walkSpeedScale) * sortingMapScale;
        return direction * speed * GetReductionAlong(direction, engine::Vector3::Up);
    }
    engine::Vector3 velocity = moveDirection * moveSpeed * walkSpeedScale * sortingMapScale;
    if (isReversing) velocity *= reverseSpeedFactor;

    if (SceneSettings::IsTopDown()) velocity *= GetReductionAlong(velocity, engine::Vector3::Forward);
    else if (SceneSettings::IsEngine2D())
    {
        velocity.z = 0;
        velocity *= GetReductionAlong(velocity, upDirection);
    }
    else
    {
        velocity *= GetNonFacingReductionFactor();
        if (doWallReduction && !wallReductionOnlyParameter) velocity *= wallReductionFactor;
    }
    const PlayerInput* input = KickStarter::playerInput();
    return input ? velocity * input->GetDragMovementSlowDown() : velocity;
}

float Char::GetReductionAlong(const engine::Vector3& direction, const engine::Vector3& axis) const
{
    const float part = std::abs(Dot(direction.Normalized(), axis));
    return 1 - part + part * GetVerticalReductionFactor();
}

/// In a 2D scene nobody goes beyond the end of a way: the ground may end there. At a corner it turns within the frame,
/// so that neither its speed nor its way shows how long frames are.
void Char::MoveAcross(float time)
{
    engine::Transform& transform = GetTransform();
    for (;;)
    {
        const float speed = newVel.Length();
        const float distance = std::min(speed * time, freeDistance);
        if (distance <= 0) return;

        const bool reachesNode = distance == freeDistance;
        transform.SetPosition(transform.GetPosition() + newVel * (distance / speed));
        freeDistance -= distance;
        if (!reachesNode || !IsLedAlongCorners()) return;

        transform.SetPosition(GetSmartPosition(GetTargetPosition()));
        ReachNode();
        if (!IsMovingAlongPath()) return;
        Steer();
        time -= distance / speed;
        newVel = CalcVelocity();
    }
}

RootMotionType Char::GetRootMotionType()
{
    return RootMotionType::None;
}

bool Char::IsGrounded(bool reportError) const
{
    if (spriteChild && animEngine && animEngine->isSpriteBased) return !isJumping;

    if (reportError)
    {
        VelDebug::LogWarning("Cannot determine if character '" + GetName() +
                                 "' is grounded - consider adding a Capsule Collider component to them.",
                             this);
    }
    return false;
}

} // namespace Vel
