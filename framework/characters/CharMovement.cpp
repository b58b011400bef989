/*
 * Works out how a character moves and carries it out. Move computes newVel, lets UpdatePushChars
 * bend it around others, and then applies it through the character controller or the transform, or
 * leaves it to MoveRigidbody in the physics step. Each way of moving takes its distance from
 * TakeStep, which uses up freeDistance, so that no step goes past the point the path leads to.
 * PassCorner then starts the next leg. The last methods find out whether there is ground below,
 * which also decides when an idle body may be frozen.
 */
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
#include "engine/shapes/CircleCollider.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/MovementMethod.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "navigation/NavigationMesh.h"
#include "navigation/Paths.h"

namespace Vel
{

// --- Where it goes ---

void Char::SetMoveDirection(const engine::Vector3& direction, bool useSmoothing, bool flatten3D)
{
    // A zero vector has no direction, so the last one stays.
    if (direction == engine::Vector3::Zero) return;

    const bool isFlattened = flatten3D && !SceneSettings::IsEngine2D();
    const engine::Vector3 goal = (isFlattened ? Flatten3D(direction) : direction).Normalized();
    // Closes a share of the gap: at 60 frames a second 12 / 60, a fifth. The clamp keeps frames
    // longer than 1/12 s from overshooting.
    if (useSmoothing) moveDirection += (goal - moveDirection) * engine::Clamp01(12 * engine::clock.GetFrameTime());
    else moveDirection = goal;
}

void Char::SetMoveDirectionAsForward()
{
    isReversing = false;
    moveDirection = TransformForward();
    // Depth becomes height on the 2D plane: a forward of {0, 0, 1} gives {0, 1}.
    if (SceneSettings::IsEngine2D()) moveDirection = {moveDirection.x, moveDirection.z};
    moveDirection = moveDirection.Normalized();
}

void Char::SetMoveDirectionAsBackward()
{
    // Comes first, as it clears isReversing.
    SetMoveDirectionAsForward();
    isReversing = true;
    moveDirection = -moveDirection;
}

// Takes out the part along upDirection. Dividing by the squared length lets upDirection have any
// length: with {0, 2, 0}, the vector {1, 3, 0} loses 6 / 4 times it and becomes {1, 0, 0}. A zero
// upDirection would divide by zero, so the vector is returned as it is.
engine::Vector3 Char::Flatten3D(const engine::Vector3& vector) const
{
    const float length = upDirection.LengthSquared();
    if (length < std::numeric_limits<float>::denorm_min()) return vector;
    return vector - upDirection * (Dot(vector, upDirection) / length);
}

// Moves the point to the character's own depth in 2D, or its own height in 3D. A 2D point {4, 2,
// 0} becomes {4, 2, 5} for a character at z 5.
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
    // Without this, MoveRigidbody would go on with the velocity of an earlier frame.
    if (engine::Approximately(moveSpeed, 0)) newVel = {};
    const RootMotionType rootMotion = GetRootMotionType();
    if (rootMotion == RootMotionType::ThreeD) return;
    if (moveSpeed <= 0)
    {
        // Even a character that stands still has to fall, and a controller falls only when it is
        // moved.
        if (_characterController && !_characterController->IsGrounded())
            MoveController({}, engine::clock.GetFrameTime());
        return;
    }

    // It is moved onto the exact place already.
    newVel = isExactLerping && charState == CharState::Decelerate ? engine::Vector3() : CalcVelocity();
    // With antiGlideMode it moves only in frames where the sprite has changed, so that its feet do
    // not slide over the ground between two pictures.
    if (antiGlideMode && _spriteRenderer && _spriteRenderer->sprite)
    {
        const std::string& spriteName = _spriteRenderer->sprite->GetName();
        if (spriteName == currentSpriteName) return;
        currentSpriteName = spriteName;
    }
    // Each change of sprite is worth one physics step, however long the frame was.
    const float time = antiGlideMode ? engine::clock.physicsStep : engine::clock.GetFrameTime();
    // A time of zero would also divide by zero when the step is turned back into a velocity below.
    if (AnimationControlledByAnimationShot() || time <= 0) return;

    // Before any step is taken, as it may change both newVel and freeDistance.
    UpdatePushChars(time);
    if (DoRigidbodyMovement() || DoRigidbodyMovement2D())
    {
    } // in the next physics step
    else if (_characterController) MoveController(TakeStep(time) / time, time);
    else MoveFreely(time);

