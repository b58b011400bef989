/*
 * Turns clicks on the slots of an inventory element into actions. ProcessClick rejects clicks that
 * can't count, notes the clicked item, lets ClickEntry act by box type, and then plays the sound
 * and raises the event. Item clicks mostly go on to RuntimeInventory, while HandleDefaultClick and
 * ClickContainer decide what happens between the held item and the clicked one. HandleDefaultClick
 * ends in one handler for each interaction method. They share the inventory's selectedInstance,
 * which is the item the player holds and which many paths clear. The handlers therefore take their
 * own shared pointer to it first.
 */
#include "engine/canvas/Button.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/Container.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/ObjectiveInstance.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/RuntimeObjectives.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "menus/Menu.h"
#include "menus/MenuSystem.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuInventoryBox.h"
#include "scripting/ActionListAsset.h"

namespace Vel
{
namespace
{

bool IsItemAboutToBeDragged()
{
    const PlayerInput* input = KickStarter::playerInput();
    return input && input->GetDragState() == DragState::PreInventory;
}

bool IsValid(const std::shared_ptr<InvInstance>& invInstance)
{
    return InvInstance::IsValid(invInstance.get());
}

} // namespace

void MenuInventoryBox::ProcessClickUI(Menu* menu, int slot, MouseState mouseState)
{
    // The press has picked up the item already.
    if (!IsItemAboutToBeDragged() || GetUIPointerState() != UIPointerState::PointerClick)
        MenuItemListElement::ProcessClickUI(menu, slot, mouseState);
}

bool MenuInventoryBox::ProcessClick(Menu* menu, int slot, MouseState mouseState)
{
    // Clicks during a cutscene end here, without a sound or an event.
    if (KickStarter::stateHandler()->gameState() == GameState::Cutscene) return false;

    const engine::Selectable* button = GetSelectable(slot);
    // While items can be dragged, a slot whose button is not interactable must not react.
    // Interaction lists and boxes without items are exempt from this check.
    const bool dragsItems = inventoryBoxType != Vel_InventoryBoxType::HotspotBased && ShowsItems() &&
                            KickStarter::settingsManager()->InventoryDragDrop();
    if (dragsItems && button && !button->isInteractable) return false;

    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    // Has to be set before ClickEntry, which may change what the slot holds. Clicking an empty
    // slot stores null.
    if (mouseState == MouseState::SingleClick) inventory.lastClickedInstance = GetInstance(slot);

    const bool isHandled = ClickEntry(menu, slot, mouseState);
    // Checked after the click, as it is the click that may select the item. A press that begins a
    // drag makes no click sound, though it was handled.
    const bool isPickedUp = IsItemAboutToBeDragged() && IsValid(inventory.selectedInstance);
    if (isHandled && !isPickedUp) PlayClickSound();

    // Listeners hear of the click even when nothing has come of it.
    EventManager::Call_OnMenuElementClick(menu, this, slot, static_cast<int>(mouseState));
    return isHandled;
}

bool MenuInventoryBox::ClickEntry(Menu* menu, int slot, MouseState mouseState)
{
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    switch (inventoryBoxType)
    {
    case Vel_InventoryBoxType::CustomScript:
        // The box does nothing itself here: the script gets the click, and it counts as handled
        // whatever the script does.
        MenuSystem::OnElementClick(menu, this, slot, static_cast<int>(mouseState));
        return true;
    case Vel_InventoryBoxType::CollectedDocuments:
        // Opening the document and running the action list are independent, so a box can do
        // either, both or neither. Objectives below work the same way.
        if (autoOpenDocument) KickStarter::runtimeDocuments()->OpenDocument(GetDocument(slot));
        if (actionListOnClick) actionListOnClick->Interact();
        return true;
    case Vel_InventoryBoxType::Objectives:
        if (autoOpenDocument) KickStarter::runtimeObjectives()->SetSelectedObjective(GetObjective(slot));
        if (actionListOnClick) actionListOnClick->Interact();
        return true;
    case Vel_InventoryBoxType::HotspotBased:
    {
        const bool isHandled = inventory.ProcessInventoryBoxClick(menu, this, slot, mouseState);
        // The menus close just after a click that did something, so a click without effect leaves
        // the choice open.
        if (isHandled && KickStarter::stateHandler()->IsInGameplay() &&
            KickStarter::settingsManager()->alwaysCloseInteractionMenus)
            KickStarter::playerMenus()->CloseInteractionMenus();
        return isHandled;
    }
    default: return inventory.ProcessInventoryBoxClick(menu, this, slot, mouseState);
    }
}

bool MenuInventoryBox::CanPreventClicks() const
{
    // Other box types ignore preventInteractions and preventSelection, because AllowInteractions
    // and AllowSelection are then true whatever the fields say.
    return inventoryBoxType == Vel_InventoryBoxType::Default || inventoryBoxType == Vel_InventoryBoxType::Container;
}

// --- Items ---

bool MenuInventoryBox::HandleDefaultClick(MouseState mouseState, int slot)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    // Taken before the menus close and the highlight goes, so the steps below work with the item
    // held at the time of the click.
    const std::shared_ptr<InvInstance> selected =
        IsValid(inventory.selectedInstance) ? inventory.selectedInstance : nullptr;
    const bool isSingle = settings.InventoryInteractions() == InventoryInteractions::Single;
    if (!isSingle)
    {
        // A value, even false, ends the click here. No value means that cycling has no say and the
        // usual handling goes on.
        if (const std::optional<bool> result = ClickCycled(mouseState, slot)) return *result;
    }
    if (KickStarter::stateHandler()->IsOnlyTalking()) return false;

