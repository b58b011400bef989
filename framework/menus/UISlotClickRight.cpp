/*
 * Passes right clicks on a slot to its menu element by two paths: OnPointerClick for the mouse,
 * and polling in OnFrame for the input button or a second finger. Both first need a live element
 * and a menu that isn't off.
 */
#include "menus/UISlotClickRight.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"
#include "menus/PlayerMenus.h"

REGISTER_TYPE(Vel::UISlotClickRight)

namespace Vel
{

void UISlotClickRight::OnFrame()
{
    if (IsUsable() && IsRightClicked()) menuElement->ProcessClick(menu, slot, MouseState::RightClick);
}

bool UISlotClickRight::IsUsable() const
{
    return menuElement && menu && !menu->IsOff();
}

bool UISlotClickRight::IsRightClicked() const
{
    PlayerInput* input = KickStarter::playerInput();
    // Polled input has no position, so the selected object decides which slot it is for.
    if (!input || !KickStarter::playerMenus()->IsEventSystemSelectingObject(&Owner())) return false;
    if (input->InputGetButtonDown("InteractionB")) return true;

    // Index 1 is the second finger; testing for Began gives one click per touch.
    return KickStarter::settingsManager()->inputMethod == InputMethod::TouchScreen && input->InputTouchCount() == 2 &&
           input->InputTouchPhase(1) == engine::TouchPhase::Began;
}

void UISlotClickRight::OnPointerClick(engine::PointerEvent& event)
{
    if (!IsUsable() || event.button != engine::PointerButton::Right ||
        !KickStarter::settingsManager()->defaultMouseClicks)
        return;

    PlayerInput* input = KickStarter::playerInput();
    if (!input || input->TakeItemClick()) menuElement->ProcessClick(menu, slot, MouseState::RightClick);
}

} // namespace Vel
