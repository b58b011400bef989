/*
 * Pairs the inventory interactions of a hotspot, or the combinations of an item, with the items
 * that the player carries. The constructors walk through the interactions and AddMatch records
 * those whose item is found, in three lists of equal length in which one index stands for one
 * match. The result is a snapshot of the inventory at construction.
 */
#include "interaction/hotspots/MatchingInvInteractionData.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "inventory/InvCombineInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"

namespace Vel
{
namespace
{

bool LeavesOutItems()
{
    // Where the player goes through cursors without cycleInventoryCursors, items get no places
    // behind the verbs, so the result stays empty.
    const SettingsManager* settings = KickStarter::settingsManager();
    return settings->GoesThroughCursors() && !settings->cycleInventoryCursors;
}

} // namespace

MatchingInvInteractionData::MatchingInvInteractionData(const Hotspot& hotspot)
{
    if (LeavesOutItems()) return;

    for (int index = 0; index < std::ssize(hotspot.invButtons); ++index)
    {
        const auto& button = hotspot.invButtons[index];
        if (button && !button->isDisabled) AddMatch(button->invID, index, button->selectItemMode);
    }
}

MatchingInvInteractionData::MatchingInvInteractionData(const InvInstance& invInstance)
{
    if (LeavesOutItems()) return;

    for (int index = 0; index < std::ssize(invInstance.enabledCombineInteractions); ++index)
    {
        const auto& combination = invInstance.enabledCombineInteractions[index];
        if (combination) AddMatch(combination->combineID, index, SelectItemMode::Use);
    }
}

void MatchingInvInteractionData::AddMatch(int itemID, int invInteractionIndex, SelectItemMode selectItemMode)
{
    const RuntimeInventory* inventory = KickStarter::runtimeInventory();

    for (const auto& invInstance : inventory->playerInvCollection->invInstances)
    {
        if (!InvInstance::IsValid(invInstance.get()) || invInstance->itemID != itemID) continue;

        invInstances.push_back(invInstance);
        invInteractionIndices.push_back(invInteractionIndex);
        selectItemModes.push_back(selectItemMode);
        // One match per interaction: with two valid instances of the same item only the first is
        // taken.
        return;
    }
}

int MatchingInvInteractionData::GetInvInteractionIndex(int index) const
{
    // The place skips what had no match: if only interactions 0 and 2 match, index 1 gives 2.
    return index >= 0 && index < NumMatchingInteractions() ? invInteractionIndices[index] : -1;
}

void MatchingInvInteractionData::SetSelectItemMode(int index) const
{
    if (index >= 0 && index < NumMatchingInteractions()) invInstances[index]->SetSelectItemMode(selectItemModes[index]);
}

} // namespace Vel
