/*
 * Turns off the hotspot on this object, and those of its children, while an inventory item is
 * selected, and turns them on again afterwards. The inventory events drive this through
 * TurnOffHotspots and TurnOnHotspots. What links them is _turnedOffHotspots, which records each
 * hotspot turned off here with its order count at that moment.
 */
#include "game/services/scene/AutoDisableSingleHotspots.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "interaction/hotspots/Hotspot.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"

REGISTER_TYPE(AutoDisableSingleHotspots)

void AutoDisableSingleHotspots::OnEnabled()
{
    if (!_hotspot) _hotspot = GetComponent<Vel::Hotspot>();
    // It listens all the same: TurnOffHotspots returns at once without a hotspot.
    if (!_hotspot) engine::LogWarning("There is no hotspot on '" + GetName() + "' to turn off.");

    Listen(Vel::EventManager::OnInventorySelect, &AutoDisableSingleHotspots::OnSelectInventory);
    Listen(Vel::EventManager::OnInventoryDeselect, &AutoDisableSingleHotspots::OnDeselectInventory);
    Listen(Vel::EventManager::OnBeforeChangeScene, &AutoDisableSingleHotspots::OnBeforeChangeScene);
    Listen(Vel::EventManager::OnBeforeSaving, &AutoDisableSingleHotspots::OnBeforeSaving);
    Listen(Vel::EventManager::OnFinishSaving, &AutoDisableSingleHotspots::OnFinishSaving);
    Listen(Vel::EventManager::OnFailSaving, &AutoDisableSingleHotspots::OnFailSaving);
    Listen(Vel::EventManager::OnFinishLoading, &AutoDisableSingleHotspots::OnFinishLoading);
}

void AutoDisableSingleHotspots::OnDisabled()
{
    // Nobody else would, and a save would keep them off for good.
    TurnOnHotspots();
}

void AutoDisableSingleHotspots::OnSelectInventory(Vel::InvItem*)
{
    TurnOffHotspots(_hotspot);
}

void AutoDisableSingleHotspots::OnDeselectInventory(Vel::InvItem*)
{
    TurnOnHotspots();
}

void AutoDisableSingleHotspots::TurnOffWhileHolding()
{
    if (Vel::KickStarter::runtimeInventory()->SelectedItem()) TurnOffHotspots(_hotspot);
}

void AutoDisableSingleHotspots::TurnOffHotspots(Vel::Hotspot* hotspot)
{
    if (!hotspot) return;

    TurnOffHotspot(hotspot);
    for (Vel::Hotspot* found : hotspot->Owner().GetComponentsInChildren<Vel::Hotspot>())
        TurnOffHotspot(found);
}

void AutoDisableSingleHotspots::TurnOffHotspot(Vel::Hotspot* hotspot)
{
    // One that is already off isn't recorded, so it won't be turned on later by mistake. This also
    // keeps a hotspot from being listed twice when selections follow each other.
    if (!hotspot || !hotspot->IsOn()) return;

    hotspot->TurnOff();
    // The count is taken after TurnOff, so that this order itself doesn't look like someone else's
    // later on.
    _turnedOffHotspots.push_back({hotspot, hotspot->OrderCount()});
}

void AutoDisableSingleHotspots::TurnOnHotspots()
{
    // The list is emptied first, so a second call finds nothing left to do.
    for (const auto& [hotspot, orderCount] : std::exchange(_turnedOffHotspots, {}))
    {
        // A hotspot may be gone by now, or its count may have moved on. Recorded at 4 and now at
        // 5, it has had another order since, and is left as that order made it.
        if (hotspot && hotspot->OrderCount() == orderCount) hotspot->TurnOn();
    }
}
