/*
 * Moves the selection in a menu to a named element or to the first visible one, and can simulate a
 * click afterwards. AssignValues fills in the names and the slot; Run finds the menu and does
 * nothing without it.
 */
#include "actions/menu/ActionMenuSelect.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"
#include "menus/PlayerMenus.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionMenuSelect)

namespace Vel
{

std::shared_ptr<ActionMenuSelect> ActionMenuSelect::CreateNew(const std::string& menuName,
                                                              const std::string& elementName, int slotIndex)
{
    const auto step = Action::CreateNew<ActionMenuSelect>();
    step->menuName = menuName;
    step->elementName = elementName;
    step->slotIndex = slotIndex;
    // An empty elementName gives nothing to look up, so it asks for the first visible element
    // instead.
    step->selectFirstVisible = elementName.empty();
    return step;
}

void ActionMenuSelect::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(menuName, menuNameParameterID);
    bind(elementName, elementNameParameterID);
    bind(slotIndex, slotIndexParameterID);
}

float ActionMenuSelect::Run()
{
    // An empty menuName isn't looked up; it ends the step just like a name that isn't found.
    Menu* menu = menuName.empty() ? nullptr : PlayerMenus::GetMenuWithName(menuName);
    if (!menu) return 0;

    if (!selectFirstVisible)
    {
        // With an empty name the selection stays as it is.
        if (!elementName.empty()) menu->Select(elementName, slotIndex);
    }
    else if (menu->IsEngineUI()) KickStarter::playerMenus()->SelectUIElement(menu->GetObjectToSelect());
    else if (MenuElement* element = menu->GetFirstVisibleElement()) menu->Select(element);

    if (simulateClick) PlayerMenus::SimulateClick(menuName, elementName, slotIndex);
    return 0;
}

} // namespace Vel