    KickStarter::playerMenus()->CloseInteractionMenus();
    inventory.HighlightItemOffInstant();

    // The held item may come from a container or another collection. Such an item has to be moved
    // into the player's inventory, not just put back.
    const bool isFromElsewhere = selected && selected->GetSource() != inventory.playerInvCollection.get();
    if (inventoryBoxType == Vel_InventoryBoxType::Default)
    {
        Container* source = selected ? selected->GetSourceContainer() : nullptr;
        // Asked before anything is moved, so a refused item stays selected and stays in its
        // container.
        if (source && !inventory.CanTransferContainerItemsToInventory(source, selected.get())) return false;
        // An item from elsewhere is placed even on an occupied slot, where an item of the player's
        // own would go on to be combined with the one there. offset + slot is the position in the
        // list as shown.
        if (isFromElsewhere || !GetInstance(slot)) return PlaceSelected(offset + slot, isFromElsewhere);
    }
    else if (inventoryBoxType == Vel_InventoryBoxType::Container)
    {
        const PlayerInput* input = KickStarter::playerInput();
        const Container* shown = overrideContainer;
        if (!shown && input) shown = input->activeContainer;
        // An item from outside this container is refused here. ClickContainer takes that false as
        // its cue to put the item in.
        if (selected && selected->GetSourceContainer() != shown) return false;
    }
    else if (isFromElsewhere) return false;

    // Single interactions use the context-sensitive handler, whatever interactionMethod is set to.
    switch (isSingle ? Vel_InteractionMethod::ContextSensitive : settings.interactionMethod)
    {
    case Vel_InteractionMethod::CustomScript: return true;
    case Vel_InteractionMethod::ContextSensitive: return ClickContextSensitive(mouseState, slot);
    case Vel_InteractionMethod::ChooseInteractionThenHotspot:
        return mouseState == MouseState::SingleClick && ClickWithVerb(slot);
    case Vel_InteractionMethod::ChooseHotspotThenInteraction: return ClickForInteraction(mouseState, slot);
    }
    return false;
}

/// Where items have several interactions, the player may have gone to one of them. None to go on as usual.
std::optional<bool> MenuInventoryBox::ClickCycled(MouseState mouseState, int slot)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    PlayerMenus& menus = *KickStarter::playerMenus();
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    // An open interaction menu means that an interaction is being chosen already, so the click
    // runs it on this item. The menus are closed first.
    if (menus.interactionMenuIsOn)
    {
        menus.CloseInteractionMenus();
        return ClickInvItemToInteract(GetInstance(slot));
    }
    if (!settings.GoesThroughCursors()) return std::nullopt;

    // A new choice is possible while nothing is held, or at any time if cycling includes the
    // inventory items.
    const bool choosesAnew = settings.cycleInventoryCursors || !IsValid(inventory.selectedInstance);
    const bool autoCycles = mouseState == MouseState::SingleClick && settings.autoCycleWhenInteract;
    // Must come before the interaction runs below, as that leaves the method.
    if (autoCycles && choosesAnew && interaction) interaction->PreAutoCycle();
    if (mouseState != MouseState::RightClick && choosesAnew)
    {
        menus.CloseInteractionMenus();
        return ClickInvItemToInteract(GetInstance(slot));
    }
    // Reached while an item is held and cycling leaves inventory items out. The item under the
    // cursor gets its interaction restored, and the held one is not used.
    if (autoCycles)
    {
        if (!IsValid(inventory.hoverInstance)) return false;
        inventory.hoverInstance->RestoreInteraction();
        return true;
    }
    if (mouseState == MouseState::RightClick || settings.cycleInventoryCursors) return false;
    return std::nullopt;
}

