/*
 * Keeps the state of one stack: its count, property values, overridden looks, and which of its
 * item's interactions are enabled. The design stays in the InvItem, which is only pointed to. To
 * move items, transferCount is set, then Split copies the stack, takes that many from it and
 * leaves news for the caller to tell. The enabled lists are derived from the sets of disabled IDs
 * and have to be rebuilt after each change to a set.
 */
#include "inventory/InvInstance.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorIcon.h"
#include "interaction/hotspots/MatchingInvInteractionData.h"
#include "inventory/Container.h"
#include "inventory/InvCombineInteraction.h"
#include "inventory/InvInteraction.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/InventoryNews.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"

REGISTER_TYPE(Vel::InvInstance)

namespace Vel
{
namespace
{

template <class Key>
InvItem* FindItem(const Key& key)
{
    const InventoryManager* manager = KickStarter::inventoryManager();
    return manager->GetItem(key);
}

} // namespace

bool InvInstance::IsValid(const InvInstance* invInstance)
{
    return invInstance && invInstance->count >= 1 && invInstance->itemID >= 0 && invInstance->invItem;
}

InvInstance::InvInstance(Vel::InvItem* invItem, int count) : itemID(invItem ? invItem->id : -1), invItem(invItem)
{
    TakeDefaults();
    const bool isSingle = invItem && !invItem->canCarryMultiple;
    this->count = isSingle ? 1 : LimitCount(count);
}

InvInstance::InvInstance(int itemID, int count) : InvInstance(FindItem(itemID), count)
{
    // The other constructor sets -1 when there is no such item; the ID that was asked for is kept
    // even then, though the stack stays invalid.
    this->itemID = itemID;
}

InvInstance::InvInstance(const std::string& itemName, int count) : InvInstance(FindItem(itemName), count) {}

/// One that can't be carried in multiples keeps the designer's count.
InvInstance::InvInstance(const ContainerItem& containerItem) : InvInstance(containerItem.linkedID, containerItem.count)
{
    // LimitCount has no upper limit for such an item, so a count of 3, cut to 1 by the constructor
    // before, is 3 again.
    count = LimitCount(containerItem.count);
}

InvInstance::InvInstance(int itemID, int count, const std::string& propertyData,
                         const std::string& disabledInteractionData, const std::string& disabledCombineData,
                         std::string sceneItemRememberData)
    : InvInstance(itemID, count)
{
    // Saved data comes after the defaults, which would otherwise overwrite it.
    LoadPropertyData(propertyData);
    LoadDisabledInteractionData(disabledInteractionData);
    LoadDisabledCombineData(disabledCombineData);
    this->sceneItemRememberData = std::move(sceneItemRememberData);
}

InvInstance::InvInstance(const InvInstance& source) : engine::Object(), std::enable_shared_from_this<InvInstance>()
{
    if (!IsValid(&source))
    {
        count = -1;
        return;
    }

    itemID = source.itemID;
    invItem = source.invItem;
    invVars = InvVar::Copy(source.invVars);
    // These are pointers, so copy and source share one set of disabled IDs, while each has its own
    // enabled list. A change through one reaches the list of the other only when that one rebuilds
    // it.
    disabledInteractionIDs = source.disabledInteractionIDs;
    disabledCombineIDs = source.disabledCombineIDs;
    cursorIcon = source.cursorIcon;
    matchingInvInteractionData = source.matchingInvInteractionData;
    lastInteractionIndex = source.lastInteractionIndex;
    // Needs invItem to be set, since the limit is read from it. A pending transferCount isn't
    // taken over.
    SetCount(source.count);
    overrideTex = source.overrideTex;
    overrideActiveTex = source.overrideActiveTex;
    overrideSelectedTex = source.overrideSelectedTex;
    overrideLabel = source.overrideLabel;
    treatOverridesAsSeparate = source.treatOverridesAsSeparate;
    sceneItemRememberData = source.sceneItemRememberData;
    UpdateInteractionsRecord();
    UpdateCombineInteractionsRecord();
}

void InvInstance::TakeDefaults()
{
    if (!invItem) return;

    invItem->Upgrade();
    ResetProperties();
    GenerateDefaultDisabledInteractionIDs();
    GenerateDefaultDisabledCombineIDs();
}

// --- How many ---

int InvInstance::LimitCount(int value) const
{
    // With a maxCount of 10, 12 becomes 10 and -3 becomes 0. For an item that can't be carried in
    // multiples, 12 stays 12.
    const bool isLimited = invItem && invItem->canCarryMultiple;
    return std::max(isLimited ? std::min(value, invItem->maxCount) : value, 0);
}

void InvInstance::SetCount(int value)
{
    count = LimitCount(value);
}

int InvInstance::TransferCount() const
{
    // Nothing chosen means everything: of 5 items, a transferCount of 0 gives 5, 2 gives 2, and 8
    // gives 5.
    return transferCount > 0 ? std::min(transferCount, count) : count;
}

void InvInstance::SetTransferCount(int value)
{
    // The count can be -1 in a copy of an invalid stack, and clamp needs an upper bound that is
    // not below the lower.
    transferCount = std::clamp(value, 0, std::max(count, 0));
}

int InvInstance::Capacity() const
{
    return invItem ? invItem->maxCount - count : 0;
}

Vel::ItemStackingMode InvInstance::ItemStackingMode() const
{
    const bool isStack = count >= 2 && invItem && invItem->canCarryMultiple && invItem->maxCount >= 2;
    return isStack ? invItem->itemStackingMode : Vel::ItemStackingMode::All;
}

int InvInstance::GetInventoryDisplayCount() const
{
    // What stays behind while part is in hand: 5 with 2 chosen shows 3. RemoveStack can leave
    // transferCount below 0, which must not add to the number.
    return count - std::max(transferCount, 0);
}

std::shared_ptr<InvInstance> InvInstance::Split(InventoryNews& news)
{
    auto part = std::make_shared<InvInstance>(*this);
    if (!IsValid(this)) return part;

    // The source is looked up before the count goes down: with all items taken, the stack would be
    // invalid and found nowhere.
    InvCollection* source = GetSource();
    // Of 5 items with a transferCount of 2, 2 go to the part and 3 stay. The choice is then reset,
    // so that the next split starts from all.
    part->count = TransferCount();
    count -= part->count;
    transferCount = 0;
    news.Add(source, weak_from_this().lock(), InventoryEventType::Remove, part->count);
    return part;
}

std::shared_ptr<InvInstance> InvInstance::CreateTransferInstance()
{
    InventoryNews news;
    const auto part = Split(news);
    // Told only after both counts are right, so that listeners see the finished split.
    news.Tell();
    return part;
}

void InvInstance::Clear(int amount)
{
    if (!IsValid(this)) return;

    // The part that is split off is dropped, and its items with it. 0, a negative amount or more
    // than there are clears the whole stack.
    transferCount = amount;
    CreateTransferInstance();
}

bool InvInstance::CanStack() const
{
    return ItemStackingMode() == Vel::ItemStackingMode::Stack && count != transferCount;
}

void InvInstance::AnnounceSelection()
{
    EventManager::Call_OnChangeInventory(nullptr, this, InventoryEventType::Select, -1);
}

void InvInstance::AddStack()
{
    const int before = transferCount;
    SetTransferCount(transferCount + 1);
    if (transferCount != before) AnnounceSelection();
}

void InvInstance::RemoveStack()
{
    transferCount--;
    // To TransferCount, 0 would mean the whole stack, so for a selected one SetNull is called
    // rather than announcing it with none chosen.
    if (transferCount <= 0 && IsSelected()) KickStarter::runtimeInventory()->SetNull();
    else AnnounceSelection();
}

// --- Where it lies, and what it can be merged with ---

bool InvInstance::IsMatch(const InvInstance* other, bool checkProperties) const
{
    if (!IsValid(other) || invItem != other->invItem) return false;
    if (!checkProperties) return true;

    const bool looksTheSame = overrideActiveTex == other->overrideActiveTex && overrideTex == other->overrideTex &&
                              overrideSelectedTex == other->overrideSelectedTex &&
                              overrideLabel == other->overrideLabel;
    // One of the two asking for it is enough; if neither does, different looks don't hinder a
    // match.
    if ((treatOverridesAsSeparate || other->treatOverridesAsSeparate) && !looksTheSame) return false;

    return std::ranges::equal(invVars, other->invVars,
                              [](const auto& one, const auto& another) { return one->HasSameValue(*another); });
}

InvCollection* InvInstance::GetSource() const
{
    if (!IsValid(this)) return nullptr;

    // The player's items are searched first, then recipe ingredients, then containers, which are
    // searched even without a runtime inventory. An emptied stack has no source.
    if (const RuntimeInventory* inventory = KickStarter::runtimeInventory())
    {
        if (inventory->playerInvCollection->Contains(this)) return inventory->playerInvCollection.get();
        for (const auto& ingredients : inventory->ingredientCollections)
        {
            if (ingredients.InvCollection->Contains(this)) return ingredients.InvCollection.get();
        }
    }
    const Container* container = GetSourceContainer();
    return container ? container->invCollection.get() : nullptr;
}

Container* InvInstance::GetSourceContainer() const
{
    return InvCollection::GetSourceContainer(this);
}

// --- Properties ---

InvVar* InvInstance::GetProperty(int id) const
{
    return InvVar::Find(invVars, id);
}

InvVar* InvInstance::GetProperty(const std::string& name) const
{
    return InvVar::Find(invVars, name);
}

void InvInstance::ResetProperties()
{
    // Replaces the whole list: values changed since, or loaded, are lost.
    if (invItem) invVars = InvVar::Copy(invItem->vars);
}

// --- How it looks ---

engine::Texture* InvInstance::Tex() const
{
    return overrideTex ? overrideTex : invItem ? invItem->tex : nullptr;
}

engine::Texture* InvInstance::ActiveTex() const
{
    return overrideActiveTex ? overrideActiveTex : invItem ? invItem->activeTex : nullptr;
}

engine::Texture* InvInstance::SelectedTex() const
{
    return overrideSelectedTex ? overrideSelectedTex : invItem ? invItem->selectedTex : nullptr;
}

Vel::CursorIcon* InvInstance::CursorIcon()
{
    if (!cursorIcon && invItem)
    {
        // Made at the first call, then kept. A stack copied after that shares the icon with its
        // source.
        cursorIcon = std::make_shared<Vel::CursorIcon>();
        cursorIcon->Copy(invItem->cursorIcon, true);
    }
    return cursorIcon.get();
}

bool InvInstance::HasCursorIcon()
{
    return Tex() || CursorIconBase::IsValid(CursorIcon());
}

bool InvInstance::CanBeAnimated()
{
    const Vel::CursorIcon* icon = CursorIcon();
    return ActiveTex() || (CursorIconBase::IsValid(icon) && icon->isAnimated);
}

// --- Enabled interactions ---

namespace
{

template <class Interaction>
std::set<int> FindDisabledOnStart(const std::vector<std::shared_ptr<Interaction>>& interactions)
{
    std::set<int> ids;
    for (const auto& interaction : interactions)
    {
        if (interaction && interaction->disabledOnStart) ids.insert(interaction->ID());
    }
    return ids;
}

template <class Interaction>
std::vector<std::shared_ptr<Interaction>> WithoutDisabled(const std::vector<std::shared_ptr<Interaction>>& interactions,
                                                          const std::set<int>& disabledIDs)
{
    std::vector<std::shared_ptr<Interaction>> enabled;
    for (const auto& interaction : interactions)
    {
        if (interaction && !disabledIDs.contains(interaction->ID())) enabled.push_back(interaction);
    }
    return enabled;
}

template <class Interaction, class Condition>
int FindPosition(const std::vector<std::shared_ptr<Interaction>>& interactions, Condition condition)
{
    const auto found = std::ranges::find_if(interactions, [&](const auto& one) { return one && condition(*one); });
    return found == interactions.end() ? -1 : static_cast<int>(found - interactions.begin());
}

} // namespace

void InvInstance::GenerateDefaultDisabledInteractionIDs()
{
    // Allocated before the return for a missing item, so the pointer is never null after this
    // call.
    disabledInteractionIDs = std::make_shared<std::set<int>>();
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!invItem) return;

