/*
 * Keeps the active player's items in playerInvCollection and the held stack in selectedInstance,
 * and reaches other players' items through the save system. A change to an inactive player's items
 * fetches the collection, alters it and hands it back, while the active player's is altered in
 * place. Here the selection is set by SelectItem and cleared by SetNull, which also raise the
 * inventory events and reset the inventory boxes. Crafting ingredients lie in separate
 * collections, one for each menu and element, and go back to the player before his collection is
 * swapped and after loading.
 */
#include "inventory/RuntimeInventory.h"
#include "characters/Player.h"
#include "characters/PlayerTemplate.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/Recipe.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "menus/PlayerMenus.h"
#include "persistence/MainData.h"
#include "persistence/SaveSystem.h"

REGISTER_TYPE(Vel::RuntimeInventory)

namespace Vel
{

void RuntimeInventory::OnEnabled()
{
    // Both handlers ignore their arguments and end in ResetVerb.
    Listen(EventManager::OnInventoryInteract, &RuntimeInventory::OnInventoryInteract);
    Listen(EventManager::OnInventoryCombine, &RuntimeInventory::OnInventoryCombine);
}

void RuntimeInventory::OnInitPersistentEngine()
{
    // Deselecting comes first, so that the event goes out while the old collection is still in
    // place.
    SetNull();
    hoverInstance = nullptr;
    showHoverLabel = true;
    // Nothing is taken back from the ingredients here, because AssignStartingItems replaces the
    // player's collection too.
    ingredientCollections.clear();
    AssignStartingItems();
}

void RuntimeInventory::OnInitialiseScene()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // A loading scene, or one without scene settings, leaves the selection as it was.
    if (settings->IsInLoadingScene() || !KickStarter::sceneSettings()) return;

    SetNull();
    // SetNull keeps this one for ReselectLastItem, so it has to be cleared separately.
    lastSelectedInstance = nullptr;
}

void RuntimeInventory::OnApplicationQuit()
{
    for (const auto& item : KickStarter::inventoryManager()->items)
    {
        if (item) item->cursorIcon.ClearCache();
    }
}

void RuntimeInventory::ResetVerb()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // All four conditions must hold. While an item is still in hand the cursor stays as it is,
    // even with automatic cycling on.
    const bool isReset = settings->autoCycleWhenInteract && settings->ChoosesVerbFirst() &&
                         settings->InventoryInteractions() == InventoryInteractions::Multiple && !SelectedItem();
    PlayerCursor* cursor = KickStarter::playerCursor();
    if (isReset && cursor) cursor->ResetSelectedCursor();
}

// Gives null for an empty pointer as well as for an invalid stack, so callers of SelectedItem,
// hoverItem and the like need only test the result.
InvItem* RuntimeInventory::ItemOf(const InvInstance* invInstance)
{
    return InvInstance::IsValid(invInstance) ? invInstance->invItem.Get() : nullptr;
}

// --- What a game begins with ---

void RuntimeInventory::AssignStartingItems()
{
    // The active player gets the default set, whatever his ID is.
    playerInvCollection = GetItemsOnStart(-1);

    const SettingsManager* settings = KickStarter::settingsManager();
    // With separate inventories, a record is also written for each player ID in the settings.
    if (!settings->PlayersHaveOwnItems()) return;
    for (const int playerID : settings->GetPlayerIDArray())
        KickStarter::saveSystem()->AssignItemsToPlayer(*GetItemsOnStart(playerID), playerID);
}

// Picks the items by one of two rules, depending on carryOnStartNotDefault. Say switching is
// allowed, player 0 is the default and player 1 the other. An item without the flag goes to -1 and
// to 0, but not to 1. An item with the flag and the IDs {1} goes to 1 alone.
std::shared_ptr<InvCollection> RuntimeInventory::GetItemsOnStart(int playerID) const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const bool isDefault = playerID == -1 || (settings->playerSwitching == PlayerSwitching::Allow &&
                                              playerID == settings->GetDefaultPlayerID());
    std::vector<InvItem*> items;
    for (const auto& item : KickStarter::inventoryManager()->items)
    {
        // The count matters only for items that can be carried in numbers; a single item passes
        // even with a count of 0.
        if (!item || !item->carryOnStart || (item->canCarryMultiple && item->count < 1)) continue;

        // Runs before carryOnStartIDs is read, so the choice below sees the item as Upgrade leaves
        // it.
        item->Upgrade();
        // The ID -1 never counts as chosen, even if the list should contain it.
        const bool isChosen =
            playerID >= 0 && std::ranges::find(item->carryOnStartIDs, playerID) != item->carryOnStartIDs.end();
        if (item->carryOnStartNotDefault ? isChosen : isDefault) items.push_back(item.get());
    }
    return std::make_shared<InvCollection>(items, settings->maxInventorySlots);
}

