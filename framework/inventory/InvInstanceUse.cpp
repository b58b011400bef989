/*
 * Carries out what the player does with a stack: selecting, examining, using, combining, going
 * through its interactions and placing it in a scene. Most actions look for a matching action
 * list, raise an event and run the list, with an unhandled one as the last resort. Scripts and
 * event handlers can change the selection or the inventory meanwhile, so stacks and lists are held
 * in local variables first. Going through interactions relies on matching data that has to be
 * built before the active item can be read.
 */
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/hotspots/InteractionCycle.h"
#include "interaction/hotspots/MatchingInvInteractionData.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/InvCombineInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/InvInteraction.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/InventoryNews.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/SceneItem.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"
#include "scripting/Records.h"

namespace Vel
{

// --- Selection ---

bool InvInstance::IsSelected() const
{
    const RuntimeInventory* inventory = KickStarter::runtimeInventory();
    // Compared by address, so a copy with the same item and count does not pass for the selected
    // stack.
    return inventory->selectedInstance.get() == this;
}

void InvInstance::SetSelectItemMode(Vel::SelectItemMode mode)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    selectItemMode = settings->CanGiveItems() ? mode : Vel::SelectItemMode::Use;
}

void InvInstance::Select(Vel::SelectItemMode mode)
{
    // For a stack that no shared pointer owns, `lock` gives null where `shared_from_this` would
    // throw.
    if (IsValid(this)) KickStarter::runtimeInventory()->SelectItem(weak_from_this().lock(), mode);
}

void InvInstance::Deselect()
{
    if (IsSelected()) KickStarter::runtimeInventory()->SetNull();
}

// --- Use and examine ---

static void RunInteractionOf(InvInstance& item, int iconID, ActionListAsset* actionList)
{
    // Taken before the event, so that a handler that changes the item doesn't change which list
    // runs.
    const engine::Ref<ActionListAsset> list = actionList;
    EventManager::Call_OnUseInventory(&item, iconID);
    AdvGame::RunActionListAsset(list);
}

void InvInstance::Examine()
{
    const CursorManager* cursor = KickStarter::cursorManager();
    if (!IsValid(this) || !invItem->lookActionList) return;

    RunInteractionOf(*this, cursor->lookCursor_ID, invItem->lookActionList);
}

void InvInstance::Use(bool selectIfUnhandled)
{
    if (!IsValid(this) || KickStarter::stateHandler()->IsOnlyTalking()) return;

    const auto self = weak_from_this().lock(); // the selection may be all that holds it
    if (invItem->useActionList)
    {
        // The selection is cleared before the list starts, so that a selection made by the list
        // isn't undone.
        KickStarter::runtimeInventory()->SetNull();
        RunInteractionOf(*this, 0, invItem->useActionList);
    }
    else if (KickStarter::settingsManager()->CanSelectItems(true) && selectIfUnhandled)
    {
        Select();
    }
}

void InvInstance::Use(int iconID)
{
    if (!IsValid(this) || KickStarter::stateHandler()->IsOnlyTalking()) return;

    // Only enabled interactions are searched, so a disabled verb is treated like one that the item
    // never had. The same goes for a verb without an action list.
    const auto interaction = std::ranges::find(enabledInteractions, iconID, &InvInteraction::IconID);
    if (interaction != enabledInteractions.end() && (*interaction)->actionList)
        return RunInteractionOf(*this, iconID, (*interaction)->actionList);

    const SettingsManager& settings = *KickStarter::settingsManager();
    if (settings.InventoryInteractions() == InventoryInteractions::Multiple && settings.CanSelectItems(false))
    {
        // If both settings name the same icon, selecting to use wins over giving.
        if (settings.selectInvWithUnhandled && settings.selectInvWithIconID == iconID) return Select();
        if (settings.giveInvWithUnhandled && settings.giveInvWithIconID == iconID)
            return Select(Vel::SelectItemMode::Give);
    }
    const CursorManager* cursor = KickStarter::cursorManager();
    // The event is raised for an unhandled verb as well, with the icon that was asked for.
    RunInteractionOf(*this, iconID, cursor->GetUnhandledInteraction(iconID));
}

void InvInstance::RunDefaultInteraction()
{
    if (IsValid(this) && !enabledInteractions.empty())
        std::make_shared<InvInstance>(*this)->Use(GetFirstStandardIcon());
}

int InvInstance::GetFirstStandardIcon() const
{
    return enabledInteractions.empty() ? -1 : enabledInteractions.front()->IconID();
}

// --- Combining ---

