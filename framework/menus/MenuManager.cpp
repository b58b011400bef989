#include "menus/MenuManager.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"

REGISTER_TYPE(Vel::MenuManager)

namespace Vel
{

void MenuManager::Upgrade()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!settings || hasUpgraded) return;

    keyboardControlWhenPaused = settings->inputMethod == InputMethod::KeyboardOrController;
    keyboardControlWhenDialogOptions = keyboardControlWhenPaused;
    hasUpgraded = true;
}

} // namespace Vel
