/*
 * Turns the target's position into an offset on two axes, then shows it by moving an orthographic
 * camera away from originalPosition or by shifting the vanishing point of a perspective one. On
 * each update SetDesired works out trackedOffset and desiredOffset, perspectiveOffset moves part
 * of the way there, and SetProjection applies it. The origin has to be recorded before an offset
 * moves the camera, so creation, instant moves and ReturnTo all ask for it. A changed lens size
 * has the limits worked out again before the camera moves.
 */
#include "camera/GameCamera2D.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "scripting/AdvGame.h"

REGISTER_TYPE(Vel::GameCamera2D)

namespace Vel
{

// --- Its life ---

void GameCamera2D::OnCreated()
{
    SetOriginalPosition();
    CursorInfluenceCamera::OnCreated();
}

void GameCamera2D::OnEnabled()
{
    Listen(EventManager::OnInitialiseScene, &GameCamera2D::SetOriginalPosition);
    Listen(EventManager::OnTeleport, &GameCamera2D::OnTeleport);
    Listen(EventManager::OnUpdatePlayableScreenArea, &GameCamera2D::UpdateBackgroundConstraint);
    CursorInfluenceCamera::OnEnabled();
}

void GameCamera2D::OnStarted()
{
    CursorInfluenceCamera::OnStarted();
    ResetTarget();
    MoveCameraInstant();
}

void GameCamera2D::OnTeleport(engine::SceneObject* object)
{
    const engine::Camera* camera = Camera();
    if (object != &Owner() || !camera || !camera->isOrthographic) return;

    // Its new place, except where the target goes on leading it
    const engine::Transform& transform = GetTransform();
    const engine::Vector3 right = transform.GetRight(), up = transform.GetUp();
    const engine::Vector2 offset = GetSnapOffset();
    // What the teleport added: the present place less the one that SetProjection gave. With an
    // origin at x 0, an offset of 3 and a new x of 10, way is 7. A locked axis moves its origin to
    // 7, while a followed one has the 7 taken out again and stays at 0.
    const engine::Vector3 way = transform.GetPosition() - originalPosition - right * offset.x - up * offset.y;
    originalPosition += way;
    if (!lockHorizontal) originalPosition += right * -Dot(way, right);
    if (!lockVertical) originalPosition += up * -Dot(way, up);
}

void GameCamera2D::SetOriginalPosition()
{
    // Several callers and the scene event come here. Recording again would take a place that
    // already has an offset in it as the origin, and the offset would then count twice.
    if (haveSetOriginalPosition) return;

    haveSetOriginalPosition = true;
    engine::Vector3 position = GetTransform().GetPosition();
    const engine::Camera* camera = Camera();
    if (backgroundConstraint && camera && camera->isOrthographic)
    {
        // Where the camera follows within limits, offsets are places in the world.
        const bool x = limitHorizontal && !lockHorizontal, y = limitVertical && !lockVertical;
        SettingsManager* settings = KickStarter::settingsManager();
        const bool hasPlayer =
            targetIsPlayer && (settings->player() || settings->playerSwitching == PlayerSwitching::Allow);
        // Seen from above, the screen's vertical axis is the world's z.
        float& vertical = SceneSettings::IsTopDown() ? position.z : position.y;
        // With nothing to follow, the coordinate that is about to be zeroed has to go into
        // afterOffset first. A camera at x 12 gets origin 0 and 12 more offset, so it still comes
        // out at 12 if its limits allow that.
        if (!Target() && !hasPlayer) afterOffset += {x ? position.x : 0, y ? vertical : 0};
        if (x) position.x = 0;
        if (y) vertical = 0;
        GetTransform().SetPosition(position);
    }
    originalPosition = position;
}

// --- Following ---

void GameCamera2D::_Update()
{
    const engine::Camera* camera = Camera();
    // The size decides how much of the background fits into the view, so the limits depend on it.
    // The remembered size starts at 0, which brings about the first calculation too.
    if (camera && camera->size != lastOrthographicSize) UpdateBackgroundConstraint();
    MoveCamera();
}

void GameCamera2D::MoveCamera()
{
    if (!lockHorizontal || !lockVertical)
    {
        SetDesired();
        const float speed = GetLerpSpeed(dampSpeed);
        // A locked axis isn't touched and keeps the offset it has.
        if (!lockHorizontal) perspectiveOffset.x = engine::Lerp(perspectiveOffset.x, desiredOffset.x, speed);
        if (!lockVertical) perspectiveOffset.y = engine::Lerp(perspectiveOffset.y, desiredOffset.y, speed);
    }
    else if (const engine::Camera* camera = Camera(); camera && !camera->isOrthographic)
        perspectiveOffset = afterOffset;
    SetProjection();
}

void GameCamera2D::MoveCameraInstant()
{
    SetOriginalPosition();
    if (!lockHorizontal || !lockVertical)
    {
        SetDesired();
        if (!lockHorizontal) perspectiveOffset.x = desiredOffset.x;
        if (!lockVertical) perspectiveOffset.y = desiredOffset.y;
    }
    SetProjection();
}

void GameCamera2D::SnapToOffset()
{
    perspectiveOffset = afterOffset;
    SetProjection();
}

void GameCamera2D::ReturnTo(const engine::Vector3& position)
{
    const engine::Camera* camera = Camera();
    if (!camera || !camera->isOrthographic) return;

    SetOriginalPosition();
    // This must come before perspectiveOffset is set, because it may end in MoveCameraInstant,
    // which would overwrite the restored offset with the desired one.
    if (camera->size != lastOrthographicSize) UpdateBackgroundConstraint();
    const engine::Vector3 way = position - originalPosition;
    perspectiveOffset = {Dot(way, GetTransform().GetRight()), Dot(way, GetTransform().GetUp())};
    // The screen may have another shape by now.
    if (limitHorizontal) perspectiveOffset.x = ConstrainAxis(perspectiveOffset.x, constrainHorizontal, false);
    if (limitVertical) perspectiveOffset.y = ConstrainAxis(perspectiveOffset.y, constrainVertical, false);
    // Takes afterOffset out, since SetDesired adds it again. While the target stays within its
    // freedom, trackedOffset is left alone and the camera keeps the restored place instead of
    // drifting off.
    trackedOffset = perspectiveOffset - afterOffset;
    SetProjection();
}

void GameCamera2D::SetDesired()
{
    const engine::Transform* followed = Target();
    const engine::Vector2 offset = GetOffsetForPosition(followed ? followed->GetPosition() : engine::Vector3::Zero);
    const auto track = [&](float engine::Vector2::*axis)
    {
        // The way is measured from the offset now shown. With a freedom of 2, a target at 10 and
        // the camera at 5, the way is 5 and the camera is led to 8, so it trails by 2. A target at
        // 6 is within reach and changes nothing.
        const float way = offset.*axis - perspectiveOffset.*axis, reach = freedom.*axis;
        if (std::abs(way) > reach) trackedOffset.*axis = offset.*axis - std::copysign(reach, way);
    };
    track(&engine::Vector2::x);
    track(&engine::Vector2::y);

    const engine::Vector3 forward = TargetForward();
    const engine::Transform& transform = GetTransform();
    // In a scene not seen from above, a target that faces into the depth makes the camera look
    // further up the screen.
    const engine::Vector3 upwards = SceneSettings::IsTopDown() ? transform.GetUp() : transform.GetForward();
    const engine::Vector2 ahead(Dot(forward, transform.GetRight()), Dot(forward, upwards));
    desiredOffset = trackedOffset + afterOffset + directionInfluence * ahead;

    // Limits come last, so that neither afterOffset nor looking ahead can carry the camera past
    // them.
    if (limitHorizontal) desiredOffset.x = ConstrainAxis(desiredOffset.x, constrainHorizontal, false);
    if (limitVertical) desiredOffset.y = ConstrainAxis(desiredOffset.y, constrainVertical, false);
}

engine::Vector2 GameCamera2D::GetOffsetForPosition(const engine::Vector3& targetPosition)
{
    const engine::Camera* camera = Camera();
    const engine::Transform& transform = GetTransform();
    const bool isTopDown = SceneSettings::IsTopDown();
    if (!camera || camera->isOrthographic)
    {
        if (isTopDown) return {targetPosition.x, targetPosition.z};
        return engine::Vector2(
            transform.GetLocalToWorld().MultiplyVector({targetPosition.x, targetPosition.y, -targetPosition.z}));
    }
    const engine::Vector3 way = targetPosition - CameraTransform().GetPosition();
    // Scales the way down to the near plane, where the vanishing point is shifted. With near at 1,
    // a point 10 deep and 5 to the right gives 0.5. From above, way.y is negative for a point
    // below the camera, which is why x and z change their sign further down.
    const float depth = (isTopDown ? way.y : Dot(transform.GetForward(), way)) / camera->near;
    // A point level with the camera has no projection, and dividing by its depth would give
    // infinity.
    if (depth == 0) return {};
    if (isTopDown) return {-way.x / depth, -way.z / depth};
    return engine::Vector2(Dot(transform.GetRight(), way), Dot(transform.GetUp(), way)) / depth;
}

engine::Vector2 GameCamera2D::GetSnapOffset() const
{
    if (!doSnapping || unitSnap == 0) return perspectiveOffset;

    // With a unit of 0.5, 1.3 becomes 2.6 units, then 3, and so 1.5. Only the result is rounded:
    // perspectiveOffset keeps its exact value, so small damped steps add up instead of being lost.
    return {engine::RoundHalfToEven(perspectiveOffset.x / unitSnap) * unitSnap,
            engine::RoundHalfToEven(perspectiveOffset.y / unitSnap) * unitSnap};
}

void GameCamera2D::SetProjection()
{
    engine::Camera* camera = Camera();
    if (!camera) return;

    const engine::Vector2 offset = GetSnapOffset();
    engine::Transform& transform = GetTransform();
    if (camera->isOrthographic)
    {
        // Counts from the origin each time rather than from the present place, so repeated calls
        // don't add up.
        transform.SetPosition(originalPosition + transform.GetRight() * offset.x + transform.GetUp() * offset.y);
        return;
    }
    camera->ResetProjection();
    camera->SetProjection(AdvGame::SetVanishingPoint(*camera, offset));
}

engine::Vector2 GameCamera2D::CreateRotationOffset()
{
    engine::Vector2 offset = CursorInfluenceCamera::CreateRotationOffset();
    const engine::Camera* camera = Camera();
    if (!followCursor || !camera) return offset;

    // The cursor's offset comes on top of where the camera already is, so the sum is limited and
    // the base taken off again. With a base of 8, an offset of 5 and a limit of 10, only 2 is
    // left.
    const engine::Vector2 base =
        camera->isOrthographic ? BackgroundConstraint::GetAxes(GetTransform().GetPosition()) : perspectiveOffset;
    if (limitHorizontal && !lockHorizontal)
        offset.x = ConstrainAxis(offset.x + base.x, constrainHorizontal, false) - base.x;
    if (limitVertical && !lockVertical) offset.y = ConstrainAxis(offset.y + base.y, constrainVertical, false) - base.y;
    return offset;
}

void GameCamera2D::UpdateBackgroundConstraint()
{
    const engine::Camera* camera = Camera();
    if (!camera) return;

    const bool isFree = !lockHorizontal || !lockVertical;
    if (backgroundConstraint && camera->isOrthographic && isFree && (limitHorizontal || limitVertical))
    {
        // An axis without a limit is passed as null, so a range set by hand for it isn't replaced.
        constraint.Update(*this, *backgroundConstraint, autoScaleToFitBackgroundConstraint,
                          limitHorizontal ? &constrainHorizontal : nullptr,
                          limitVertical ? &constrainVertical : nullptr);
        MoveCameraInstant();
    }
    // Recorded last, because fitting the view to the background may have changed the size. An
    // older value would make the next update do all this again.
    lastOrthographicSize = camera->size;
}

// --- In the scene ---

engine::DepthSorting GameCamera2D::TransparencySortMode()
{
    return engine::DepthSorting::Orthographic;
}

namespace
{

engine::Quaternion GetWantedRotation()
{
    // Turned by 90 degrees about x, the camera looks straight down at the ground, with z going up
    // the screen.
    return SceneSettings::IsTopDown() ? engine::Quaternion::FromEuler({90, 0, 0}) : engine::Quaternion::Identity;
}

} // namespace

void GameCamera2D::SetCorrectRotation()
{
    GetTransform().SetRotation(GetWantedRotation());
    engine::Camera* camera = Camera();
    if (camera && SceneSettings::IsEngine2D()) camera->isOrthographic = true;
}

bool GameCamera2D::IsCorrectRotation() const
{
    // Outside 2D scenes any rotation counts as correct. In them the match has to be exact.
    return SceneSettings::CameraPerspective() != CameraPerspective::TwoD ||
           GetTransform().GetRotation() == GetWantedRotation();
}

} // namespace Vel
