/*
 * Answers what can be done with a hotspot, runs a chosen interaction and steps through the
 * choices. The queries go over the button lists, mostly through CanRun(), while the Run methods
 * pass the request on to PlayerInteraction and do nothing without one. Cycling uses one index for
 * verbs and items, interpreted by the InteractionCycle that GetCycle() builds. The matching items
 * are cached: stepping rebuilds them, and GetActiveInvButtonID() reuses them so that its index
 * refers to the same list.
 */
#include "events/EventManager.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/InteractionCycle.h"
#include "interaction/hotspots/MatchingInvInteractionData.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "scripting/Records.h"

namespace Vel
{

// --- What there is to do with the hotspot ---

namespace
{

using Buttons = std::vector<std::shared_ptr<Button>>;

bool Contains(const Buttons& buttons, const Button* button)
{
    // Compares addresses only, so the button asked about is not dereferenced.
    return std::ranges::any_of(buttons, [&](const auto& listed) { return listed.get() == button; });
}

bool CanRun(const std::shared_ptr<Button>& button)
{
    return button && !button->isDisabled;
}

// The member pointer lets one search serve both iconID and invID. A negative id matches nothing,
// even if a button carries the same negative value, and CanRun() has to come first because it
// catches null entries.
bool CanRunAny(const Buttons& buttons, int Button::*field, int id)
{
    return id >= 0 &&
           std::ranges::any_of(buttons, [&](const auto& button) { return CanRun(button) && (*button).*field == id; });
}

} // namespace

Button* Hotspot::GetFirstUseButton() const
{
    // List order is the priority: the first button that can run is the default verb.
    for (const auto& button : useButtons)
    {
        if (CanRun(button)) return button.get();
    }
    return nullptr;
}

int Hotspot::GetFirstUseIcon() const
{
    const Button* button = GetFirstUseButton();
    return button ? button->iconID : -1;
}

Button* Hotspot::GetUseButton(int iconID) const
{
    // isDisabled is not looked at here; HasEnabledUseInteraction() is the query that respects it.
    return FindRecord(useButtons, &Button::iconID, iconID);
}

Button* Hotspot::GetInvButton(int invID) const
{
    return FindRecord(invButtons, &Button::invID, invID);
}

HotspotInteractionType Hotspot::GetButtonInteractionType(const Button* button) const
{
    // Null has to be caught first, since an unset lookButton also yields null and would otherwise
    // pass for Examine.
    if (!button) return HotspotInteractionType::NotFound;
    if (button == lookButton.get()) return HotspotInteractionType::Examine;
    if (button == unhandledInvButton.get()) return HotspotInteractionType::UnhandledInventory;
    if (button == unhandledUseButton.get()) return HotspotInteractionType::UnhandledUse;
    if (Contains(useButtons, button)) return HotspotInteractionType::Use;
    if (Contains(invButtons, button)) return HotspotInteractionType::Inventory;
    return HotspotInteractionType::NotFound;
}

void Hotspot::SetButtonState(Button* button, bool isEnabled)
{
    if (GetButtonInteractionType(button) == HotspotInteractionType::NotFound) return;
    // The two flags are opposites, so differing values mean there is nothing to change: isDisabled
    // false with isEnabled true is a button already on. The event is therefore raised only for
    // real changes.
    if (button->isDisabled != isEnabled) return;

    button->isDisabled = !isEnabled;
    EventManager::Call_OnHotspotSetInteractionState(this, button, isEnabled);
}

bool Hotspot::HasContextUse() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // A hotspot marked oneClick is used directly under any interaction method; others need the
    // context-sensitive one.
    const bool isDirect = oneClick || settings->IsContextSensitive();
    return isDirect && provideUseInteraction && GetFirstUseButton();
}

bool Hotspot::HasContextLook() const
{
    return provideLookInteraction && CanRun(lookButton);
}

bool Hotspot::IsSingleInteraction() const
{
    return oneClick && provideUseInteraction && GetFirstUseButton();
}

bool Hotspot::HasInventoryInteraction(const InvItem* invItem) const
{
    if (!invItem) return false;
    // An enabled unhandled button accepts whatever item is given, even when provideInvInteraction
    // is off.
    if (provideUnhandledInvInteraction && CanRun(unhandledInvButton)) return true;
    return provideInvInteraction && HasEnabledInvInteraction(invItem->id);
}

bool Hotspot::HasEnabledInvInteraction(int itemID) const
{
    return CanRunAny(invButtons, &Button::invID, itemID);
}

bool Hotspot::HasEnabledUseInteraction(int iconID) const
{
    return CanRunAny(useButtons, &Button::iconID, iconID);
}

// --- Running it. The controller decides about walking there. ---

void Hotspot::RunInteraction(const Button* button)
{
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    if (!button || !interaction) return;

    // Use buttons are passed on by iconID alone, and inventory buttons by a new instance of their
    // item. The unhandled buttons match none of the branches, so nothing runs for them.
    if (Contains(useButtons, button)) interaction->UseHotspot(this, button->iconID);
    else if (button == lookButton.get()) interaction->ExamineHotspot(this);
    else if (Contains(invButtons, button))
        interaction->UseInventoryOnHotspot(this, std::make_shared<InvInstance>(button->invID, 1), false);
}

