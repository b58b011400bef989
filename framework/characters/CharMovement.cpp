#include "characters/Char.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "characters/animation/AnimEngine.h"
#include "engine/animation/Animator.h"
#include "engine/bodies/Bodies.h"
#include "engine/bodies/Body2D.h"
#include "engine/bodies/Body3D.h"
#include "engine/bodies/CapsuleCollider.h"
#include "engine/bodies/CharacterController.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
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
    const RootMotionType rootMotion = GetRootMotionType();
    if (rootMotion == RootMotionType::ThreeD) return;
    if (moveSpeed <= 0)
    {
        if (_characterController && !_characterController->IsGrounded())
            MoveController({}, engine::clock.GetFrameTime());
        return;
    }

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

    if (DoRigidbodyMovement() || DoRigidbodyMovement2D())
    {
    } // in the next physics step
    else if (_characterController) MoveController(newVel, time);
    else if (SceneSettings::IsEngine2D()) MoveAcross(time);
    else GetTransform().SetPosition(GetTransform().GetPosition() + newVel * time);

    const MainCamera* mainCamera = antiGlideMode ? KickStarter::mainCamera() : nullptr;
    if (mainCamera && mainCamera->attachedCamera()) mainCamera->attachedCamera()->_Update();
}

engine::Vector3 Char::CalcVelocity()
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
    if (const PlayerInput* input = KickStarter::playerInput()) velocity *= input->GetDragMovementSlowDown();
    if (GetRootMotionType() == RootMotionType::TwoD) LeaveToRootMotion(velocity);
    return velocity;
}

/// The animation moves a sprite where it faces.
void Char::LeaveToRootMotion(engine::Vector3& velocity) const
{
    if (spriteDirection == "L" || spriteDirection == "R") velocity.x = 0;
    else if (spriteDirection == "U" || spriteDirection == "D") velocity.y = 0;
    else velocity = {};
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
    const engine::Animator* animator = GetAnimator();
    if (!animator || !animator->applyRootMotion || !animator->GetController() || !animator->IsEnabled())
        return RootMotionType::None;
    return animEngine && animEngine->isSpriteBased ? RootMotionType::TwoD : RootMotionType::ThreeD;
}

// --- Bodies ---

/// Also lets it fall.
void Char::MoveController(engine::Vector3 velocity, float time)
{
    if (ignoreGravity)
    {
    }
    else if (_characterController->IsGrounded())
    {
        simulatedVerticalSpeed = 0;
        velocity -= upDirection * 0.001f;
    }
    else
    {
        simulatedVerticalSpeed -= simulatedMass * engine::clock.GetFrameTime();
        if (_characterController->GetVelocity().y == 0 && simulatedVerticalSpeed >= 0.02f) simulatedVerticalSpeed = 0;
        velocity -= engine::bodies.gravity * simulatedVerticalSpeed;
    }
    _characterController->Move(velocity * time);
}

bool Char::DoRigidbodyMovement() const
{
    return _rigidbody && useRigidbodyForMovement && !followSortingMap && !(retroPathfinding && IsMovingAlongPath());
}

bool Char::DoRigidbodyMovement2D() const
{
    return _rigidbody2D && useRigidbody2DForMovement && !antiGlideMode && !(retroPathfinding && IsMovingAlongPath());
}

void Char::PhysicsUpdate()
{
    if (motionControl != MotionControl::Automatic) return;

    const bool floats =
        ignoreGravity || (charState == CharState::Custom && moveSpeed < 0.01f) || (activePath && activePath->affectY);
    if (_rigidbody) _rigidbody->gravityScale = floats ? 0 : 1;
    else if (_rigidbody2D) _rigidbody2D->gravityScale = floats ? 0 : originalGravityScale;
}

void Char::MoveRigidbody()
{
    if (motionControl != MotionControl::Automatic) return;

    const bool isSolid = DoRigidbodyMovement();
    if (!isSolid && !DoRigidbodyMovement2D()) return;

    engine::Body& body = isSolid ? static_cast<engine::Body&>(*_rigidbody) : *_rigidbody2D;
    const float step = engine::clock.physicsStep;
    if (body.isKinematic) body.MovePosition(GetTransform().GetPosition() + newVel * step);
    else
    {
        // What it takes to have the speed after this step; a solid one keeps that of its fall.
        const engine::Vector3 fall = isSolid ? upDirection * GetUpAmount(body.velocity) : engine::Vector3();
        body.AddForce((newVel + fall - body.velocity) * (body.mass / 0.02f));
    }
    const bool isResting = (charState == CharState::Idle || charState == CharState::Custom) && !isJumping;
    body.frozenRotation = engine::Axes::All;
    if (freezeRigidbodyWhenIdle) body.frozenPosition = isResting ? engine::Axes::All : engine::Axes::None;
}

bool Char::IsStandingOn(const engine::Collider3D& shape) const
{
    const engine::Vector3 size = shape.GetBounds().Size();
    const auto* capsule = engine::Cast<engine::CapsuleCollider>(&shape);
    const bool isUpright = !capsule || capsule->axis == engine::CapsuleAxis::Y;
    const engine::Vector3 position = GetTransform().GetPosition();
    const engine::Vector3 top = position + upDirection * (isUpright ? size.y - size.x / 2 : size.x / 2);
    const std::vector<engine::Collider*> found =
        engine::bodies.OverlapCapsule(top, position + upDirection * (size.x / 4), 0.45f * (isUpright ? size.x : size.y),
                                      static_cast<engine::LayerMask>(groundCheckLayerMask));
    return std::ranges::any_of(found, [this](const engine::Collider* collider)
                               { return !collider->Owner().IsChildOf(Owner()); });
}

bool Char::IsGrounded(bool reportError) const
{
    if (_characterController) return _characterController->IsGrounded();
    if (_collider && _collider->IsEnabled()) return IsStandingOn(*_collider);
    if (_rigidbody) return GetUpAmount(_rigidbody->velocity) <= 0.1f;
    if (spriteChild && animEngine && animEngine->isSpriteBased) return !isJumping;

    if (SceneSettings::CameraPerspective() == CameraPerspective::ThreeD)
    {
        for (const auto& capsule : capsuleColliders)
        {
            if (capsule && capsule->IsEnabled() && !capsule->isTrigger) return IsStandingOn(*capsule);
        }
    }
    if (reportError)
    {
        VelDebug::LogWarning("Cannot determine if character '" + GetName() +
                                 "' is grounded - consider adding a Capsule Collider component to them.",
                             this);
    }
    return false;
}

} // namespace Vel
