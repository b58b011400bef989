/*
 * Offers the player a verb to use on a hotspot or an inventory item, either one fixed verb or a
 * scrolling list of them. RecalculateSize gathers the verbs into iconIDs and sets the number of
 * slots; labels, pictures and clicks then look up their verb by slot through GetIconIDAtSlot. A
 * fixed verb bypasses that list, and the Match methods show or hide it by what is on offer. The
 * hotspot or item comes from the parent menu, so that has to be set before the verbs are gathered.
 */
#include "menus/elements/MenuInteraction.h"
#include "engine/canvas/Button.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/MouseState.h"
#include "inventory/InvInstance.h"
#include "inventory/InvInteraction.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "menus/Menu.h"

REGISTER_TYPE(Vel::MenuInteraction)

namespace Vel
{

MenuInteraction::MenuInteraction()
{
    slotSize = {5, 5};
    isClickable = true;
}

void MenuInteraction::OnDuplicated()
{
    MenuListElement::OnDuplicated();
    // On a canvas, a single verb is a list of one.
    if (!fixedIcon) return alternativeInputButton.clear();
    uiSlots.assign(1, {});
    uiSlots.front().uiButtonID = linkedUiID;
}

void MenuInteraction::OnMenuTurnOn(Menu* menu)
{
    MenuListElement::OnMenuTurnOn(menu);
    LimitOffset();
}

UIPointerState MenuInteraction::GetUIPointerState() const
{
    return fixedIcon ? uiPointerState : UIPointerState::PointerClick;
}

// --- The verbs ---

int MenuInteraction::GetIconIDAtSlot(int slot) const
{
    if (fixedIcon) return iconID;

    // Scrolling shifts the slots along the list: at offset 3, slot 2 holds iconIDs[5]. Past either
    // end there is no verb.
    const int index = offset + slot;
    return index >= 0 && index < std::ssize(iconIDs) ? iconIDs[index] : -1;
}

CursorIcon* MenuInteraction::GetIconAtSlot(int slot) const
{
    return KickStarter::cursorManager()->GetCursorIconFromID(GetIconIDAtSlot(slot));
}

std::vector<int> MenuInteraction::FindIconIDs() const
{
    if (fixedIcon) return {iconID};
    // Without automatic hiding a list holds all the cursor icons, whether or not the hotspot or
    // item has a use for them.
    if (!KickStarter::settingsManager()->autoHideInteractionIcons) return KickStarter::cursorManager()->GetIDArray();
    if (!parentMenu) return {};

    std::vector<int> ids;
    if (parentMenu->forHotspot)
    {
        for (const auto& button : parentMenu->forHotspot->useButtons)
        {
            // Nothing filters out repeats, so two enabled buttons with the same verb give two
            // entries.
            if (button && !button->isDisabled) ids.push_back(button->iconID);
        }
    }
    else if (parentMenu->forInvInstance)
    {
        for (const auto& interaction : parentMenu->forInvInstance->enabledInteractions)
        {
            if (interaction) ids.push_back(interaction->IconID());
        }
    }
    return ids;
}

void MenuInteraction::MatchInteractions(const std::vector<std::shared_ptr<Button>>& buttons)
{
    // A list is left alone here, as FindIconIDs decides what it holds.
    if (!fixedIcon) return;

    const auto offersIt = [this](const auto& button)
    { return button && button->iconID == iconID && !button->isDisabled; };
    // This also hides the verb when no enabled button has it, so it has to run before the calls
    // that merely add a match.
    SetIsVisible(std::ranges::any_of(buttons, offersIt));
}

void MenuInteraction::MatchInteractions(const InvInstance& invInstance)
{
    if (!fixedIcon) return;

    const auto offersIt = [this](const auto& interaction) { return interaction && interaction->IconID() == iconID; };
    SetIsVisible(std::ranges::any_of(invInstance.enabledInteractions, offersIt));
}

void MenuInteraction::MatchUseInteraction(const Button& button)
{
    // A disabled button leaves the visibility as it was; it does not hide the verb.
    if (!button.isDisabled) MatchInteraction(button.iconID);
}

void MenuInteraction::MatchInteraction(int matchingIconID)
{
    if (fixedIcon && matchingIconID == iconID) SetIsVisible(true);
}

bool MenuInteraction::FindIsDefaultIcon() const
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    // A default exists just for a fixed verb, during gameplay, where the player chooses the verb
    // before the target.
    if (!fixedIcon || !parentMenu || !KickStarter::stateHandler()->IsInGameplay() || !settings.ChoosesVerbFirst())
        return false;