    // With Single, disabledOnStart is ignored: the set stays empty and all interactions are
    // enabled.
    if (settings->InventoryInteractions() != InventoryInteractions::Single)
        *disabledInteractionIDs = FindDisabledOnStart(invItem->interactions);
    UpdateInteractionsRecord();
}

void InvInstance::GenerateDefaultDisabledCombineIDs()
{
    disabledCombineIDs = std::make_shared<std::set<int>>();
    if (!invItem) return;

    *disabledCombineIDs = FindDisabledOnStart(invItem->combineInteractions);
    UpdateCombineInteractionsRecord();
}

void InvInstance::UpdateInteractionsRecord()
{
    enabledInteractions.clear();
    if (invItem) enabledInteractions = WithoutDisabled(invItem->interactions, *disabledInteractionIDs);
}

void InvInstance::UpdateCombineInteractionsRecord()
{
    enabledCombineInteractions.clear();
    if (invItem) enabledCombineInteractions = WithoutDisabled(invItem->combineInteractions, *disabledCombineIDs);
}

/// What the player chose last stays chosen, though its place changes.
void InvInstance::SetState(std::set<int>& disabledIDs, int id, bool state, int position)
{
    // Only a real change moves the index, so repeating a call has no further effect on it. With
    // lastInteractionIndex at 2, disabling position 0 gives 1 and enabling it again gives 2;
    // position 3 leaves it alone.
    const bool hasChanged = state ? disabledIDs.erase(id) > 0 : disabledIDs.insert(id).second;
    if (hasChanged && position >= 0 && position <= lastInteractionIndex) lastInteractionIndex += state ? 1 : -1;
}