    const MainCamera* mainCamera = antiGlideMode ? KickStarter::mainCamera() : nullptr;
    if (mainCamera && mainCamera->attachedCamera()) mainCamera->attachedCamera()->_Update();
}

engine::Vector3 Char::CalcVelocity()
{
    if (IsMovingRetro())
    {
        // The pace comes straight from the run or walk scale. As moveSpeed is not used, speeding
        // up and slowing down do not show.
        const float speed = (isRunning ? runSpeedScale : walkSpeedScale) * sortingMapScale;
        const bool isFlat = SceneSettings::IsEngine2D();
        return moveDirection * speed * (isFlat ? GetReductionAlong(moveDirection, engine::Vector3::Up) : 1);
    }
    engine::Vector3 velocity = moveDirection * moveSpeed * GetPaceUnit() * sortingMapScale;
    if (isReversing) velocity *= reverseSpeedFactor;

    // The axis that looks shortened differs: forward from the top, up in other 2D scenes. In 3D
    // the factor depends on facing instead.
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
    // Drops the part of the velocity that the animation supplies itself. With a direction other
    // than these four, nothing is left.
    if (spriteDirection == "L" || spriteDirection == "R") velocity.x = 0;
    else if (spriteDirection == "U" || spriteDirection == "D") velocity.y = 0;
    else velocity = {};
}

// Blends between 1 across the axis and the full factor along it. With a factor of 0.6 and a
// direction at 60 degrees to the axis, part is 0.5 and the result 0.5 + 0.3 = 0.8.
float Char::GetReductionAlong(const engine::Vector3& direction, const engine::Vector3& axis) const
{
    const float part = std::abs(Dot(direction.Normalized(), axis));
    return 1 - part + part * GetVerticalReductionFactor();
}

engine::Vector3 Char::TakeStep(float time)
{
    const float speed = newVel.Length();
    const float distance = std::min(speed * time, freeDistance);
    if (distance <= 0) return {};

    freeDistance -= distance;
    return newVel * (distance / speed);
}

// Goes on to the next leg, with newVel pointing along it. False means that the movement ends here
// for now: there is no path, the node is no corner, or it was the last one.
bool Char::PassCorner()
{
    if (!IsMovingAlongPath() || !way.IsLedAroundCorner()) return false;

    way.ReachNode();
    // Asked again because reaching the node may have ended the path.
    if (!IsMovingAlongPath()) return false;
    way.Steer();
    newVel = CalcVelocity();
    return true;
}

/// At a corner it turns within the frame, so that neither its speed nor its way shows how long frames are.
void Char::MoveFreely(float time)
{
    engine::Transform& transform = GetTransform();
    for (;;)
    {
        // Read before PassCorner replaces newVel, since the time used is worked out from the speed
        // of the old leg.
        const float speed = newVel.Length();
        const engine::Vector3 step = TakeStep(time);
        if (step == engine::Vector3()) return;

        transform.SetPosition(transform.GetPosition() + step);
        // Distance left over means that the time ran out first.
        if (freeDistance > 0) return;
        // Placed exactly on the corner, so that rounding does not add up from leg to leg.
        if (way.IsLedAroundCorner()) transform.SetPosition(GetSmartPosition(GetTargetPosition()));
        if (!PassCorner()) return;
        // At speed 4 with 0.1 s to go, a corner 0.1 away costs 0.025 s and leaves 0.075 s for the
        // next leg.
        time -= step.Length() / speed;
    }
}