// --- Selection ---

void RuntimeInventory::SelectItem(std::shared_ptr<InvInstance> invInstance, SelectItemMode mode)
{
    // Passing null or an invalid stack is therefore a way to deselect.
    if (!InvInstance::IsValid(invInstance.get())) return SetNull();

    // Compares the stacks themselves, not their items: another stack of the same item counts as a
    // new selection.
    if (selectedInstance == invInstance)
    {
        // The mode passed in is ignored on this path, and the Select event below isn't reached.
        if (invInstance->CanStack()) return invInstance->AddStack();

        SetNull();
        if (PlayerCursor* cursor = KickStarter::playerCursor()) cursor->ResetSelectedCursor();
        return;
    }

    invInstance->SetSelectItemMode(mode);
    // Going straight from one stack to another doesn't pass through SetNull, so this method raises
    // Select for the new stack but no Deselect for the old one.
    selectedInstance = lastSelectedInstance = invInstance;
    // The transfer count starts at 0 in the All mode and at 1 in the others, from where AddStack
    // can be called on later selections.
    invInstance->SetTransferCount(invInstance->ItemStackingMode() == ItemStackingMode::All ? 0 : 1);

    EventManager::Call_OnChangeInventory(nullptr, invInstance.get(), InventoryEventType::Select, -1);
    PlayerMenus::ResetInventoryBoxes();
    if (PlayerInput* input = KickStarter::playerInput()) input->EnforcePreInventoryDragState();
}

void RuntimeInventory::TakeInHand(const std::shared_ptr<InvInstance>& invInstance)
{
    // Selecting the held stack again would add one to it or deselect it, so that case is kept away
    // from SelectItem. A null stack leaves the selection alone.
    if (invInstance && invInstance != selectedInstance) SelectItem(invInstance, SelectItemMode::Use);
}

void RuntimeInventory::SetNull()
{
    // The selection is emptied before the event is raised, so listeners that ask for SelectedItem
    // get null. The local pointer keeps the stack alive until they are done.
    const auto old = std::exchange(selectedInstance, nullptr);
    // With nothing selected there is no event, and a running highlight goes on.
    if (!old) return;

    highlightInstance = nullptr;
    // A stack that has become invalid goes without an event, but the boxes are still reset.
    if (InvInstance::IsValid(old.get()))
        EventManager::Call_OnChangeInventory(nullptr, old.get(), InventoryEventType::Deselect, -1);
    PlayerMenus::ResetInventoryBoxes();
}

void RuntimeInventory::SelectItemByID(int id, SelectItemMode mode, bool ignoreInventory)
{
    // The same -1 that SaveMainData writes when nothing is selected.
    if (id == -1) return SetNull();

    // A new stack made here is not put into the player's collection.
    const auto instance = ignoreInventory ? std::make_shared<InvInstance>(id, 1) : GetInstance(id);
    if (InvInstance::IsValid(instance.get())) return SelectItem(instance, mode);

    // A failed request doesn't keep the earlier selection: the hand is empty afterwards.
    SetNull();
    const InventoryManager* manager = KickStarter::inventoryManager();
    VelDebug::LogWarning("Want to select inventory item " + manager->GetLabel(id) + " but player is not carrying it.");
}

void RuntimeInventory::ReselectLastItem()
{
    // The stack keeps its own select mode, so it comes back for giving or for using as before.
    if (IsCarryingItem(lastSelectedInstance.get()))
        SelectItem(lastSelectedInstance, lastSelectedInstance->SelectItemMode());
}

// --- Adding and removing ---