void InvInstance::Combine(InvInstance* other, bool allowSelfCombining)
{
    if (!IsValid(this) || !IsValid(other)) return;

    // Both last until the end, whatever the scripts do.
    const auto self = weak_from_this().lock(), theOther = other->weak_from_this().lock();
    // Two stacks of the same item are merged or examined, while different items look for a
    // combination. With `allowSelfCombining` even the same item takes the second way.
    if (invItem != other->invItem || allowSelfCombining) CombineWithOther(*other, allowSelfCombining);
    else CombineWithSame(*other);
}

// Looks for a combination in a fixed order. If item 1 is used on item 2, the list of item 2 is
// searched for ID 1 first, and then, where allowed, the list of item 1 for ID 2. The event comes
// before either, whether or not a combination is found.
void InvInstance::CombineWithOther(InvInstance& other, bool countsOwn)
{
    EventManager::Call_OnCombineInventory(this, &other);
    if (other.RunCombination(*this)) return;

    const SettingsManager& settings = *KickStarter::settingsManager();
    const bool isCycling =
        settings.GoesThroughCursors() && settings.InventoryInteractions() == InventoryInteractions::Multiple;
    // RunCombination does the work as well as the test, so it has to stand last in the condition;
    // placed first, it would run combinations that the settings rule out.
    if ((countsOwn || settings.reverseInventoryCombinations || isCycling) && RunCombination(other)) return;

    // The unhandled list is that of the item being used, not of the one it is used on; the general
    // one stands in where it has none.
    engine::Ref<ActionListAsset> unhandled = invItem ? invItem->unhandledCombineActionList : nullptr;
    if (!unhandled) unhandled = KickStarter::inventoryManager()->unhandledCombine;
    if (settings.inventoryDisableUnhandled) KickStarter::runtimeInventory()->SetNull();
    AdvGame::RunActionListAsset(unhandled);
}

// True means that a combination was found, even one without an action list, so the unhandled list
// stays out of it. The first match wins.
bool InvInstance::RunCombination(const InvInstance& with) const
{
    const auto interaction = std::ranges::find_if(enabledCombineInteractions,
                                                  [&](const auto& one) { return one->combineID == with.itemID; });
    if (interaction == enabledCombineInteractions.end()) return false;

    const engine::Ref<ActionListAsset> list = (*interaction)->actionList;
    if (KickStarter::settingsManager()->inventoryDisableDefined) KickStarter::runtimeInventory()->SetNull();
    AdvGame::RunActionListAsset(list);
    return true;
}

static bool IsDraggingItem()
{
    const PlayerInput* input = KickStarter::playerInput();
    return input && input->GetDragState() == DragState::Inventory;
}

/// An item that is dropped where it was, or on another of its kind.
bool InvInstance::IsExaminedByDrop() const
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    // With a threshold of 0 drags aren't told from clicks, and `inventoryDropLook` alone decides.
    // With a threshold of 5, it decides for a drag, and `inventoryDropLookNoDrag` for a click.
    const bool needsDrag = settings.dragThreshold > 0;
    if (settings.inventoryDropLook && (!needsDrag || IsDraggingItem())) return true;
    return needsDrag && !IsDraggingItem() && settings.inventoryDropLookNoDrag;
}

void InvInstance::CombineWithSame(InvInstance& other)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();

    const bool showsInteractions =
        settings.ChoosesHotspotFirst() && settings.InventoryInteractions() == InventoryInteractions::Multiple;
    if (settings.InventoryDragDrop() && !showsInteractions)
    {
        if (IsExaminedByDrop()) other.Examine();
    }
    else if (settings.InventoryDragDrop() && settings.dragThreshold > 0 && !IsDraggingItem() &&
             settings.inventoryDropLookNoDrag)
    {
        // Opening the menu ends it here: nothing is merged and the selection stays.
        return inventory.ShowInteractions(weak_from_this().lock());
    }

    // Clicking the selected stack again takes one more of it. It returns early because clearing
    // the selection below would drop what was just picked up.
    if (&other == this && IsSelected() && CanStack()) return AddStack();
    if (&other != this) MergeInto(other);

    inventory.SetNull();
    // Raised after merging, unlike in CombineWithOther, so handlers see the new counts and no
    // selection.
    EventManager::Call_OnCombineInventory(this, &other);
}

/// What doesn't fit stays here.
void InvInstance::MergeInto(InvInstance& other)
{
    // If 5 are to be moved and the other has room for 3, then 3 go over and 2 stay. The other must
    // be a different stack, because its count is read in the same expression that splits this one.
    const int amount = std::min(TransferCount(), other.Capacity());
    const bool canStack = IsValid(this) && IsValid(&other) && invItem->canCarryMultiple && invItem->maxCount >= 2;
    if (!canStack || amount < 1) return;

    InventoryNews news;
    // Looked up before the split, while the stack still holds its items.
    InvCollection* source = GetSource();
    SetTransferCount(amount);
    other.SetCount(other.count + Split(news)->count);
    if (source) source->Clean();
    // Told last, when both counts are final and the source has been cleaned.
    news.Tell();
}

