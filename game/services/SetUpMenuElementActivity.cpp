/*
 * Switches one menu element between clickable and blocked, with the texture to match. AssignValues
 * fills in the two names; Run looks up the menu, then the element, and gives up silently if either
 * is missing.
 */
#include "game/services/SetUpMenuElementActivity.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"
#include "menus/PlayerMenus.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(SetUpMenuElementActivity)

void SetUpMenuElementActivity::AssignValues(const Vel::ActionParameters& parameters)
{
    const Vel::FieldBinder bind(parameters);
    bind(menuName, menuNameParameterID);
    bind(elementName, elementNameParameterID);
}

float SetUpMenuElementActivity::Run()
{
    const Vel::Menu* menu = menuName.empty() ? nullptr : Vel::PlayerMenus::GetMenuWithName(menuName);
    if (!menu) return 0;

    // selectFirstVisible wins over a name. Without it, an empty name ends the step before any
    // lookup by name.
    Vel::MenuElement* element = selectFirstVisible    ? menu->GetFirstVisibleElement()
                                : elementName.empty() ? nullptr
                                                      : menu->GetElementWithName(elementName);
    if (!element) return 0;

    element->backgroundTexture = selectMenuElementActivity ? normalTexture : blockedTexture;
    element->isClickable = selectMenuElementActivity;
    return 0;
}
