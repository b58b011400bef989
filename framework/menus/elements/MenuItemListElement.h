#pragma once
#include "menus/ConversationDisplayType.h"
#include "menus/MenuListElement.h"
#include "menus/elements/ContainerSelectMode.h"

namespace Vel
{

class InvInstance;
class InvItem;

/// When a slot tells how many items are in it.
enum class InventoryItemCountDisplay
{
    OnlyIfMultiple,
    Always,
    Never,
    OnlyIfStackable
};
ENUM_NAMES(InventoryItemCountDisplay, OnlyIfMultiple, Always, Never, OnlyIfStackable)

/// An element whose slots hold stacks of items.
class MenuItemListElement : public MenuListElement
{
    REFLECT(MenuItemListElement, MenuListElement, displayType, emptySlotTexture, inventoryItemCountDisplay,
            containerSelectMode, limitToCategory, categoryIDs)

public:
    ConversationDisplayType displayType = ConversationDisplayType::IconOnly;
    engine::Ref<engine::Texture> emptySlotTexture;
    InventoryItemCountDisplay inventoryItemCountDisplay = InventoryItemCountDisplay::OnlyIfMultiple;
    ContainerSelectMode containerSelectMode = ContainerSelectMode::MoveToInventoryAndSelect;
    bool limitToCategory = false; ///< only these can be in it
    std::vector<int> categoryIDs;

    MenuItemListElement();

    /// None for an empty slot.
    virtual std::shared_ptr<InvInstance> GetInstance(int slot) const;
    InvItem* GetItem(int slot) const;
    // The first slot that has it; -1 when none does
    int GetItemSlot(int itemID) const;
    int GetItemSlot(const InvInstance* invInstance) const;

    void LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners) override;
    bool SupportsRightClicks() const override { return true; }
    void ProcessClickUI(Menu* menu, int slot, MouseState mouseState) override;

protected:
    engine::Texture* GetEmptySlotTexture() const override { return emptySlotTexture; }
    engine::Texture* FindPicture(int slot) const override;
    ElementSource FindEntry(int slot) const override { return ElementSource(GetInstance(slot)); }

    static bool ItemIsSelected(const InvInstance* invInstance);
    /// While the player holds all of it, where the settings want that.
    static bool ItemIsHidden(const InvInstance* invInstance);
    /// Whether a slot says that the player holds all of its stack.
    virtual bool CountsToZero() const { return false; }
    /// Empty where it isn't shown.
    std::string GetCount(InvInstance* invInstance) const;
    /// The name and the count, as far as they show.
    std::string GetItemText(InvInstance* invInstance, int language) const;
    /// One that isn't in a category may be in any.
    bool FitsCategories(const InvInstance& invInstance) const;
    /// The player takes it out of a container, as `containerSelectMode` says.
    void Take(const std::shared_ptr<InvInstance>& invInstance) const;

    // In the GUI pass
    void DrawBox(const engine::Rect& place, engine::GuiStyle& style, float zoom) const;
    void DrawPicture(const engine::Rect& place, const engine::Texture* texture, float zoom) const;

private:
    int CountFingersOn(const Menu& menu, int slot) const;
};

} // namespace Vel
