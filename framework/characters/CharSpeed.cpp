/*
 * Works out how fast a character moves and brings it to a stop, on an exact place if the settings
 * ask for it. SpeedUpdate leads moveSpeed towards the wanted speed according to the state, and
 * GetMoveSpeed then applies reversing, facing and walls to it. Speeds count in walking paces, so
 * that walking is 1, except where the animator sits on the root and the scales are used as they
 * are. lastDist, isExactLerping and exactDestination carry an exact stop from one call to the next
 * and have to be reset when it is over.
 */
#include "characters/Char.h"
#include "characters/animation/AnimEngine.h"
#include "engine/bodies/Bodies.h"
#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/Collider.h"
#include "engine/shapes/Shapes.h"
#include "kernel/KickStarter.h"
#include "kernel/MovementMethod.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "navigation/Paths.h"

namespace Vel
{

/// A character may run without being able to walk.
float Char::GetPaceUnit() const
{
    // With a walking scale of 0 the unit is 1, so nothing is divided by zero.
    return walkSpeedScale > 0 ? walkSpeedScale : 1;
}

float Char::GetPace() const
{
    // With scales of 2 and 6, walking gives 1 and running 3. With 0 and 4, walking gives 0 and
    // running 4.
    return (isRunning ? runSpeedScale : walkSpeedScale) / GetPaceUnit();
}

float Char::GetTargetSpeed() const
{
    if (animatorIsOnRoot) return isRunning ? runSpeedScale : walkSpeedScale;

    const float pace = GetPace();
    // The length of the direction counts too: at 0.5 it goes at half its pace.
    return AnimationControlledByAnimationShot() ? pace : moveDirection.Length() * pace;
}

void Char::SpeedUpdate()
{
    // Here the animation alone sets the speed, and the state isn't looked at.
    if (AnimationControlledByAnimationShot())
    {
        moveSpeed = moveSpeedLerp.Update(moveSpeed, GetTargetSpeed(), acceleration);
        return;
    }
    switch (charState)
    {
    case CharState::Idle:
        if (moveSpeed > 0)
        {
            moveSpeed = 0;
            // A distance left over from the last stop would make the next one believe that it has
            // gone past its destination.
            lastDist = unknownDistance;
        }
        isExactLerping = false;
        break;
    case CharState::Custom:
    case CharState::Decelerate: Decelerate(); break;
    case CharState::Move:
        lastDist = unknownDistance;
        if (!activePath) freeDistance = unknownDistance;
        if (moveSpeed == 0) moveSpeedLerp.Reset(); // it was stopped at once
        Accelerate();
        break;
    }
}

void Char::Accelerate()
{
    // Only the node where it stops slows it down on the way. Those that it passes don't.
    if (AccurateDestination() && WillStopAtNextNode()) AccurateAcc(GetTargetSpeed(), false);
    else moveSpeed = moveSpeedLerp.Update(moveSpeed, GetTargetSpeed(), acceleration);
}

bool Char::StopsShort() const
{
    return animEngine && animEngine->turningStyle == TurningStyle::Linear;
}

float Char::GetBraking() const
{
    return (StopsShort() ? 3 : 1) * GetDeceleration();
}

void Char::Decelerate()
{
    // A character that stops short brakes three times as hard and skips the exact stop altogether.
    if (StopsShort()) moveSpeed = moveSpeedLerp.Update(moveSpeed, 0, GetBraking());
    else if (AccurateDestination() && !CanBeDirectControlled() && charState == CharState::Decelerate)
        AccurateAcc(moveSpeed, true);
    else
    {
        // This stop isn't exact, so the destination is given up, and AccurateDestination says no
        // from now on.
        exactDestination = defaultExactDestination;
        moveSpeed = moveSpeedLerp.Update(moveSpeed, 0, GetBraking());
    }
    if (moveSpeed > 0) return;

    moveSpeed = 0;
    // Custom stays as it is, since only others end it.
    if (charState != CharState::Custom) charState = CharState::Idle;
}

// Takes up a given speed as if it had been reached here, by setting the lerp to the matching part
// of its course. Nothing happens if it has no pace or is in Custom.
void Char::GoOnWalking(float speed)
{
    const float running = runSpeedScale / GetPaceUnit(), pace = GetPace();
    if (speed <= 0 || pace <= 0 || charState == CharState::Custom) return;

    moveSpeed = speed;
    if (IsMovingAlongPath())
    {
        charState = CharState::Move;
        const float start = speed > pace ? running : 0; // it has set out, or just ceased to run
        // Walking at pace 1 with a speed of 0.4, it is 0.4 of the way up from 0. With a speed of 2
        // and a running pace of 3, it is half of the way down from 3 to 1.
        moveSpeedLerp.GoOn(start, pace, acceleration, (speed - start) / (pace - start));
    }
    else
    {
        charState = CharState::Decelerate;
        // With a speed of 0.25 and a pace of 1, three quarters of the braking are done.
        moveSpeedLerp.GoOn(pace, 0, GetBraking(), 1 - speed / pace);
        if (activePath) freeDistance = Distance(GetTransform().GetPosition(), GetSmartPosition(GetTargetPosition()));
    }
}

// --- Stopping on the exact place ---

bool Char::AccurateDestination() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (retroPathfinding || motionControl != MotionControl::Automatic) return false;
    if (!settings->experimentalAccuracy || settings->destinationAccuracy < 1) return false;
    if (IsPlayer() && settings->movementMethod == MovementMethod::StraightToCursor) return false;
    return !(exactDestination == defaultExactDestination);
}

