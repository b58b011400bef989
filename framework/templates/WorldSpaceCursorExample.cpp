/*
 * Moves its object along the camera's ray through the cursor, and reports where on the screen it
 * then lies. With useVelCursor, OnFrame starts from the framework's cursor and hands the result
 * back as the simulated position. Otherwise the object installs itself as the reader, and the
 * position is worked out when it is asked for.
 */
#include "templates/WorldSpaceCursorExample.h"
#include "engine/bodies/Bodies.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/reflect/Register.h"
#include "engine/shapes/Collider.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/VelScreen.h"

REGISTER_TYPE(Vel::WorldSpaceCursorExample)

namespace Vel
{

void WorldSpaceCursorExample::OnStarted()
{
    ownCollider = GetComponent<engine::Collider>();
    if (!useVelCursor) InstallReader();
}

void WorldSpaceCursorExample::OnFrame()
{
    PlayerInput* input = KickStarter::playerInput();
    if (useVelCursor && input) input->SetSimulatedCursorPosition(CustomMousePosition(input->IsCursorLocked()));
}

engine::Vector2 WorldSpaceCursorExample::CustomMousePosition(bool cursorIsLocked)
{
    const engine::Camera* camera = KickStarter::CameraMain();
    const PlayerInput* input = KickStarter::playerInput();
    if (!camera || !input) return engine::input.GetPointerPosition();

    const engine::Vector2 screen(static_cast<float>(VelScreen::width()), static_cast<float>(VelScreen::height()));
    const engine::Vector2 cursor = useVelCursor     ? input->GetMousePosition()
                                   : cursorIsLocked ? screen / 2
                                                    : engine::input.GetPointerPosition();
    const engine::Ray ray = camera->GetScreenRay(cursor);
    const auto hit = engine::bodies.RayCast(ray, maxDistance, collisionLayer);
    // A hit on its own collider doesn't count, or the object would creep towards the camera frame
    // by frame. Its own position is the target then, which keeps its present distance.
    const bool isOnSomething = hit && hit->collider != ownCollider;
    const engine::Vector3 target = isOnSomething ? hit->point : GetTransform().GetPosition();

    const engine::Vector3 eye = camera->GetTransform().GetPosition();
    // With the defaults, a hit at 0.4 puts the object at 1. minDistance must not exceed
    // maxDistance, as std::clamp requires.
    const float distance = std::clamp((target - eye).Length(), minDistance, maxDistance);
    GetTransform().SetPosition(eye + ray.direction.Normalized() * distance);
    return engine::Vector2(camera->WorldToScreen(GetTransform().GetPosition()));
}

} // namespace Vel
