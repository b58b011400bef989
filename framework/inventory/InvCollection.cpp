/*
 * Keeps stacks of items in a row of slots, where null is a gap, and moves, merges, splits and
 * removes them. Add and Insert ask CanAccept first and then move as many as the transfer count
 * says, with 0 for the whole stack; Split takes them off the old stack. Changes are gathered in an
 * InventoryNews, and Finish closes the operation: it cleans the collections, resets the inventory
 * boxes of the menus and only then tells the news. Clean drops the stacks that were emptied on the
 * way.
 */
#include "inventory/InvCollection.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "inventory/Container.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/InventoryNews.h"
#include "inventory/Recipe.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "menus/PlayerMenus.h"

REGISTER_TYPE(Vel::InvCollection)

namespace Vel
{

using enum OccupiedSlotBehaviour;

// --- Making ---

void InvCollection::AddDesigned(InvItem* invItem, int count)
{
    if (invItem->canCarryMultiple)
    {
        // Stops at a full stack or less, which the last line adds: 25 with a maximum of 10 become
        // 10, 10 and 5, and 20 become 10 and 10.
        for (; count > invItem->maxCount; count -= invItem->maxCount)
            AddToEnd(std::make_shared<InvInstance>(invItem, invItem->maxCount));
    }
    AddToEnd(std::make_shared<InvInstance>(ContainerItem{invItem->id, count}));
}

InvCollection::InvCollection(const std::vector<InvItem*>& items, int maxSlots) : maxSlots(maxSlots)
{
    for (InvItem* item : items)
    {
        item->Upgrade();
        AddDesigned(item, item->canCarryMultiple ? item->count : 1);
    }
}

InvCollection::InvCollection(const InvInstances& instances, bool allowEmptySlots, int maxSlots) : maxSlots(maxSlots)
{
    InventoryNews news;
    for (const auto& instance : instances)
    {
        if (!allowEmptySlots)
        {
            AddToEnd(instance);
            continue;
        }
        const bool isValid = InvInstance::IsValid(instance.get());
        const auto& slot = invInstances.emplace_back(isValid ? std::make_shared<InvInstance>(*instance) : nullptr);
        if (slot) news.Add(this, slot, InventoryEventType::Add, slot->count);
    }
    Clean();
    news.Tell();
}

InvCollection::InvCollection(const Container& container) : maxSlots(container.maxSlots)
{
    if (container.limitToCategory) limitToCategoryIDs = container.categoryIDs;

    // A gap is noted as the number of stacks before it and opened only at the end, since AddToEnd
    // would fill it at once.
    std::vector<std::size_t> gaps;
    for (const ContainerItem& item : container.items)
    {
        if (InvItem* invItem = item.InvItem())
        {
            invItem->Upgrade();
            AddDesigned(invItem, item.count);
        }
        else if (item.linkedID == -1) gaps.push_back(invInstances.size());
    }
    if (!CanReorder()) return;

    // From the last gap to the first, so that the earlier positions stay right. A, gap, B, gap, C
    // gives the stacks A, B, C and the gaps 1 and 2; inserting at 2 and then at 1 restores the
    // order.
    for (auto gap = gaps.rbegin(); gap != gaps.rend(); ++gap)
        invInstances.insert(invInstances.begin() + *gap, nullptr);
    Clean();
}

// --- Whether a stack may enter ---

bool InvCollection::CanMerge(const InvInstance* slot, const InvInstance& incoming, bool matchProperties)
{
    // A stack must not merge with itself, and the slot needs room for at least one, as Pour relies
    // on that.
    return InvInstance::IsValid(slot) && slot != &incoming && slot->IsMatch(&incoming, matchProperties) &&
           incoming.invItem->canCarryMultiple && slot->Capacity() >= 1;
}

bool InvCollection::CanAccept(const InvInstance* invInstance, int slot, OccupiedSlotBehaviour behaviour,
                              bool matchPropertiesWhenMerging) const
{
    if (!InvInstance::IsValid(invInstance)) return false;
    if (Contains(invInstance)) return true;
    // A second one of an item that can't be carried in numbers is refused even with free slots.
    if (!invInstance->invItem->canCarryMultiple && Contains(invInstance->itemID)) return false;
    if (ItemBlockedByCategory(invInstance->invItem)) return false;

    if (IsPlayerInventory())
    {
        Container* container = invInstance->GetSourceContainer();
        RuntimeInventory& inventory = *KickStarter::runtimeInventory();
        if (container && !inventory.CanTransferContainerItemsToInventory(container, invInstance)) return false;
    }

    const auto canTakeAll = [&](const std::shared_ptr<InvInstance>& other)
    {
        // All or nothing: a stack with room for 3 doesn't count for a transfer of 5.
        return CanMerge(other.get(), *invInstance, matchPropertiesWhenMerging) &&
               other->Capacity() >= invInstance->TransferCount();
    };
    if (slot >= 0 && slot < std::ssize(invInstances))
    {
        const auto& occupant = invInstances[slot];
        if (!InvInstance::IsValid(occupant.get()) || canTakeAll(occupant)) return true;
    }
    if (maxSlots <= 0 || std::ssize(invInstances) < maxSlots || !ItemIsInEverySlot()) return true;

    if (slot < 0 && std::ranges::any_of(invInstances, canTakeAll)) return true;
    // These two need no further slot, as the occupant leaves its own.
    return behaviour == SwapItems || behaviour == Overwrite;
}

std::shared_ptr<InvInstance> InvCollection::Refuse(InvInstance* invInstance) const
{
    if (!InvInstance::IsValid(invInstance)) return nullptr;

    Container* container = invInstance->GetSourceContainer();
    // A stack with a source stays there, so only one that is in no collection is worth a warning.
    if (!invInstance->GetSource())
        VelDebug::LogWarning("Cannot add " + invInstance->invItem->ToString() + " because there is no room for it.");
    EventManager::Call_OnUseContainerFail(container, invInstance);
    return nullptr;
}

// --- Adding ---

/// As much as the stack in the slot has room for. Returns how many that were.
int InvCollection::Pour(InvInstance& from, const std::shared_ptr<InvInstance>& slot, InventoryNews& news)
{
    // The capacity must be at least 1, as CanMerge checks: a transfer count of 0 would mean the
    // whole stack. With 8 to move and room for 3, 3 go.
    from.SetTransferCount(std::min(from.TransferCount(), slot->Capacity()));
    const int moved = from.Split(news)->count;
    slot->SetCount(slot->count + moved);
    news.Add(this, slot, InventoryEventType::Add, moved);
    return moved;
}

/// Moves the later stacks up. When there is no room for another slot, they move into the nearest gap.
void InvCollection::Shift(int index, std::shared_ptr<InvInstance> invInstance)
{
    if (maxSlots >= 1 && std::ssize(invInstances) >= maxSlots)
    {
        int gap = -1;
        for (int slot = 0; slot < std::ssize(invInstances); ++slot)
        {
            const bool isNearer = gap < 0 || std::abs(slot - index) <= std::abs(gap - index);
            if (isNearer && !InvInstance::IsValid(invInstances[slot].get())) gap = slot;
        }
        // The slots behind the gap move down before the insertion: A, gap, B, C with index 2
        // becomes A, B, C and then A, B, new, C. A full collection without a gap must not get
        // here.
        invInstances.erase(invInstances.begin() + gap);
    }
    invInstances.insert(invInstances.begin() + index, std::move(invInstance));
}

/// Once everything is in its place.
void InvCollection::Finish(InvCollection* source, InventoryNews& news)
{
    if (source && source != this) source->Clean();
    Clean();
    PlayerMenus::ResetInventoryBoxes();
    news.Tell();
}

std::shared_ptr<InvInstance> InvCollection::Add(std::shared_ptr<InvInstance> addInstance,
                                                bool matchPropertiesWhenMerging)
{
    if (!CanAccept(addInstance.get())) return Refuse(addInstance.get());

    InventoryNews news;
    InvCollection* source = addInstance->GetSource();
    const auto result = Place(addInstance, matchPropertiesWhenMerging, news);
    Finish(source, news);
    return result;
}

/// With the stacks that it matches, and the rest in a slot of its own.
std::shared_ptr<InvInstance> InvCollection::Place(const std::shared_ptr<InvInstance>& addInstance,
                                                  bool matchPropertiesWhenMerging, InventoryNews& news)
{
    int remaining = addInstance->TransferCount();
    for (const auto& slot : invInstances)
    {
        if (!CanMerge(slot.get(), *addInstance, matchPropertiesWhenMerging)) continue;

        // Pour lowers the transfer count to what fits, so the rest is kept here and set again. For
        // 8 with room for 3 and then for 10, 3 and 5 move, and the second slot is the result.
        addInstance->SetTransferCount(remaining);
        remaining -= Pour(*addInstance, slot, news);
        if (remaining == 0) return slot;
    }
    addInstance->SetTransferCount(remaining);

    const int slot = FindSlot(*addInstance, -1);
    if (slot < std::ssize(invInstances) && invInstances[slot] == addInstance) return addInstance;

    if (slot == std::ssize(invInstances)) invInstances.emplace_back();
    const auto result = invInstances[slot] = addInstance->Split(news);
    news.Add(this, result, InventoryEventType::Add, result->count);
    return result;
}

std::shared_ptr<InvInstance> InvCollection::AddToEnd(std::shared_ptr<InvInstance> addInstance)
{
    return Insert(std::move(addInstance), -1);
}

/// For any slot, the first gap or the one where the stack lies already; else the end.
int InvCollection::FindSlot(const InvInstance& invInstance, int index) const
{
    if (index >= 0) return index;

    const auto found =
        std::ranges::find_if(invInstances, [&](const auto& slot)
                             { return slot.get() == &invInstance || !InvInstance::IsValid(slot.get()); });
    return static_cast<int>(found - invInstances.begin());
}

std::shared_ptr<InvInstance> InvCollection::Insert(std::shared_ptr<InvInstance> addInstance, int index,
                                                   OccupiedSlotBehaviour behaviour, bool matchPropertiesWhenMerging)
{
    const bool isHere = Contains(addInstance.get());
    const bool isPastLimit = maxSlots >= 1 && index >= maxSlots;
    // A slot beyond the limit means any slot for a stack from elsewhere; one that is here already
    // stays where it is, as decided below.
    if (isPastLimit && !isHere) index = -1;

    InvCollection* source = addInstance ? addInstance->GetSource() : nullptr;
    const auto occupant = GetInstanceAtIndex(index);
    const bool wouldDouble = occupant && !occupant->invItem->canCarryMultiple && source &&
                             source->IsPlayerInventory() && source->Contains(occupant->itemID);
    // A swap would hand the occupant to a player who has that item already and may carry only one,
    // so the other stacks move up instead.
    if (behaviour == SwapItems && wouldDouble) behaviour = ShiftItems;

    if (!CanAccept(addInstance.get(), index, behaviour)) return Refuse(addInstance.get());
    if (isHere)
    {
        if (!CanReorder() || isPastLimit) return addInstance;
        // Within one collection two stacks change places, whatever the caller asked for; an empty
        // slot or a matching stack is still dealt with before that.
        behaviour = SwapItems;
    }

    const int slot = FindSlot(*addInstance, index);
    const int slots = static_cast<int>(invInstances.size());
    if (slot < slots && invInstances[slot] == addInstance) return addInstance;
    // Without a free slot it was only accepted since it can be merged.
    if (slot >= slots && maxSlots >= 1 && slots >= maxSlots) return Add(addInstance, matchPropertiesWhenMerging);

    InventoryNews news;
    std::shared_ptr<InvInstance> result, displaced;
    if (slot >= slots)
    {
        // Opens gaps up to the wanted slot: with 2 slots and index 5, slots 2 to 4 are empty and
        // the stack gets 5.
        if (CanReorder()) invInstances.resize(slot);
        result = invInstances.emplace_back(addInstance->Split(news));
    }
    else if (!occupant)
    {
        result = invInstances[slot] = addInstance->Split(news);
    }
    else if (CanMerge(occupant.get(), *addInstance, matchPropertiesWhenMerging))
    {
        Pour(*addInstance, occupant, news);
        // Ends here, since Pour has already put the number that moved into the news; the lines
        // below would report the whole stack.
        Finish(source, news);
        return occupant;
    }
    else
    {
        switch (behaviour)
        {
        case FailTransfer: return Refuse(addInstance.get());

        case ShiftItems:
            result = addInstance->Split(news);
            Shift(slot, result);
            break;

        case SwapItems:
            // Only a whole stack can be swapped: a part that is dragged away leaves the rest in
            // the slot that the occupant would need, and without a source there is no such slot.
            if (!source || addInstance->IsPartialTransfer()) return Refuse(addInstance.get());
            // This has to come first: within one collection IndexOf could otherwise find the stack
            // in its new slot.
            source->invInstances[source->IndexOf(addInstance.get())] = occupant;
            result = invInstances[slot] = addInstance;
            displaced = occupant;
            break;

        case Overwrite:
            // Reported before Empty sets the count to 0.
            news.Add(this, occupant, InventoryEventType::Remove, occupant->count);
            Empty(*occupant);
            result = invInstances[slot] = addInstance->Split(news);
            break;
        }
    }
    news.Add(this, result, InventoryEventType::Add, result->count);

    RuntimeInventory* inventory = KickStarter::runtimeInventory();
    // After a swap the player's selection passes to the stack that was displaced; whether this one
    // was selected is asked before Finish tells the news.
    const bool wasSelected = displaced && inventory->selectedInstance == addInstance;
    Finish(source, news);
    if (wasSelected) inventory->SelectItem(displaced, SelectItemMode::Use);
    return result;
}

std::shared_ptr<InvInstance> InvCollection::InsertNew(std::shared_ptr<InvInstance> newInstance, int index)
{
    std::shared_ptr<InvInstance> result;
    if (CanAccept(newInstance.get(), index)) result = Insert(newInstance, index);

    // Insert may have taken only what the slot had room for; what is left and lies in no
    // collection is offered to the other slots.
    const bool isRestLoose = InvInstance::IsValid(newInstance.get()) && !newInstance->GetSource();
    const auto rest = isRestLoose ? Add(newInstance) : nullptr;
    return result ? result : rest;
}

// --- Moving from another collection ---

void InvCollection::Transfer(int itemID, InvCollection& from)
{
    for (const auto& instance : from.GetAllInstances(itemID))
    {
        instance->SetTransferCount(0);
        Add(instance);
    }
}

void InvCollection::Transfer(std::shared_ptr<InvInstance> invInstance, InvCollection& from)
{
    if (from.Contains(invInstance.get())) Add(std::move(invInstance));
}

void InvCollection::Transfer(int itemID, InvCollection& from, int amount, bool matchPropertiesWhenMerging)
{
    for (const auto& instance : from.GetAllInstances(itemID))
    {
        // Kept because Add can lower it. For 7 out of stacks of 5 and 4, the first leaves 2 to be
        // taken from the second.
        const int count = instance->count;
        instance->SetTransferCount(amount);
        Add(instance, matchPropertiesWhenMerging);
        if (count >= amount) return;
        amount -= count;
    }
}

void InvCollection::Transfer(std::shared_ptr<InvInstance> invInstance, InvCollection& from, int amount,
                             bool matchPropertiesWhenMerging)
{
    if (!from.Contains(invInstance.get())) return;

    invInstance->SetTransferCount(amount);
    Add(std::move(invInstance), matchPropertiesWhenMerging);
}

void InvCollection::TransferAll(InvCollection& from)
{
    // Runs over a copy, because an Add that succeeds cleans the source and can change its slots.
    for (const auto& instance : InvInstances(from.invInstances))
    {
        if (!InvInstance::IsValid(instance.get())) continue;

        instance->SetTransferCount(0);
        Add(instance);
    }
}

void InvCollection::TakeBack(InvCollection& from)
{
    TransferAll(from);

    InventoryNews news;
    for (const auto& instance : InvInstances(from.invInstances))
    {
        if (!InvInstance::IsValid(instance.get())) continue;

        news.Add(&from, instance, InventoryEventType::Remove, instance->count);
        news.Add(this, instance, InventoryEventType::Add, instance->count);
        // Whatever was refused above is put in regardless of limits and categories, and Clean
        // drops no valid stack, so it stays. The other collection must not be this one, as it is
        // cleared afterwards.
        invInstances.push_back(instance);
    }
    from.invInstances.clear();
    Finish(nullptr, news);
}

// --- Removing ---

void InvCollection::Remove(InvInstance& invInstance, int amount, InventoryNews& news)
{
    // 0 takes the whole stack. The part that Split hands back is let go, which deletes it.
    invInstance.transferCount = amount;
    invInstance.Split(news);
}

void InvCollection::Delete(std::shared_ptr<InvInstance> invInstance)
{
    Delete(std::move(invInstance), 0);
}

void InvCollection::Delete(std::shared_ptr<InvInstance> invInstance, int amount)
{
    if (!Contains(invInstance.get())) return;

    InventoryNews news;
    Remove(*invInstance, amount, news);
    Finish(nullptr, news);
}

void InvCollection::Remove(int itemID, int amount, InventoryNews& news)
{
    for (const auto& instance : GetAllInstances(itemID))
    {
        if (amount <= 0) break;

        const int count = instance->count;
        const bool isSingle = !instance->invItem->canCarryMultiple;
        // Of items that can't be carried in numbers one goes, whatever the amount. Otherwise 7 out
        // of stacks of 5 and 4 takes 5, leaves 2, then takes 2 and ends the loop at -2.
        Remove(*instance, isSingle ? 0 : std::min(count, amount), news);
        amount = isSingle ? 0 : amount - count;
    }
}

void InvCollection::Delete(int itemID, int amount)
{
    InventoryNews news;
    Remove(itemID, amount, news);
    Finish(nullptr, news);
}

void InvCollection::Delete(const std::string& itemName, int amount)
{
    const InventoryManager* manager = KickStarter::inventoryManager();
    if (const InvItem* item = manager->GetItem(itemName)) Delete(item->id, amount);
}

void InvCollection::DeleteAtIndex(int index, int amount)
{
    // A negative amount becomes 0 and so means the whole stack.
    if (const auto instance = GetInstanceAtIndex(index)) Delete(instance, std::max(amount, 0));
}

void InvCollection::DeleteAllOfType(int itemID)
{
    InventoryNews news;
    for (const auto& instance : GetAllInstances(itemID))
        Remove(*instance, 0, news);
    Finish(nullptr, news);
}

/// Whoever still holds such a stack, as the player's hand may, holds nothing then.
void InvCollection::Empty(InvInstance& invInstance)
{
    invInstance.count = 0;
    invInstance.transferCount = 0;
}

void InvCollection::DeleteAll()
{
    for (const auto& slot : invInstances)
        if (slot) Empty(*slot);
    Clean();
    PlayerMenus::ResetInventoryBoxes();
}

void InvCollection::DeleteAllInCategory(int categoryID)
{
    for (const auto& instance : GetInstancesInCategory(categoryID))
        Empty(*instance);
    Clean();
    PlayerMenus::ResetInventoryBoxes();
}

void InvCollection::RemoveIngredients(const Recipe& recipe, InventoryNews& news)
{
    for (const Ingredient& ingredient : recipe.ingredients)
    {
        // Without fixed slots the amount may come from several stacks. With them it comes from
        // whatever lies in the slot, and the item isn't compared, so the recipe must have been
        // matched beforehand.
        if (!recipe.useSpecificSlots) Remove(ingredient.itemID, ingredient.Amount(), news);
        else if (const auto instance = GetInstanceAtIndex(ingredient.CraftingIndex()))
            instance->SetCount(instance->count - ingredient.Amount());
    }
}

void InvCollection::DeleteRecipeIngredients(const Recipe& recipe)
{
    InventoryNews news;
    RemoveIngredients(recipe, news);
    Finish(nullptr, news);
}

std::shared_ptr<InvInstance> InvCollection::Craft(const Recipe& recipe, InvCollection* target)
{
    auto product = std::make_shared<InvInstance>(recipe.resultID, 1);
    // Both checks come before the ingredients go, so a failure here costs nothing.
    if (!InvInstance::IsValid(product.get())) return nullptr;
    if (target && !target->CanAccept(product.get())) return target->Refuse(product.get());

    InventoryNews news;
    RemoveIngredients(recipe, news);
    // Without a target the caller gets the product in no collection; otherwise the stack that it
    // ended up in.
    if (target) product = target->Place(product, true, news);
    Finish(target, news);
    return product;
}

void InvCollection::Clean()
{
    const auto isEmpty = [](const auto& slot) { return !slot; };

    for (auto& slot : invInstances)
    {
        if (!InvInstance::IsValid(slot.get())) slot = nullptr;
    }
    while (!invInstances.empty() && !invInstances.back())
        invInstances.pop_back();
    if (!CanReorder()) std::erase_if(invInstances, isEmpty);

    // With more slots than there may be, the gaps go. Items never do.
    while (maxSlots >= 1 && std::ssize(invInstances) > maxSlots)
    {
        // Searched from the end. With a limit of 3, A, gap, B, gap, C first loses the later gap
        // and then the other, and A, B, C remain.
        const auto gap = std::ranges::find_if(invInstances.rbegin(), invInstances.rend(), isEmpty);
        if (gap == invInstances.rend()) break;
        invInstances.erase(std::next(gap).base());
    }
}

} // namespace Vel
