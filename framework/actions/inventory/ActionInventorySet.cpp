/*
 * Adds items to an inventory, removes them, or swaps one item for another. AssignValues fills in
 * the fields, then Run works out the player and branches on invAction. Add splits the amount into
 * stacks that AddItem hands to the active or another player. Remove first clears the selection if
 * TakesSelected finds that it is about to go, then removes by itemRemoveMethod.
 */
#include "actions/inventory/ActionInventorySet.h"
#include "engine/reflect/Register.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionInventorySet)

namespace Vel
{

std::shared_ptr<ActionInventorySet> ActionInventorySet::CreateNew_Add(int itemID, bool addToFront, int amountToAdd,
                                                                      int playerID)
{
    const auto step = Action::CreateNew<ActionInventorySet>();
    step->invID = itemID;
    step->addToFront = addToFront;
    step->setAmount = true;
    step->amount = amountToAdd;
    // A playerID of 0 is a real choice; just a negative one leaves setPlayer false, so that Run
    // goes for the active player.
    step->setPlayer = playerID >= 0;
    step->playerID = playerID;
    return step;
}

std::shared_ptr<ActionInventorySet> ActionInventorySet::CreateNew_Remove(int itemID, bool removeAllInstances,
                                                                         int amountToRemove, int playerID)
{
    // Starts from an add step for its item, amount and player. CreateNew_Remove(7) then clears
    // setAmount, so all of item 7 goes, while CreateNew_Remove(7, false, 2) takes 2.
    const auto step = CreateNew_Add(itemID, false, amountToRemove, playerID);
    step->invAction = InvAction::Remove;
    step->setAmount = !removeAllInstances;
    return step;
}

std::shared_ptr<ActionInventorySet> ActionInventorySet::CreateNew_Replace(int itemIDToAdd, int itemIDToRemove,
                                                                          int amountToAdd)
{
    const auto step = CreateNew_Add(itemIDToAdd, false, amountToAdd);
    step->invAction = InvAction::Replace;
    step->invIDReplace = itemIDToRemove;
    return step;
}

void ActionInventorySet::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind.Item(invID, parameterID);
    bind.Item(invIDReplace, replaceParameterID);
    bind(amount, amountParameterID);
    bind(categoryID, categoryIDParameterID);
}

void ActionInventorySet::Upgrade()
{
    Action::Upgrade();
    if (!removeLast) return;

    removeLast = false;
    itemRemoveMethod = ItemRemoveMethod::LastSelectedItem;
}

float ActionInventorySet::Run()
{
    RuntimeInventory* inventory = KickStarter::runtimeInventory();
    if (!setAmount) amount = 1;
    // Without separate inventories a chosen playerID is ignored, and -1 stands for the active
    // player.
    const int player = setPlayer && KickStarter::settingsManager()->PlayersHaveOwnItems() ? playerID : -1;
    switch (invAction)
    {
    case InvAction::Add: Add(player); break;
    case InvAction::Remove: Remove(player); break;
    case InvAction::Replace:
        // An item in hand that is about to be replaced is let go first. The player isn't passed
        // on, so setPlayer has no say in a replacement.
        if (const InvItem* selected = inventory->SelectedItem(); selected && selected->id == invIDReplace)
            inventory->SetNull();
        inventory->Replace(invID, invIDReplace, amount);
        break;
    }
    return 0;
}

void ActionInventorySet::Add(int player)
{
    const InvItem* item = KickStarter::inventoryManager()->GetItem(invID);
    if (!item) return;

    int remaining = item->canCarryMultiple ? amount : 1;
    // An amount of 10 with a maxCount of 4 gives stacks of 4, 4 and 2. With an amount of 8 the
    // loop stops at 4, and the line after it adds the second full stack. A maxCount below 1 could
    // not bring remaining down, so the loop is skipped and the amount goes in as one stack.
    for (; item->maxCount >= 1 && remaining > item->maxCount; remaining -= item->maxCount)
        AddItem(player, item->maxCount);
    if (remaining >= 1) AddItem(player, remaining);
}

void ActionInventorySet::AddItem(int player, int count)
{
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    const auto added = std::make_shared<InvInstance>(invID, count);
    if (!RuntimeInventory::IsActivePlayer(player)) RuntimeInventory::AddToOtherPlayer(added, player, addToFront);
    else if (addToFront) inventory.playerInvCollection->InsertNew(added, 0);
    else inventory.playerInvCollection->Add(added);
}

void ActionInventorySet::Remove(int player)
{
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    // Has to come before the removal, since TakesSelected asks whether the selected instance is
    // still carried.
    if (TakesSelected(player)) inventory.SetNull();
    switch (itemRemoveMethod)
    {
    case ItemRemoveMethod::SpecificItem:
        if (setAmount) inventory.RemoveFromOtherPlayer(invID, amount, player);
        else inventory.RemoveFromOtherPlayer(invID, player);
        break;
    case ItemRemoveMethod::LastSelectedItem: RemoveLastSelected(); break;
    case ItemRemoveMethod::AllItems: inventory.RemoveAllFromOtherPlayer(player); break;
    case ItemRemoveMethod::AllItemsInCategory: inventory.RemoveAllFromOtherPlayer(player, categoryID); break;
    }
}

/// Out of the player's hand.
bool ActionInventorySet::TakesSelected(int player) const
{
    const RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    const InvItem* selected = inventory.SelectedItem();
    if (!selected) return false;
    // The player doesn't matter here, as RemoveLastSelected takes none.
    if (itemRemoveMethod == ItemRemoveMethod::LastSelectedItem)
        return inventory.lastSelectedInstance == inventory.selectedInstance;
    if (!RuntimeInventory::IsActivePlayer(player)) return false;

    const bool isCarried = inventory.IsCarryingItem(inventory.selectedInstance.get());
    switch (itemRemoveMethod)
    {
    // Goes by the ID alone, so the hand is emptied even if just part of the stack is removed.
    case ItemRemoveMethod::SpecificItem: return selected->id == invID;
    case ItemRemoveMethod::AllItemsInCategory: return isCarried && selected->binID == categoryID;
    default: return isCarried;
    }
}

void ActionInventorySet::RemoveLastSelected()
{
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    const auto last = inventory.lastSelectedInstance;
    if (!InvInstance::IsValid(last.get())) return;

    // A stack of 5 less 2 stays with 3. A stack of 2 less 2 is removed whole, so it isn't left at
    // 0.
    if (setAmount && last->invItem->canCarryMultiple && last->count > amount) last->SetCount(last->count - amount);
    else inventory.Remove(last);
}

} // namespace Vel
