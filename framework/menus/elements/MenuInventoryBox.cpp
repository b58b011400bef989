/*
 * Works out which items, documents or objectives an inventory element has to show, and which of
 * them fall into its slots. RecalculateSize drives this: it fetches a new list for the box type,
 * settles numSlots, corrects the offset and then hands over to the base class. The slot getters
 * add offset to the slot and look into those stored lists, so they are as recent as the last
 * recalculation. Lists of items pass from FindItems through page filling and looping to the
 * category filter. FindSource gathers the data that such a list depends on, without storing
 * anything.
 */
#include "menus/elements/MenuInventoryBox.h"
#include "engine/canvas/Button.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/MatchingInvInteractionData.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/Container.h"
#include "inventory/Document.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/Objective.h"
#include "inventory/ObjectiveInstance.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/RuntimeObjectives.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Records.h"

REGISTER_TYPE(Vel::MenuInventoryBox)

namespace Vel
{

MenuInventoryBox::MenuInventoryBox()
{
    maxSlots = 10;
}

void MenuInventoryBox::OnDuplicated()
{
    MenuItemListElement::OnDuplicated();
    // FillPages divides by maxSlots and GetItemList takes maxSlots - 1 entries, so it must be at
    // least 1.
    maxSlots = std::max(maxSlots, 1);
    // Moves the single category into the list. std::exchange leaves -1 behind, so a second run
    // adds nothing. It has to come before the filter below, which then checks the moved ID too.
    if (limitToCategory && categoryID >= 0)
    {
        categoryIDs.push_back(std::exchange(categoryID, -1));
        VelDebug::Log("The inventory box element '" + title +
                      "' has been upgraded - please view it in the Menu Manager and Save.");
    }
    const InventoryManager& manager = *KickStarter::inventoryManager();
    // Drops the categories that don't apply to the kind of thing this box lists. For items, a list
    // that ends up empty means no limit at all, as LimitByCategory then returns everything.
    std::erase_if(categoryIDs,
                  [&](int id)
                  {
                      if (inventoryBoxType == Vel_InventoryBoxType::Objectives)
                          return !manager.IsInObjectivesCategory(id);
                      return ShowsDocuments() ? !manager.IsInDocumentsCategory(id) : !manager.IsInItemsCategory(id);
                  });

    // One key can't stand for several items.
    if (inventoryBoxType != Vel_InventoryBoxType::HotspotBased || maxSlots != 1) alternativeInputButton.clear();
}

void MenuInventoryBox::OnMenuTurnOn(Menu* menu)
{
    MenuItemListElement::OnMenuTurnOn(menu);
    // Forgets the container of the previous showing, or FindContainer could bring its items back
    // before another container is open.
    lastContainer = nullptr;
}

bool MenuInventoryBox::ShowsOneItem() const
{
    return inventoryBoxType == Vel_InventoryBoxType::DisplaySelected ||
           inventoryBoxType == Vel_InventoryBoxType::DisplayLastSelected;
}

UIPointerState MenuInventoryBox::GetUIPointerState() const
{
    const bool isOfPlayer =
        inventoryBoxType == Vel_InventoryBoxType::Default || inventoryBoxType == Vel_InventoryBoxType::CustomScript;
    // With single interactions, boxes of what the player carries react to a click whatever
    // uiPointerState says. Other types keep the configured state.
    const bool clicksOnly =
        isOfPlayer && KickStarter::settingsManager()->InventoryInteractions() == InventoryInteractions::Single;
    return clicksOnly ? UIPointerState::PointerClick : uiPointerState;
}

// --- Items ---

std::shared_ptr<InvInstance> MenuInventoryBox::GetInstance(int slot) const
{
    // Slots count from the first visible one: with an offset of 10, slot 3 is entry 13 of the
    // list. Padding entries from FillPages hold no item and give null.
    const int index = offset + slot;
    return InvInstance::IsValid(RecordAt(invInstances, index)) ? invInstances[index] : nullptr;
}

engine::Button* MenuInventoryBox::GetUIButtonWithItem(int itemID) const
{
    const UISlot* uiSlot = GetUISlot(GetItemSlot(itemID));
    return uiSlot ? uiSlot->uiButton.Get() : nullptr;
}

void MenuInventoryBox::SetOverrideContainer(Container* container)
{
    // Setting the same container again must not raise the close and open events a second time.
    if (container == overrideContainer) return;

    // The old container is reported closed while it is still set, and the new one is reported open
    // after the boxes have been reset. Passing null raises just the close event and returns the
    // box to the player's open container.
    if (overrideContainer) EventManager::Call_OnContainerOpenClose(overrideContainer, false);
    overrideContainer = container;
    PlayerMenus::ResetInventoryBoxes();
    if (container) EventManager::Call_OnContainerOpenClose(container, true);
}

Container* MenuInventoryBox::FindOpenContainer() const
{
    // The override wins even when the player has another container open. Unlike FindContainer,
    // this leaves lastContainer alone, so the const FindSource can use it.
    const PlayerInput* input = KickStarter::playerInput();
    return overrideContainer || !input ? overrideContainer : input->activeContainer;
}

Container* MenuInventoryBox::FindContainer()
{
    // An override is returned before anything is remembered, so lastContainer holds just
    // containers that the player has opened.
    if (overrideContainer) return overrideContainer;
    if (Container* open = FindOpenContainer()) return lastContainer = open;

    // Without an open container, the last one serves on if the menu appears along with containers.
    // In other menus the box turns empty at once.
    const bool closesWithContainer = parentMenu && parentMenu->appearType == AppearType::OnContainer;
    return closesWithContainer ? lastContainer.Get() : nullptr;
}

InvCollection::InvInstances MenuInventoryBox::FindItems()
{
    // The list is returned by value, so callers can pad, loop and filter it without touching the
    // real collections. The entries still point to the same item instances.
    const RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    const InvCollection& carried = *inventory.playerInvCollection;
    switch (inventoryBoxType)
    {
    case Vel_InventoryBoxType::HotspotBased: return FindUsableItems();
    case Vel_InventoryBoxType::CustomScript:
        return overrideContainer ? overrideContainer->invCollection->invInstances : carried.invInstances;
    case Vel_InventoryBoxType::Container:
    {
        const Container* container = FindContainer();
        return container ? container->invCollection->invInstances : InvCollection::InvInstances();
    }
    case Vel_InventoryBoxType::DisplaySelected:
        if (!InvInstance::IsValid(inventory.selectedInstance.get())) return {};
        return {inventory.selectedInstance};
    case Vel_InventoryBoxType::DisplayLastSelected:
    {
        // The last selected item must still be carried. Once it has left the player's inventory,
        // the box shows nothing rather than an item the player no longer has.
        const InvInstance* last = inventory.lastSelectedInstance.get();
        if (!InvInstance::IsValid(last) || !carried.Contains(last)) return {};
        return {inventory.lastSelectedInstance};
    }
    default: return carried.invInstances;
    }
}

/// On the hotspot or the item of its menu.
InvCollection::InvInstances MenuInventoryBox::FindUsableItems() const
{
    const bool combines = KickStarter::settingsManager()->InventoryInteractions() == InventoryInteractions::Multiple;
    // The menu's item counts just when items can have several interactions. Otherwise it stays
    // null and the hotspot decides.
    InvInstance* menuItem = parentMenu && combines ? parentMenu->forInvInstance.get() : nullptr;
    if (!InvInstance::IsValid(menuItem)) menuItem = nullptr;

    // With a limit, the item of the menu goes before its hotspot. If there is neither, nothing
    // matches and the list is empty.
    if (limitToDefinedInteractions || ForceLimitByReference())
    {
        if (menuItem) return menuItem->GetMatchingInvInteractionData(true)->InvInstances();
        if (!parentMenu || !parentMenu->forHotspot) return {};
        return parentMenu->forHotspot->GetMatchingInvInteractionData(true).InvInstances();
    }
    InvCollection::InvInstances items = KickStarter::runtimeInventory()->playerInvCollection->invInstances;
    // Without a limit, all carried items show except empty slots and the menu's own item. That one
    // stays if it has an interaction with itself.
    std::erase_if(items,
                  [&](const auto& item)
                  {
                      if (!InvInstance::IsValid(item.get())) return true;
                      return item.get() == menuItem && !item->invItem->DoesHaveInventoryInteraction(item->invItem);
                  });
    return items;
}

bool MenuInventoryBox::ForceLimitByReference()
{
    // Where cycling also runs through inventory items, the list is cut to matching items even if
    // limitToDefinedInteractions is off. Categories are then left out as well, see
    // CanBeLimitedByCategory.
    const SettingsManager& settings = *KickStarter::settingsManager();
    const SelectInteractions method = settings.SelectInteractionMethod();
    return settings.ChoosesHotspotFirst() && settings.cycleInventoryCursors &&
           (method == SelectInteractions::CyclingMenuAndClickingHotspot ||
            method == SelectInteractions::CyclingCursorAndClickingHotspot);
}

bool MenuInventoryBox::CanBeLimitedByCategory() const
{
    switch (inventoryBoxType)
    {
    case Vel_InventoryBoxType::HotspotBased: return !ForceLimitByReference();
    case Vel_InventoryBoxType::Container:
    case Vel_InventoryBoxType::SubObjectives: return false;
    default: return true;
    }
}

InvCollection::InvInstances MenuInventoryBox::GetItemList(bool doLimit)
{
    // The order matters: pages are filled before the looped entries are added, and the category
    // filter comes last because it needs the complete list. PlaceSelected passes false to get that
    // list unfiltered.
    InvCollection::InvInstances list = FindItems();
    FillPages(list);
    // With 6 items and 4 slots, the first 3 are appended to make 9 entries, so offset 5 shows
    // items 6, 1, 2 and 3. A list shorter than maxSlots is left as it is, which also keeps the
    // range below within bounds.
    if (canBeLooped && std::ssize(list) >= maxSlots)
    {
        // The last page goes on with the first items.
        const InvCollection::InvInstances first(list.begin(), list.begin() + maxSlots - 1);
        list.insert(list.end(), first.begin(), first.end());
    }
    return doLimit && CanBeLimitedByCategory() ? LimitByCategory(list, 0).limitedInvInstances : list;
}

void MenuInventoryBox::FillPages(InvCollection::InvInstances& list) const
{
    // Rounds the size up to whole pages: 11 items with 10 slots become 20 entries, the last 9 of
    // them empty. An empty list stays empty. Boxes for the selected item are left out, as they
    // list one item at most.
    if (!limitMaxScroll && !ShowsOneItem()) list.resize((list.size() + maxSlots - 1) / maxSlots * maxSlots);
}

MenuInventoryBox::LimitedItemList MenuInventoryBox::LimitByCategory(const InvCollection::InvInstances& list,
                                                                    int reverseItemIndex) const
{
    // Without a category limit the list passes through unchanged and the offset is 0.
    if (!limitToCategory || categoryIDs.empty()) return {list};

    LimitedItemList limited;
    InvCollection::InvInstances& kept = limited.limitedInvInstances;
    for (const auto& instance : list)
    {
        // Empty slots are kept here because they take up positions. A removed item raises the
        // offset as long as no more than reverseItemIndex entries are kept. For index 2 in A, x,
        // B, y, C, where x and y don't fit, the offset becomes 2, so visible position 2 is
        // position 4 of the full list.
        if (!InvInstance::IsValid(instance.get()) || FitsCategories(*instance)) kept.push_back(instance);
        else if (std::ssize(kept) <= reverseItemIndex) ++limited.offset;
    }
    // Filtering changes the length, so the pages have to be filled again.
    kept = RuntimeInventory::RemoveEmptySlots(std::move(kept));
    FillPages(kept);
    return limited;
}

// --- Documents and objectives ---

std::optional<std::vector<int>> MenuInventoryBox::GetCategoryLimit() const
{
    // No value means no limit. This differs from an empty vector, which is passed on when the
    // limit is on but no category is set.
    return limitToCategory ? std::optional(categoryIDs) : std::nullopt;
}

Document* MenuInventoryBox::GetDocument(int slot) const
{
    const int index = offset + slot;
    // Any box type may ask: one that doesn't show documents gets null. GetTitle relies on this to
    // fall through to objectives.
    const bool isThere = ShowsDocuments() && index >= 0 && index < std::ssize(documentIDs);
    return isThere ? KickStarter::inventoryManager()->GetDocument(documentIDs[index]) : nullptr;
}

int MenuInventoryBox::GetDocumentSlot(int documentID) const
{
    // Searches just the visible part, so a collected document that is scrolled out of view gives
    // -1 too.
    for (int slot = 0; slot < maxSlots; ++slot)
    {
        const Document* document = GetDocument(slot);
        if (document && document->ID == documentID) return slot;
    }
    return -1;
}

std::vector<std::shared_ptr<ObjectiveInstance>> MenuInventoryBox::GetObjectives() const
{
    const RuntimeObjectives& runtimeObjectives = *KickStarter::runtimeObjectives();
    std::vector<std::shared_ptr<ObjectiveInstance>> list;
    // The category limit applies to main objectives alone. For sub-objectives, the override goes
    // before the selected objective, and with neither the list stays empty.
    if (inventoryBoxType == Vel_InventoryBoxType::Objectives)
        list = runtimeObjectives.GetObjectives(objectiveDisplayType, GetCategoryLimit());
    else if (overrideMainObjective) list = runtimeObjectives.GetSubObjectives(overrideMainObjective->ID);
    else if (const ObjectiveInstance* selected = runtimeObjectives.SelectedObjective())
        list = selected->GetSubObjectives();

    // The stable sorts keep the given order among equal keys. ByStartTime sorts nothing and keeps
    // the order in which RuntimeObjectives returns them.
    if (objectiveSorting == ObjectiveSorting::ByUpdateTime)
        std::ranges::stable_sort(list, {}, &ObjectiveInstance::updateTime);
    else if (objectiveSorting == ObjectiveSorting::ByID)
        std::ranges::stable_sort(list, {}, &ObjectiveInstance::ObjectiveID);
    return list;
}

std::shared_ptr<ObjectiveInstance> MenuInventoryBox::GetObjective(int slot) const
{
    const int index = offset + slot;
    return RecordAt(objectives, index) ? objectives[index] : nullptr;
}

int MenuInventoryBox::GetObjectiveSlot(int objectiveID) const
{
    for (int slot = 0; slot < maxSlots; ++slot)
    {
        const auto objective = GetObjective(slot);
        if (objective && objective->ObjectiveID() == objectiveID) return slot;
    }
    return -1;
}

void MenuInventoryBox::SetOverrideMainObjective(Objective* objective)
{
    if (objective == overrideMainObjective) return;

    overrideMainObjective = objective;
    PlayerMenus::ResetInventoryBoxes();
}

// --- The slots ---

ElementSource MenuInventoryBox::FindSource() const
{
    ElementSource source = MenuItemListElement::FindSource();
    if (ShowsDocuments())
    {
        const RuntimeDocuments& documents = *KickStarter::runtimeDocuments();
        for (const int id : documents.GetCollectedDocumentIDs(GetCategoryLimit()))
        {
            // The read mark goes in beside the ID, since reading a document changes its colours
            // but not the list of IDs.
            source.Add(id);
            source.Add(markAlreadyRead && documents.HasBeenRead(id));
        }
        return source;
    }
    if (!ShowsItems())
    {
        for (const auto& objective : GetObjectives())
            source.Add(objective);
        return source;
    }

    const RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    // FindContainer would be wrong here, as it writes lastContainer and this method is const.
    const Container* container =
        inventoryBoxType == Vel_InventoryBoxType::Container ? FindOpenContainer() : overrideContainer.Get();
    // The container itself is part of the source, so switching between two empty containers still
    // makes a difference.
    source.Add(container);
    for (const auto& item : (container ? *container->invCollection : *inventory.playerInvCollection).invInstances)
        source.Add(item);
    if (ShowsOneItem())
    {
        source.Add(inventory.selectedInstance);
        source.Add(inventory.lastSelectedInstance);
    }
    if (inventoryBoxType == Vel_InventoryBoxType::HotspotBased && parentMenu)
    {
        source.Add(parentMenu->forHotspot);
        source.Add(parentMenu->forInvInstance);
        if (const Hotspot* hotspot = parentMenu->forHotspot)
        {
            // Whether a button is disabled can change while the hotspot stays the same, so each
            // state is added separately.
            for (const auto& button : hotspot->invButtons)
                source.Add(button && button->isDisabled);
        }
    }
    return source;
}

ElementSource MenuInventoryBox::FindEntry(int slot) const
{
    if (ShowsDocuments()) return ElementSource(GetDocument(slot));
    return ShowsItems() ? MenuItemListElement::FindEntry(slot) : ElementSource(GetObjective(slot));
}

void MenuInventoryBox::RecalculateSize(MenuSource source)
{
    // The list has to be ready before the base class runs, because it settles numSlots and the
    // offset.
    if (ShowsDocuments()) ListDocuments();
    else if (ShowsItems()) ListItems();
    else ListObjectives();
    MenuItemListElement::RecalculateSize(source);
}

void MenuInventoryBox::ListItems()
{
    invInstances = GetItemList(true);
    const int count = static_cast<int>(invInstances.size());
    // Interaction lists show as many slots as they have items, up to maxSlots. Other item boxes
    // keep all their slots, empty ones included.
    numSlots = inventoryBoxType == Vel_InventoryBoxType::HotspotBased ? std::min(count, maxSlots) : maxSlots;
    // Where unused slots are to disappear, 3 entries in a box of 10 leave 3 slots. They all fit
    // then, so scrolling goes back to the start.
    if (uiHideStyle == UIHideStyle::DisableObject && numSlots > count)
    {
        offset = 0;
        numSlots = count;
    }
    LimitOffset();
}

void MenuInventoryBox::SetNumSlots(int count)
{
    numSlots = std::min(maxSlots, count);
    LimitOffset();
}

void MenuInventoryBox::ListDocuments()
{
    documentIDs = KickStarter::runtimeDocuments()->GetCollectedDocumentIDs(GetCategoryLimit());
    SetNumSlots(static_cast<int>(documentIDs.size()));
    // Must follow SetNumSlots, since the colours depend on the final offset and on the new IDs.
    MarkRead();
}

void MenuInventoryBox::MarkRead()
{
    if (!markAlreadyRead) return;

    // Slots are reused while scrolling, so one that now shows an unread document, or none, must
    // get its normal colour back.
    for (int slot = 0; slot < std::ssize(uiSlots); ++slot)
    {
        const Document* document = GetDocument(slot);
        if (document && KickStarter::runtimeDocuments()->HasBeenRead(document))
            uiSlots[slot].SetColours(alreadyReadFontColour, alreadyReadFontHighlightedColour);
        else uiSlots[slot].RestoreColour();
    }
}

void MenuInventoryBox::ListObjectives()
{
    objectives = GetObjectives();
    SetNumSlots(static_cast<int>(objectives.size()));
}

std::string MenuInventoryBox::GetTitle(int slot, int language) const
{
    if (const Document* document = GetDocument(slot)) return document->GetTitleText(language);

    const auto objective = GetObjective(slot);
    return objective && objective->linkedObjective ? objective->linkedObjective->GetTitle(language) : std::string();
}

// --- Scrolling ---

int MenuInventoryBox::MaxSlotsForOffset() const
{
    // For items this counts padding and looped entries too, since invInstances already contains
    // them.
    if (ShowsDocuments()) return static_cast<int>(documentIDs.size());
    return static_cast<int>(ShowsItems() ? invInstances.size() : objectives.size());
}

bool MenuInventoryBox::CanBeShifted(Vel_ShiftInventory shiftType) const
{
    const int count = MaxSlotsForOffset();
    // A looped list has no end in either direction, so the direction doesn't matter, but it must
    // fill at least one page.
    if (canBeLooped && numSlots > 0) return count >= maxSlots;
    return MenuItemListElement::CanBeShifted(shiftType);
}

void MenuInventoryBox::Shift(Vel_ShiftInventory shiftType, int amount)
{
    // With fewer slots than maxSlots everything is already visible and there is nothing to scroll.
    // Documents and objectives never wrap around here, as GetItemList repeats the first entries
    // for items alone.
    if (numSlots >= maxSlots)
        MenuElement::Shift(shiftType, maxSlots, MaxSlotsForOffset(), amount, canBeLooped && ShowsItems());
}

} // namespace Vel
