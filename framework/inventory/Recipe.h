#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "engine/reflect/Reflect.h"
#include <optional>
#include <string>
#include <vector>

namespace Vel
{

class ActionListAsset;
class InvCollection;
class InvItem;

/// What becomes of the product when the player takes it.
enum class OnCreateRecipe
{
    JustMoveToInventory,
    SelectItem,
    RunActionList
};
ENUM_NAMES(OnCreateRecipe, JustMoveToInventory, SelectItem, RunActionList)

struct Ingredient
{
    REFLECT_VALUE(Ingredient, itemID, amount, slotNumber)

    int itemID = 0;
    int amount = 1;
    int slotNumber = 1; ///< the first is 1

    Vel::InvItem* InvItem() const;
    int CraftingIndex() const { return slotNumber - 1; }
    /// 1 for an item that can't be carried in multiples.
    int Amount() const;
};

/// Items from which the player can make another one.
class Recipe : public engine::Object
{
    REFLECT(Recipe, engine::Object, label, id, ingredients, resultID, useSpecificSlots, onCreateRecipe, invActionList,
            actionListOnCreate)

public:
    std::string label;
    int id = 0;
    std::vector<Ingredient> ingredients;
    int resultID = 0;              ///< the item that it makes
    bool useSpecificSlots = false; ///< each ingredient must lie in its slot
    OnCreateRecipe onCreateRecipe = OnCreateRecipe::JustMoveToInventory;
    engine::Ref<ActionListAsset> invActionList;
    engine::Ref<ActionListAsset> actionListOnCreate; ///< runs once the ingredients are together

    Recipe() = default;
    /// With an ID that is none of these.
    explicit Recipe(const std::vector<int>& usedIDs);

    /// Only for a product of these categories, if they are given.
    bool CanBeCrafted(const InvCollection& invCollection,
                      const std::optional<std::vector<int>>& limitToCategoryIDs = {}) const;
    bool HasInvalidItems(const InvCollection& invCollection) const;
    const Ingredient* GetIngredientForIndex(int index) const;
    bool RequiresItem(const InvItem* invItem) const;

private:
    bool FitsSlots(const InvCollection& invCollection) const;
};

} // namespace Vel
