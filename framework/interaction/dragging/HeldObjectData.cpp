/*
 * Tracks one object in the player's grip and turns pointer movement into a force on it. What holds
 * it is remembered as a finger, not as a place in the touch list, since that place can change when
 * another finger lifts; TouchIndex looks it up anew each time. Drag needs a usable object and a
 * camera, and AttemptRelease lets go once IsStillHeld fails.
 */
#include "interaction/dragging/HeldObjectData.h"
#include "engine/core/Clock.h"
#include "engine/scene/Transform.h"
#include "interaction/dragging/DragBase.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"

namespace Vel
{

HeldObjectData::HeldObjectData(DragBase* dragBase) : dragBase(dragBase)
{
    // Takes the last touch in the list as the one that grabbed: with three touches, index 2. With
    // none this is -1, which SetTouchIndex reads as the mouse.
    SetTouchIndex(KickStarter::playerInput()->InputTouchCount() - 1);
}

int HeldObjectData::TouchIndex() const
{
    const PlayerInput* input = KickStarter::playerInput();
    for (int index = 0; input && finger != mouse && index < input->InputTouchCount(); ++index)
    {
        if (input->InputTouchFinger(index) == finger) return index;
    }
    return -1;
}

void HeldObjectData::SetTouchIndex(int index)
{
    finger = index < 0 ? mouse : KickStarter::playerInput()->InputTouchFinger(index);
}

bool HeldObjectData::IsStillHeld() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const PlayerInput* input = KickStarter::playerInput();
    if (!dragBase->IsUsable() || !dragBase->isHeld || !dragBase->IsOnScreen() || !input) return false;
    // A quarter more than the reach, so an object grabbed at its limit isn't dropped at once: a
    // length of 4 holds up to 5.
    if (!dragBase->IsCloseToCamera(settings->moveableRaycastLength * 1.25f)) return false;
    // Comes after the checks above, so even an object held without a press is let go when it is
    // unusable, off screen or too far away.
    if (ignoreDragState) return true;
    if (finger != mouse) return TouchIndex() >= 0;

    return input->GetDragState() == DragState::Moveable || input->GetDragState() == DragState::PreMoveable;
}

void HeldObjectData::AttemptRelease(bool force)
{
    if (dragBase && (force || !IsStillHeld())) dragBase->LetGo(false);
}

void HeldObjectData::Drag(const engine::Vector3& deltaCamera, engine::Vector2 deltaInput, engine::Vector2 inputPosition)
{
    const engine::Transform* camera = KickStarter::CameraMainTransform();
    if (!dragBase || !dragBase->IsUsable() || !camera) return;

    if (finger != mouse)
    {
        const int index = TouchIndex();
        if (index < 0) return;
        if (const HeldObjects::TouchInstance* touch = KickStarter::playerInput()->GetTouchInstance(index))
        {
            inputPosition = engine::Vector2(touch->position);
            deltaInput = touch->delta;
        }
    }
    else if (dragBase->invertInput) deltaInput = -deltaInput;

    dragForce = deltaInput.x * camera->GetRight() + deltaInput.y * camera->GetUp();
    if (dragBase->playerMovementInfluence > 0) dragForce += deltaCamera * (dragBase->playerMovementInfluence * 100000);
    // Divides by 1 at a step of 0.02 seconds. At 0.01 it divides by 0.5, which doubles the force.
    dragForce /= engine::clock.physicsStep * 50;
    dragBase->ApplyDragForce(dragForce, inputPosition,
                             Distance(camera->GetPosition(), dragBase->GetTransform().GetPosition()));
}

} // namespace Vel