    // A menu with a hotspot is settled here, even if it has an item too.
    if (const Hotspot* hotspot = parentMenu->forHotspot)
        return settings.allowDefaultinteractions && hotspot->GetFirstUseIcon() == iconID;

    const InvInstance* item = parentMenu->forInvInstance.get();
    // An item needs more than the setting: several interactions per item, items that can be
    // selected, and a valid instance whose first standard icon is this verb.
    return settings.allowDefaultInventoryInteractions &&
           settings.InventoryInteractions() == InventoryInteractions::Multiple && settings.CanSelectItems(false) &&
           InvInstance::IsValid(item) && item->GetFirstStandardIcon() == iconID;
}

// --- Clicks ---

bool MenuInteraction::ProcessClick(Menu* menu, int slot, MouseState mouseState)
{
    if (KickStarter::stateHandler()->gameState() == GameState::Cutscene) return false;
    // Where the framework draws the menu, other mouse states such as a held button would run the
    // verb too; on a canvas any state passes.
    if (!menu->IsEngineUI() && mouseState != MouseState::SingleClick) return false;

    if (PlayerInteraction* interaction = KickStarter::playerInteraction())
        interaction->ClickInteractionIcon(menu, GetIconIDAtSlot(slot));
    return MenuListElement::ProcessClick(menu, slot, mouseState);
}

// --- Texts ---

std::string MenuInteraction::GetLabel(int slot, int language) const
{
    CursorIcon* icon = GetIconAtSlot(slot);
    // An empty slot, or an ID that no cursor icon has, gives an empty label.
    return icon ? icon->GetLabel(language) : std::string();
}

std::string MenuInteraction::GetHotspotLabelOverride(int slot, int language) const
{
    const UISlot* uiSlot = GetUISlot(slot);
    // Empty means no override. Without a canvas slot to ask, the prefix setting alone decides.
    if ((uiSlot && !uiSlot->CanOverrideHotspotLabel()) || !KickStarter::cursorManager()->addHotspotPrefix) return {};

    const SettingsManager& settings = *KickStarter::settingsManager();
    // With the target already chosen, the label joins verb and target; an unset parent menu leaves
    // it empty.
    if (settings.ChoosesHotspotFirst() && settings.SelectInteractionMethod() == SelectInteractions::ClickingMenu)
        return GetLabelOfMenu(GetLabel(slot, language), language);

    const PlayerCursor* cursor = KickStarter::playerCursor();
    const bool namesVerb = settings.ChoosesVerbFirst() && settings.ShowHoverInteractionInHotspotLabel() && cursor &&
                           cursor->GetSelectedCursor() == PlayerCursor::noVerb;
    // The verb under the pointer is named just while the cursor has none selected, so it does not
    // compete with a verb already chosen.
    return namesVerb ? GetLabel(slot, language) : std::string();
}

/// The verb with what its menu is for.
std::string MenuInteraction::GetLabelOfMenu(const std::string& verb, int language) const
{
    if (!parentMenu) return {};
    // The item goes before the hotspot here, so a menu that has both names the item.
    if (InvInstance::IsValid(parentMenu->forInvInstance.get()))
        return parentMenu->forInvInstance->GetLabelBehind(verb, language);
    return parentMenu->forHotspot ? parentMenu->forHotspot->GetNameBehind(verb, language) : std::string();
}

