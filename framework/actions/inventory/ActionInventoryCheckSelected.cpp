/*
 * Tests the selected inventory item against an ID or a category, or tests that nothing is
 * selected. AssignValues resolves the item ID and an optional output parameter; CheckCondition
 * then reads the selection from the runtime inventory, fills the output and gives the answer.
 */
#include "actions/inventory/ActionInventoryCheckSelected.h"
#include "engine/reflect/Register.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionInventoryCheckSelected)

namespace Vel
{

std::shared_ptr<ActionInventoryCheckSelected>
ActionInventoryCheckSelected::CreateNew_SpecificItem(int itemID, bool includeLastSelected)
{
    const auto step = Action::CreateNew<ActionInventoryCheckSelected>();
    step->invID = itemID;
    step->includeLast = includeLastSelected;
    return step;
}

std::shared_ptr<ActionInventoryCheckSelected>
ActionInventoryCheckSelected::CreateNew_InSpecificCategory(int categoryID, bool includeLastSelected)
{
    const auto step = Action::CreateNew<ActionInventoryCheckSelected>();
    step->selectedCheckMethod = SelectedCheckMethod::InSpecificCategory;
    step->binID = categoryID;
    step->includeLast = includeLastSelected;
    return step;
}

std::shared_ptr<ActionInventoryCheckSelected> ActionInventoryCheckSelected::CreateNew_NoneSelected()
{
    const auto step = Action::CreateNew<ActionInventoryCheckSelected>();
    step->selectedCheckMethod = SelectedCheckMethod::NoneSelected;
    return step;
}

void ActionInventoryCheckSelected::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind.Item(invID, parameterID);
    bind.Output(runtimeSelectedItemParameter, selectedItemParameterID, ParameterType::InventoryItem);
}

void ActionInventoryCheckSelected::Upgrade()
{
    ActionCheck::Upgrade();
    if (!checkNothing) return;

    // Cleared so that a later call keeps whatever method has been chosen by then.
    checkNothing = false;
    selectedCheckMethod = SelectedCheckMethod::NoneSelected;
}

bool ActionInventoryCheckSelected::CheckCondition()
{
    const RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    const InvItem* selected = inventory.SelectedItem();
    const InvItem* last = includeLast ? inventory.LastSelectedItem() : nullptr;
    // Written before the test, so it is filled in whether or not the check passes. With item 4
    // selected it gets 4; with nothing selected, `includeLast` on and 7 selected last, it gets 7;
    // with neither, -1.
    if (runtimeSelectedItemParameter)
        runtimeSelectedItemParameter->SetValue(selected ? selected->id : last ? last->id : -1);

    // `includeLast` replaces the current item in the test rather than adding to it, though the
    // output above prefers the current one.
    const InvItem* tested = includeLast ? last : selected;
    switch (selectedCheckMethod)
    {
    case SelectedCheckMethod::SpecificItem: return tested && tested->id == invID;
    case SelectedCheckMethod::InSpecificCategory:
        // A matching category is not enough; the inventory manager must also accept it as one for
        // items.
        return tested && tested->binID == binID && KickStarter::inventoryManager()->IsInItemsCategory(binID);
    // Looks at the current selection alone, whatever `includeLast` says.
    case SelectedCheckMethod::NoneSelected: return !selected;
    }
    // Reached just when the setting holds a value outside the three cases.
    return false;
}

} // namespace Vel
