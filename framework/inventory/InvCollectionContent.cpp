/*
 * Answers what a collection holds, and turns it into save text and back. Queries over stacks walk
 * invInstances in slot order and pass each slot through InvInstance::IsValid, so that null slots
 * and used-up stacks count as empty. Counting and listing go through the templates Count and
 * Select, sums of properties through AddUp. GetSaveData writes the stacks and the slot limit;
 * LoadData reads the limit itself and leaves the stacks to DataToInstances.
 */
#include "engine/core/Text.h"
#include "inventory/Container.h"
#include "inventory/InvCollection.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "scripting/AdvGame.h"

namespace Vel
{

// --- What there is ---

template <class Condition>
InvCollection::InvInstances InvCollection::Select(Condition condition) const
{
    // Validity is tested first because the conditions read stack.invItem without a check of their
    // own. The result shares its stacks with the collection: changing one changes what lies in the
    // slot.
    InvInstances selected;
    for (const auto& slot : invInstances)
    {
        if (InvInstance::IsValid(slot.get()) && condition(*slot)) selected.push_back(slot);
    }
    return selected;
}

template <class Condition>
int InvCollection::Count(bool includeMultipleInSameSlot, Condition condition) const
{
    int count = 0;
    for (const auto& slot : invInstances)
    {
        if (!InvInstance::IsValid(slot.get()) || !condition(*slot)) continue;
        // A stack of 5 adds 5, or 1 when includeMultipleInSameSlot is false. An item that can't be
        // carried in multiples adds 1 even if its count is higher.
        count += includeMultipleInSameSlot && slot->invItem->canCarryMultiple ? slot->count : 1;
    }
    return count;
}

bool InvCollection::Contains(const InvInstance* invInstance) const
{
    return GetInstanceIndex(invInstance) >= 0;
}

// Compares addresses, not contents. A null argument finds the first empty slot, which is why
// GetInstanceIndex checks validity before it asks.
int InvCollection::IndexOf(const InvInstance* invInstance) const
{
    const auto found = std::ranges::find(invInstances, invInstance, &std::shared_ptr<InvInstance>::get);
    return found == invInstances.end() ? -1 : static_cast<int>(found - invInstances.begin());
}

std::shared_ptr<InvInstance> InvCollection::GetInstanceAtIndex(int index) const
{
    const bool isThere =
        index >= 0 && index < std::ssize(invInstances) && InvInstance::IsValid(invInstances[index].get());
    return isThere ? invInstances[index] : nullptr;
}

int InvCollection::GetInstanceIndex(const InvInstance* invInstance) const
{
    return InvInstance::IsValid(invInstance) ? IndexOf(invInstance) : -1;
}

int InvCollection::GetCount(bool includeMultipleInSameSlot) const
{
    return Count(includeMultipleInSameSlot, [](const InvInstance&) { return true; });
}

int InvCollection::GetCount(int itemID, bool includeMultipleInSameSlot) const
{
    return Count(includeMultipleInSameSlot, [=](const InvInstance& stack) { return stack.itemID == itemID; });
}

int InvCollection::GetCount(const std::string& itemName, bool includeMultipleInSameSlot) const
{
    const InventoryManager* manager = KickStarter::inventoryManager();
    const InvItem* item = manager->GetItem(itemName);
    return item ? GetCount(item->id, includeMultipleInSameSlot) : 0;
}

int InvCollection::GetCountInCategory(int categoryID, bool includeMultipleInSameSlot) const
{
    return Count(includeMultipleInSameSlot,
                 [=](const InvInstance& stack) { return stack.invItem->binID == categoryID; });
}

std::shared_ptr<InvInstance> InvCollection::GetFirstInstance(int itemID) const
{
    for (const auto& slot : invInstances)
    {
        if (InvInstance::IsValid(slot.get()) && slot->itemID == itemID) return slot;
    }
    return nullptr;
}

std::shared_ptr<InvInstance> InvCollection::GetFirstInstance(const std::string& itemName) const
{
    const InvInstances instances = GetAllInstances(itemName);
    return instances.empty() ? nullptr : instances.front();
}

InvCollection::InvInstances InvCollection::GetAllInstances(int itemID) const
{
    return Select([=](const InvInstance& stack) { return stack.itemID == itemID; });
}

InvCollection::InvInstances InvCollection::GetAllInstances(const std::string& itemName) const
{
    return Select([&](const InvInstance& stack) { return stack.invItem->label == itemName; });
}

InvCollection::InvInstances InvCollection::GetInstancesInCategory(int categoryID) const
{
    return Select([=](const InvInstance& stack) { return stack.invItem->binID == categoryID; });
}

std::vector<InvItem*> InvCollection::InvItems() const
{
    std::vector<InvItem*> items;
    for (const auto& slot : invInstances)
    {
        // Empty slots are left out, so a position in the result need not be the slot's index.
        if (InvInstance::IsValid(slot.get())) items.push_back(slot->invItem);
    }
    return items;
}

// --- Properties ---

template <class Number, class Key>
static Number AddUp(const InvCollection& collection, const Key& key, VariableType type, Number GVar::*value)
{
    Number total = 0;
    for (const auto& slot : collection.invInstances)
    {
        const InvVar* property = InvInstance::IsValid(slot.get()) ? slot->GetProperty(key) : nullptr;
        // A property of another type is passed over even when the key matches. Each stack adds its
        // value once: 3 items in one stack with the value 5 add 5, not 15.
        if (property && property->type == type) total += property->*value;
    }
    return total;
}

int InvCollection::GetTotalIntProperty(int propertyID) const
{
    return AddUp(*this, propertyID, VariableType::Integer, &GVar::val);
}

int InvCollection::GetTotalIntProperty(const std::string& propertyName) const
{
    return AddUp(*this, propertyName, VariableType::Integer, &GVar::val);
}

float InvCollection::GetTotalFloatProperty(int propertyID) const
{
    return AddUp(*this, propertyID, VariableType::Float, &GVar::floatVal);
}

float InvCollection::GetTotalFloatProperty(const std::string& propertyName) const
{
    return AddUp(*this, propertyName, VariableType::Float, &GVar::floatVal);
}

std::shared_ptr<InvVar> InvCollection::GetPropertyTotals(int propertyID) const
{
    const InventoryManager* manager = KickStarter::inventoryManager();
    const InvVar* definition = manager->GetProperty(propertyID);
    // Only an unknown property gives none; one that no stack has still gives an InvVar of the
    // defined type.
    if (!definition) return nullptr;

    auto totals = std::make_shared<InvVar>(propertyID, definition->type);
    for (const auto& slot : invInstances)
    {
        const InvVar* property = InvInstance::IsValid(slot.get()) ? slot->GetProperty(propertyID) : nullptr;
        if (property) totals->TransferValues(*property, false);
    }
    return totals;
}

// --- What it is ---

bool InvCollection::IsPlayerInventory() const
{
    const RuntimeInventory* inventory = KickStarter::runtimeInventory();
    return inventory->playerInvCollection.get() == this;
}

template <class Condition>
static Container* FindContainer(Condition condition)
{
    const StateHandler* stateHandler = KickStarter::stateHandler();

    // Every container listed must already have its collection, and the first match ends the
    // search.
    for (Container* container : stateHandler->Containers())
    {
        if (condition(*container->invCollection)) return container;
    }
    return nullptr;
}

Container* InvCollection::GetSourceContainer() const
{
    return FindContainer([this](const InvCollection& collection) { return &collection == this; });
}

Container* InvCollection::GetSourceContainer(const InvInstance* invInstance)
{
    // Contains demands a valid stack, so one that has just been emptied is found nowhere. Ask
    // before taking the last items out.
    return FindContainer([=](const InvCollection& collection) { return collection.Contains(invInstance); });
}

bool InvCollection::ItemBlockedByCategory(const InvItem* invItem) const
{
    // An empty list blocks nothing. With a list, a null item is looked up as category -1, and so
    // is blocked unless -1 is listed.
    return !limitToCategoryIDs.empty() &&
           std::ranges::find(limitToCategoryIDs, invItem ? invItem->binID : -1) == limitToCategoryIDs.end();
}

bool InvCollection::ItemIsInEverySlot() const
{
    // Looks only at slots that exist, not at maxSlots; a collection without any slots passes.
    return std::ranges::all_of(invInstances, [](const auto& slot) { return InvInstance::IsValid(slot.get()); });
}

bool InvCollection::CanReorder() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (settings->canReorderItems) return true;

