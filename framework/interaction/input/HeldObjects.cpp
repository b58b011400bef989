/*
 * Keeps the list of objects that the player holds and passes the pointer's movement on to them.
 * `Grab` looks for an object under the pointer, or lets go of those already held; `Drag` then
 * hands each the camera's movement since the last call along with the pointer's; `LetGo` and
 * `Release` end it. A held object may be destroyed meanwhile, which leaves an entry with a null
 * `DragObject()`, and `Remove` clears those out as well.
 */
#include "interaction/input/HeldObjects.h"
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
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Interaction.h"

namespace Vel
{
namespace
{

/// Clicks on what has a use come before drags.
bool HasUse(const Hotspot& hotspot)
{
    // Only the first use button counts, and only if the script that the hotspot's source asks for
    // is there.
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

HeldObjectData* HeldObjects::Find(const DragBase* dragBase) const
{
    for (const auto& data : held)
    {
        if (dragBase && data->DragObject() == dragBase) return data.get();
    }
    return nullptr;
}

std::vector<HeldObjectData*> HeldObjects::GetAll() const
{
    std::vector<HeldObjectData*> all;
    for (const auto& data : held)
        all.push_back(data.get());
    return all;
}

bool HeldObjects::HasPickUp() const
{
    return std::ranges::any_of(held,
                               [](const auto& data) { return engine::Cast<Moveable_PickUp>(data->DragObject()); });
}

bool HeldObjects::HasDraggable() const
{
    return std::ranges::any_of(held, [](const auto& data) { return engine::Cast<Moveable_Drag>(data->DragObject()); });
}

// Gives the part of the speed that remains: a reduction factor of 0.3 gives 0.7, and 1 means no
// slowing. Only the object held first counts.
float HeldObjects::GetMovementSlowDown() const
{
    const DragBase* first = held.empty() ? nullptr : held.front()->DragObject();
    return first ? 1 - first->playerMovementReductionFactor : 1;
}

// Destroyed objects have no say, and with nothing held the answer is yes.
bool HeldObjects::CanToggleCursor() const
{
    return std::ranges::all_of(held, [](const auto& data)
                               { return !data->DragObject() || data->DragObject()->CanToggleCursor(); });
}

// Null for an index out of range or a touch that hasn't been recorded.
const HeldObjects::TouchInstance* HeldObjects::GetTouchInstance(int index) const
{
    const bool isKnown = index >= 0 && index < std::ssize(touchInstances);
    return isKnown && touchInstances[index] ? &*touchInstances[index] : nullptr;
}

// Null and objects already listed are ignored, so an object has one entry at most.
void HeldObjects::Add(DragBase* dragBase)
{
    if (dragBase && !Find(dragBase)) held.push_back(std::make_shared<HeldObjectData>(dragBase));
}

void HeldObjects::Remove(const DragBase* dragBase)
{
    std::erase_if(held, [&](const auto& data) { return !data->DragObject() || data->DragObject() == dragBase; });
}

// --- Grabbing and letting go. Each of them takes itself off the list. ---

void HeldObjects::LetGo()
{
    // A copy, since letting go removes entries from `held` while the loop runs; its shared
    // pointers keep the data alive until the end.
    const auto all = held;
    for (const auto& data : all)
    {
        if (DragBase* dragBase = data->DragObject()) dragBase->LetGo(false);
    }
}

void HeldObjects::Release(bool force)
{
    const auto all = held;
    for (const auto& data : all)
        data->AttemptRelease(force);
    Remove(nullptr); // those that were destroyed
}

void HeldObjects::Grab(engine::Vector2 pointer)
{
    if (!IsEmpty()) return LetGo();
    // One permission allows one attempt, even if that hits nothing; `canGrab` has to be set again
    // before the next.
    if (!std::exchange(canGrab, false)) return;

    const SettingsManager& settings = *KickStarter::settingsManager();
    const engine::Camera* camera = KickStarter::CameraMain();
    const auto hit = camera ? engine::bodies.RayCast(camera->GetScreenRay(pointer), settings.moveableRaycastLength,
                                                     engine::layers.GetMask(settings.hotspotLayer))
                            : std::nullopt;
    if (!hit) return;

    const auto* hotspot = hit->collider->GetComponent<Hotspot>();
    if (hotspot && HasUse(*hotspot)) return;

    // A collider on a child belongs to the body that it moves with.
    auto* dragBase = hit->collider->GetComponent<DragBase>();
    if (!dragBase || !dragBase->CanGrab()) dragBase = FindDraggableOfBody(*hit->collider);
    if (!dragBase || !dragBase->CanGrab()) return;

    dragBase->Grab(hit->point);
    // The first `Drag` measures from here, not from where the camera was at an earlier grab.
    lastCameraPosition = camera->GetTransform().GetPosition();
}

DragBase* HeldObjects::FindDraggableOfBody(const engine::Collider& collider)
{
    const auto* body = collider.Owner().GetComponentInParents<engine::Body>();
    return body ? body->GetComponent<DragBase>() : nullptr;
}

void HeldObjects::UpdateTouches()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (settings->inputMethod != InputMethod::TouchScreen) return;

    const std::vector<engine::Touch>& touches = engine::input.GetTouches();
    const float frameTime = engine::clock.GetFrameTime();
    for (std::size_t index = 0; index < std::min(touches.size(), touchInstances.size()); ++index)
    {
        // A movement of 10 in 0.02 seconds is a speed of 500. A frame that took no time gives 0
        // instead of a division by zero.
        const engine::Vector2 speed = frameTime > 0 ? touches[index].movement / frameTime : engine::Vector2();
        touchInstances[index] = {speed, touches[index].position};
    }
}

void HeldObjects::Drag(bool hasMoved, engine::Vector2 speed, engine::Vector2 pointer)
{
    const engine::Transform* camera = KickStarter::CameraMainTransform();
    if (!camera) return;

    const engine::Vector3 position = camera->GetPosition();
    const auto all = held;
    for (const auto& data : all)
    {
        if (hasMoved && !data->ignoreBuiltInDragInput) data->Drag(position - lastCameraPosition, speed, pointer);
    }
    // Kept up to date even when nothing was dragged, or the next drag would include the camera's
    // movement in between.
    lastCameraPosition = position;
}

} // namespace Vel