void Hotspot::RunExamineInteraction()
{
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    if (lookButton && interaction) interaction->ExamineHotspot(this);
}

void Hotspot::RunUseInteraction(int iconID)
{
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    if (!useButtons.empty() && interaction) interaction->UseHotspot(this, iconID);
}

void Hotspot::RunInventoryInteraction(int invID)
{
    // A negative ID becomes a null instance, which the last overload replaces with the selected
    // one. A null InvItem takes the same road by way of -1.
    RunInventoryInteraction(invID < 0 ? nullptr : std::make_shared<InvInstance>(invID, 1));
}

void Hotspot::RunInventoryInteraction(const InvItem* invItem)
{
    RunInventoryInteraction(invItem ? invItem->id : -1);
}

void Hotspot::RunInventoryInteraction(std::shared_ptr<InvInstance> invInstance)
{
    const RuntimeInventory* inventory = KickStarter::runtimeInventory();
    // Null means whatever the player has selected, which may itself be nothing.
    if (!invInstance) invInstance = inventory->selectedInstance;

    PlayerInteraction* interaction = KickStarter::playerInteraction();
    if (interaction) interaction->UseInventoryOnHotspot(this, std::move(invInstance), false);
}

void Hotspot::ShowInteractionMenus()
{
    KickStarter::playerMenus()->EnableInteractionMenus(this);
}

void Hotspot::ShowInteractionMenu(Menu* menu, bool includeInventoryItems)
{
    if (!menu) return;

    // The menu is matched to this hotspot before it is turned on, so that it does not open with
    // the choices of another.
    menu->MatchInteractions(this, includeInventoryItems);
    menu->TurnOn(true);
}

// --- Going through it ---

InteractionCycle Hotspot::GetCycle(int numInvInteractions) const
{
    // Disabled buttons keep their slot as false, so a verb's index in the cycle is also its index
    // in useButtons: three buttons with the second disabled give true, false, true.
    InteractionCycle cycle{{}, numInvInteractions};
    for (const auto& button : useButtons)
        cycle.verbs.push_back(CanRun(button));
    return cycle;
}

int Hotspot::FindFirstEnabledInteraction() const
{
    return GetCycle(0).GetFirst();
}

int Hotspot::FindLastEnabledInteraction(int numInvInteractions) const
{
    return GetCycle(numInvInteractions).GetLast();
}

int Hotspot::GetNextInteraction(int i)
{
    // Rebuilds the matches first, so that the count fits the present state.
    return GetNextInteraction(i, GetMatchingInvInteractionData(true).NumMatchingInteractions());
}

int Hotspot::GetNextInteraction(int i, int numInvInteractions) const
{
    const int lastVerb = static_cast<int>(useButtons.size()) - 1;
    // With a single interaction the verbs count as one step. Given three use buttons, index 0 is
    // raised to 2, so the search goes on behind the last verb.
    return GetCycle(numInvInteractions).GetNext(IsSingleInteraction() ? std::max(i, lastVerb) : i);
}

int Hotspot::GetPreviousInteraction(int i)
{
    return GetPreviousInteraction(i, GetMatchingInvInteractionData(true).NumMatchingInteractions());
}

int Hotspot::GetPreviousInteraction(int i, int numInvInteractions) const
{
    return GetCycle(numInvInteractions).GetPrevious(i);
}

int Hotspot::GetNumInteractions(int numInvInteractions) const
{
    // Counts only verbs that can run, so the result can be smaller than the number of slots in the
    // cycle.
    const auto verbs = std::ranges::count_if(useButtons, &CanRun);
    return static_cast<int>(verbs) + numInvInteractions;
}

const MatchingInvInteractionData& Hotspot::GetMatchingInvInteractionData(bool rebuild)
{
    // A rebuild replaces the object, so a reference from an earlier call must not be kept across
    // it.
    if (rebuild || !matchingInvInteractionData)
        matchingInvInteractionData = std::make_shared<MatchingInvInteractionData>(*this);
    return *matchingInvInteractionData;
}

int Hotspot::GetActiveInvButtonID()
{
    const PlayerInteraction* interaction = KickStarter::playerInteraction();
    if (!interaction) return -1;

    // Goes from the cycle index to the place among the matching items, from there to the place in
    // invButtons, and so to the item's ID.
    const int match = GetCycle(0).GetItem(interaction->InteractionIndex());
    const Button* button = RecordAt(invButtons, GetMatchingInvInteractionData(false).GetInvInteractionIndex(match));
    return button ? button->invID : -1;
}

void Hotspot::RestoreInteraction()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    const RuntimeInventory* inventory = KickStarter::runtimeInventory();
    if (!interaction) return;
    // When items are not part of the cycle, a selected item is left alone.
    if (!settings->cycleInventoryCursors && inventory->SelectedItem()) return;

    // Has to come before the restore, because GetActiveInvButtonID() in the callback reads the
    // cached matches without rebuilding them.
    GetMatchingInvInteractionData(true);
    interaction->RestoreInteractionIndex(
        lastInteractionIndex, [this] { return GetActiveInvButtonID(); }, true);
}

} // namespace Vel
