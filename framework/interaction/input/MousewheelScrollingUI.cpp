/*
 * Turns the wheel's movement into single steps of one menu element, with a rest required between
 * steps.
 */
#include "interaction/input/MousewheelScrollingUI.h"
#include "engine/canvas/Canvas.h"
#include "engine/input/Input.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"
#include "menus/PlayerMenus.h"

REGISTER_TYPE(Vel::MousewheelScrollingUI)

namespace Vel
{

void MousewheelScrollingUI::OnEnabled()
{
    const PlayerMenus* menus = KickStarter::playerMenus();
    // An element found earlier is kept when the component is enabled again.
    if (element || elementToScroll.empty() || !menus) return;

    const Menu* menu = menus->GetMenuWithCanvas(GetComponent<engine::Canvas>());
    if (menu) element = menu->GetElementWithName(elementToScroll);
}

void MousewheelScrollingUI::OnFrame()
{
    if (!element) return;

    const engine::Input::State* wheel = engine::input.Find(inputName);
    const float turn = wheel ? wheel->rawValue : 0;
    // At a threshold of 0.05, readings of 0, 0.1, 0.1, 0, -0.1 give one ShiftPrevious, then one
    // ShiftNext.
    if (std::abs(turn) <= inputThreshold) allowScrollWheel = true;
    else if (std::exchange(allowScrollWheel, false))
        element->Shift(turn > 0 ? Vel_ShiftInventory::ShiftPrevious : Vel_ShiftInventory::ShiftNext, 1);
}

} // namespace Vel
