/*
 * Declares a check on what a player carries: one particular item, or a number of items, perhaps
 * within a category. `invCheckType` decides which of the other settings count, and `playerToCheck`
 * decides whose items are looked at. CheckCondition compares the result of the private Count.
 */
#pragma once
#include "actions/Conditions.h"
#include "scripting/ActionCheck.h"

namespace Vel
{

/// Tests how many of an item, or how many items, a player carries.
class ActionInventoryCheck : public ActionCheck
{
public:
    enum class InvCheckType
    {
        CarryingSpecificItem,
        NumberOfItemsCarrying
    };
    enum class PlayerToCheck
    {
        Active,
        Specific,
        Any
    };

private:
    REFLECT(ActionInventoryCheck, ActionCheck, invCheckType, invID, parameterID, checkNumberInCategory,
            categoryIDToCheck, doCount, intValue, intValueParameterID, intCondition, playerToCheck, playerID, setPlayer)
    STEP(Inventory, "Check",
         "Queries whether or not the player is carrying an item. If the player can carry multiple amounts of the "
         "item, more options will show.")

public:
    InvCheckType invCheckType = InvCheckType::CarryingSpecificItem;
    int invID = 0;
    int parameterID = -1;
    // Applies to NumberOfItemsCarrying; a check for a specific item ignores it and the category
    // ID.
    bool checkNumberInCategory = false;
    int categoryIDToCheck = 0;
    bool doCount = false; ///< otherwise one of the item is enough
    // Compared with the count through `intCondition`, with the count on the left. A specific item
    // uses both just when `doCount` is set.
    int intValue = 1;
    int intValueParameterID = -1;
    IntCondition intCondition = IntCondition::EqualTo;
    PlayerToCheck playerToCheck = PlayerToCheck::Active;
    // Read when `playerToCheck` is Specific and players have their own items.
    int playerID = 0;
    bool setPlayer = false; ///< of older data; see `Upgrade`

    static std::shared_ptr<ActionInventoryCheck> CreateNew_CarryingSpecificItem(int itemID);
    static std::shared_ptr<ActionInventoryCheck>
    CreateNew_NumberOfItemsCarrying(int numItems, IntCondition condition = IntCondition::EqualTo);

    void AssignValues(const ActionParameters& parameters) override;
    void Upgrade() override;
    bool CheckCondition() override;

private:
    // Gives the raw figure before any comparison, so zero means nothing suitable is carried.
    int Count() const;
};
ENUM_NAMES(ActionInventoryCheck::InvCheckType, CarryingSpecificItem, NumberOfItemsCarrying)
ENUM_NAMES(ActionInventoryCheck::PlayerToCheck, Active, Specific, Any)

} // namespace Vel
