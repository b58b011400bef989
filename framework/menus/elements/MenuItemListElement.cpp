/*
 * Gives elements with item slots their shared behaviour: finding items, telling which stack is
 * selected or hidden, writing counts, taking items out of a container and drawing boxes and
 * pictures. The lookups all rest on the virtual GetInstance, which is empty here, so a derived
 * class that overrides it makes the rest work. Canvas clicks reach ProcessClickUI through handlers
 * bound to a slot index and are filtered there before the base class acts on them. Selection isn't
 * stored here but read from RuntimeInventory.
 */
#include "menus/elements/MenuItemListElement.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelScreen.h"
#include "menus/Menu.h"

REGISTER_TYPE(Vel::MenuItemListElement)

namespace Vel
{

MenuItemListElement::MenuItemListElement()
{
    slotSize = {6, 10};
    isClickable = true;
}

void MenuItemListElement::LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners)
{
    MenuListElement::LoadEngineUI(menu, canvas, addEventListeners);
    // The index is bound to the handler, which is how ProcessClickUI learns the slot.
    for (int slot = 0; slot < std::ssize(uiSlots); ++slot)
        uiSlots[slot].AddClickHandler(menu, this, slot);
}

void MenuItemListElement::ProcessClickUI(Menu* menu, int slot, MouseState mouseState)
{
    PlayerInput* input = KickStarter::playerInput();
    // Without a PlayerInput each click passes. CountFingersOn dereferences it, so the null test
    // has to stay in front.
    const bool isClick = !input || (input->TakeItemClick() && CountFingersOn(*menu, slot) < 2);
    if (isClick) MenuListElement::ProcessClickUI(menu, slot, mouseState);
}

/// Two on the same slot are no click when they leave.
int MenuItemListElement::CountFingersOn(const Menu& menu, int slot) const
{
    const PlayerInput& input = *KickStarter::playerInput();
    int count = 0;
    for (int index = 0; index < input.InputTouchCount(); ++index)
    {
        const engine::Vector2 place = input.InputTouchPosition(index);
        // Touch positions count y from the opposite edge to the one the menu uses: on a screen
        // 1080 high, a touch at 200 is tested at 880.
        if (menu.IsPointerOverSlot(*this, slot, {place.x, static_cast<float>(VelScreen::height()) - place.y})) ++count;
    }
    return count;
}

// --- The items ---

std::shared_ptr<InvInstance> MenuItemListElement::GetInstance(int /*slot*/) const
{
    // With no override each slot counts as empty, so GetItem gives null and both GetItemSlot
    // searches give -1.
    return nullptr;
}

InvItem* MenuItemListElement::GetItem(int slot) const
{
    const auto instance = GetInstance(slot);
    return instance ? instance->invItem.Get() : nullptr;
}

engine::Texture* MenuItemListElement::FindPicture(int slot) const
{
    if (displayType == ConversationDisplayType::TextOnly) return nullptr;

    const auto instance = GetInstance(slot);
    return instance ? instance->Tex() : emptySlotTexture.Get();
}

int MenuItemListElement::GetItemSlot(int itemID) const
{
    for (int slot = 0; slot < maxSlots; ++slot)
    {
        const InvItem* item = GetItem(slot);
        // Two stacks of one item share this ID, and the lower slot wins. The overload below tells
        // such stacks apart.
        if (item && item->id == itemID) return slot;
    }
    return -1;
}

int MenuItemListElement::GetItemSlot(const InvInstance* invInstance) const
{
    // A null instance must not enter the loop, as it would match the first empty slot.
    for (int slot = 0; invInstance && slot < maxSlots; ++slot)
    {
        if (GetInstance(slot).get() == invInstance) return slot;
    }
    return -1;
}

bool MenuItemListElement::ItemIsSelected(const InvInstance* invInstance)
{
    const PlayerInput* input = KickStarter::playerInput();
    // With drag and drop, an item counts as selected only during an inventory drag; otherwise
    // being the selected instance is enough.
    const bool isHeld = !KickStarter::settingsManager()->InventoryDragDrop() ||
                        (input && input->GetDragState() == DragState::Inventory);
    return isHeld && InvInstance::IsValid(invInstance) &&
           KickStarter::runtimeInventory()->selectedInstance.get() == invInstance;
}

