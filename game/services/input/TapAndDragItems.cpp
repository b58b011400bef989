/*
 * Turns the framework's drag and drop off while a tapped item is selected, and on again
 * afterwards. OnCombine recognises the tap and selects the item, and OnDeselect ends that state.
 * Enabling and disabling the component both put the setting back to on, so it isn't left off.
 */
#include "game/services/input/TapAndDragItems.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/InvInstance.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"

REGISTER_TYPE(TapAndDragItems)

using Vel::KickStarter;

void TapAndDragItems::OnEnabled()
{
    KickStarter::settingsManager()->SetInventoryDragDrop(true);
    Listen(Vel::EventManager::OnInventoryCombine_Alt, &TapAndDragItems::OnCombine);
    Listen(Vel::EventManager::OnInventoryDeselect_Alt, &TapAndDragItems::OnDeselect);
}

void TapAndDragItems::OnDisabled()
{
    if (Vel::SettingsManager* settings = KickStarter::settingsManager()) settings->SetInventoryDragDrop(true);
}

void TapAndDragItems::OnCombine(Vel::InvInstance* dropped, Vel::InvInstance* on)
{
    const Vel::PlayerInput* input = KickStarter::playerInput();
    const bool wasDragged = input && input->GetDragState() == Vel::DragState::Inventory;
    Vel::SettingsManager& settings = *KickStarter::settingsManager();
    // A tap arrives as an item combined with itself while no inventory drag is under way. Two
    // different items, a real drag, or a setting that is already off are left to the framework.
    if (dropped != on || wasDragged || !settings.InventoryDragDrop()) return;

    // Drag and drop goes off before the selection, so that Select already runs without it.
    settings.SetInventoryDragDrop(false);
    dropped->Select();
}

void TapAndDragItems::OnDeselect(Vel::InvCollection* /*collection*/, Vel::InvInstance* /*item*/)
{
    KickStarter::settingsManager()->SetInventoryDragDrop(true);
}
