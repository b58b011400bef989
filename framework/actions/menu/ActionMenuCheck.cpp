/*
 * Answers a yes or no question about a menu or one of its elements. AssignParentList fetches the
 * local variables, AssignValues uses them to expand both names, and CheckCondition looks up the
 * expanded names. The calls have to come in that order, since each uses what the one before it
 * stored.
 */
#include "actions/menu/ActionMenuCheck.h"
#include "engine/reflect/Register.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"
#include "menus/PlayerMenus.h"
#include "scripting/FieldBinder.h"
#include "scripting/LocalVariables.h"

REGISTER_TYPE(Vel::ActionMenuCheck)

namespace Vel
{

std::shared_ptr<ActionMenuCheck> ActionMenuCheck::CreateNew_MenuIsOn(const std::string& menuName)
{
    const auto step = Action::CreateNew<ActionMenuCheck>();
    step->menuToCheck = menuName;
    return step;
}

std::shared_ptr<ActionMenuCheck> ActionMenuCheck::CreateNew_MenuIsLocked(const std::string& menuName)
{
    // Reuses the visibility step for the menu name and then changes just the check.
    const auto step = CreateNew_MenuIsOn(menuName);
    step->checkType = MenuCheckType::MenuIsLocked;
    return step;
}

std::shared_ptr<ActionMenuCheck> ActionMenuCheck::CreateNew_ElementIsVisible(const std::string& menuName,
                                                                             const std::string& elementName)
{
    const auto step = CreateNew_MenuIsOn(menuName);
    step->checkType = MenuCheckType::ElementIsVisible;
    step->elementToCheck = elementName;
    return step;
}

void ActionMenuCheck::AssignParentList(ActionList* list)
{
    localVariables = LocalVariablesOf(list);
}

void ActionMenuCheck::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(menuToCheck, menuToCheckParameterID);
    bind(elementToCheck, elementToCheckParameterID);

    // The results go to separate fields, so the names keep their tokens and can be expanded afresh
    // with new values next time.
    _menuToCheck = ExpandName(menuToCheck, localVariables, parameters);
    _elementToCheck = ExpandName(elementToCheck, localVariables, parameters);
}

bool ActionMenuCheck::CheckCondition()
{
    const Menu* menu = PlayerMenus::GetMenuWithName(_menuToCheck);
    // A menu that isn't found counts as neither visible nor locked, and its elements as not
    // visible.
    if (!menu) return false;

    switch (checkType)
    {
    case MenuCheckType::MenuIsVisible: return menu->IsVisible();
    case MenuCheckType::MenuIsLocked: return menu->isLocked;
    case MenuCheckType::ElementIsVisible:
    {
        const MenuElement* element = PlayerMenus::GetElementWithName(_menuToCheck, _elementToCheck);
        return element && element->IsVisible();
    }
    }
    return false;
}

} // namespace Vel
