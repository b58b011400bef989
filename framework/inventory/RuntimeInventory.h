#pragma once
#include "engine/scene/Component.h"
#include "inventory/IngredientCollection.h"
#include "inventory/InvCollection.h"
#include <optional>

namespace engine
{
struct Rect;
}

namespace Vel
{

class InvItem;
class Menu;
class MenuCrafting;
class MenuInventoryBox;
class Recipe;
enum class HighlightType;
enum class MouseState;
enum class SelectItemMode;
struct MainData;

/// What the player carries, and which of it is selected. It also knows what the other players carry.
class RuntimeInventory : public engine::Component
{
    REFLECT(RuntimeInventory, engine::Component)

public:
    std::shared_ptr<InvCollection> playerInvCollection = std::make_shared<InvCollection>();
    std::vector<IngredientCollection> ingredientCollections;
    std::shared_ptr<InvInstance> selectedInstance; ///< what the player holds to use it
    std::shared_ptr<InvInstance> lastSelectedInstance;
    std::shared_ptr<InvInstance> lastClickedInstance; ///< in a menu
    std::shared_ptr<InvInstance> hoverInstance;       ///< under the cursor, in a menu
    std::shared_ptr<InvInstance> highlightInstance;
    bool showHoverLabel = true; ///< the label says what is under the cursor

    void OnInitPersistentEngine();
    void OnInitialiseScene();
    void AssignStartingItems();
    /// -1 for what the default player has.
    std::shared_ptr<InvCollection> GetItemsOnStart(int playerID) const;

    // The items of these stacks; none without one

    InvItem* SelectedItem() const { return ItemOf(selectedInstance.get()); }
    InvItem* hoverItem() const { return ItemOf(hoverInstance.get()); }
    InvItem* LastSelectedItem() const { return ItemOf(lastSelectedInstance.get()); }
    InvItem* LastClickedItem() const { return ItemOf(lastClickedInstance.get()); }
    /// One for each stack that the player carries.
    std::vector<InvItem*> localItems() const { return playerInvCollection->InvItems(); }

    // --- Selection ---

    /// Selecting it again takes one more of it, where that is possible, or else deselects it.
    void SelectItem(std::shared_ptr<InvInstance> invInstance, SelectItemMode mode);
    /// It may be there already, when new items have joined that stack.
    void TakeInHand(const std::shared_ptr<InvInstance>& invInstance);
    /// Deselects.
    void SetNull();
    /// From what the player carries, unless told to take a new one.
    void SelectItemByID(int id, SelectItemMode mode, bool ignoreInventory = false);
    /// Selects what was selected last, when the player still has it.
    void ReselectLastItem();
    void ShowInteractions(std::shared_ptr<InvInstance> invInstance);
    void SetHoverItem(std::shared_ptr<InvInstance> invInstance, const MenuInventoryBox* menuInventoryBox);
    void SetHoverItem(std::shared_ptr<InvInstance> invInstance, const MenuCrafting* menuCrafting);
    void ClearHoverItem() { hoverInstance = nullptr; }

    // --- Adding and removing. A player of -1 is the active one. ---

    static bool IsActivePlayer(int playerID);
    void Add(int itemID, int amount = 1, bool selectAfter = false, int playerID = -1, bool addToFront = false);
    void Add(std::shared_ptr<InvInstance> invInstance, bool selectAfter = false, int playerID = -1,
             bool addToFront = false);
    static void AddToOtherPlayer(std::shared_ptr<InvInstance> invInstance, int playerID, bool addToFront = false);
    /// Puts an item in the place of another.
    void Replace(int addID, int removeID, int addAmount = 1);
    void Remove(int id) { playerInvCollection->DeleteAllOfType(id); }
    void Remove(int id, int amount) { playerInvCollection->Delete(id, amount); }
    /// All of it when the amount is 0.
    void Remove(const std::string& name, int amount);
    void Remove(std::shared_ptr<InvInstance> invInstance) { playerInvCollection->Delete(std::move(invInstance)); }
    void RemoveAll() { playerInvCollection->DeleteAll(); }
    void RemoveFromOtherPlayer(int itemID, int playerID);
    void RemoveFromOtherPlayer(int itemID, int amount, int playerID);
    static void RemoveFromOtherPlayer(int itemID, int amount, bool setAmount, int playerID);
    void RemoveAllFromOtherPlayer(int playerID);
    void RemoveAllFromOtherPlayer(int playerID, int categoryID);
    void AssignPlayerInventory(std::shared_ptr<InvCollection> collection);
    /// Whether the player may take it. A project can forbid it.
    virtual bool CanTransferContainerItemsToInventory(const Container* container, const InvInstance* invInstance) const;

    // --- What the player carries. A stack counts as one item, or as all that are in it. ---

