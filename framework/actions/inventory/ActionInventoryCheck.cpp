/*
 * Answers whether a player carries an item, or how a number of items compares with a given value.
 * AssignValues fills in the item ID and the number from parameters, then CheckCondition gets a
 * figure from Count and judges it. Count settles whose inventory matters before it settles what to
 * count.
 */
#include "actions/inventory/ActionInventoryCheck.h"
#include "engine/reflect/Register.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionInventoryCheck)

namespace Vel
{

std::shared_ptr<ActionInventoryCheck> ActionInventoryCheck::CreateNew_CarryingSpecificItem(int itemID)
{
    const auto step = Action::CreateNew<ActionInventoryCheck>();
    step->invID = itemID;
    return step;
}

std::shared_ptr<ActionInventoryCheck> ActionInventoryCheck::CreateNew_NumberOfItemsCarrying(int numItems,
                                                                                            IntCondition condition)
{
    // The category filter stays off, so the number covers items of all categories.
    const auto step = Action::CreateNew<ActionInventoryCheck>();
    step->invCheckType = InvCheckType::NumberOfItemsCarrying;
    step->intValue = numItems;
    step->intCondition = condition;
    return step;
}

void ActionInventoryCheck::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind.Item(invID, parameterID);
    bind(intValue, intValueParameterID);
}

void ActionInventoryCheck::Upgrade()
{
    ActionCheck::Upgrade();
    if (!setPlayer) return;

    // Cleared so that a second call doesn't overwrite a player choice made later.
    setPlayer = false;
    playerToCheck = PlayerToCheck::Specific;
}

bool ActionInventoryCheck::CheckCondition()
{
    const int count = Count();
    // Without `doCount` the comparison settings are ignored: carrying 3 passes, even if the
    // condition asks for exactly 1.
    if (invCheckType == InvCheckType::CarryingSpecificItem && !doCount) return count > 0;
    return Holds(intCondition, count, intValue);
}

int ActionInventoryCheck::Count() const
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    // When players share their items, the choice of player is dropped: Any and Specific both
    // become Active, and `playerID` goes unused.
    const PlayerToCheck who = settings.PlayersHaveOwnItems() ? playerToCheck : PlayerToCheck::Active;
    const bool isOfOne = who == PlayerToCheck::Specific, isOfAny = who == PlayerToCheck::Any;

    if (invCheckType == InvCheckType::CarryingSpecificItem)
    {
        if (isOfAny) return RuntimeInventory::GetCountFromAllPlayers(invID);
        // A specific player is looked up by ID through a static call; the active one is read from
        // the runtime inventory itself.
        return isOfOne ? RuntimeInventory::GetCount(invID, playerID) : inventory.GetCount(invID);
    }
    if (checkNumberInCategory)
    {
        if (isOfAny) return RuntimeInventory::GetNumberOfItemsCarriedInCategoryByAllPlayers(categoryIDToCheck);
        return isOfOne ? RuntimeInventory::GetNumberOfItemsCarriedInCategory(categoryIDToCheck, playerID, false)
                       : inventory.GetNumberOfItemsCarriedInCategory(categoryIDToCheck);
    }
    if (isOfAny) return RuntimeInventory::GetNumberOfItemsCarriedByAllPlayers();
    return isOfOne ? RuntimeInventory::GetNumberOfItemsCarried(playerID, false) : inventory.GetNumberOfItemsCarried();
}

} // namespace Vel
