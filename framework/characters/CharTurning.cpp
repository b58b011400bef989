/*
 * Turns a character towards lookDirection. SetLookDirection sets the goal, Turn works out in
 * newRotation how far to go, and DoTurn puts that into effect on the body or the transform. The
 * rotation is read through TransformRotation, because a sprite-based character may leave its
 * transform unturned and hold its rotation in actualRotation. A zero lookDirection means that
 * there is nothing to turn to.
 */
#include "characters/Char.h"
#include "characters/animation/AnimEngine.h"
#include "engine/bodies/Body3D.h"
#include "engine/core/Clock.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/MovementMethod.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "scripting/AdvGame.h"
#include <numbers>

namespace Vel
{

// --- Which way it faces ---

bool Char::CanPhysicallyRotate() const
{
    // A sprite-based character leaves its transform unturned, unless it is to turn in 3D space or
    // its motion control is manual.
    return !animEngine || !animEngine->isSpriteBased || turn2DCharactersIn3DSpace ||
           motionControl == MotionControl::Manual;
}

engine::Quaternion Char::TransformRotation() const
{
    return CanPhysicallyRotate() ? GetTransform().GetRotation() : actualRotation;
}

engine::Vector3 Char::TransformForward() const
{
    return TransformRotation() * engine::Vector3::Forward;
}

engine::Vector3 Char::TransformRight() const
{
    return TransformRotation() * engine::Vector3::Right;
}

void Char::SetTransformRotation(const engine::Quaternion& rotation)
{
    if (CanPhysicallyRotate()) GetTransform().SetRotation(rotation);
    // Written in both cases, so that TransformRotation has a value to go by once the transform may
    // no longer turn.
    actualRotation = rotation;
}

engine::Vector3 Char::GetFacing(const engine::Vector3& way)
{
    // Up on the screen becomes away from the viewer in 2D: (1, 2, 0) turns into (1, 0, 2).
    return SceneSettings::IsEngine2D() ? engine::Vector3(way.x, 0, way.y) : way;
}

engine::Vector3 Char::GetLookVector(const engine::Vector3& place) const
{
    const engine::Vector3 position = GetTransform().GetPosition();
    // The height is dropped, so that a place above or below doesn't tilt the character.
    if (!SceneSettings::ActInScreenSpace()) return {place.x - position.x, 0, place.z - position.z};

    const engine::Vector2 direction = AdvGame::GetScreenDirection(position, place);
    return {direction.x, 0, direction.y};
}

void Char::SetRotation(const engine::Quaternion& rotation)
{
    SetTransformRotation(rotation);
    // Without this, the next Turn would lead it back to the old lookDirection.
    SetLookDirection(TransformForward(), true);
}

void Char::SetRotation(float angle)
{
    SetRotation(engine::Quaternion::AngleAxis(angle, upDirection));
}

// --- Which way it is to face ---

void Char::SetLookDirection(const engine::Vector3& direction, bool isInstant)
{
    // Taken before it is overwritten: the event below is for a change of direction, not of mere
    // length.
    const engine::Vector3 lastDirection = lookDirection.Normalized();
    lookDirection = Flatten3D(direction);

    const SettingsManager* settings = KickStarter::settingsManager();
    const bool isReduced = settings->rotationsAffectedByVerticalReduction && SceneSettings::IsEngine2D() &&
                           (settings->movementMethod == MovementMethod::PointAndClick || !IsActivePlayer());
    // At a factor of 0.5, a z of 1 becomes 2. The way it faces already is exempt, or calls such as
    // StopTurning would themselves turn it.
    if (isReduced && !(direction == TransformForward())) lookDirection.z /= GetVerticalReductionFactor();
    // Done before the event, so that listeners find the outcome of an instant turn.
    if (isInstant) Turn(true);

    if (!(lookDirection.Normalized() == lastDirection))
        EventManager::Call_OnSetLookDirection(this, lookDirection, isInstant);
}

void Char::StopTurning()
{
    SetLookDirection(TransformForward(), true);
    // DoTurn applies newRotation, so that has to match the present rotation as well.
    newRotation = TransformRotation();
    StopTankTurning();
}

engine::Quaternion Char::GetTargetRotation() const
{
    // All zeros is no rotation, so callers must rule out a zero lookDirection first, as Turn does.
    if (lookDirection == engine::Vector3::Zero) return {0, 0, 0, 0};
    return engine::Quaternion::LookRotation(lookDirection, upDirection);
}

bool Char::IsTurning(float maxAngleThreshold) const
{
    if (lookDirection == engine::Vector3::Zero) return false;
    // Reaching the threshold counts, so a threshold of 0 is met even by a character that already
    // faces the right way.
    return Angle(engine::Quaternion::LookRotation(lookDirection), TransformRotation()) >= maxAngleThreshold;
}

float Char::GetAngleDifference() const
{
    const engine::Vector3 forward = TransformForward();
    // In radians, each angle measured from z towards x: looking along x while facing along z gives
    // pi / 2.
    return std::atan2(lookDirection.x, lookDirection.z) - std::atan2(forward.x, forward.z);
}

float Char::GetScriptTurningFactor()
{
    // Root motion takes its share: a rootTurningFactor of 0.75 leaves 0.25 to the script, and 1
    // leaves it nothing.
    return GetRootMotionType() == RootMotionType::None ? 1 : 1 - rootTurningFactor;
}

// --- The turn ---

void Char::Turn(bool isInstant)
{
    if (lookDirection == engine::Vector3::Zero) return;

    const bool isRetro = retroPathfinding && IsMovingAlongPath();
    // Retro pathfinding snaps round while on a path, except where the character turns before
    // walking.
    const bool turnsFirst = isRetro && IsTurningBeforeWalking();
    if (isInstant || turnSpeed < 0 || (isRetro && !turnsFirst))
    {
        turnFloat = 0;
        newRotation = GetTargetRotation();
        // Under manual control the target is noted in newRotation but not applied.
        if (motionControl != MotionControl::Manual) SetTransformRotation(newRotation);
        PrepareSpriteChild(SceneSettings::IsTopDown(), SceneSettings::IsEngine2D());
        Owner().SendMessage("OnSnapRotate");
        return;
    }
    constexpr float pi = std::numbers::pi_v<float>;
    const auto angleOf = [this](const engine::Vector3& direction)
    { return SignedAngle(engine::Vector3::Forward, direction, upDirection) * engine::degreesToRadians; };
    float difference = angleOf(lookDirection) - angleOf(Flatten3D(TransformForward())); // negative to the left
    if (engine::Approximately(difference, 0))
    {
        // Already there, but turnFloat still has to run out to 0.
        turnFloat = turnFloatLerp.Update(turnFloat, 0, turnSpeed);
        newRotation = TransformRotation();
        return;
    }
    // Takes the shorter way round: from -170 to 170 degrees, the difference of 340 becomes -20. An
    // exact half turn comes out as plus pi, to the right.
    difference += difference > pi ? -2 * pi : difference <= -pi ? 2 * pi : 0;
    // Full strength holds from a difference of 2 radians up; at 1 radian it aims for half of
    // turnSpeed.
    turnFloat = turnFloatLerp.Update(turnFloat, std::clamp(difference / 2, -1.0f, 1.0f) * turnSpeed, turnSpeed);

    const engine::Quaternion rotation = TransformRotation();
    const engine::Quaternion target = GetTargetRotation();
    // At a turnSpeed of 5 and 0.02 seconds, step is 0.1. With the script's full share, the smooth
    // style covers a tenth of what remains and so slows towards the end. The linear one turns by
    // step * 50 = 5 degrees, a quarter of a remaining 20.
    const float step = turnSpeed * engine::clock.GetFrameTime();
    if (!animEngine || animEngine->turningStyle != TurningStyle::Linear)
        newRotation = Lerp(rotation, target, step * GetScriptTurningFactor());
    // Two that are as good as the same have no angle, and a paused game no step.
    else if (const float angle = Angle(rotation, target); angle <= step * 50) newRotation = target;
    else newRotation = SlerpUnclamped(rotation, target, step * 50 / angle);
}

void Char::DoTurn(bool fromFixedUpdate)
{
    if (motionControl == MotionControl::Manual || lookDirection == engine::Vector3::Zero) return;
    // Of the fixed and the ordinary update just one may act, so that the turn isn't applied twice.
    if (fromFixedUpdate != DoRigidbodyMovement() || GetScriptTurningFactor() <= 0) return;

    // The body gets a turn that is wholly the script's; one shared with root motion is set
    // directly.
    if (fromFixedUpdate && CanPhysicallyRotate() && GetScriptTurningFactor() >= 1)
        _rigidbody->MoveRotation(newRotation);
    else SetTransformRotation(newRotation);
}

} // namespace Vel