// --- Going through the interactions ---

const MatchingInvInteractionData* InvInstance::GetMatchingInvInteractionData(bool rebuild)
{
    // Without a rebuild the old data is kept, even if the carried items have changed since.
    if (invItem && (rebuild || !matchingInvInteractionData))
        matchingInvInteractionData = std::make_shared<MatchingInvInteractionData>(*this);
    return matchingInvInteractionData.get();
}

InteractionCycle InvInstance::GetCycle(int items) const
{
    // Each verb counts as available, because `enabledInteractions` already leaves out the disabled
    // ones.
    return {std::vector<bool>(enabledInteractions.size(), true), items};
}

int InvInstance::GetNextInteraction(int i)
{
    // The matches are rebuilt at each step, so items gained or lost since the last one are
    // counted. Without an item the index comes back unchanged.
    return invItem ? GetCycle(GetMatchingInvInteractionData(true)->NumMatchingInteractions()).GetNext(i) : i;
}

int InvInstance::GetPreviousInteraction(int i)
{
    return invItem ? GetCycle(GetMatchingInvInteractionData(true)->NumMatchingInteractions()).GetPrevious(i) : i;
}

int InvInstance::GetActiveInvButtonID() const
{
    const PlayerInteraction* interaction = KickStarter::playerInteraction();
    // Being const, it doesn't build the matching data; until GetMatchingInvInteractionData has
    // run, the answer is -1.
    if (!interaction || !matchingInvInteractionData) return -1;

    const int match = GetCycle(0).GetItem(interaction->InteractionIndex());
    const int index = matchingInvInteractionData->GetInvInteractionIndex(match);
    const InvCombineInteraction* combination = RecordAt(enabledCombineInteractions, index);
    return combination ? combination->combineID : -1;
}

void InvInstance::RestoreInteraction()
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    const bool hasSelection = IsValid(inventory.selectedInstance.get()) && settings.CanSelectItems(false);
    // While a usable selection exists, the clicks belong to that item, so the cycle is left as it
    // is.
    if (hasSelection || !settings.GoesThroughCursors() || !interaction) return;

    // This has to come first: the callback below reads the data through GetActiveInvButtonID,
    // which would otherwise give -1 or an outdated item.
    GetMatchingInvInteractionData(true);
    interaction->RestoreInteractionIndex(
        lastInteractionIndex, [this] { return GetActiveInvButtonID(); },
        settings.InventoryInteractions() == InventoryInteractions::Multiple);
}

// --- In a scene ---

SceneItem* InvInstance::SpawnInScene(bool reduceCount, bool applyRememberData)
{
    if (!IsValid(this)) return nullptr;

    const engine::SceneObject* original = invItem->linkedTemplate;
    if (!original)
    {
        VelDebug::LogWarning("Cannot spawn " + invItem->ToString() + " because it has no linked template.");
        return nullptr;
    }
    engine::SceneObject& object = engine::scenes.Instantiate(*original);
    object.name = original->name;
    SceneItem* sceneItem = object.GetComponent<SceneItem>();
    // A template needs no SceneItem of its own; one is added when it is missing.
    if (!sceneItem) sceneItem = &object.AddComponent<SceneItem>();
    sceneItem->OnSpawn();

    const auto self = weak_from_this().lock();
    auto linked = self;
    if (reduceCount && count >= 2)
    {
        InventoryNews news;
        // Split takes the transfer count, so setting it to 1 makes a stack of 3 give one to the
        // scene and keep 2.
        transferCount = 1;
        // Linked before the news is told, so that a listener that calls GetLinkedSceneItem on the
        // new stack already finds the object.
        linked = sceneItem->linkedInvInstance = Split(news);
        news.Tell();
    }
    else if (reduceCount) linked = std::make_shared<InvInstance>(*this);

    // The callback may outlive this call, so it holds the stack itself and checks that the object
    // still exists before it raises the event.
    const auto announce = [self, sceneItem = engine::Ref<SceneItem>(sceneItem)]
    {
        if (sceneItem) EventManager::Call_OnInventorySpawn(self.get(), sceneItem.Get());
    };
    sceneItem->AssignLinkedInvInstance(linked, applyRememberData, announce);
    return sceneItem;
}

SceneItem* InvInstance::GetLinkedSceneItem() const
{
    // Goes through every SceneItem that the scenes have, so its cost grows with their number. Only
    // the very same stack counts as linked, not an equal one.
    for (SceneItem* sceneItem : engine::scenes.FindAll<SceneItem>())
    {
        if (sceneItem->linkedInvInstance.get() == this) return sceneItem;
    }
    return nullptr;
}

} // namespace Vel