bool MenuItemListElement::ItemIsHidden(const InvInstance* invInstance)
{
    // ItemIsSelected comes before the dereference and rules out invalid instances. A partial
    // transfer leaves some of the stack behind, so its slot stays visible.
    return KickStarter::settingsManager()->selectInventoryDisplay == SelectInventoryDisplay::HideFromMenu &&
           ItemIsSelected(invInstance) && !invInstance->IsPartialTransfer();
}

std::string MenuItemListElement::GetCount(InvInstance* invInstance) const
{
    if (!InvInstance::IsValid(invInstance)) return {};

    const InvItem& item = *invInstance->invItem;
    switch (inventoryItemCountDisplay)
    {
    case InventoryItemCountDisplay::Always: break;
    case InventoryItemCountDisplay::Never: return {};
    case InventoryItemCountDisplay::OnlyIfMultiple:
        // A count of 1 shows nothing, a count of 2 goes on to be written.
        if (invInstance->count <= 1) return {};
        break;
    case InventoryItemCountDisplay::OnlyIfStackable:
        // This goes by what the item allows and not by the present count, so a single one of a
        // stackable item still shows its 1.
        if (!item.canCarryMultiple || item.maxCount <= 1) return {};
        break;
    }
    // A listener can replace the number, but it isn't asked where the display mode has already
    // returned.
    const std::string text = EventManager::Call_OnRequestInventoryCountText(invInstance, false);
    if (!text.empty()) return text;

    // The selected stack may be partly in the player's hand, so its count comes from the
    // instance's own display rule. A result of 0 is left out unless CountsToZero says otherwise.
    const int count = ItemIsSelected(invInstance) ? invInstance->GetInventoryDisplayCount() : invInstance->count;
    return count > 0 || CountsToZero() ? std::to_string(count) : std::string();
}

std::string MenuItemListElement::GetItemText(InvInstance* invInstance, int language) const
{
    const std::string count = GetCount(invInstance);
    if (displayType == ConversationDisplayType::IconOnly || !InvInstance::IsValid(invInstance)) return count;

    const std::string name = invInstance->GetLabel(language);
    // The name Coin with a count of 3 becomes "Coin (3)"; with an empty count the brackets go as
    // well.
    return count.empty() ? name : name + " (" + count + ")";
}

bool MenuItemListElement::FitsCategories(const InvInstance& invInstance) const
{
    // An empty list sets no limit, even with limitToCategory on.
    if (!limitToCategory || categoryIDs.empty()) return true;

    const int category = invInstance.invItem->binID;
    const bool isListed = std::ranges::find(categoryIDs, category) != categoryIDs.end();
    // A category has to be listed, and one of 0 or more must also be an items category. A negative
    // one passes on being listed alone.
    return isListed && (category < 0 || KickStarter::inventoryManager()->IsInItemsCategory(category));
}

/// Answers the stack in which the player now has it; none when there is no room.
static std::shared_ptr<InvInstance> MoveToInventory(const std::shared_ptr<InvInstance>& invInstance)
{
    // The transfer count has to be set before Add: unless whole stacks are moved, a stack of 5
    // gives up one item.
    if (invInstance->ItemStackingMode() != ItemStackingMode::All) invInstance->SetTransferCount(1);
    return KickStarter::runtimeInventory()->playerInvCollection->Add(invInstance);
}

void MenuItemListElement::Take(const std::shared_ptr<InvInstance>& invInstance) const
{
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    switch (containerSelectMode)
    {
    case ContainerSelectMode::MoveToInventory: MoveToInventory(invInstance); break;
    case ContainerSelectMode::MoveToInventoryAndSelect:
        // Add may find no room, and then nothing is selected.
        if (const auto moved = MoveToInventory(invInstance); InvInstance::IsValid(moved.get()))
            inventory.SelectItem(moved, SelectItemMode::Use);
        break;
    // The instance is selected without being added to the player's collection first.
    case ContainerSelectMode::SelectItemOnly: inventory.SelectItem(invInstance, SelectItemMode::Use); break;
    case ContainerSelectMode::CustomScript: break;
    }
}

// --- The GUI pass ---

void MenuItemListElement::DrawBox(const engine::Rect& place, engine::GuiStyle& style, float zoom) const
{
    engine::gui.Label(ZoomRect(place, zoom), {}, &style);
    style.background = nullptr; // what comes on top has none
}

void MenuItemListElement::DrawPicture(const engine::Rect& place, const engine::Texture* texture, float zoom) const
{
    // A null texture draws nothing, so callers can pass an unset one.
    if (texture) engine::gui.DrawTexture(ZoomRect(place, zoom), texture, engine::TextureFit::KeepShape);
}

} // namespace Vel
