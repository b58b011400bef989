/*
 * Looks up a menu and one of its elements by name at the start, then shows the element's label,
 * reports whether it can be seen and passes clicks on to it. Without an element the label is
 * empty, the link counts as invisible and clicks do nothing.
 */
#include "interaction/hotspots/MenuLink.h"
#include "engine/graphics/TextRenderer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"
#include "menus/PlayerMenus.h"
#include "persistence/Options.h"

REGISTER_TYPE(Vel::MenuLink)

namespace Vel
{

void MenuLink::OnStarted()
{
    if (menuName.empty() || elementName.empty()) return;

    textMesh = GetComponent<engine::TextRenderer>();
    menu = PlayerMenus::GetMenuWithName(menuName);
    element = PlayerMenus::GetElementWithName(menuName, elementName);
    if (!element)
        VelDebug::LogWarning("Cannot find Menu Element with name: " + elementName + " on Menu: " + menuName, this);
}

void MenuLink::OnPhysicsStep()
{
    // Fetched again in each physics step, so the text follows a change of language or label.
    if (element && setTextLabels && textMesh) textMesh->text = GetLabel(Options::GetLanguage());
}

std::string MenuLink::GetLabel(int languageNumber) const
{
    return element ? element->GetLabel(slot, languageNumber) : std::string();
}

bool MenuLink::IsVisible() const
{
    return element && menu && menu->IsVisible() && element->IsVisible();
}

void MenuLink::Interact()
{
    if (!element) return;

    if (!element->isClickable) VelDebug::Log("Cannot click on " + elementName, this);
    PlayerMenus::SimulateClick(menuName, element, slot);
}

} // namespace Vel