/// Around the circles of other characters, each seen as a diamond.
void Char::UpdatePushChars(float time)
{
    const SceneSettings* settings = KickStarter::sceneSettings();
    NavigationMesh* area = settings ? settings->navMesh : nullptr;
    if (!SceneSettings::IsEngine2D() || !area || !IsPathfinding() || newVel == engine::Vector3()) return;
    if (area->characterEvasion == CharacterEvasion::None) return;
    if (area->characterEvasionMethod != CharacterEvasionMethod::Push) return;

    const engine::Vector3 position = GetTransform().GetPosition();
    const engine::Vector2 motion = engine::Vector2(moveDirection).Normalized();
    const bool isDirect = KickStarter::settingsManager()->movementMethod == MovementMethod::Direct;
    engine::Vector3 push;
    for (const Char* other : KickStarter::stateHandler()->Characters())
    {
        if (other == this || !other->CircleCollider()) continue;
        // Nobody bumps into them, as they are walked around.
        if (!other->IsPlayer() || !isDirect) other->CircleCollider()->isTrigger = true;
        const bool onlyStationary = area->characterEvasion == CharacterEvasion::OnlyStationaryCharacters;
        if (onlyStationary && other->IsMovingAlongPath()) continue;

        const engine::Vector2 center(other->GetTransform().ToWorld(other->CircleCollider()->GetOffset()));
        const float radius = other->CircleCollider()->GetRadius() * other->GetTransform().GetLocalScale().x;
        // The diamond is radius wide and slope * radius high to each side of its centre. A radius
        // of 2 and a scale of 0.5 give a slope of 1.
        const float slope = radius * area->characterEvasionYScale;
        // A target within the circle could not be reached if it were pushed out, and a slope of
        // zero would divide by zero further down.
        if ((engine::Vector2(GetTargetPosition()) - center).LengthSquared() < radius * radius || slope <= 0) continue;

        // Includes the push so far, so that each circle is tested from where the previous ones
        // have put the character.
        const engine::Vector2 offset = engine::Vector2(position + push) - center;
        const engine::Vector2 distance{std::abs(offset.x), std::abs(offset.y)};
        const float extent = slope * (radius - distance.x);
        if (distance.x > radius || distance.y >= extent) continue;

        // Out of the diamond's quadrant, upwards or sideways as it goes
        const engine::Vector2 side{offset.x < 0 ? -1.0f : 1.0f, offset.y < 0 ? -1.0f : 1.0f};
        // Picks the axis on which it already heads outwards more. With radius 2, slope 1, offset
        // {-0.5, 0.4} and motion {1, 0}, -1 is less than 0, so it is pushed up by the extent of
        // 1.5; sideways it would have been 2 - 0.4 = 1.6.
        const bool isVertical = side.x * motion.x < side.y * motion.y;
        push += isVertical ? engine::Vector3(0, side.y * extent)
                           : engine::Vector3(side.x * (radius - distance.y / slope), 0);
    }
    if (push == engine::Vector3()) return;

    // It goes there at its own pace, as long as there is ground.
    const engine::Vector3 aside = (newVel * time + push).Normalized() * newVel.Length();
    // Without floor there, it keeps its course and its newVel.
    if (!area->IsOnFloor(engine::Vector2(position + aside * time))) return;
    newVel = aside;
    // The distance to the node was measured along the line it now leaves, so it must no longer
    // limit the step.
    freeDistance = unknownDistance;
    way.LeaveLine();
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
        // A slight pull down keeps the controller touching the ground.
        velocity -= upDirection * 0.001f;
    }
    else
    {
        simulatedVerticalSpeed -= simulatedMass * engine::clock.GetFrameTime();
        // It should still be rising, but the controller has not moved vertically, so the rise
        // ends.
        if (_characterController->GetVelocity().y == 0 && simulatedVerticalSpeed >= 0.02f) simulatedVerticalSpeed = 0;
        // The speed is negative in a fall, so subtracting gives a pull along gravity: with gravity
        // {0, -10, 0} and a speed of -0.5, y drops by 5.
        velocity -= engine::bodies.gravity * simulatedVerticalSpeed;
    }
    _characterController->Move(velocity * time);
}

bool Char::IsMovingRetro() const
{
    return retroPathfinding && motionControl == MotionControl::Automatic && !_characterController &&
           IsMovingAlongPath();
}

bool Char::DoRigidbodyMovement() const
{
    return _rigidbody && useRigidbodyForMovement && !followSortingMap && !IsMovingRetro();
}

bool Char::DoRigidbodyMovement2D() const
{
    return _rigidbody2D && useRigidbody2DForMovement && !antiGlideMode && !IsMovingRetro();
}

void Char::PhysicsUpdate()
{
    if (motionControl != MotionControl::Automatic) return;

    const bool floats =
        ignoreGravity || (charState == CharState::Custom && moveSpeed < 0.01f) || (activePath && activePath->affectY);
    // MoveRigidbody reads this scale to decide whether an idle body may be frozen. A 2D body gets
    // its original scale back, a solid one 1.
    if (_rigidbody) _rigidbody->gravityScale = floats ? 0 : 1;
    else if (_rigidbody2D) _rigidbody2D->gravityScale = floats ? 0 : originalGravityScale;
}

