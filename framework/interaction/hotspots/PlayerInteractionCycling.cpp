/*
 * Moves an index through the interactions of a hotspot or of the item under the cursor, and puts
 * into words what a click would do. `interactionIndex` is the shared state: OffsetInteraction
 * moves it, RestoreInteractionIndex brings it back, and GetActiveUseButtonIconID turns it into a
 * verb, correcting it on the way if it no longer fits. Some entries stand for an item, so moving
 * the index can also change what is selected in the inventory. UpdateInteractionLabel builds the
 * label from the selected hotspot, the item or the cursor, in that order.
 */
#include "interaction/hotspots/Button.h"
#include "interaction/cursor/CursorIcon.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/HotspotPrefix.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/hotspots/HotspotUse.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/InvInteraction.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "persistence/Options.h"
#include "scripting/Records.h"

namespace Vel
{

// --- Going through the interactions ---

namespace
{

/// Under the cursor, in a menu; may be none.
InvInstance* GetHoveredItem()
{
    // The pointer is borrowed from the inventory and is meant for use within the calling method,
    // not for keeping.
    InvInstance* item = KickStarter::runtimeInventory()->hoverInstance.get();
    return InvInstance::IsValid(item) ? item : nullptr;
}

template <class Target>
int GetNeighbour(Target& target, int index, bool goForward)
{
    // Works for a hotspot and an item alike, since both have these two methods.
    return goForward ? target.GetNextInteraction(index) : target.GetPreviousInteraction(index);
}

/// What the player had gone to may be used up.
bool IsCarried(int itemID)
{
    // A negative ID means that the entry has no item, and the inventory is not asked.
    return itemID >= 0 && KickStarter::runtimeInventory()->IsCarryingItem(itemID);
}

int GetVerb(const InvInstance& item, int index)
{
    // An index without an entry and an entry without an icon both give -1, so callers need not
    // check the index first.
    const InvInteraction* interaction = RecordAt(item.enabledInteractions, index);
    return interaction && interaction->icon ? interaction->icon->id : -1;
}

} // namespace

void PlayerInteraction::ResetInteractionIndex()
{
    // Stays at -1 if there is neither a hotspot nor an item. A hotspot comes before an item here,
    // the other way round from OffsetInteraction.
    interactionIndex = -1;
    if (hotspot) interactionIndex = hotspot->FindFirstEnabledInteraction();
    else if (GetHoveredItem()) interactionIndex = 0;
}

void PlayerInteraction::RestoreInteractionIndex(int& lastIndex, const std::function<int()>& getItemID,
                                                bool putsItemAway)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const bool beginsAnew = settings.whenReselectHotspot == WhenReselectHotspot::ResetIcon;
    // Writes 0 back to the caller's variable, so the old place is forgotten and not just passed
    // over this time.
    if (beginsAnew) lastIndex = 0;
    interactionIndex = lastIndex;
    if (beginsAnew) return;

    // Asked only now, with the index already restored, so the callback can go by it.
    const int itemID = getItemID();
    if (!settings.cycleInventoryCursors)
    {
        // Items are not part of the cycle with this setting, so a place that belongs to one is no
        // use: a `lastIndex` of 4 that yields an item becomes -1, unset.
        if (itemID >= 0) interactionIndex = -1;
    }
    else if (itemID >= 0) KickStarter::runtimeInventory()->SelectItemByID(itemID, SelectItemMode::Use);
    else if (putsItemAway) KickStarter::runtimeInventory()->SetNull();
}

