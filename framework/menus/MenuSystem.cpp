/*
 * Shows the save button of the menu titled "Pause" only while saving is not locked. Recalculate
 * comes after that change, so that it works with the new visibility.
 */
#include "menus/MenuSystem.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"
#include "menus/PlayerMenus.h"

REGISTER_TYPE(Vel::MenuSystem)

namespace Vel
{

void MenuSystem::OnMenuEnable(Menu* menu)
{
    if (menu->title != "Pause") return;

    MenuElement* saveButton = menu->GetElementWithName("SaveButton");
    if (saveButton) saveButton->SetIsVisible(!KickStarter::playerMenus()->IsSavingLocked());
    menu->Recalculate();
}

} // namespace Vel