bool RuntimeInventory::IsActivePlayer(int playerID)
{
    // A negative ID means the active player. Otherwise a match with either the save system's
    // current ID or the player object's own ID is enough.
    const Player* player = KickStarter::player();
    return playerID < 0 || playerID == KickStarter::saveSystem()->CurrentPlayerID() ||
           (player && playerID == player->ID());
}

/// Those of a player who isn't active lie in a record.
template <class Change>
void RuntimeInventory::ChangeItemsOf(int playerID, Change change)
{
    // An ID of -1 ends here, so RemoveFromOtherPlayer(7, -1) deletes item 7 from the active
    // player's collection.
    if (IsActivePlayer(playerID)) return change(*playerInvCollection);

    SaveSystem& saves = *KickStarter::saveSystem();
    const auto items = saves.GetItemsFromPlayer(playerID);
    change(*items);
    saves.AssignItemsToPlayer(*items, playerID);
}

void RuntimeInventory::Add(int itemID, int amount, bool selectAfter, int playerID, bool addToFront)
{
    Add(std::make_shared<InvInstance>(itemID, amount), selectAfter, playerID, addToFront);
}

void RuntimeInventory::Add(std::shared_ptr<InvInstance> invInstance, bool selectAfter, int playerID, bool addToFront)
{
    // Also catches what the overload with an item ID builds from an ID or amount that gives no
    // valid stack.
    if (!InvInstance::IsValid(invInstance.get())) return;
    // selectAfter is dropped here, since the selection belongs to the active player.
    if (!IsActivePlayer(playerID)) return AddToOtherPlayer(std::move(invInstance), playerID, addToFront);

    // The result may be a stack that was carried before and that the new items have joined. It may
    // even be the selected one, which is why TakeInHand is used and not SelectItem.
    const auto carried = playerInvCollection->InsertNew(std::move(invInstance), addToFront ? 0 : -1);
    if (selectAfter) TakeInHand(carried);
}

// Tests neither the stack nor whether the player is active; Add does both before it calls this. A
// direct call goes through the save system for any ID.
void RuntimeInventory::AddToOtherPlayer(std::shared_ptr<InvInstance> invInstance, int playerID, bool addToFront)
{
    SaveSystem& saves = *KickStarter::saveSystem();
    const auto items = saves.GetItemsFromPlayer(playerID);
    items->InsertNew(std::move(invInstance), addToFront ? 0 : -1);
    saves.AssignItemsToPlayer(*items, playerID);
}

void RuntimeInventory::Replace(int addID, int removeID, int addAmount)
{
    const auto added = std::make_shared<InvInstance>(addID, addAmount);
    // Nothing is replaced when the new item is carried already or its ID leads to no item; the old
    // item then stays.
    if (IsCarryingItem(addID) || !added->invItem) return;

    // If item 9 lies at index 2, Replace(4, 9) writes item 4 over it at index 2. If item 9 isn't
    // carried, the index is negative and item 4 goes to the end.
    const int index = playerInvCollection->IndexOf(GetInstance(removeID).get());
    if (index >= 0) playerInvCollection->Insert(added, index, OccupiedSlotBehaviour::Overwrite);
    else playerInvCollection->AddToEnd(added);
}

void RuntimeInventory::Remove(const std::string& name, int amount)
{
    const InventoryManager* manager = KickStarter::inventoryManager();
    const InvItem* item = manager->GetItem(name);
    if (!item) return;

    // Negative amounts also delete all of it, not just 0.
    if (amount >= 1) Remove(item->id, amount);
    else Remove(item->id);
}

void RuntimeInventory::RemoveFromOtherPlayer(int itemID, int playerID)
{
    ChangeItemsOf(playerID, [=](InvCollection& items) { items.DeleteAllOfType(itemID); });
}

// The amount stands in the middle here, while the overload with two arguments takes the player in
// that place. Leaving out an argument thus changes the meaning without a compile error.
void RuntimeInventory::RemoveFromOtherPlayer(int itemID, int amount, int playerID)
{
    ChangeItemsOf(playerID, [=](InvCollection& items) { items.Delete(itemID, amount); });
}