void PlayerInteraction::OffsetInteraction(bool goForward)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    InvInstance* hovered = GetHoveredItem();
    // An item under the cursor takes precedence, and the hotspot's index is moved only when there
    // is none. With neither, there is nothing to go through.
    if (!hovered && !hotspot) return;

    // Without cursors to go through, only the index moves; the selected item and
    // `lastInteractionIndex` stay as they are.
    if (!settings.GoesThroughCursors())
    {
        if (hovered) interactionIndex = GetNeighbour(*hovered, interactionIndex, goForward);
        else if (settings.cycleInventoryCursors) interactionIndex = GetNeighbour(*hotspot, interactionIndex, goForward);
        else
            interactionIndex = goForward ? hotspot->GetNextInteraction(interactionIndex, 0)
                                         : hotspot->GetPreviousInteraction(interactionIndex, 0);
        return;
    }

    // An interaction with an item selects it.
    int itemID = -1;
    if (hovered)
    {
        if (settings.InventoryInteractions() == InventoryInteractions::Single) return;

        // The neighbour is worked out from the old index and then stored in both places, so the
        // item can be restored to it later. The item ID is asked for afterwards, when the index
        // has moved.
        interactionIndex = hovered->lastInteractionIndex = GetNeighbour(*hovered, interactionIndex, goForward);
        itemID = hovered->GetActiveInvButtonID();
    }
    else
    {
        interactionIndex = hotspot->lastInteractionIndex = GetNeighbour(*hotspot, interactionIndex, goForward);
        itemID = hotspot->GetActiveInvButtonID();
    }
    // Reaching a verb puts away the item that an earlier step selected, or the click would still
    // use it. If items are not cycled, an entry with one leaves the selection alone.
    if (itemID < 0) inventory.SetNull();
    else if (settings.cycleInventoryCursors) inventory.SelectItemByID(itemID, SelectItemMode::Use);
}

void PlayerInteraction::PreAutoCycle()
{
    // Lets OffsetInteraction change the selection and then puts the index back, so the current
    // interaction stays the current one.
    const int index = interactionIndex;
    OffsetInteraction(true);
    interactionIndex = index;
}

int PlayerInteraction::GetActiveUseButtonIconID()
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const SelectInteractions method = settings.SelectInteractionMethod();
    // The icon clicked in the menu names the verb, so the index says nothing here.
    if (method == SelectInteractions::ClickingMenu) return -1;

    const bool cyclesCursor = method == SelectInteractions::CyclingCursorAndClickingHotspot;
    const InvInstance* hovered = GetHoveredItem();
    if (hovered && settings.InventoryInteractions() == InventoryInteractions::Multiple)
    {
        // No verb at the index is normal for an entry with an item, as long as that item is
        // carried. If it is gone, a cycling cursor begins again at 0; otherwise the index stays
        // and the result is -1.
        const bool isGone = GetVerb(*hovered, interactionIndex) < 0 && !IsCarried(hovered->GetActiveInvButtonID());
        if (isGone && cyclesCursor) interactionIndex = 0;
        return GetVerb(*hovered, interactionIndex);
    }
    if (!hotspot) return -1;

    const Button* chosen = RecordAt(hotspot->useButtons, interactionIndex);
    const bool isGone = !chosen && !IsCarried(hotspot->GetActiveInvButtonID());
    // Despite the name, this method may write the index. If index 3 finds no use button, it is
    // kept while its item is carried, giving -1, and replaced once the item is gone. A disabled
    // button counts as unset only for a cycling cursor.
    const bool isUnset = interactionIndex < 0 || isGone || (cyclesCursor && chosen && chosen->isDisabled);
    if (isUnset)
    {
        // Leaves before the index is touched, as a hotspot without a use button has nothing to
        // begin from.
        if (!hotspot->GetFirstUseButton()) return -1;
        interactionIndex = cyclesCursor ? hotspot->FindFirstEnabledInteraction() : 0;
        chosen = RecordAt(hotspot->useButtons, interactionIndex);
    }
    return chosen ? chosen->iconID : -1;
}

