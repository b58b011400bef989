/*
 * Lists player profiles, or one fixed profile, and switches to the one clicked. RecalculateSize
 * sets the slot count and then limits the scroll offset; labels and clicks add that offset to the
 * slot to find the profile.
 */
#include "menus/elements/MenuProfilesList.h"
#include "engine/reflect/Register.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "persistence/Options.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"

REGISTER_TYPE(Vel::MenuProfilesList)

namespace Vel
{

MenuProfilesList::MenuProfilesList()
{
    slotSize = {20, 5};
    isClickable = true;
}

int MenuProfilesList::MaxSlotsForOffset() const
{
    // With 4 profiles and showActive off, 3 can be listed. A fixed option never scrolls.
    return fixedOption ? 0 : KickStarter::options()->GetNumProfiles() - (showActive ? 0 : 1);
}

void MenuProfilesList::RecalculateSize(MenuSource source)
{
    numSlots = fixedOption ? 1 : std::min(MaxSlotsForOffset(), maxSlots);
    // Pulls the list back when profiles have gone, so it does not start past its last page.
    offset = std::min(offset, GetMaxOffset());
    MenuListElement::RecalculateSize(source);
}

ElementSource MenuProfilesList::FindSource() const
{
    ElementSource source = MenuListElement::FindSource();
    source.Add(MaxSlotsForOffset());
    // Switching profiles changes the source even when their number stays the same.
    source.Add(Options::GetActiveProfileID());
    return source;
}

std::string MenuProfilesList::GetLabel(int slot, int /*language*/) const
{
    if (fixedOption) return Options::GetProfileIDName(optionToShow);
    return KickStarter::options()->GetProfileName(offset + slot, showActive);
}

void MenuProfilesList::Display(engine::GuiStyle& style, int slot, float zoom, bool isActive)
{
    MenuListElement::Display(style, slot, zoom, isActive);
    DrawText(GetSlotRectRelative(slot), ShownText(slot), style, zoom);
}

bool MenuProfilesList::ProcessClick(Menu* menu, int slot, MouseState mouseState)
{
    if (KickStarter::stateHandler()->gameState() == GameState::Cutscene) return false;

    const int number = fixedOption ? optionToShow : offset + slot;
    const auto switchTo = [&] {
        return fixedOption ? Options::SwitchProfileID(number)
                           : KickStarter::options()->SwitchProfile(number, showActive);
    };
    // A failed switch does not run the action list. Without autoHandle no switch is tried and the
    // list always runs.
    if (!autoHandle || switchTo()) AdvGame::RunActionListAsset(actionListOnClick, parameterID, number);
    return MenuListElement::ProcessClick(menu, slot, mouseState);
}

} // namespace Vel
