/*
 * Declares the step that clears or evaluates crafting ingredients. `craftingMethod` picks the
 * operation and `specificElement` its reach; the two names matter just when one element is meant.
 */
#pragma once
#include "scripting/Action.h"

namespace Vel
{

/// Gives the ingredients back, or works out what they make.
class ActionInventoryCrafting : public Action
{
public:
    enum class ActionCraftingMethod
    {
        ClearRecipe,
        CreateRecipe
    };

private:
    REFLECT(ActionInventoryCrafting, Action, craftingMethod, specificElement, menuName, menuNameParameterID,
            elementName, elementNameParameterID)
    STEP(Inventory, "Crafting",
         "Either clears the current arrangement of crafting ingredients, or evaluates them to create an appropriate "
         "result (if this is not done automatically by the recipe itself).")

public:
    ActionCraftingMethod craftingMethod = ActionCraftingMethod::ClearRecipe;
    bool specificElement = false; ///< otherwise every one
    // Used together with `elementName`, as both are needed to find the element.
    std::string menuName;
    int menuNameParameterID = -1;
    std::string elementName;
    int elementNameParameterID = -1;

    // Leaves `specificElement` off, so the step acts on every recipe until the caller sets it and
    // both names.
    static std::shared_ptr<ActionInventoryCrafting> CreateNew(ActionCraftingMethod craftingMethod);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
};
ENUM_NAMES(ActionInventoryCrafting::ActionCraftingMethod, ClearRecipe, CreateRecipe)

} // namespace Vel