void PlayerInteraction::ClickInteractionIcon(Menu* menu, int iconID)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    switch (settings.interactionMethod)
    {
    case Vel_InteractionMethod::ContextSensitive:
        VelDebug::LogWarning("This element is not compatible with the Context-Sensitive interaction method.");
        return;

    case Vel_InteractionMethod::ChooseInteractionThenHotspot:
        // Choosing the verb is all that happens; the interaction follows with the click on a
        // hotspot.
        if (PlayerCursor* cursor = KickStarter::playerCursor()) cursor->SetCursorFromID(iconID);
        return;

    case Vel_InteractionMethod::ChooseHotspotThenInteraction:
    {
        const SelectInteractions method = settings.SelectInteractionMethod();
        const bool isShownOnly = menu && menu->IsEngineUI() && menu->ignoreMouseClicks;
        // A menu that ignores clicks only displays the choice while the player cycles, and the
        // click on the hotspot confirms it. Other menus are accepted only with ClickingMenu.
        const bool takesClicks = method == SelectInteractions::ClickingMenu ||
                                 (method == SelectInteractions::CyclingMenuAndClickingHotspot && isShownOnly);
        if (!menu || !takesClicks) return;

        // What comes of it takes game time. Over a bag that pauses the game anyway, the menu may stay.
        const bool holdsItUp = menu->IsBlocking() && !KickStarter::playerMenus()->ArePauseMenusOn(menu);
        // `holdsItUp` is settled before this, so what the click does to the menus cannot change
        // the answer. An item's menu passes the icon to the item; a hotspot is used only if it is
        // still offered.
        if (InvInstance::IsValid(menu->forInvInstance.get())) menu->forInvInstance->Use(iconID);
        else if (menu->forHotspot && HotspotUse::IsOffered(*menu->forHotspot))
            ClickButton(InteractionType::Use, iconID, nullptr, menu->forHotspot);

        // The game state is read after the click. Even if it is no longer gameplay, or the setting
        // is off, a menu that blocks the game is turned off, or the interaction could not go on.
        const bool closes = KickStarter::stateHandler()->IsInGameplay() && settings.alwaysCloseInteractionMenus;
        if (closes || holdsItUp) menu->TurnOff(true);
        return;
    }
    case Vel_InteractionMethod::CustomScript: return;
    }
}

// --- What a click would do, in words ---

void PlayerInteraction::UpdateInteractionLabel()
{
    UpdateInteractionLabel(Options::GetLanguage());
}

void PlayerInteraction::UpdateInteractionLabel(int language)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const CursorManager* cursorManager = KickStarter::cursorManager();
    const RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    const StateHandler& state = *KickStarter::stateHandler();
    // Tested first, so that a hotspot still selected during a cutscene or a conversation shows no
    // label.
    if (state.IsOnlyTalking() || state.IsInCutscene()) return hotspotLabelData.ClearString();

    InvInstance* item = inventory.SelectedItem() ? inventory.selectedInstance.get() : nullptr;
    // A hotspot takes the item along, since the words may need both; `item` is none if nothing is
    // selected.
    if (hotspot) return hotspotLabelData.SetData(hotspot, item, hotspot->GetFullLabel(language, -1));
    if (item)
    {
        // No hotspot is selected at this point, so an item whose label belongs only over hotspots
        // shows nothing.
        if (cursorManager->onlyShowInventoryLabelOverHotspots || !cursorManager->DoesItemChangeLabel())
            return hotspotLabelData.ClearString();
        return hotspotLabelData.SetData(item, item->GetHotspotPrefixLabel(language, true));
    }

    const PlayerCursor* cursor = KickStarter::playerCursor();
    // Without a cursor the verb is -1, which fails the test below, while 0 is a valid verb. If
    // verbs are shown only over hotspots, the walk prefix still gets its turn, and failing that
    // the old words are cleared.
    const int verb = cursor ? cursor->GetSelectedCursorID() : -1;
    const bool choosesVerb = settings.ChoosesVerbFirst();
    if (choosesVerb && verb >= 0 && !cursorManager->onlyShowCursorLabelOverHotspots)
        hotspotLabelData.SetData(cursorManager->GetLabelFromID(verb, language));
    else if (cursor && cursor->IsInWalkMode() && cursorManager->addWalkPrefix && cursorManager->walkPrefix)
        hotspotLabelData.SetData(cursorManager->walkPrefix->GetLabel(language));
    else hotspotLabelData.ClearString();
}

} // namespace Vel
