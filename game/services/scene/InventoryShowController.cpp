/*
 * Looks up the inventory menu once at the start, then turns it on or off each frame by the
 * pointer's place, the game's state and the static lock.
 */
#include "game/services/scene/InventoryShowController.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"

REGISTER_TYPE(InventoryShowController)

void InventoryShowController::OnStarted()
{
    inventory = Vel::PlayerMenus::GetMenuWithName("Inventory");
    if (!inventory) engine::LogWarning("There is no menu 'Inventory' to show.");
}

void InventoryShowController::OnFrame()
{
    const Vel::PlayerInput* input = Vel::KickStarter::playerInput();
    if (!inventory || !input) return;

    const bool isPointerOnInventory = inventory->IsPointInside(input->GetInvertedMouse());
    // The lock only holds back the turning off; it doesn't open a closed menu. Outside gameplay
    // the menu closes even under the pointer, unless locked.
    if (isPointerOnInventory && Vel::KickStarter::stateHandler()->IsInGameplay()) inventory->TurnOn();
    else if (!isLock) inventory->TurnOff();
}
