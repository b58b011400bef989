#pragma once
#include "inventory/InvCollection.h"
#include "menus/elements/MenuItemListElement.h"
#include <optional>

namespace Vel
{

class ActionListAsset;
class Recipe;

enum class CraftingElementType
{
    Ingredients,
    Output
};
ENUM_NAMES(CraftingElementType, Ingredients, Output)

/// Takes ingredients, or shows what they make. The inventory keeps the ingredients, so that they stay when the menu
/// closes.
class MenuCrafting : public MenuItemListElement
{
    REFLECT(MenuCrafting, MenuItemListElement, craftingType, numSlots, autoCreate, actionListOnWrongIngredients,
            preventDefaultClicks, linkedIngredients)

public:
    CraftingElementType craftingType = CraftingElementType::Ingredients;

    // Of the product
    std::string linkedIngredients;                             ///< the element with them; found when it is empty
    bool autoCreate = true;                                    ///< shows as soon as the ingredients are together
    engine::Ref<ActionListAsset> actionListOnWrongIngredients; ///< when it is asked for in vain
    bool preventDefaultClicks = false;                         ///< taking it is left to a script

    MenuCrafting();

    std::shared_ptr<InvCollection> IngredientsInvCollection();
    const InvCollection::InvInstances& InvInstances() const;
    std::shared_ptr<InvInstance> GetInstance(int slot) const override;
    engine::Texture* GetTexture(int slot) const;
    Recipe* ActiveRecipe() const { return activeRecipe; }
    /// Works out what the ingredients make.
    virtual void SetOutput();

    void OnDuplicated() override;
    void RecalculateSize(MenuSource source) override;
    ElementSource FindSource() const override;
    void PreDisplay(int slot, int language, bool isActive) override;
    void Display(engine::GuiStyle& style, int slot, float zoom, bool isActive) override;
    bool ProcessClick(Menu* menu, int slot, MouseState mouseState) override;

    std::string GetLabel(int slot, int language) const override;
    std::string GetHotspotLabelOverride(int slot, int language) const override;

protected:
    ElementSource FindEntry(int slot) const override;
    bool CountsToZero() const override { return true; }
    std::string FindText(int slot, int language) override;

private:
    std::shared_ptr<InvCollection> ingredients;
    InvCollection::InvInstances output; ///< one at most
    engine::Ref<Recipe> activeRecipe;

    void FindIngredientsElement();
    Recipe* CalculateRecipe();
    bool CanShow(const InvItem* result) const;
    bool HandleDefaultClick(MouseState mouseState, int slot);
    bool ClickOutput(MouseState mouseState);
};

} // namespace Vel
