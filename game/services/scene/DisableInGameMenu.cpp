/*
 * Listens to the inventory's select and deselect events and answers each by setting global
 * variables and turning menus on or off by name. Nothing is changed until a script has called
 * AddInvSelItteraction.
 */
#include "game/services/scene/DisableInGameMenu.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "scripting/GlobalVariables.h"

REGISTER_TYPE(DisableInGameMenu)

namespace
{

// The designers' global variables
constexpr int inGameMenuVariable = 56;
constexpr int itemSelectedVariable = 57;

void ShowMenu(const std::string& name, bool isOn)
{
    Vel::Menu* menu = Vel::PlayerMenus::GetMenuWithName(name);
    // A missing menu costs only a warning, so the handler that called goes on with its other menus
    // and variables.
    if (!menu) return engine::LogWarning("There is no menu '" + name + "'.");

    if (isOn) menu->TurnOn();
    else menu->TurnOff();
}

} // namespace

void DisableInGameMenu::AddInvSelItteraction()
{
    using Vel::EventManager;
    // Removing the handlers first keeps them from being registered twice, and so from running
    // twice per event, when a script calls this again.
    EventManager::OnInventorySelect.Remove(this, &DisableInGameMenu::OnSelect);
    EventManager::OnInventoryDeselect.Remove(this, &DisableInGameMenu::OnDeselect);
    EventManager::OnInventorySelect.Add(this, &DisableInGameMenu::OnSelect);
    EventManager::OnInventoryDeselect.Add(this, &DisableInGameMenu::OnDeselect);
}

void DisableInGameMenu::OnSelect(Vel::InvItem*)
{
    Vel::GlobalVariables::SetBooleanValue(itemSelectedVariable, true);
    ShowMenu("InGame", true);
    ShowMenu("CloseInvButton", false);
    Vel::GlobalVariables::SetBooleanValue(inGameMenuVariable, true);
    ShowMenu("InventoryButton", false);
}

void DisableInGameMenu::OnDeselect(Vel::InvItem*)
{
    Vel::GlobalVariables::SetBooleanValue(itemSelectedVariable, false);
    ShowMenu("CloseInvButton", true);
}