// --- Showing ---

void MenuInteraction::RecalculateSize(MenuSource source)
{
    // The list is renewed first, because the slot count and MaxSlotsForOffset depend on its size.
    // With maxSlots at 5, eight verbs give 5 slots and three give 3; a list that shrank may leave
    // the old offset too large, so it is limited afterwards.
    iconIDs = FindIconIDs();
    numSlots = fixedIcon ? 1 : std::min(maxSlots, static_cast<int>(iconIDs.size()));
    LimitOffset();

    CursorIcon* icon = fixedIcon ? GetIconAtSlot(0) : nullptr;
    if (icon) icon->Reset(true);
    MenuListElement::RecalculateSize(source);
}

ElementSource MenuInteraction::FindSource() const
{
    ElementSource source = MenuListElement::FindSource();
    if (fixedIcon) return source;

    // The verbs are worked out afresh, since iconIDs is just as recent as the last RecalculateSize
    // and would not reveal a change.
    for (const int id : FindIconIDs())
        source.Add(id);
    return source;
}

void MenuInteraction::PreDisplay(int slot, int language, bool isActive)
{
    MenuListElement::PreDisplay(slot, language, isActive);
    // Comes before the early return, so that IsDefaultIcon is also up to date where there is no
    // canvas slot.
    isDefaultIcon = FindIsDefaultIcon();
    UISlot* uiSlot = GetUISlot(slot);
    if (!uiSlot) return;

    CursorIcon* icon = GetIconAtSlot(slot);
    const bool changesIcon = !fixedIcon || (icon && icon->isAnimated); // otherwise the designer's picture stays
    if (displayType != Vel_DisplayType::TextOnly && changesIcon)
        uiSlot->SetImageAsSprite(icon ? icon->GetAnimatedSprite(isActive) : nullptr);
    SelectActiveIcon(slot);
}

/// While the player goes through the verbs, the selection follows.
void MenuInteraction::SelectActiveIcon(int slot) const
{
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    const bool isCycled =
        KickStarter::settingsManager()->SelectInteractionMethod() == SelectInteractions::CyclingMenuAndClickingHotspot;
    engine::Selectable* button = GetSelectable(slot);
    // A button that is selected already is skipped, so the selection is not made again at each
    // PreDisplay.
    if (isCycled && interaction && button && !button->IsSelected() &&
        GetIconIDAtSlot(slot) == interaction->GetActiveUseButtonIconID())
        button->Select();
}

void MenuInteraction::Display(engine::GuiStyle& style, int slot, float zoom, bool isActive)
{
    MenuListElement::Display(style, slot, zoom, isActive);
    const engine::Rect place = GetSlotRectRelative(slot);
    DrawText(place, ShownText(slot), style, zoom);
    // The text is drawn before the picture, so with IconAndText the picture lies on top where they
    // overlap.
    if (displayType == Vel_DisplayType::TextOnly) return;

    const PlayerCursor* cursor = KickStarter::playerCursor();
    const bool isChosen = fixedIcon && cursor && cursor->GetSelectedCursorID() == iconID;
    // The replacement needs both the flag and a texture; lacking either, a chosen verb is drawn
    // with its normal icon.
    if (isChosen && overrideTexture && activeTexture) engine::gui.DrawTexture(ZoomRect(place, zoom), activeTexture);
    else if (CursorIcon* icon = GetIconAtSlot(slot)) icon->DrawAsInteraction(ZoomRect(place, zoom), isActive);
}

engine::Texture* MenuInteraction::FindPicture(int slot) const
{
    // Null stands for no picture, both when just text is shown and when the slot holds no known
    // verb.
    const CursorIcon* icon = displayType == Vel_DisplayType::TextOnly ? nullptr : GetIconAtSlot(slot);
    return icon ? icon->texture.Get() : nullptr;
}

} // namespace Vel
