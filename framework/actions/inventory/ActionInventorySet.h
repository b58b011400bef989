/*
 * Describes a step that adds, removes or replaces inventory items. invAction chooses which of
 * these Run does, and invID is the item added or, with SpecificItem, removed. itemRemoveMethod and
 * categoryID count for removal alone, invIDReplace for replacement alone. The ParameterID fields
 * go with the value fields that AssignValues can fill.
 */
#pragma once
#include "actions/InvAction.h"
#include "scripting/Action.h"

namespace Vel
{

/// Gives items to a player, or takes them away.
class ActionInventorySet : public Action
{
public:
    // Says what a removal goes by. Just SpecificItem and LastSelectedItem look at the amount.
    enum class ItemRemoveMethod
    {
        SpecificItem,
        LastSelectedItem,
        AllItems,
        AllItemsInCategory
    };

private:
    REFLECT(ActionInventorySet, Action, invAction, invID, parameterID, invIDReplace, replaceParameterID, setAmount,
            amount, amountParameterID, setPlayer, playerID, addToFront, itemRemoveMethod, categoryID,
            categoryIDParameterID, removeLast)
    STEP(Inventory, "Add or remove",
         "Adds or removes an item from the Player's inventory. Items are defined in the Inventory Manager. If the "
         "player can carry multiple amounts of the item, more options will show.")

public:
    InvAction invAction = InvAction::Add;
    int invID = 0;
    int parameterID = -1;
    int invIDReplace = 0; ///< the item that is replaced
    int replaceParameterID = -1;
    bool setAmount = false; ///< otherwise one is added, and all are removed
    // Run resets it to 1 while setAmount is false.
    int amount = 1;
    int amountParameterID = -1;
    bool setPlayer = false; ///< not the active one
    // Used when setPlayer is true and the settings give players their own items.
    int playerID = 0;
    bool addToFront = false;
    ItemRemoveMethod itemRemoveMethod = ItemRemoveMethod::SpecificItem;
    int categoryID = 0;
    int categoryIDParameterID = -1;
    bool removeLast = false; ///< of older data; see `Upgrade`

    static std::shared_ptr<ActionInventorySet> CreateNew_Add(int itemID, bool addToFront = false, int amountToAdd = 1,
                                                             int playerID = -1);
    static std::shared_ptr<ActionInventorySet> CreateNew_Remove(int itemID, bool removeAllInstances = true,
                                                                int amountToRemove = 1, int playerID = -1);
    // Takes no playerID, as a replacement works without one.
    static std::shared_ptr<ActionInventorySet> CreateNew_Replace(int itemIDToAdd, int itemIDToRemove,
                                                                 int amountToAdd = 1);

    void AssignValues(const ActionParameters& parameters) override;
    void Upgrade() override;
    float Run() override;

private:
    void Add(int player);
    void AddItem(int player, int count);
    void Remove(int player);
    bool TakesSelected(int player) const;
    // Lowers the count of the last selected stack, or removes the stack if the amount would use it
    // up.
    void RemoveLastSelected();
};
ENUM_NAMES(ActionInventorySet::ItemRemoveMethod, SpecificItem, LastSelectedItem, AllItems, AllItemsInCategory)

} // namespace Vel