// Unlike the other overloads, this one passes any ID to the save system without asking whether the
// player is active. The amount is ignored when setAmount is false.
void RuntimeInventory::RemoveFromOtherPlayer(int itemID, int amount, bool setAmount, int playerID)
{
    SaveSystem& saves = *KickStarter::saveSystem();
    const auto items = saves.GetItemsFromPlayer(playerID);
    if (setAmount) items->Delete(itemID, amount);
    else items->DeleteAllOfType(itemID);
    saves.AssignItemsToPlayer(*items, playerID);
}

void RuntimeInventory::RemoveAllFromOtherPlayer(int playerID)
{
    ChangeItemsOf(playerID, [](InvCollection& items) { items.DeleteAll(); });
}

// The player comes first and the category second.
void RuntimeInventory::RemoveAllFromOtherPlayer(int playerID, int categoryID)
{
    ChangeItemsOf(playerID, [=](InvCollection& items) { items.DeleteAllInCategory(categoryID); });
}

void RuntimeInventory::AssignPlayerInventory(std::shared_ptr<InvCollection> collection)
{
    // What is selected, and what lies among the ingredients, belongs to the old collection.
    SetNull();
    // Must come before the swap, because it gives the ingredients to whatever collection
    // playerInvCollection points to at that moment.
    RemoveRecipes();
    // The collection must not be null: the other methods use playerInvCollection without testing
    // it.
    playerInvCollection = std::move(collection);
    PlayerMenus::ResetInventoryBoxes();
}

bool RuntimeInventory::CanTransferContainerItemsToInventory(const Container* /*container*/,
                                                            const InvInstance* invInstance) const
{
    return InvInstance::IsValid(invInstance);
}

// --- What the player carries ---

template <class Count>
static int CountOfAllPlayers(Count count)
{
    // Adds up whatever the given function counts in each player's collection. Two players with 3
    // and 2 of an item make 5.
    const SettingsManager* settings = KickStarter::settingsManager();
    int total = 0;
    for (const int playerID : settings->GetPlayerIDArray())
        total += count(*KickStarter::saveSystem()->GetItemsFromPlayer(playerID));
    return total;
}

int RuntimeInventory::GetCount(int id, int playerID)
{
    return KickStarter::saveSystem()->GetItemsFromPlayer(playerID)->GetCount(id);
}

int RuntimeInventory::GetCountFromAllPlayers(int id)
{
    return CountOfAllPlayers([=](const InvCollection& items) { return items.GetCount(id); });
}

int RuntimeInventory::GetNumberOfItemsCarried(bool includeMultipleInSameSlot) const
{
    // The argument must stay a bool, as an int would be taken for an item ID. With a stack of five
    // coins and one key, false gives 2 and true gives 6.
    return playerInvCollection->GetCount(includeMultipleInSameSlot);
}

int RuntimeInventory::GetNumberOfItemsCarried(int playerID, bool includeMultipleInSameSlot)
{
    return KickStarter::saveSystem()->GetItemsFromPlayer(playerID)->GetCount(includeMultipleInSameSlot);
}

int RuntimeInventory::GetNumberOfItemsCarriedByAllPlayers(bool includeMultipleInSameSlot)
{
    return CountOfAllPlayers([=](const InvCollection& items) { return items.GetCount(includeMultipleInSameSlot); });
}

int RuntimeInventory::GetNumberOfItemsCarriedInCategory(int categoryID, bool includeMultipleInSameSlot) const
{
    return playerInvCollection->GetCountInCategory(categoryID, includeMultipleInSameSlot);
}

int RuntimeInventory::GetNumberOfItemsCarriedInCategory(int categoryID, int playerID, bool includeMultipleInSameSlot)
{
    const auto items = KickStarter::saveSystem()->GetItemsFromPlayer(playerID);
    return items->GetCountInCategory(categoryID, includeMultipleInSameSlot);
}

int RuntimeInventory::GetNumberOfItemsCarriedInCategoryByAllPlayers(int categoryID, bool includeMultipleInSameSlot)
{
    return CountOfAllPlayers([=](const InvCollection& items)
                             { return items.GetCountInCategory(categoryID, includeMultipleInSameSlot); });
}

