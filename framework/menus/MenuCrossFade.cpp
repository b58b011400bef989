/*
 * Turns a group of menus off and opens another once those in `leaving` are gone. `Begin` fills the
 * list and sets `next`; `OnGone` then opens `next` as soon as no listed menu is enabled, while
 * `OnTurnOn` and `OnTurnOff` can call it off.
 */
#include "menus/MenuCrossFade.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include <algorithm>
#include <utility>

namespace Vel
{

void MenuCrossFade::Begin(Menu& menuTo, const std::vector<engine::Ref<Menu>>& menus)
{
    next = nullptr;
    leaving.clear();
    const PlayerInput* input = KickStarter::playerInput();
    // Walks a copy, since turning menus off may change the caller's list.
    for (const engine::Ref<Menu>& menu : std::vector(menus))
    {
        if (!menu) continue;

        if (!menu->IsVisible() || menu->appearType == AppearType::OnHotspot || !menu->HasTransition()) menu->ForceOff();
        else if (menu->appearType == AppearType::DuringConversation && input && input->IsInConversation())
        {
            VelDebug::LogWarning("Cannot turn off Menu '" + menu->title + "' as a Conversation is currently active.",
                                 menu);
        }
        else
        {
            menu->TurnOff();
            // Those that come and go by themselves, such as subtitles, are in nobody's way.
            if (menu->CanPause()) leaving.push_back(menu);
        }
    }
    // Set after the loop, so that a menu that goes at once cannot bring the next one before the
    // rest have been told to go.
    next = &menuTo;
    OnGone();
}

void MenuCrossFade::OnTurnOn(const Menu& menu)
{
    if (next.Get() == &menu || std::ranges::count(leaving, &menu, &engine::Ref<Menu>::Get) > 0) next = nullptr;
}

void MenuCrossFade::OnTurnOff(const Menu& menu)
{
    if (next.Get() == &menu) next = nullptr;
}

void MenuCrossFade::OnGone()
{
    const auto isThere = [](const Menu* menu) { return menu && menu->IsEnabled(); };
    if (!next || std::ranges::any_of(leaving, isThere)) return;

    leaving.clear();
    // Emptied before `TurnOn`, so that a call back into this object finds nothing left to open.
    std::exchange(next, nullptr)->TurnOn();
}

} // namespace Vel