// Serves both the approach, with canStop false, which only adapts the speed, and the stop itself,
// which may also move the body and end in Idle.
void Char::AccurateAcc(float targetSpeed, bool canStop)
{
    if (IsTurningBeforeWalking()) return;

    const float pace = GetPace();
    const engine::Vector3 destination = GetSmartPosition(exactDestination);
    const float distance = Distance(GetTransform().GetPosition(), destination);
    constexpr float hair = 1e-4f; // what rounding may leave
    // Close enough to be put on the place without a visible jump. Everything that belongs to the
    // exact stop is reset with it.
    if (distance <= hair && canStop)
    {
        charState = CharState::Idle;
        GetTransform().SetPosition(destination);
        moveSpeed = 0;
        isExactLerping = false;
        exactDestination = defaultExactDestination;
        return;
    }
    // With a pace of 1 and a deceleration of 10, it slows down over the last 0.3 and is drawn to
    // the place over the last 0.075, or as soon as the distance grows.
    const float slowDistance = 3 * pace / GetDeceleration();
    // Once begun, to its end: an animation that moves the body would lead away again.
    isExactLerping = canStop && (isExactLerping || distance < 0.25f * slowDistance || distance > lastDist);
    if (isExactLerping)
    {
        const engine::Vector3 position = GetTransform().GetPosition();
        const engine::Vector3 step = exactPositionLerp.Update(position, destination, GetDeceleration()) - position;
        const float longest = GetPaceUnit() * sortingMapScale * engine::clock.GetFrameTime();
        // The step is cut to what walking covers in a frame: if that is 0.04, a step of 0.1 is
        // multiplied by 0.4. The 1e-6 keeps a step of length 0 from dividing by zero.
        GetTransform().SetPosition(position + step * std::min(longest / std::max(step.Length(), 1e-6f), 1.0f));
    }
    if (distance < lastDist)
    {
        float part = 1;
        if (distance < slowDistance)
        {
            // At 0.15 of a slow distance of 0.3, half of the target speed is wanted.
            part = distance / slowDistance;
            isRunning = false;
        }
        moveSpeed = moveSpeedLerp.Update(moveSpeed, part * targetSpeed, canStop ? GetDeceleration() : acceleration);
    }
    if (!canStop) return;

    // Only a stop records the distance, for the next call to tell whether it still comes nearer.
    lastDist = distance;
    moveDirection = destination - GetTransform().GetPosition();
}