void InvInstance::SetInteractionState(int id, bool state, bool useCursorID)
{
    if (!invItem) return;

    const auto& all = invItem->interactions;
    // With useCursorID the given ID is that of an icon, and is exchanged for the first interaction
    // that has it. When none has, it is used as an interaction ID after all.
    const int byVerb = useCursorID ? FindPosition(all, [=](const auto& one) { return one.IconID() == id; }) : -1;
    if (byVerb >= 0) id = all[byVerb]->ID();

    SetState(*disabledInteractionIDs, id, state, FindPosition(all, [=](const auto& one) { return one.ID() == id; }));
    UpdateInteractionsRecord();
}

void InvInstance::SetCombineInteractionState(int id, bool state, bool useItemID)
{
    if (!invItem) return;

    const auto& all = invItem->combineInteractions;
    const int byItem = useItemID ? FindPosition(all, [=](const auto& one) { return one.combineID == id; }) : -1;
    if (byItem >= 0) id = all[byItem]->ID();

    const int position = FindPosition(all, [=](const auto& one) { return one.ID() == id; });
    const int verbs = static_cast<int>(enabledInteractions.size());
    // Combinations are placed after the enabled interactions: with 3 of those, position 1 becomes
    // 4. An ID that isn't there must stay -1, as 3 - 1 would be the place of another interaction.
    SetState(*disabledCombineIDs, id, state, position < 0 ? -1 : verbs + position);
    UpdateCombineInteractionsRecord();
}

} // namespace Vel
