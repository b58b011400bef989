/*
 * Reports to the rest of the game that keys or a controller selected a slot. Setup supplies the
 * menu, element and slot, without which OnSelect does nothing, and OnMenuTurnOn notes when that
 * menu appeared.
 */
#include "menus/UISlotClick.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/StateHandler.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"

REGISTER_TYPE(Vel::UISlotClick)

namespace Vel
{

void UISlotClick::Setup(Menu* newMenu, MenuElement* newMenuElement, int newSlot)
{
    if (!newMenu) return;

    menu = newMenu;
    menuElement = newMenuElement;
    slot = newSlot;
}

void UISlotClick::OnEnabled()
{
    Listen(EventManager::OnMenuTurnOn, &UISlotClick::OnMenuTurnOn);
}

void UISlotClick::OnMenuTurnOn(Menu* turnedOnMenu, bool /*isInstant*/)
{
    if (turnedOnMenu == menu) menuLastTurnOnTime = engine::clock.GetRealTime();
}

void UISlotClick::OnSelect()
{
    if (!menuElement || !menu || !menu->CanCurrentlyKeyboardControl(KickStarter::stateHandler()->gameState())) return;

    SceneSettings* sceneSettings = KickStarter::sceneSettings();
    // With the menu turned on at 10.0, a selection at 10.2 is silent and one at 10.5 sounds. The
    // event below is raised in both cases.
    const bool isSilent = engine::clock.GetRealTime() <= menuLastTurnOnTime + 0.3;
    if (menuElement->hoverSound && !isSilent && sceneSettings)
        sceneSettings->PlayDefaultSound(menuElement->hoverSound, false, false);

    EventManager::Call_OnMouseOverMenuElement(menu, menuElement, slot);
}

} // namespace Vel