    int GetCount(int id) const { return playerInvCollection->GetCount(id); }
    static int GetCount(int id, int playerID);
    static int GetCountFromAllPlayers(int id);
    int GetNumberOfItemsCarried(bool includeMultipleInSameSlot = false) const;
    static int GetNumberOfItemsCarried(int playerID, bool includeMultipleInSameSlot);
    static int GetNumberOfItemsCarriedByAllPlayers(bool includeMultipleInSameSlot = false);
    int GetNumberOfItemsCarriedInCategory(int categoryID, bool includeMultipleInSameSlot = false) const;
    static int GetNumberOfItemsCarriedInCategory(int categoryID, int playerID, bool includeMultipleInSameSlot);
    static int GetNumberOfItemsCarriedInCategoryByAllPlayers(int categoryID, bool includeMultipleInSameSlot = false);

    InvItem* GetItem(int id) const { return ItemOf(GetInstance(id).get()); }
    InvItem* GetItem(const std::string& name) const { return ItemOf(GetInstance(name).get()); }
    std::shared_ptr<InvInstance> GetInstance(int id) const { return playerInvCollection->GetFirstInstance(id); }
    std::shared_ptr<InvInstance> GetInstance(const std::string& name) const
    {
        return playerInvCollection->GetFirstInstance(name);
    }
    InvCollection::InvInstances GetInstances(int id) const { return playerInvCollection->GetAllInstances(id); }
    InvCollection::InvInstances GetInstances(const std::string& name) const
    {
        return playerInvCollection->GetAllInstances(name);
    }
    bool IsCarryingItem(int id) const { return playerInvCollection->Contains(id); }
    bool IsCarryingItem(const InvItem* invItem) const;
    bool IsCarryingItem(const InvInstance* invInstance) const { return playerInvCollection->Contains(invInstance); }

    static InvCollection::InvInstances RemoveEmptySlots(InvCollection::InvInstances invInstances);
    static InvCollection::InvInstances ReorderItems(InvCollection::InvInstances invInstances);

    // --- Crafting ---

    /// Made when there is none yet.
    std::shared_ptr<InvCollection> GetIngredientsInvCollection(const std::string& menuName,
                                                               const std::string& elementName);
    /// None when there is nothing to make of the ingredients.
    static Recipe* CalculateRecipe(const InvCollection& ingredients,
                                   const std::optional<std::vector<int>>& limitToCategoryIDs = {});
    // The ingredients are only used up when there is room for the product.
    void PerformCrafting(InvCollection& ingredients, const Recipe& recipe, bool selectAfter);
    /// None when there is no room; without a target, the product lies nowhere yet.
    static std::shared_ptr<InvInstance> PerformCrafting(InvCollection& ingredients, const Recipe& recipe,
                                                        InvCollection* target);
    /// Gives back what lies among the ingredients.
    void RemoveRecipes();
    void RemoveRecipe(const std::string& menuName, const std::string& elementName);

    // --- Menus ---

    /// False when nothing has come of it.
    bool ProcessInventoryBoxClick(Menu* menu, MenuInventoryBox* inventoryBox, int slot, MouseState mouseState);

    void HighlightItem(std::shared_ptr<InvInstance> invInstance, HighlightType highlightType);
    void HighlightItem(int id, HighlightType highlightType);
    void HighlightItemOnInstant(int id);
    void HighlightItemOffInstant();
    /// How much of its active picture covers the normal one, from 0 to 1.
    float GetHighlight(const InvInstance& invInstance);
    /// In a slot of a menu that the framework draws.
    void DrawHighlighted(const engine::Rect& place);

    /// How many the player holds, beside the cursor.
    virtual void DrawSelectedInventoryCount();
    virtual std::string GetInventoryCountText() const;

    // --- Saving: only the selection ---

    void SaveMainData(MainData& mainData) const;
    void LoadMainData(const MainData& mainData);

protected:
    void OnEnabled() override;
    void OnApplicationQuit() override;

private:
    enum class HighlightState
    {
        None,
        Normal,
        Flash,
        Pulse
    };

    HighlightState highlightState = HighlightState::None;
    float pulse = 0; ///< from 0 to 1
    int pulseDirection = 1;
    long highlightFrame = 0; ///< several menus may show the item

    void UpdateHighlight();
    static InvItem* ItemOf(const InvInstance* invInstance);
    template <class Change>
    void ChangeItemsOf(int playerID, Change change);

    void OnInventoryInteract(InvItem* /*invItem*/, int /*iconID*/) { ResetVerb(); }
    void OnInventoryCombine(InvItem* /*invItem*/, InvItem* /*invItem2*/) { ResetVerb(); }
    void ResetVerb();
};

} // namespace Vel