/// Several steps may pass in a frame, and others may have moved the body.
void Char::SteerBody()
{
    // Pushed aside, it has no distance to keep to and holds the course that UpdatePushChars gave
    // it.
    const bool isLed = IsMovingAlongPath() && freeDistance < unknownDistance;
    if (!isLed || newVel == engine::Vector3()) return;

    way.Steer();
    newVel = CalcVelocity();
    // Passes every corner already reached, as nodes may lie closer together than one step.
    for (bool goesOn = true; goesOn;)
        goesOn = way.HasArrived() && PassCorner();
}

void Char::MoveRigidbody()
{
    if (motionControl != MotionControl::Automatic) return;

    // At an even pace it moves by itself, and the body only comes along.
    if (IsMovingRetro() && _rigidbody2D) _rigidbody2D->velocity = {};
    const bool isSolid = DoRigidbodyMovement();
    if (!isSolid && !DoRigidbodyMovement2D()) return;

    engine::Body& body = isSolid ? static_cast<engine::Body&>(*_rigidbody) : *_rigidbody2D;
    const float time = engine::clock.physicsStep;
    // Before TakeStep, as it renews direction and distance from where the body is now.
    SteerBody();
    const engine::Vector3 step = TakeStep(time);
    // Forces do not move a kinematic body, so it is given its new place.
    if (body.isKinematic) body.MovePosition(GetTransform().GetPosition() + step);
    else
    {
        // What it takes to have the speed after this step; a solid one keeps that of its fall.
        const engine::Vector3 fall = isSolid ? upDirection * GetUpAmount(body.velocity) : engine::Vector3();
        // With mass 2, a wanted speed of 3 and a present one of 1, the force is 2 * 100 = 200,
        // which over 0.02 s adds just the missing 2. For a solid body the vertical speed cancels
        // out, so its fall is left alone.
        body.AddForce((step / time + fall - body.velocity) * (body.mass / 0.02f));
    }
    body.frozenRotation = engine::Axes::All;
    if (!freezeRigidbodyWhenIdle) return;

    // Who has no weight stays in the air, and so does who was put there. Who lands sinks into the ground at first.
    const bool isMoving = isSolid && (GetUpAmount(body.velocity) != 0 || settlingTime > 0);
    const bool isInAir = isJumping || (isMoving && !LiesOnSomething());
    // Starts anew while in the air and runs down after landing; with steps of 0.02 s it takes 25
    // of them before the body may be frozen.
    settlingTime = isInAir ? 0.5f : std::max(settlingTime - time, 0.0f);
    const bool isHeld = body.gravityScale == 0 || settlingTime == 0;
    const bool isResting = (charState == CharState::Idle || charState == CharState::Custom) && isHeld;
    // Released as soon as it does anything else, or it could not start to walk.
    body.frozenPosition = isResting ? engine::Axes::All : engine::Axes::None;
}

// Its own colliders are no ground, and a trigger counts only if it carries a NavMeshBase.
bool Char::IsGround(const engine::Collider* collider) const
{
    if (!collider || collider->Owner().IsChildOf(Owner())) return false;
    return !collider->isTrigger || collider->GetComponent<NavMeshBase>();
}

// Needs _rigidbody, so ask only for a solid body. The test of the normal leaves out walls that the
// sweep grazes.
bool Char::LiesOnSomething() const
{
    constexpr float gap = 0.05f;
    return std::ranges::any_of(_rigidbody->Sweep(-upDirection, gap, false),
                               [this](const engine::BodyHit& hit) { return GetUpAmount(hit.normal) > 0.1f; });
}

bool Char::IsStandingOn(const engine::Collider3D& shape) const
{
    const engine::Vector3 size = shape.GetBounds().Size();
    const auto* capsule = engine::Cast<engine::CapsuleCollider>(&shape);
    const bool isUpright = !capsule || capsule->axis == engine::CapsuleAxis::Y;
    const engine::Vector3 position = GetTransform().GetPosition();
    // For an upright shape 1 wide and 2 high, the capsule runs from 1.5 down to 0.25 above the
    // position with radius 0.45, and so reaches 0.2 below it.
    const engine::Vector3 top = position + upDirection * (isUpright ? size.y - size.x / 2 : size.x / 2);
    const std::vector<engine::Collider*> found =
        engine::bodies.OverlapCapsule(top, position + upDirection * (size.x / 4), 0.45f * (isUpright ? size.x : size.y),
                                      static_cast<engine::LayerMask>(groundCheckLayerMask));
    return std::ranges::any_of(found, [this](const engine::Collider* collider) { return IsGround(collider); });
}

// The first means that applies decides, from the controller down to the capsules. With none of
// them the answer is false, and reportError adds a warning.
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
