/*
 * Raises the events about hotspots, the cursor and draggable objects. Calls about a single hotspot
 * return early if it is null or destroyed, except registering, and a flag such as isOn chooses
 * between two opposite events. Cursor and draggable calls pass their arguments on unchecked. The
 * detector's list is the one case here where handlers send something back to the caller.
 */
#include "events/EventManager.h"

namespace Vel
{

// --- Hotspots ---

void EventManager::Call_OnChangeHotspot(Hotspot* hotspot, bool wasSelected)
{
    if (!IsThere(hotspot)) return;

    (wasSelected ? OnHotspotSelect : OnHotspotDeselect)(hotspot);
}

void EventManager::Call_OnTurnHotspot(Hotspot* hotspot, bool isOn)
{
    if (!IsThere(hotspot)) return;

    (isOn ? OnHotspotTurnOn : OnHotspotTurnOff)(hotspot);
}

void EventManager::Call_OnInteractHotspot(Hotspot* hotspot, Button* button)
{
    // The button is left untested on purpose of the contract: an interaction without one is still
    // announced, with null as the second argument.
    if (!IsThere(hotspot)) return;

    OnHotspotInteract(hotspot, button);
}

void EventManager::Call_OnDoubleClickHotspot(Hotspot* hotspot, Button* button)
{
    if (!IsThere(hotspot)) return;

    OnDoubleClickHotspot(hotspot, button);
}

void EventManager::Call_OnHotspotReach(Hotspot* hotspot, Button* button)
{
    if (!IsThere(hotspot)) return;

    OnHotspotReach(hotspot, button);
}

void EventManager::Call_OnHotspotStopMovingTo(Hotspot* hotspot)
{
    if (!IsThere(hotspot)) return;

    OnHotspotStopMovingTo(hotspot);
}

void EventManager::Call_OnHotspotSetInteractionState(Hotspot* hotspot, Button* button, bool isOn)
{
    // The hotspot is tested for existence, the button only for null. A missing button stops the
    // call here, whereas the interaction calls above let it through.
    if (!IsThere(hotspot) || !button) return;

    OnHotspotSetInteractionState(hotspot, button, isOn);
}

void EventManager::Call_OnRegisterHotspot(Hotspot* hotspot, bool wasRegistered)
{
    // A hotspot that is being destroyed still announces that it leaves.
    (wasRegistered ? OnRegisterHotspot : OnUnregisterHotspot)(hotspot);
}

EventManager::HotspotList EventManager::Call_OnModifyHotspotDetectorCollection(DetectHotspots* hotspotDetector,
                                                                               HotspotList hotspots)
{
    // With nobody listening the list goes back as it came. Being a by-value parameter it is moved
    // out, so this path makes no copy.
    if (!OnModifyHotspotDetectorCollection.HasHandlers()) return hotspots;

    // The event's result replaces the list entirely. If three hotspots go in and the handler
    // returns two, the detector's caller gets two, so a handler must return the ones it wants kept
    // and not just its additions.
    return OnModifyHotspotDetectorCollection(hotspotDetector, hotspots);
}

void EventManager::Call_OnHotspotsFlash()
{
    OnHotspotsFlash();
}

// --- Cursor and drag line ---

void EventManager::Call_OnUpdateDragLine(const engine::Vector2& startScreenPosition,
                                         const engine::Vector2& endScreenPosition)
{
    OnUpdateDragLine(startScreenPosition, endScreenPosition);
}

void EventManager::Call_OnChangeCursorMode(int cursorID)
{
    OnChangeCursorMode(cursorID);
}

void EventManager::Call_OnSetHardwareCursor(engine::Texture* cursorTexture, const engine::Vector2& clickOffset)
{
    OnSetHardwareCursor(cursorTexture, clickOffset);
}

void EventManager::Call_OnCursorLock(bool isLocked)
{
    OnCursorLock(isLocked);
}

// --- Draggable objects ---

void EventManager::Call_OnGrabMoveable(DragBase* dragBase)
{
    OnGrabMoveable(dragBase);
}

void EventManager::Call_OnDropMoveable(DragBase* dragBase)
{
    OnDropMoveable(dragBase);
}

void EventManager::Call_OnDraggableSnap(DragBase* dragBase, DragTrack* track, TrackSnapData* trackSnapData)
{
    OnDraggableSnap(dragBase, track, trackSnapData);
}

void EventManager::Call_OnPickUpThrow(Moveable_PickUp* pickUp)
{
    OnPickUpThrow(pickUp);
}

} // namespace Vel
