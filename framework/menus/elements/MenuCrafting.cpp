/*
 * Implements both halves of a crafting menu, with craftingType deciding which half an element is.
 * An Ingredients element shows and fills a collection held by the runtime inventory under the
 * menu's and the element's titles. An Output element finds that same collection through
 * linkedIngredients, works out which recipe it makes and keeps the product in its own list.
 * RecalculateSize refreshes the collection and then the product, either remaking it or dropping
 * one that no longer fits. Clicks on ingredients move items between the selection and the
 * collection, while a click on the product performs the crafting.
 */
#include "menus/elements/MenuCrafting.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/input/MouseState.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/Recipe.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/AdvGame.h"
#include "scripting/Records.h"

REGISTER_TYPE(Vel::MenuCrafting)

namespace Vel
{

MenuCrafting::MenuCrafting()
{
    numSlots = 4;
}

void MenuCrafting::OnDuplicated()
{
    MenuItemListElement::OnDuplicated();
    maxSlots = numSlots;
}

// --- What there is ---

std::shared_ptr<InvCollection> MenuCrafting::IngredientsInvCollection()
{
    const bool isOutput = craftingType == CraftingElementType::Output;
    // The search runs until it succeeds, after which the title is remembered. If there is no
    // Ingredients element, it repeats and warns again on the next call.
    if (isOutput && linkedIngredients.empty() && parentMenu) FindIngredientsElement();
    return KickStarter::runtimeInventory()->GetIngredientsInvCollection(parentMenu ? parentMenu->title : std::string(),
                                                                        isOutput ? linkedIngredients : title);
}

/// The first one of its menu.
void MenuCrafting::FindIngredientsElement()
{
    for (const auto& element : parentMenu->elements)
    {
        const auto* other = engine::Cast<MenuCrafting>(element.get());
        if (!other || other == this || other->craftingType != CraftingElementType::Ingredients) continue;

        linkedIngredients = other->title;
        return;
    }
    VelDebug::LogWarning("Crafting Output element '" + title +
                         "' cannot find an associated Ingredients element in the same Menu '" + parentMenu->title +
                         "'");
}

const InvCollection::InvInstances& MenuCrafting::InvInstances() const
{
    // Until RecalculateSize has fetched the collection, an Ingredients element falls back on its
    // own output list.
    return craftingType == CraftingElementType::Ingredients && ingredients ? ingredients->invInstances : output;
}

std::shared_ptr<InvInstance> MenuCrafting::GetInstance(int slot) const
{
    const InvCollection::InvInstances& instances = InvInstances();
    // An invalid entry becomes null, so callers need to test just the pointer.
    return InvInstance::IsValid(RecordAt(instances, slot)) ? instances[slot] : nullptr;
}

engine::Texture* MenuCrafting::GetTexture(int slot) const
{
    const auto instance = GetInstance(slot);
    return instance ? instance->Tex() : nullptr;
}

void MenuCrafting::RecalculateSize(MenuSource source)
{
    // Fetched before anything else, since InvInstances reads this member.
    ingredients = IngredientsInvCollection();
    if (craftingType == CraftingElementType::Output)
    {
        if (autoCreate) SetOutput();
        else if (activeRecipe && CalculateRecipe() != activeRecipe)
        {
            activeRecipe = nullptr;
            output.clear();
        }
    }
    // The base class comes last, so that it sizes the element by the updated product.
    MenuItemListElement::RecalculateSize(source);
}

ElementSource MenuCrafting::FindSource() const
{
    ElementSource source = MenuItemListElement::FindSource();
    if (!ingredients) return source;

    for (const auto& ingredient : ingredients->invInstances)
    {
        source.Add(ingredient);
        // The count is added beside the instance, because a stack can grow or shrink while
        // remaining the same instance.
        source.Add(ingredient ? ingredient->count : 0);
    }
    return source;
}

ElementSource MenuCrafting::FindEntry(int slot) const
{
    // Each recalculation makes the same product anew.
    if (craftingType == CraftingElementType::Output) return ElementSource(activeRecipe);
    return MenuItemListElement::FindEntry(slot);
}

// --- The product ---

Recipe* MenuCrafting::CalculateRecipe()
{
    // An empty category list means no limit, rather than one that nothing passes.
    const bool isLimited = limitToCategory && !categoryIDs.empty();
    return RuntimeInventory::CalculateRecipe(*IngredientsInvCollection(),
                                             isLimited ? std::optional(categoryIDs) : std::nullopt);
}

bool MenuCrafting::CanShow(const InvItem* result) const
{
    if (!result) return false;
    // A negative binID marks an item without a category, which passes even when a limit is set.
    return !limitToCategory || result->binID < 0 || KickStarter::inventoryManager()->IsInItemsCategory(result->binID);
}

void MenuCrafting::SetOutput()
{
    if (craftingType != CraftingElementType::Output) return;

    // Taken before the list is cleared, to tell a new product from the same one made again; -1
    // stands for none.
    const int oldItemID = output.empty() ? -1 : output.front()->itemID;
    output.clear();
    activeRecipe = CalculateRecipe();
    if (!activeRecipe)
    {
        // With autoCreate this code runs at each recalculation, so half-filled ingredients would
        // keep setting the list off.
        if (!autoCreate && actionListOnWrongIngredients) actionListOnWrongIngredients->Interact();
        return;
    }
    InvItem* result = KickStarter::inventoryManager()->GetItem(activeRecipe->resultID);
    if (!CanShow(result))
    {
        // ClickOutput needs a recipe, so a product that can't be shown can't be crafted either.
        activeRecipe = nullptr;
        return;
    }
    // This copy of the pointer keeps the product alive for the event below, even if the list run
    // in between leads to output being cleared.
    const auto product = output.emplace_back(std::make_shared<InvInstance>(result, 1));

    // Both may change the ingredients again.
    const engine::Ref<Recipe> recipe = activeRecipe;
    ActionListAsset* list = recipe->actionListOnCreate;
    // Repeated recalculations don't start the list again while it is still running.
    if (list && !KickStarter::actionListAssetManager()->IsListRunning(list)) AdvGame::RunActionListAsset(list);

    // If item 7 is made again the old ID is also 7 and nothing is raised; going from an empty
    // output (-1) to item 7 raises the event.
    if (product->itemID != oldItemID) EventManager::Call_OnCraftingSucceed(recipe, product.get());
}

// --- Clicks ---

bool MenuCrafting::ProcessClick(Menu* menu, int slot, MouseState mouseState)
{
    if (KickStarter::stateHandler()->gameState() == GameState::Cutscene) return false;

    // The two halves handle clicks differently, but each returns whether it used the click, and
    // the base class hears only of those that were used.
    const bool isHandled = craftingType == CraftingElementType::Ingredients ? HandleDefaultClick(mouseState, slot)
                                                                            : ClickOutput(mouseState);
    PlayerMenus::ResetInventoryBoxes();
    menu->Recalculate();
    return isHandled && MenuItemListElement::ProcessClick(menu, slot, mouseState);
}

bool MenuCrafting::HandleDefaultClick(MouseState mouseState, int slot)
{
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    // Held by its own pointer, as SetNull below gives up the inventory's selection.
    const std::shared_ptr<InvInstance> selected = inventory.selectedInstance;
    const std::shared_ptr<InvInstance> ingredient = GetInstance(slot);
    const bool isSelecting = InvInstance::IsValid(selected.get());

    if (mouseState == MouseState::RightClick && isSelecting)
    {
        // A right click on the selected stack itself takes from it; anywhere else it drops the
        // selection.
        if (ingredient == selected && selected->ItemStackingMode() == ItemStackingMode::Stack) selected->RemoveStack();
        else inventory.SetNull();
        return true;
    }
    if (mouseState != MouseState::SingleClick) return false;
    if (!isSelecting)
    {
        // With nothing selected, a click picks up the ingredient, and one on an empty slot counts
        // as unhandled.
        if (ingredient) Take(ingredient);
        return ingredient != nullptr;
    }

    // Clicking the stack that is already selected adds to the amount taken, instead of inserting
    // it into its own slot.
    if (ingredient == selected && selected->CanStack())
    {
        selected->AddStack();
        return true;
    }
    // An item of the wrong category stays selected and the click is not used.
    if (!FitsCategories(*selected)) return false;

    IngredientsInvCollection()->Insert(selected, slot, OccupiedSlotBehaviour::FailTransfer);
    inventory.SetNull();
    return true;
}

bool MenuCrafting::ClickOutput(MouseState mouseState)
{
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    const bool isSelecting = InvInstance::IsValid(inventory.selectedInstance.get());
    // A selected item blocks crafting, so the product can't be taken while the player holds
    // something.
    if (mouseState != MouseState::SingleClick || output.empty() || !activeRecipe || isSelecting) return false;
    // Nothing is crafted, but the click counts as used, so ProcessClick still passes it to the
    // base class.
    if (preventDefaultClicks) return true;

    const engine::Ref<Recipe> recipe = activeRecipe; // crafting changes what the ingredients make
    const bool selectsIt = recipe->onCreateRecipe == OnCreateRecipe::SelectItem;
    inventory.PerformCrafting(*IngredientsInvCollection(), *recipe, selectsIt);
    // Run after the crafting, from the recipe saved above, as activeRecipe may have changed by
    // now.
    if (recipe->onCreateRecipe == OnCreateRecipe::RunActionList) AdvGame::RunActionListAsset(recipe->invActionList);
    return true;
}

// --- Texts ---

std::string MenuCrafting::GetLabel(int slot, int language) const
{
    const auto instance = GetInstance(slot);
    return instance ? instance->GetLabel(language) : std::string();
}

std::string MenuCrafting::GetHotspotLabelOverride(int slot, int language) const
{
    const UISlot* uiSlot = GetUISlot(slot);
    // A linked slot whose button can't be used gives no label; an element without linked slots
    // still does.
    return !uiSlot || uiSlot->CanOverrideHotspotLabel() ? GetLabel(slot, language) : std::string();
}

// --- Showing ---

std::string MenuCrafting::FindText(int slot, int language)
{
    return GetItemText(GetInstance(slot).get(), language);
}

void MenuCrafting::PreDisplay(int slot, int language, bool isActive)
{
    MenuItemListElement::PreDisplay(slot, language, isActive);
    UISlot* uiSlot = GetUISlot(slot);
    // An empty slot passes null, for which SetImage shows the empty picture.
    if (uiSlot && displayType != ConversationDisplayType::TextOnly) uiSlot->SetImage(GetTexture(slot));
}

void MenuCrafting::Display(engine::GuiStyle& style, int slot, float zoom, bool isActive)
{
    MenuItemListElement::Display(style, slot, zoom, isActive);
    const auto instance = GetInstance(slot);
    // A hidden ingredient leaves out the box, picture and text together.
    if (craftingType == CraftingElementType::Ingredients && ItemIsHidden(instance.get())) return;

    const engine::Rect place = GetSlotRectRelative(slot);
    DrawBox(place, style, zoom);
    if (displayType == ConversationDisplayType::IconOnly)
        DrawPicture(place, instance ? instance->Tex() : emptySlotTexture.Get(), zoom);
    DrawText(place, ShownText(slot), style, zoom);
}

} // namespace Vel
