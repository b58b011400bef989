// The objects that the player holds
#include "engine/bodies/Bodies.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/Collider.h"
#include "interaction/dragging/HeldObjectData.h"
#include "interaction/dragging/Moveable_Drag.h"
#include "interaction/dragging/Moveable_PickUp.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "menus/PlayerMenus.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Interaction.h"

namespace Vel
{
namespace
{

/// Clicks on what has a use come before drags.
bool HasUse(const Hotspot& hotspot)
{
    // Only the first use button decides, and only when it has something to run from the hotspot's
    // own source. A use kept in a custom script reports false, so such a hotspot can still be
    // dragged.
    const Button* button = hotspot.GetFirstUseButton();
    if (!button) return false;

    switch (hotspot.interactionSource)
    {
    case InteractionSource::InScene: return button->interaction;
    case InteractionSource::AssetFile: return button->assetFile;
    case InteractionSource::CustomScript: return false;
    }
    return false;
}

} // namespace

// --- What is held ---

HeldObjectData* PlayerInput::GetHeldObjectData(const DragBase* dragBase) const
{
    // A destroyed object also shows up as a null DragObject, so without the test of dragBase a
    // null argument would match a stale entry instead of finding nothing.
    for (const auto& held : heldObjectDatas)
    {
        if (dragBase && held->DragObject() == dragBase) return held.get();
    }
    return nullptr;
}

// The pointers are borrowed from shared pointers on the list, so one may dangle once its entry has
// been dropped.
std::vector<HeldObjectData*> PlayerInput::GetHeldObjectData() const
{
    std::vector<HeldObjectData*> all;
    for (const auto& held : heldObjectDatas)
        all.push_back(held.get());
    return all;
}

engine::Vector3 PlayerInput::GetDragForce(const DragBase* dragBase) const
{
    const HeldObjectData* held = GetHeldObjectData(dragBase);
    return held ? held->DragForce() : engine::Vector3();
}

// Only the first held object counts: a reduction factor of 0.3 gives 0.7. With nothing held, or
// with that object destroyed, the result is 1 and the player keeps full speed.
float PlayerInput::GetDragMovementSlowDown() const
{
    const DragBase* first = heldObjectDatas.empty() ? nullptr : heldObjectDatas.front()->DragObject();
    return first ? 1 - first->playerMovementReductionFactor : 1;
}

// Null stands both for an index out of range and for a slot that has not been filled yet. The
// pointer leads into touchInstances itself, so the next touch update overwrites what it shows.
const PlayerInput::TouchInstance* PlayerInput::GetTouchInstance(int index) const
{
    const bool isKnown = index >= 0 && index < std::ssize(touchInstances);
    return isKnown && touchInstances[index] ? &*touchInstances[index] : nullptr;
}

// Grabbing the same object twice leaves a single entry. Each change to the list has to be followed
// by UpdateHeldKinds, as pickUpIsHeld and draggableIsHeld are derived from it.
void PlayerInput::OnGrabMoveable(DragBase* dragBase)
{
    if (!dragBase || IsDragObjectHeld(dragBase)) return;

    heldObjectDatas.push_back(std::make_shared<HeldObjectData>(dragBase));
    UpdateHeldKinds();
}

void PlayerInput::OnDropMoveable(DragBase* dragBase)
{
    // Entries whose object has been destroyed go at the same time, whichever object is being
    // dropped.
    std::erase_if(heldObjectDatas,
                  [&](const auto& held) { return !held->DragObject() || held->DragObject() == dragBase; });
    UpdateHeldKinds();
}

void PlayerInput::UpdateHeldKinds()
{
    // Both flags are rebuilt from nothing, so they may both be true when different kinds are held.
    // Moveable_PickUp is tested first and takes precedence for one object.
    pickUpIsHeld = draggableIsHeld = false;
    for (const auto& held : heldObjectDatas)
    {
        if (engine::Cast<Moveable_PickUp>(held->DragObject())) pickUpIsHeld = true;
        else if (engine::Cast<Moveable_Drag>(held->DragObject())) draggableIsHeld = true;
    }
}

// --- Grabbing and letting go ---

void PlayerInput::LetGo()
{
    // Each of them takes itself off the list.
    const auto all = heldObjectDatas;
    for (const auto& held : all)
    {
        if (DragBase* dragBase = held->DragObject()) dragBase->LetGo(false);
    }
}

// A press that may grab is handled by AttemptGrab alone, so the release checks below wait for
// another frame. Outside gameplay the first branch is barred and each held object is told so
// through AttemptRelease.
void PlayerInput::UpdateHeldObjects()
{
    const StateHandler& stateHandler = *KickStarter::stateHandler();
    const bool isInGameplay = stateHandler.IsInGameplay();
    const PlayerMenus* menus = KickStarter::playerMenus();
    const bool isPressed = mouseState == MouseState::HeldDown && dragState == DragState::None;
    if (isPressed && isInGameplay && stateHandler.CanInteractWithDraggables() && !menus->isMouseOverMenu)
        return AttemptGrab();

    // Releasing can shorten heldObjectDatas in the middle of the loop. The copy keeps the
    // iteration valid and the entries alive, and its size shows afterwards whether the flags need
    // another look.
    const auto all = heldObjectDatas;
    for (const auto& held : all)
        held->AttemptRelease(!isInGameplay);
    std::erase_if(heldObjectDatas, [](const auto& held) { return !held->DragObject(); }); // those that were destroyed
    if (all.size() != heldObjectDatas.size()) UpdateHeldKinds();
}

void PlayerInput::AttemptGrab()
{
    // A press while something is held lets go of it and grabs nothing new in the same call.
    if (IsDragObjectHeld()) return LetGo();
    // The permission is used up here, before the ray is cast, so a miss spends it too and the next
    // attempt waits until canDragMoveable is set again.
    if (!std::exchange(canDragMoveable, false)) return;

    const SettingsManager& settings = *KickStarter::settingsManager();
    const engine::Camera* camera = KickStarter::CameraMain();
    const auto hit = camera
                         ? engine::bodies.RayCast(camera->GetScreenRay(mousePosition), settings.moveableRaycastLength,
                                                  engine::layers.GetMask(settings.hotspotLayer))
                         : std::nullopt;
    // Without a camera there is no hit either, which is why camera can be dereferenced further
    // down.
    if (!hit) return;

    const auto* hotspot = hit->collider->GetComponent<Hotspot>();
    if (hotspot && HasUse(*hotspot)) return;

    // A collider on a child belongs to the body that it moves with.
    auto* dragBase = hit->collider->GetComponent<DragBase>();
    // The body is also tried when the collider has a DragBase of its own that refuses to be
    // grabbed, so CanGrab must be asked again for whatever comes back.
    if (!dragBase || !dragBase->CanGrab()) dragBase = FindDraggableOfBody(*hit->collider);
    if (!dragBase || !dragBase->CanGrab()) return;

    dragBase->Grab(hit->point);
    // The first physics step after the grab then measures camera movement from here and not from
    // an older position.
    lastCameraPosition = camera->GetTransform().GetPosition();
}

DragBase* PlayerInput::FindDraggableOfBody(const engine::Collider& collider)
{
    const auto* body = collider.Owner().GetComponentInParents<engine::Body>();
    return body ? body->GetComponent<DragBase>() : nullptr;
}

void PlayerInput::UpdateTouchInstances()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (settings->inputMethod != InputMethod::TouchScreen) return;

    const std::vector<engine::Touch>& touches = engine::input.GetTouches();
    const float frameTime = engine::clock.GetFrameTime();
    for (std::size_t index = 0; index < std::min(touches.size(), touchInstances.size()); ++index)
    {
        // Movement per frame becomes speed per second: 12 units in 0.02 seconds give 600. A frame
        // of no length gives zero speed instead of a division by zero.
        const engine::Vector2 speed = frameTime > 0 ? touches[index].movement / frameTime : engine::Vector2();
        touchInstances[index] = {speed, touches[index].position};
    }
}

// --- Each physics step ---

void PlayerInput::_FixedUpdate()
{
    const engine::Transform* camera = KickStarter::CameraMainTransform();
    if (!camera) return;

    const engine::Vector3 position = camera->GetPosition();
    const auto all = heldObjectDatas;
    for (const auto& held : all)
    {
        if (dragState != DragState::PreMoveable && !held->ignoreBuiltInDragInput)
            held->Drag(position - lastCameraPosition, deltaDragMouse, unconstrainedMousePosition);
    }
    // Stored after the loop so that all held objects get the same camera offset. A camera that
    // went from x 2 to x 2.5 since the last step passes on 0.5.
    lastCameraPosition = position;
}

} // namespace Vel
