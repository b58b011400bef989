/*
 * Sets the keyboard control flags for pauses and dialogue options from the input method. This
 * happens once: hasUpgraded then makes later calls leave the flags as they are.
 */
#include "menus/MenuManager.h"
#include "engine/canvas/EventSystem.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "menus/Menu.h"

REGISTER_TYPE(Vel::MenuManager)

namespace Vel
{

void MenuManager::Upgrade()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (hasUpgraded) return;

    keyboardControlWhenPaused = keyboardControlWhenDialogOptions =
        settings->inputMethod == InputMethod::KeyboardOrController;
    hasUpgraded = true;
}

} // namespace Vel
