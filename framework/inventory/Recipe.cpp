/*
 * Decides whether the contents of a collection make up a recipe. CanBeCrafted checks the product's
 * category if there is a limit, then looks for items that don't belong, and last compares either
 * slot by slot or by total count. Ingredients hold only item IDs, which the inventory manager
 * resolves when needed.
 */
#include "inventory/Recipe.h"
#include "engine/reflect/Register.h"
#include "inventory/InvCollection.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "kernel/KickStarter.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Records.h"

REGISTER_TYPE(Vel::Ingredient)
REGISTER_TYPE(Vel::Recipe)

namespace Vel
{

// The return type needs its namespace, since the method hides the class of the same name.
Vel::InvItem* Ingredient::InvItem() const
{
    const InventoryManager* manager = KickStarter::inventoryManager();
    return manager->GetItem(itemID);
}

// An amount of 5 counts as 1 when the item can't be carried in multiples or isn't found.
int Ingredient::Amount() const
{
    const Vel::InvItem* item = InvItem();
    return item && item->canCarryMultiple ? amount : 1;
}

Recipe::Recipe(const std::vector<int>& usedIDs) : id(FindFreeID(usedIDs))
{
    // IDs count from 0 but labels from 1, so ID 0 becomes "Recipe 1".
    label = "Recipe " + std::to_string(id + 1);
}

bool Recipe::CanBeCrafted(const InvCollection& invCollection,
                          const std::optional<std::vector<int>>& limitToCategoryIDs) const
{
    // An empty list is still a limit and rules out every product.
    if (limitToCategoryIDs)
    {
        const InventoryManager* manager = KickStarter::inventoryManager();
        const InvItem* product = manager->GetItem(resultID);
        if (!product || std::ranges::find(*limitToCategoryIDs, product->binID) == limitToCategoryIDs->end())
            return false;
    }
    if (HasInvalidItems(invCollection)) return false;
    if (useSpecificSlots) return FitsSlots(invCollection);

    return std::ranges::all_of(ingredients, [&](const Ingredient& ingredient)
                               { return invCollection.GetCount(ingredient.itemID) >= ingredient.Amount(); });
}

bool Recipe::FitsSlots(const InvCollection& invCollection) const
{
    // The walk goes as far as the collection or the highest ingredient slot, whichever is further,
    // so neither a surplus stack nor a missing one is passed over. With 2 places and an ingredient
    // in slot 4, last is 3.
    int last = static_cast<int>(invCollection.invInstances.size()) - 1;
    for (const Ingredient& ingredient : ingredients)
        last = std::max(last, ingredient.CraftingIndex());

    for (int index = 0; index <= last; ++index)
    {
        const Ingredient* expected = GetIngredientForIndex(index);
        const auto stack = invCollection.GetInstanceAtIndex(index);
        if (!expected && !stack) continue;
        if (!expected || !stack || stack->itemID != expected->itemID || stack->count < expected->Amount()) return false;
    }
    // Still -1 when there was nothing to compare, which is no match.
    return last >= 0;
}

// A recipe without ingredients counts as invalid, so it can't be crafted.
bool Recipe::HasInvalidItems(const InvCollection& invCollection) const
{
    return ingredients.empty() ||
           !std::ranges::all_of(invCollection.InvItems(), [this](const InvItem* item) { return RequiresItem(item); });
}

const Ingredient* Recipe::GetIngredientForIndex(int index) const
{
    return FindRecord(ingredients, &Ingredient::slotNumber, index + 1);
}

bool Recipe::RequiresItem(const InvItem* invItem) const
{
    return invItem && FindRecord(ingredients, &Ingredient::itemID, invItem->id);
}

} // namespace Vel