bool MenuInventoryBox::ClickInvItemToInteract(const std::shared_ptr<InvInstance>& invInstance)
{
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    // An empty slot still counts as handled, so the click isn't passed on to the usual handling.
    if (!IsValid(invInstance) || !interaction) return true;

    const int otherID = invInstance->GetActiveInvButtonID();
    // -1 means that no inventory item has been chosen, so the active icon is used. Any other value
    // is the ID of the item to combine with.
    if (otherID == -1)
    {
        invInstance->Use(interaction->GetActiveUseButtonIconID());
        return true;
    }
    // The player needn't hold the other item, so an instance with a count of 1 stands in for it.
    // It lives until this method returns.
    const auto other = std::make_shared<InvInstance>(otherID, 1);
    invInstance->Combine(other.get(), false);
    return true;
}

/// Puts what the player holds into the inventory, at the place that it would have without a limit to categories.
bool MenuInventoryBox::PlaceSelected(int index, bool isFromElsewhere)
{
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    const std::shared_ptr<InvInstance> selected = inventory.selectedInstance;
    if (!IsValid(selected)) return false;

    // An item of the player's own that can't be reordered is just deselected and keeps its place.
    // One from elsewhere has to be inserted in either case.
    const bool canReorder = KickStarter::settingsManager()->canReorderItems;
    if (canReorder || isFromElsewhere)
    {
        // The box couldn't show an item outside its categories, so it is refused and stays
        // selected.
        if (!FitsCategories(*selected)) return false;

        // The click gives a position among the shown items, and the hidden ones before it have to
        // be added. If two hidden items lie before position 2, the item goes to 4. Without
        // reordering it goes to the end instead.
        if (canReorder) index += LimitByCategory(GetItemList(false), index).offset;
        else index = static_cast<int>(inventory.localItems().size());
        inventory.playerInvCollection->Insert(selected, index);
    }
    // Deselecting comes after the insertion. It also happens when nothing was inserted, which is
    // how an item is put back.
    inventory.SetNull();
    return true;
}

bool MenuInventoryBox::SelectSlot(int slot) const
{
    const auto item = GetInstance(slot);
    // False lets a caller do something else: ClickForInteraction opens the interactions instead.
    if (!AllowSelection() || !item) return false;

    KickStarter::runtimeInventory()->SelectItem(item, SelectItemMode::Use);
    return true;
}

bool MenuInventoryBox::ClickContextSensitive(MouseState mouseState, int slot)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const bool cyclesModes =
        KickStarter::cursorManager()->lookUseCursorAction == LookUseCursorAction::RightClickCyclesModes;
    const PlayerCursor* cursor = KickStarter::playerCursor();
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    const std::shared_ptr<InvInstance> selected = inventory.selectedInstance;
    const std::shared_ptr<InvInstance> item = GetInstance(slot);

    if (mouseState == MouseState::RightClick)
    {
        if (IsValid(selected))
        {
            if (!AllowSelection()) return false;
            // Right-clicking the held item itself takes one step off its stack if it stacks that
            // way. Any other right-click lets go of it.
            if (selected == item && selected->ItemStackingMode() == ItemStackingMode::Stack) selected->RemoveStack();
            else inventory.SetNull();
            return true;
        }
        // When the right button switches the cursor mode, it can't examine as well. Examining then
        // happens by a left click, further below.
        if (!item || cyclesModes || !AllowInteractions()) return false;

        item->Examine();
        return true;
    }
    if (mouseState != MouseState::SingleClick || !item) return false;

    if (IsValid(selected))
    {
        // Combining goes first, even if the item is clicked with itself. The cases after it are
        // for boxes that prevent interactions.
        if (AllowInteractions())
        {
            selected->Combine(item.get(), false);
            return true;
        }
        if (selected == item) return SelectSlot(slot);
        // What is left is joining two instances of the same item, which needs both selection and
        // reordering to be allowed.
        if (!AllowSelection() || !settings.canReorderItems || selected->itemID != item->itemID) return false;

        // FailTransfer keeps the insertion from swapping or shifting what is in the slot. The
        // selection is cleared whether or not the two were joined.
        inventory.playerInvCollection->Insert(selected, offset + slot, OccupiedSlotBehaviour::FailTransfer);
        inventory.SetNull();
        return true;
    }
    if (!AllowInteractions()) return SelectSlot(slot);

    // Use is told whether the item may be selected, so a box with preventSelection still runs its
    // interactions.
    if (cyclesModes && cursor && cursor->ContextCycleExamine()) item->Examine();
    else item->Use(AllowSelection());
    return true;
}

