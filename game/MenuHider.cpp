#include "game/MenuHider.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"

REGISTER_TYPE(MenuHider)

void MenuHider::OnEnabled()
{
    Listen(Vel::EventManager::OnStartScene, &MenuHider::Hide);
    Listen(Vel::EventManager::OnFinishLoading, &MenuHider::OnFinishLoading);
}

void MenuHider::Hide()
{
    Vel::Menu* hidden = Vel::PlayerMenus::GetMenuWithName(menu);
    if (!hidden) return;

    hidden->ForceOff();
    hidden->isLocked = true;
}

void MenuHider::OnFinishLoading(int)
{
    Hide();
}

void MenuHider::OnDisabled()
{
    if (!Vel::KickStarter::playerMenus()) return; // the game ends

    if (Vel::Menu* hidden = Vel::PlayerMenus::GetMenuWithName(menu)) hidden->isLocked = false;
}
