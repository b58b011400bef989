/*
 * Switches off the canvases of other menus when enabled and switches the same ones on again when
 * disabled.
 */
#include "menus/LoadingMenuDisabler.h"
#include "engine/canvas/Canvas.h"
#include "engine/reflect/Register.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"

REGISTER_TYPE(Vel::LoadingMenuDisabler)

namespace Vel
{

void LoadingMenuDisabler::OnEnabled()
{
    menusToReEnable.clear();
    for (Menu* menu : PlayerMenus::GetMenus(true))
    {
        const engine::Canvas* canvas = menu->RuntimeCanvas();
        // A canvas that is already off stays out of the list, so OnDisabled does not wake it.
        if (!canvas || !canvas->Owner().IsActiveSelf() || menu->appearType == AppearType::WhileLoading) continue;

        menusToReEnable.emplace_back(menu);
        canvas->Owner().SetActive(false);
    }
}

void LoadingMenuDisabler::OnDisabled()
{
    for (const Menu* menu : menusToReEnable)
    {
        // The menu or its canvas may be gone by now.
        if (menu && menu->RuntimeCanvas()) menu->RuntimeCanvas()->Owner().SetActive(true);
    }
}

} // namespace Vel
