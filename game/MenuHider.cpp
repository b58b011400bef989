/*
 * Forces the named menus off and locks them when a scene starts and again after loading, and
 * unlocks them when disabled.
 */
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
    for (const std::string& name : menus)
    {
        Vel::Menu* hidden = Vel::PlayerMenus::GetMenuWithName(name);
        // A name without a menu is passed over, here and when unlocking.
        if (!hidden) continue;

        hidden->ForceOff();
        hidden->isLocked = true;
    }
}

void MenuHider::OnFinishLoading(int)
{
    Hide();
}

void MenuHider::OnDisabled()
{
    if (!Vel::KickStarter::playerMenus()) return; // the game ends

    // Only the lock is lifted; the menus are not turned on again.
    for (const std::string& name : menus)
    {
        if (Vel::Menu* hidden = Vel::PlayerMenus::GetMenuWithName(name)) hidden->isLocked = false;
    }
}
