/*
 * Selects an inventory item or clears the selection. AssignValues fills in the item and the
 * amount, then Run either deselects or looks the item up and branches: SelectAmount handles a set
 * amount of an item that can be carried in multiples, SelectOne the rest. Both follow
 * carryCondition, which says whether the item must be carried already, may be added, or is
 * selected regardless of the inventory.
 */
#include "actions/inventory/ActionInventorySelect.h"
#include "engine/reflect/Register.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionInventorySelect)

namespace Vel
{

std::shared_ptr<ActionInventorySelect> ActionInventorySelect::CreateNew_Select(int itemID, bool addIfNotCarrying,
                                                                               SelectItemMode selectItemMode)
{
    const auto step = Action::CreateNew<ActionInventorySelect>();
    step->invID = itemID;
    step->carryCondition = addIfNotCarrying ? CarryCondition::AddIfNotCarrying : CarryCondition::OnlyIfCarrying;
    step->selectItemMode = selectItemMode;
    return step;
}

std::shared_ptr<ActionInventorySelect> ActionInventorySelect::CreateNew_DeselectActive()
{
    const auto step = Action::CreateNew<ActionInventorySelect>();
    step->selectType = InventorySelectType::DeselectActive;
    return step;
}

void ActionInventorySelect::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind.Item(invID, parameterID);
    bind(amount, amountParameterID);
}

void ActionInventorySelect::Upgrade()
{
    Action::Upgrade();
    if (!giveToPlayer) return;

    // Cleared so that a second call returns early and can't overwrite a carryCondition chosen
    // since.
    giveToPlayer = false;
    carryCondition = CarryCondition::AddIfNotCarrying;
}

float ActionInventorySelect::Run()
{
    RuntimeInventory* inventory = KickStarter::runtimeInventory();

    if (!setAmount) amount = 1;
    if (selectType == InventorySelectType::DeselectActive)
    {
        inventory->SetNull();
        return 0;
    }
    InvItem* item = KickStarter::inventoryManager()->GetItem(invID);
    // Deselecting is done before this test, so it works even when CanSelectItems says no.
    if (!KickStarter::settingsManager()->CanSelectItems(true) || !item) return 0;

    if (setAmount && item->canCarryMultiple) SelectAmount(*item);
    else SelectOne();
    return 0;
}

void ActionInventorySelect::SelectAmount(InvItem& item) const
{
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    // With a maxCount of 5 and an amount of 8, count is 5, so a selection asks for no more than
    // one full stack.
    const int count = std::min(item.maxCount, amount);
    const bool canAdd = carryCondition == CarryCondition::AddIfNotCarrying;

    std::shared_ptr<InvInstance> stack;
    if (carryCondition == CarryCondition::IgnoreCurrentInventory) stack = std::make_shared<InvInstance>(&item, count);
    else if (inventory.IsCarryingItem(invID)) stack = GetValidInstance(invID, count, canAdd);
    else if (canAdd) stack = inventory.playerInvCollection->AddToEnd(std::make_shared<InvInstance>(invID, count));
    if (!stack) return;

    inventory.SelectItem(stack, selectItemMode);
    // The transfer count follows count even if the stack found is larger: with 9 in the stack and
    // a count of 3, it is 3.
    stack->SetTransferCount(count);
}

void ActionInventorySelect::SelectOne() const
{
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    const bool isIgnored = carryCondition == CarryCondition::IgnoreCurrentInventory;
    // With OnlyIfCarrying and no such item, neither branch runs and the selection is left as it
    // is.
    if (isIgnored || inventory.IsCarryingItem(invID)) inventory.SelectItemByID(invID, selectItemMode, isIgnored);
    else if (carryCondition == CarryCondition::AddIfNotCarrying)
        inventory.SelectItem(inventory.playerInvCollection->AddToEnd(std::make_shared<InvInstance>(invID, 1)),
                             selectItemMode);
}

/// The first stack that is large enough; or else the first one, which is made so.
std::shared_ptr<InvInstance> ActionInventorySelect::GetValidInstance(int itemID, int count, bool canCreate)
{
    const auto stacks = KickStarter::runtimeInventory()->GetInstances(itemID);
    for (const auto& stack : stacks)
    {
        if (stack->count >= count) return stack;
    }
    // Without canCreate, stacks that are all too small give null and nothing is selected. With it,
    // stacks of 2 and 3 and a count of 4 make the first one 4, and the second keeps its 3.
    if (!canCreate || stacks.empty()) return nullptr;

    stacks.front()->SetCount(count);
    return stacks.front();
}

} // namespace Vel