    const RuntimeInventory* inventory = KickStarter::runtimeInventory();
    // Collections of recipe ingredients can have gaps even when the setting forbids it elsewhere.
    return std::ranges::any_of(inventory->ingredientCollections,
                               [this](const auto& ingredients) { return ingredients.InvCollection.get() == this; });
}

// --- Saving ---

static constexpr std::string_view MaxSlotsSeparator = "_MAXSLOTS_";

std::string InvCollection::GetSaveData() const
{
    std::string text;
    for (const auto& slot : invInstances)
        text += InvInstance::GetSaveData(slot.get());
    // Two records A and B with a limit of 10 become "A|B_MAXSLOTS_10". The check is needed because
    // pop_back is undefined on an empty string.
    if (!text.empty()) text.pop_back(); // the last "|"
    return text + std::string(MaxSlotsSeparator) + std::to_string(maxSlots);
}

std::shared_ptr<InvCollection> InvCollection::LoadData(const std::string& dataString, const Container* container)
{
    // A text of the player's may hold the separator too.
    const std::size_t end = dataString.rfind(MaxSlotsSeparator);
    // Text without the separator, or with something other than a number after it, gives a maxSlots
    // of 0.
    const std::string slots = end == dataString.npos ? "" : dataString.substr(end + MaxSlotsSeparator.size());

    auto collection =
        std::make_shared<InvCollection>(DataToInstances(dataString), true, engine::ParseInt(slots).value_or(0));
    if (container)
    {
        // The container's own limits replace the saved one. Categories are not in the text, so
        // without a container the list stays as the constructor left it.
        collection->maxSlots = container->maxSlots;
        collection->limitToCategoryIDs = container->limitToCategory ? container->categoryIDs : std::vector<int>();
    }
    return collection;
}

InvCollection::InvInstances InvCollection::DataToInstances(const std::string& dataString)
{
    InvInstances instances;
    for (const std::string& record : engine::Split(dataString.substr(0, dataString.rfind(MaxSlotsSeparator)), "|"))
    {
        std::vector<std::string> fields = engine::Split(record, ":");
        // A short record gets empty strings for what it lacks, so that the indices up to 5 exist;
        // further fields are dropped.
        fields.resize(6);
        const int itemID = engine::ParseInt(fields[0]).value_or(-2);
        // An ID of -1 is an empty slot and is kept as a null, so the stacks after it keep their
        // places. Lower ones, and those that can't be read, leave no slot: the IDs 4, -1, x, 7
        // give a stack, a gap and a stack.
        if (itemID < -1) continue;

        instances.push_back(itemID < 0 ? nullptr
                                       : std::make_shared<InvInstance>(itemID, engine::ParseInt(fields[1]).value_or(0),
                                                                       fields[2], fields[3], fields[4],
                                                                       AdvGame::PrepareStringForLoading(fields[5])));
    }
    return instances;
}

} // namespace Vel