bool RuntimeInventory::IsCarryingItem(const InvItem* invItem) const
{
    return invItem && IsCarryingItem(invItem->id);
}

InvCollection::InvInstances RuntimeInventory::RemoveEmptySlots(InvCollection::InvInstances invInstances)
{
    // Only empty slots at the end go: A, empty, B, empty becomes A, empty, B. Gaps in the middle
    // keep their place.
    while (!invInstances.empty() && !InvInstance::IsValid(invInstances.back().get()))
        invInstances.pop_back();
    return invInstances;
}

InvCollection::InvInstances RuntimeInventory::ReorderItems(InvCollection::InvInstances invInstances)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // Changes no order itself. Where the player can't reorder items, gaps have no use and A,
    // empty, B becomes A, B; otherwise the list is returned as it came.
    if (!settings->canReorderItems)
        std::erase_if(invInstances, [](const auto& slot) { return !InvInstance::IsValid(slot.get()); });
    return invInstances;
}

// --- Crafting ---

std::shared_ptr<InvCollection> RuntimeInventory::GetIngredientsInvCollection(const std::string& menuName,
                                                                             const std::string& elementName)
{
    for (const IngredientCollection& ingredients : ingredientCollections)
    {
        // Both names have to match. The caller shares ownership, so its collection stays valid
        // when the vector grows later.
        if (ingredients.Matches(menuName, elementName)) return ingredients.InvCollection;
    }
    return ingredientCollections.emplace_back(menuName, elementName).InvCollection;
}

Recipe* RuntimeInventory::CalculateRecipe(const InvCollection& ingredients,
                                          const std::optional<std::vector<int>>& limitToCategoryIDs)
{
    const InventoryManager* manager = KickStarter::inventoryManager();

    // The first recipe in the manager's list that can be crafted wins, so the order of that list
    // decides when several fit. The manager still owns the recipe returned.
    const auto found =
        std::ranges::find_if(manager->recipes, [&](const auto& recipe)
                             { return recipe && recipe->CanBeCrafted(ingredients, limitToCategoryIDs); });
    return found == manager->recipes.end() ? nullptr : found->get();
}

void RuntimeInventory::PerformCrafting(InvCollection& ingredients, const Recipe& recipe, bool selectAfter)
{
    const auto product = PerformCrafting(ingredients, recipe, playerInvCollection.get());
    // The product is null when there was no room for it, and TakeInHand then does nothing.
    if (selectAfter) TakeInHand(product);
}

std::shared_ptr<InvInstance> RuntimeInventory::PerformCrafting(InvCollection& ingredients, const Recipe& recipe,
                                                               InvCollection* target)
{
    return ingredients.Craft(recipe, target);
}

void RuntimeInventory::RemoveRecipes()
{
    // Loops over a copy of the list, so a collection added during TakeBack can't invalidate the
    // loop. The copies share the same ingredient collections, so the real ones are emptied.
    for (const IngredientCollection& ingredients : std::vector(ingredientCollections))
        playerInvCollection->TakeBack(*ingredients.InvCollection);
}

void RuntimeInventory::RemoveRecipe(const std::string& menuName, const std::string& elementName)
{
    for (const IngredientCollection& ingredients : std::vector(ingredientCollections))
    {
        if (ingredients.Matches(menuName, elementName)) playerInvCollection->TakeBack(*ingredients.InvCollection);
    }
}

// --- Saving ---

void RuntimeInventory::SaveMainData(MainData& mainData) const
{
    // Written first, so that an empty hand is saved as -1. isGivingItem is then left alone, which
    // does no harm because loading -1 only deselects.
    mainData.selectedInventoryID = -1;
    if (!SelectedItem()) return;

    mainData.selectedInventoryID = selectedInstance->itemID;
    mainData.isGivingItem = selectedInstance->SelectItemMode() == SelectItemMode::Give;
}

void RuntimeInventory::LoadMainData(const MainData& mainData)
{
    // Looks the item up in playerInvCollection, so the player's items have to be loaded before
    // this is called.
    SelectItemByID(mainData.selectedInventoryID, mainData.isGivingItem ? SelectItemMode::Give : SelectItemMode::Use);
    RemoveRecipes();
}

} // namespace Vel
