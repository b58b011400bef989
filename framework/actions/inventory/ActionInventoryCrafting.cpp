/*
 * Clears crafting recipes or works out their results, for one menu element or for all of them.
 * AssignValues resolves the menu and element names, and Run uses them when `specificElement` is
 * set.
 */
#include "actions/inventory/ActionInventoryCrafting.h"
#include "engine/reflect/Register.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "menus/elements/MenuCrafting.h"
#include "menus/PlayerMenus.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionInventoryCrafting)

namespace Vel
{

std::shared_ptr<ActionInventoryCrafting> ActionInventoryCrafting::CreateNew(ActionCraftingMethod craftingMethod)
{
    const auto step = Action::CreateNew<ActionInventoryCrafting>();
    step->craftingMethod = craftingMethod;
    return step;
}

void ActionInventoryCrafting::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(menuName, menuNameParameterID);
    bind(elementName, elementNameParameterID);
}

float ActionInventoryCrafting::Run()
{
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    if (craftingMethod == ActionCraftingMethod::ClearRecipe)
    {
        // Clearing goes through the inventory by name, so no menu element is looked up here.
        if (specificElement) inventory.RemoveRecipe(menuName, elementName);
        else inventory.RemoveRecipes();
        return 0;
    }

    // If the cast gives null, as for an element of another kind, the step ends without a result or
    // a warning.
    if (!specificElement) PlayerMenus::CreateRecipe();
    else if (auto* crafting = engine::Cast<MenuCrafting>(PlayerMenus::GetElementWithName(menuName, elementName)))
        crafting->SetOutput();
    return 0;
}

} // namespace Vel