bool MenuInventoryBox::ClickWithVerb(int slot)
{
    const std::shared_ptr<InvInstance> selected = KickStarter::runtimeInventory()->selectedInstance;
    const std::shared_ptr<InvInstance> item = GetInstance(slot);
    const PlayerCursor* cursor = KickStarter::playerCursor();
    if (!item || !cursor) return false;

    const int verb = cursor->GetSelectedCursor();
    // Without a verb a click selects the item, unless selectInvWithUnhandled is on. In that case
    // it goes on to the verb ID below.
    if (verb == PlayerCursor::noVerb && !KickStarter::settingsManager()->selectInvWithUnhandled)
        return SelectSlot(slot);
    // Here the held item acts as the verb. Clicking it on itself selects it again instead of
    // combining it.
    if (verb == PlayerCursor::selectedItem && IsValid(selected))
    {
        if (selected == item) return SelectSlot(slot);
        if (!AllowInteractions()) return false;

        selected->Combine(item.get(), false);
        return true;
    }
    if (!AllowInteractions()) return SelectSlot(slot);

    const int verbID = cursor->GetSelectedCursorID();
    // A negative ID stands for no usable verb, so nothing happens to the item.
    if (verbID < 0) return false;

    item->Use(verbID);
    return true;
}

bool MenuInventoryBox::ClickForInteraction(MouseState mouseState, int slot)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    const std::shared_ptr<InvInstance> selected = inventory.selectedInstance;
    const std::shared_ptr<InvInstance> item = GetInstance(slot);

    if (mouseState == MouseState::RightClick)
    {
        // A right-click can do no more than let go of the held item, and just where selection is
        // allowed.
        if (!IsValid(selected) || !AllowSelection()) return false;
        inventory.SetNull();
        return true;
    }
    if (mouseState != MouseState::SingleClick || !item) return false;

    if (IsValid(selected))
    {
        // If interactions are prevented, clicking the held item again puts it down. Clicking
        // another item does nothing.
        if (AllowInteractions()) selected->Combine(item.get(), false);
        else if (selected == item && AllowSelection()) inventory.SetNull();
        else return false;
        return true;
    }
    if (!AllowInteractions()) return SelectSlot(slot);

    // Where a press may turn into a drag, the item is picked up at once. If the box prevents
    // selection, SelectSlot fails and the interactions are shown after all.
    const bool picksUp = settings.dragThreshold > 0 && settings.InventoryDragDrop() && settings.inventoryDropLookNoDrag;
    if (!picksUp || !SelectSlot(slot)) inventory.ShowInteractions(item);
    return true;
}

// --- Containers ---

bool MenuInventoryBox::ClickContainer(MouseState mouseState, int slot)
{
    const PlayerInput* input = KickStarter::playerInput();
    Container* container = overrideContainer;
    if (!container && input) container = input->activeContainer;
    // A box may still show the items of a closed container while its menu disappears, see
    // FindContainer. Clicks on them end here, as no container is open any more.
    if (!container) return false;

    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    InvCollection& content = *container->invCollection;
    const std::shared_ptr<InvInstance> selected = inventory.selectedInstance;
    // Read from the container itself rather than from the list that the box has stored.
    const std::shared_ptr<InvInstance> clicked = content.GetInstanceAtIndex(offset + slot);

    if (mouseState == MouseState::RightClick)
    {
        // A right-click on an item is an interaction if these are allowed. Otherwise it acts on
        // the held item, as it does on an empty slot.
        if (AllowInteractions() && IsValid(clicked)) return HandleDefaultClick(mouseState, slot);
        if (!IsValid(selected)) return false;

        if (selected == clicked && selected->ItemStackingMode() == ItemStackingMode::Stack) selected->RemoveStack();
        else inventory.SetNull();
        return true;
    }
    if (mouseState != MouseState::SingleClick) return false;

    if (IsValid(selected))
    {
        // Each further click on the selected stack takes one more of it. This must come before the
        // default click, which would combine the item with itself.
        if (selected == clicked && selected->CanStack())
        {
            selected->AddStack();
            return true;
        }
        // If the two items have nothing to do with each other, the default click returns false and
        // the held item is put into the container instead.
        if (AllowInteractions() && IsValid(clicked) && HandleDefaultClick(mouseState, slot)) return true;

        // The local pointer keeps the item alive after the selection is cleared.
        inventory.SetNull();
        const bool isLimited = content.maxSlots >= 1;
        // In a container limited to 10 slots, offset 8 and slot 3 give 11, which is past its end,
        // so -1 is passed instead. A limit below 1 means no limit, and any position is kept.
        const int index = isLimited && offset + slot >= content.maxSlots ? -1 : offset + slot;
        // Swapping is meant for limited containers with swapIfFull. Otherwise the items in the way
        // move along.
        content.Insert(selected, index,
                       isLimited && container->swapIfFull ? OccupiedSlotBehaviour::SwapItems
                                                          : OccupiedSlotBehaviour::ShiftItems);
        return true;
    }
    if (!IsValid(clicked)) return false;

    // With SelectItemOnly, an item is treated like one in the inventory. In other modes, or if
    // interactions are prevented, a click takes it.
    if (containerSelectMode == ContainerSelectMode::SelectItemOnly && AllowInteractions())
        return HandleDefaultClick(mouseState, slot);
    Take(clicked);
    return true;
}

} // namespace Vel
