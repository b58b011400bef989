#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include "inventory/OccupiedSlotBehaviour.h"
#include <memory>
#include <string>
#include <vector>

namespace Vel
{

class Container;
class InvInstance;
class InvItem;
class InvVar;
class InventoryNews;
class Recipe;

/// Slots with stacks of items: what a player carries, what lies in a container, or among the ingredients of a recipe.
///
/// Items only ever move: an operation that adds a stack takes from it what it can place, and leaves the rest where it
/// was. It answers the stack that now holds the items, and none when it has refused them.
class InvCollection : public engine::Object
{
    REFLECT(InvCollection, engine::Object)

public:
    using InvInstances = std::vector<std::shared_ptr<InvInstance>>;

    InvInstances invInstances;           ///< in slot order; none for an empty slot
    int maxSlots = 0;                    ///< 0 for no limit
    std::vector<int> limitToCategoryIDs; ///< the only ones that may enter; empty for all

    explicit InvCollection(int maxSlots = 0) : maxSlots(maxSlots) {}
    /// As many of each as its design says.
    explicit InvCollection(const std::vector<InvItem*>& items, int maxSlots = 0);
    explicit InvCollection(const InvInstances& instances, bool allowEmptySlots, int maxSlots = 0);
    /// With what the designer has put into it.
    explicit InvCollection(const Container& container);

    // --- Adding. The behaviour says what happens when there is another stack at the index; -1 is for any slot. ---

    std::shared_ptr<InvInstance> Add(std::shared_ptr<InvInstance> addInstance, bool matchPropertiesWhenMerging = true);
    std::shared_ptr<InvInstance> AddToEnd(std::shared_ptr<InvInstance> addInstance);
    std::shared_ptr<InvInstance> Insert(std::shared_ptr<InvInstance> addInstance, int index,
                                        OccupiedSlotBehaviour behaviour = OccupiedSlotBehaviour::ShiftItems,
                                        bool matchPropertiesWhenMerging = true);
    /// For a stack that lies nowhere yet, so that nothing may be left of it: what has no room there goes elsewhere.
    std::shared_ptr<InvInstance> InsertNew(std::shared_ptr<InvInstance> newInstance, int index);
    bool CanAccept(const InvInstance* invInstance, int slot = -1,
                   OccupiedSlotBehaviour behaviour = OccupiedSlotBehaviour::ShiftItems,
                   bool matchPropertiesWhenMerging = true) const;

    void Transfer(int itemID, InvCollection& from);
    void Transfer(std::shared_ptr<InvInstance> invInstance, InvCollection& from);
    void Transfer(int itemID, InvCollection& from, int amount, bool matchPropertiesWhenMerging = true);
    void Transfer(std::shared_ptr<InvInstance> invInstance, InvCollection& from, int amount,
                  bool matchPropertiesWhenMerging = true);
    void TransferAll(InvCollection& from);
    /// Everything, whatever the limits are: it has only been lent.
    void TakeBack(InvCollection& from);

    // --- Removing ---

    void Delete(std::shared_ptr<InvInstance> invInstance);
    void Delete(std::shared_ptr<InvInstance> invInstance, int amount);
    void Delete(int itemID, int amount);
    void Delete(const std::string& itemName, int amount);
    /// A negative amount is for all.
    void DeleteAtIndex(int index, int amount);
    void DeleteAllOfType(int itemID);
    // Without a word
    void DeleteAll();
    void DeleteAllInCategory(int categoryID);
    void DeleteRecipeIngredients(const Recipe& recipe);
    /// Makes the product of what lies here. Nothing is used up when the target has no room for it. Without a target it
    /// lies nowhere yet.
    std::shared_ptr<InvInstance> Craft(const Recipe& recipe, InvCollection* target);

    // --- What there is ---

    bool Contains(int itemID) const { return GetFirstInstance(itemID) != nullptr; }
    bool Contains(const InvInstance* invInstance) const;
    int IndexOf(const InvInstance* invInstance) const;
    std::shared_ptr<InvInstance> GetInstanceAtIndex(int index) const;
    /// -1 unless there is something in the stack.
    int GetInstanceIndex(const InvInstance* invInstance) const;

    // A stack counts as one item, or as all that are in it.
    int GetCount(bool includeMultipleInSameSlot = true) const;
    int GetCount(int itemID, bool includeMultipleInSameSlot = true) const;
    int GetCount(const std::string& itemName, bool includeMultipleInSameSlot = true) const;
    int GetCountInCategory(int categoryID, bool includeMultipleInSameSlot = true) const;

    std::shared_ptr<InvInstance> GetFirstInstance(int itemID) const;
    std::shared_ptr<InvInstance> GetFirstInstance(const std::string& itemName) const;
    InvInstances GetAllInstances(int itemID) const;
    InvInstances GetAllInstances(const std::string& itemName) const;
    InvInstances GetInstancesInCategory(int categoryID) const;
    /// One for each stack.
    std::vector<InvItem*> InvItems() const;

    // Sums over the stacks, however many items are in them
    int GetTotalIntProperty(int propertyID) const;
    int GetTotalIntProperty(const std::string& propertyName) const;
    float GetTotalFloatProperty(int propertyID) const;
    float GetTotalFloatProperty(const std::string& propertyName) const;
    /// With the values of the last stack that has it; none when there is no such property.
    std::shared_ptr<InvVar> GetPropertyTotals(int propertyID) const;

    bool IsPlayerInventory() const;
    /// The container whose content this is; may be none.
    Container* GetSourceContainer() const;
    static Container* GetSourceContainer(const InvInstance* invInstance);

    bool ItemBlockedByCategory(const InvItem* invItem) const;
    /// There is no gap.
    bool ItemIsInEverySlot() const;
    /// Stacks stay in their slots, with gaps between them.
    bool CanReorder() const;
    /// Removes what is used up, and the gaps unless it can have some.
    void Clean();

    // --- Saving ---

    std::string GetSaveData() const;
    /// The container is the one that holds the items, if any; it sets the limits.
    static std::shared_ptr<InvCollection> LoadData(const std::string& dataString, const Container* container = nullptr);
    static InvInstances DataToInstances(const std::string& dataString);

private:
    void AddDesigned(InvItem* invItem, int count);
    std::shared_ptr<InvInstance> Refuse(InvInstance* invInstance) const;
    static bool CanMerge(const InvInstance* slot, const InvInstance& incoming, bool matchProperties);
    int Pour(InvInstance& from, const std::shared_ptr<InvInstance>& slot, InventoryNews& news);
    void Shift(int index, std::shared_ptr<InvInstance> invInstance);
    int FindSlot(const InvInstance& invInstance, int index) const;
    std::shared_ptr<InvInstance> Place(const std::shared_ptr<InvInstance>& addInstance, bool matchPropertiesWhenMerging,
                                       InventoryNews& news);
    static void Empty(InvInstance& invInstance);
    static void Remove(InvInstance& invInstance, int amount, InventoryNews& news);
    void Remove(int itemID, int amount, InventoryNews& news);
    void RemoveIngredients(const Recipe& recipe, InventoryNews& news);
    void Finish(InvCollection* source, InventoryNews& news);

    template <class Condition>
    InvInstances Select(Condition condition) const;
    template <class Condition>
    int Count(bool includeMultipleInSameSlot, Condition condition) const;
};

} // namespace Vel
