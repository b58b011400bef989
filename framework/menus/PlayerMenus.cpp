#include "menus/PlayerMenus.h"
#include "camera/MainCamera.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "kernel/KickStarter.h"
#include "menus/Menu.h"
#include "menus/MenuCrafting.h"
#include "menus/MenuInventoryBox.h"
#include "menus/MenuManager.h"

REGISTER_TYPE(Vel::PlayerMenus)

namespace Vel
{

void PlayerMenus::OnInitPersistentEngine()
{
    if (MenuManager* manager = KickStarter::menuManager()) manager->Upgrade();
}

void PlayerMenus::RecalculateAll()
{
    if (MainCamera* mainCamera = KickStarter::mainCamera()) mainCamera->RecalculateRects();
}

std::string PlayerMenus::GetHotspotLabel() const
{
    const PlayerInteraction* interaction = KickStarter::playerInteraction();
    return interaction ? interaction->InteractionLabel() : std::string();
}

Menu* PlayerMenus::GetMenuWithName(const std::string& menuName)
{
    const MenuManager* manager = KickStarter::menuManager();
    if (!manager) return nullptr;

    for (const auto& menu : manager->menus)
    {
        if (menu && menu->title == menuName) return menu;
    }
    return nullptr;
}

MenuElement* PlayerMenus::GetElementWithName(const std::string& menuName, const std::string& elementName)
{
    const Menu* menu = GetMenuWithName(menuName);
    if (!menu) return nullptr;

    for (const auto& element : menu->elements)
    {
        if (element && element->title == elementName) return element;
    }
    return nullptr;
}

void PlayerMenus::EnableInteractionMenus(Hotspot* hotspotFor)
{
    SetInteractionMenus(true, hotspotFor);
}

void PlayerMenus::EnableInteractionMenus(InvInstance* invInstanceFor)
{
    SetInteractionMenus(true, nullptr, invInstanceFor);
}

void PlayerMenus::ResetInventoryBoxes()
{
    const auto isInventoryBox = [](const auto& element) { return engine::Cast<MenuInventoryBox>(element) != nullptr; };

    for (Menu* menu : GetMenus(true))
    {
        if (std::ranges::any_of(menu->elements, isInventoryBox)) menu->Recalculate();
    }
}

void PlayerMenus::CreateRecipe()
{
    for (const Menu* menu : GetMenus(true))
    {
        for (MenuElement* element : menu->elements)
        {
            if (auto* crafting = engine::Cast<MenuCrafting>(element)) crafting->SetOutput();
        }
    }
}

void PlayerMenus::SetInteractionMenus(bool turnOn, Hotspot* hotspotFor, InvInstance* invInstanceFor)
{
    if (!turnOn) interactionMenuIsOn = false;
    else if (EventManager* events = KickStarter::eventManager())
        events->Call_OnEnableInteractionMenus(hotspotFor, invInstanceFor);
}

} // namespace Vel