// --- What slows it down ---

float Char::GetMoveSpeed(bool reduceNonFacing)
{
    // AccurateAcc sets the position itself in this phase, and a speed on top would move the body
    // twice.
    if (isExactLerping && charState == CharState::Decelerate) return 0;
    if (isReversing) return -moveSpeed * reverseSpeedFactor;

    float speed = moveSpeed;
    if (reduceNonFacing)
    {
        nonFacingFactor = nonFacingFactorLerp.Update(nonFacingFactor, GetNonFacingReductionFactor(), 10);
        speed *= nonFacingFactor;
    }
    return doWallReduction ? speed * wallReductionFactor : speed;
}

float Char::GetNonFacingReductionFactor() const
{
    if (!activePath) return 1;

    const engine::Vector3 position = GetTransform().GetPosition();
    engine::Vector3 way = GetTargetPosition() - position;
    // In 2D, y on the map becomes z, since the character's forward direction lies in the ground
    // plane.
    way = SceneSettings::IsEngine2D() ? engine::Vector3(way.x, 0, way.y)
                                      : GetSmartPosition(GetTargetPosition()) - position;
    const float facing = Dot(TransformForward(), way.Normalized());
    // The square makes the loss steeper: 60 degrees off the way leaves a quarter of the speed, 90
    // degrees nothing. The limit catches rounding above 1.
    return std::min(facing * facing, 1.0f);
}

float Char::GetVerticalReductionFactor() const
{
    const SceneSettings* settings = affectedByVerticalReduction ? KickStarter::sceneSettings() : nullptr;
    return settings ? settings->GetVerticalReductionFactor() : 1;
}

void Char::UpdateWallReductionFactor()
{
    if (!doWallReduction || wallDistance <= 0) return;

    // No wall gives 1, a wall at half of wallDistance 0.5. The test above keeps the divisor
    // positive.
    const float free = GetDistanceToWall().value_or(wallDistance) / wallDistance;
    wallReductionFactor = wallReductionLerp.Update(wallReductionFactor, free, 10);
}

std::optional<float> Char::GetDistanceToWall() const
{
    const engine::LayerMask walls = engine::layers.GetMask(wallLayer);
    const engine::Vector3 forward = TransformForward();
    const engine::Vector3 origin = GetTransform().GetPosition() + wallRayOrigin;
    const auto isOwn = [this](const engine::Collider* collider) { return collider->Owner().IsChildOf(Owner()); };
    if (SceneSettings::CameraPerspective() != CameraPerspective::TwoD)
    {
        // From the middle of the body, as a solid ray doesn't hit what it begins in.
        for (const auto& hit : engine::bodies.RayCastAll({origin, forward}, wallRayForward + wallDistance, walls))
        {
            // Counted from wallRayForward ahead of the middle. With 0.3 there, a hit at 0.5 is 0.2
            // away. One at 0.1 counts as 0, unless it is a trigger, which the body has already
            // entered and which doesn't hold it up.
            const float distance = hit.distance - wallRayForward;
            const bool isEntered = hit.collider->isTrigger && distance < 0;
            if (!isOwn(hit.collider) && !isEntered) return std::max(distance, 0.0f);
        }
        return std::nullopt;
    }
    const engine::Vector2 direction = engine::Vector2(forward.x, forward.z).Normalized();
    std::array<engine::RayHit, 8> hits;
    // This ray begins at wallRayForward, so its distances need no correction. At most eight hits
    // are looked at, the character's own colliders among them.
    const int count = engine::shapes.RayCast(engine::Vector2(origin) + direction * wallRayForward, direction,
                                             wallDistance, hits, walls);
    for (const engine::RayHit& hit : std::span(hits).first(count))
        if (!isOwn(hit.collider)) return hit.distance;
    return std::nullopt;
}

} // namespace Vel
