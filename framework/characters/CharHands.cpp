/*
 * Puts objects into a character's hands and takes them out again. A hand is an attachment point
 * found by its ID, and an object counts as held when the point's heldObject names it and it is a
 * child of the character. Both ways change heldObject before they raise their events, so listeners
 * find the point up to date.
 */
#include "characters/Char.h"
#include "characters/IKLimbController.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneObjectExtensions.h"
#include "kernel/VelDebug.h"
#include <algorithm>

namespace Vel
{

namespace
{

/// In the scene, also from the hands of a player who is kept across scenes.
void PutDown(engine::SceneObject& object)
{
    object.SetParent(nullptr);
    if (SceneObjectExtensions::IsPersistent(&object)) engine::scenes.Move(object, *engine::scenes.GetActive());
}

} // namespace

bool Char::HoldObject(engine::SceneObject* object, int attachmentPointID)
{
    if (!object) return false;

    const auto point = std::ranges::find(attachmentPoints, attachmentPointID, &AttachmentPoint::ID);
    if (point == attachmentPoints.end() || !point->transform)
    {
        VelDebug::Log("Character " + GetName(0) + " cannot hold object " + object->name + " - no hand bone found.",
                      this);
        return false;
    }
    // It leaves the hand that held it, and takes the place of what this one held.
    for (AttachmentPoint& other : attachmentPoints)
    {
        if (other.heldObject == object) other.heldObject = nullptr;
    }
    // If this hand already held the same object, the loop above has emptied it, so previous is
    // null and no drop is reported.
    const engine::Ref<engine::SceneObject> previous = std::exchange(point->heldObject, object);
    object->SetParent(&point->transform->Owner());
    object->transform.SetLocalPosition({});
    // What has since been moved out of the character's hierarchy is forgotten without an event and
    // stays where it is.
    if (previous && previous->IsChildOf(Owner()))
    {
        EventManager::Call_OnCharacterDropObject(this, previous, attachmentPointID);
        // Tested again, as a listener may have destroyed it.
        if (previous) PutDown(*previous);
    }
    EventManager::Call_OnCharacterHoldObject(this, object, attachmentPointID);
    return true;
}

// Empties each point that has this ID, not just the first, and returns the last object let go, or
// null.
engine::SceneObject* Char::ReleaseHeldObject(int attachmentPointID, bool isDestroyed)
{
    engine::Ref<engine::SceneObject> released;
    // By index, with the size read anew, since a listener may change the list of points.
    for (std::size_t index = 0; index < attachmentPoints.size(); ++index)
    {
        if (attachmentPoints[index].ID != attachmentPointID) continue;

        const engine::Ref<engine::SceneObject> object = std::exchange(attachmentPoints[index].heldObject, nullptr);
        if (!object || !object->IsChildOf(Owner())) continue;

        EventManager::Call_OnCharacterDropObject(this, object, attachmentPointID);
        released = object;
        if (isDestroyed) engine::Destroy(object);
        else if (object) PutDown(*object);
    }
    return released;
}

void Char::ReleaseHeldObjects(bool areDestroyed)
{
    for (std::size_t index = 0; index < attachmentPoints.size(); ++index)
        ReleaseHeldObject(attachmentPoints[index].ID, areDestroyed);
}

// Null for an unknown ID as well as for a point without a bone.
engine::Transform* Char::GetHandTransform(int attachmentPointID) const
{
    const auto point = std::ranges::find(attachmentPoints, attachmentPointID, &AttachmentPoint::ID);
    return point == attachmentPoints.end() ? nullptr : point->transform.Get();
}

std::shared_ptr<IKLimbController> Char::MakeLimbController()
{
    return std::make_shared<IKLimbController>();
}

} // namespace Vel
