/*
 * Moves a 2D view by the player's drag. On each update GetInputVector gives the drag, MoveAxis
 * turns it into a speed in deltaPosition and a distance in position, and StopAtLimit cuts off what
 * goes too far. position counts from originalPosition, and SetProjection shows the result as a new
 * place or a shifted vanishing point. The two axes run through the same steps, each with its own
 * settings and lock.
 */
#include "camera/GameCamera2DDrag.h"
#include "camera/MainCamera.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/StateHandler.h"
#include "scripting/AdvGame.h"

REGISTER_TYPE(Vel::GameCamera2DDrag)

namespace Vel
{

void GameCamera2DDrag::OnCreated()
{
    // The drag alone leads this view, so it doesn't look for the player as its target.
    targetIsPlayer = false;
    isDragControlled = true;
    SetOriginalPosition();
    isIn2D = KickStarter::settingsManager() && SceneSettings::IsEngine2D();
    _Camera::OnCreated();
}

void GameCamera2DDrag::OnEnabled()
{
    _Camera::OnEnabled();
    Listen(EventManager::OnUpdatePlayableScreenArea, &GameCamera2DDrag::UpdateBackgroundConstraint);
}

void GameCamera2DDrag::SetOriginalPosition()
{
    // Each call records the present place anew, while position keeps what was dragged so far. A
    // caller that does this after a drag has to reset position as well, or the distance counts
    // twice.
    originalPosition = GetTransform().GetPosition();
}

engine::Vector2 GameCamera2DDrag::GetInputVector() const
{
    const MainCamera* mainCamera = KickStarter::mainCamera();
    const StateHandler* stateHandler = KickStarter::stateHandler();
    const PlayerInput* input = KickStarter::playerInput();
    // Without this, cameras in the background would move along with the drag meant for the
    // attached one.
    if (mainCamera && mainCamera->attachedCamera() != this) return {};
    if (stateHandler->gameState() != GameState::Normal) return {};
    if (!input || input->GetDragState() != DragState::_Camera) return {};

    // A frame of 0.02 seconds gives a factor of 1, and one of 0.01 seconds gives 0.5.
    return input->GetDragVector() * (engine::clock.GetFrameTime() * 50);
}

namespace
{

struct DraggedAxis
{
    RotationLock lock;
    float speed, acceleration, deceleration;
    bool isInverted;
    float padding;
    float toMaximum, toMinimum; ///< the second one is negative within the limits
};

void MoveAxis(const DraggedAxis& axis, float input, float& delta, float& position)
{
    if (axis.lock == RotationLock::Locked) return;

    const float time = engine::clock.GetFrameTime(), strength = std::abs(input);
    // Without input the speed fades towards 0, so the view glides on for a while after the drag
    // ends.
    if (engine::Approximately(input, 0)) delta = engine::Lerp(delta, 0, axis.deceleration * time);
    else
    {
        // With a speed of 5, an input of 200 aims at 1. The strength also counts in the step
        // below, so a strong drag reaches its goal sooner as well as having a higher one.
        const float goal = std::copysign(axis.speed * strength / 1000, input);
        delta = engine::Lerp(delta, goal, axis.acceleration * time * strength);
    }
    const float direction = axis.isInverted ? 1 : -1;
    if (axis.lock == RotationLock::Limited && axis.padding > 0)
    {
        const float way = delta * direction;
        // Slows down only on the way towards a limit: with a padding of 5 and 2 left to go, 0.4 of
        // the speed remains. Moving away from the limit keeps its full speed.
        if (way > 0 && axis.toMaximum < axis.padding) delta *= axis.toMaximum / axis.padding;
        else if (way < 0 && axis.toMinimum > -axis.padding) delta *= axis.toMinimum / -axis.padding;
    }
    position += delta * direction / 100;
}

} // namespace

/// So that the way back begins at the limit.
void GameCamera2DDrag::StopAtLimit(engine::Vector2 limits, float origin, float& delta, float& dragged)
{
    const float place = ConstrainAxis(origin + dragged, limits, false);
    if (place == origin + dragged) return;

    // With an origin of 2, a drag of 9 and a limit of 10, the drag is cut to 8. The speed goes
    // too, or it would push against the limit in the next frames.
    dragged = place - origin;
    delta = 0;
}

void GameCamera2DDrag::_Update()
{
    const engine::Camera* camera = Camera();
    if (camera && camera->size != lastOrthographicSize) UpdateBackgroundConstraint();

    const engine::Vector2 input = GetInputVector();
    // The place before this frame's movement, from which the distances to the limits are taken.
    const engine::Vector2 place = engine::Vector2(originalPosition) + position;
    MoveAxis({xLock, xSpeed, xAcceleration, xDeceleration, invertX, xPadding, maxX - place.x, minX - place.x}, input.x,
             deltaPosition.x, position.x);
    MoveAxis({yLock, ySpeed, yAcceleration, yDeceleration, invertY, yPadding, maxY - place.y, minY - place.y}, input.y,
             deltaPosition.y, position.y);

    if (xLock == RotationLock::Limited)
        StopAtLimit({minX, maxX}, originalPosition.x + xOffset, deltaPosition.x, position.x);
    if (yLock == RotationLock::Limited)
        StopAtLimit({minY, maxY}, originalPosition.y + yOffset, deltaPosition.y, position.y);
    if (xLock != RotationLock::Locked) perspectiveOffset.x = position.x + xOffset;
    if (yLock != RotationLock::Locked) perspectiveOffset.y = position.y + yOffset;
    SetProjection();
}

void GameCamera2DDrag::SetProjection()
{
    engine::Camera* camera = Camera();
    if (!camera) return;

    // Only a perspective camera in a 2D scene stays where it is and shifts its vanishing point.
    // Others are moved in x and y and keep their original z.
    if (!camera->isOrthographic && Is2D())
    {
        camera->ResetProjection();
        camera->SetProjection(AdvGame::SetVanishingPoint(*camera, perspectiveOffset));
        return;
    }
    float x = originalPosition.x + perspectiveOffset.x, y = originalPosition.y + perspectiveOffset.y;
    if (xLock == RotationLock::Limited) x = ConstrainAxis(x, {minX, maxX}, false);
    if (yLock == RotationLock::Limited) y = ConstrainAxis(y, {minY, maxY}, false);
    GetTransform().SetPosition({x + xOffset, y + yOffset, originalPosition.z});
}

void GameCamera2DDrag::UpdateBackgroundConstraint()
{
    const engine::Camera* camera = Camera();
    if (!camera) return;

    const bool limitX = xLock == RotationLock::Limited, limitY = yLock == RotationLock::Limited;
    if (backgroundConstraint && camera->isOrthographic && (limitX || limitY))
    {
        engine::Vector2 horizontal, vertical;
        constraint.Update(*this, *backgroundConstraint, autoScaleToFitBackgroundConstraint,
                          limitX ? &horizontal : nullptr, limitY ? &vertical : nullptr);
        // Each range holds its lower end in x and its upper end in y. These replace limits that
        // were set by hand.
        if (limitX) minX = horizontal.x, maxX = horizontal.y;
        if (limitY) minY = vertical.x, maxY = vertical.y;
    }
    // Taken after the fitting, which may itself change the size, so that the next update doesn't
    // see a change.
    lastOrthographicSize = camera->size;
}

} // namespace Vel
