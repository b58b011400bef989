/*
 * Raises the events about inventory, containers, documents and objectives, taking apart the
 * instances that callers hold. An inventory change is typically told twice, first by an event with
 * the plain item or container and then by an _Alt event with the collection or instance.
 * Call_OnChangeInventory fills in the collection and amount and sends additions and removals
 * through FireItemMoved. The extra includes are needed because members of these classes are read
 * here.
 */
#include "events/EventManager.h"
#include "inventory/InvCollection.h"
#include "inventory/InvInstance.h"
#include "inventory/InventoryEventType.h"
#include "inventory/ObjectiveInstance.h"

namespace Vel
{

/// Tells of an item that came or went: first by what it was put into or taken out of, then in general.
static void FireItemMoved(InvCollection* invCollection, InvInstance* invInstance, int amount,
                          const engine::Event<EventManager::Delegate_ChangeInventory>& byPlayer,
                          const engine::Event<EventManager::Delegate_ContainerItem>& byContainer,
                          const engine::Event<EventManager::Delegate_ChangeInventory_Alt>& byCollection)
{
    // Without a collection none of the three events is raised, so an item that belongs nowhere
    // comes and goes silently.
    if (!invCollection) return;

    // The player's inventory is tested first, so a container is looked up only for other
    // collections. If there is no container either, only byCollection is raised. The container
    // event carries no amount: for 3 items put in a container, its handlers get the container and
    // the instance, and only the collection event says 3.
    if (invCollection->IsPlayerInventory()) byPlayer(invInstance->invItem, amount);
    else if (Container* container = invCollection->GetSourceContainer()) byContainer(container, invInstance);
    byCollection(invCollection, invInstance, amount);
}

// --- Inventory, containers and crafting ---

void EventManager::Call_OnChangeInventory(InvCollection* invCollection, InvInstance* invInstance,
                                          InventoryEventType inventoryEventType, int amountOverride)
{
    if (!invInstance) return;

    // A caller may pass null and let the instance say where it comes from. That can be null as
    // well, which FireItemMoved and the Select case allow for.
    if (!invCollection) invCollection = invInstance->GetSource();
    // A negative override means the whole stack. With a count of 5, an override of 2 gives 2, 0
    // gives 0 and -1 gives 5.
    const int amount = amountOverride >= 0 ? amountOverride : invInstance->count;

    // The amount matters only to Add and Remove. A type without a case here raises nothing.
    switch (inventoryEventType)
    {
    case InventoryEventType::Add:
        FireItemMoved(invCollection, invInstance, amount, OnInventoryAdd, OnContainerAdd, OnInventoryAdd_Alt);
        break;

    case InventoryEventType::Remove:
        FireItemMoved(invCollection, invInstance, amount, OnInventoryRemove, OnContainerRemove, OnInventoryRemove_Alt);
        break;

    case InventoryEventType::Select:
        OnInventorySelect(invInstance->invItem);
        // The item event above needs no collection, so a selection is announced even when only the
        // item is known.
        if (invCollection) OnInventorySelect_Alt(invCollection, invInstance);
        break;

    case InventoryEventType::Deselect:
        OnInventoryDeselect(invInstance->invItem);
        OnInventoryDeselect_Alt(invCollection, invInstance);
        break;
    }
}

void EventManager::Call_OnUseInventory(InvInstance* invInstance, int iconID)
{
    // IsValid takes the pointer as an argument, so it can run before anything is read from the
    // instance. The item is read only after it has passed.
    if (!InvInstance::IsValid(invInstance)) return;

    OnInventoryInteract(invInstance->invItem, iconID);
    OnInventoryInteract_Alt(invInstance, iconID);
}

void EventManager::Call_OnCombineInventory(InvInstance* invInstanceA, InvInstance* invInstanceB)
{
    if (!InvInstance::IsValid(invInstanceA) || !InvInstance::IsValid(invInstanceB)) return;

    OnInventoryCombine(invInstanceA->invItem, invInstanceB->invItem);
    OnInventoryCombine_Alt(invInstanceA, invInstanceB);
}

void EventManager::Call_OnInventoryHighlight(InvInstance* invInstance, HighlightType highlightType)
{
    if (!InvInstance::IsValid(invInstance)) return;

    OnInventoryHighlight(invInstance->invItem, highlightType);
    OnInventoryHighlight_Alt(invInstance, highlightType);
}

void EventManager::Call_OnUseContainerFail(Container* container, InvInstance* invInstance)
{
    if (!InvInstance::IsValid(invInstance) || !IsThere(container)) return;

    OnContainerRemoveFail(container, invInstance);
}

void EventManager::Call_OnContainerOpenClose(Container* container, bool wasOpened)
{
    if (!IsThere(container)) return;

    (wasOpened ? OnContainerOpen : OnContainerClose)(container);
}

// --- Documents and objectives ---

void EventManager::Call_OnHandleDocument(DocumentInstance* documentInstance, bool isOpening)
{
    (isOpening ? OnDocumentOpen : OnDocumentClose)(documentInstance);
}

void EventManager::Call_OnAddRemoveDocument(DocumentInstance* documentInstance, bool isAdded)
{
    (isAdded ? OnDocumentAdd : OnDocumentRemove)(documentInstance);
}

void EventManager::Call_OnObjectiveUpdate(ObjectiveInstance* objectiveInstance)
{
    // The instance is read at once, so callers must not pass null.
    OnObjectiveUpdate(objectiveInstance->linkedObjective, objectiveInstance->CurrentState());
}

void EventManager::Call_OnObjectiveSelect(ObjectiveInstance* objectiveInstance)
{
    OnObjectiveSelect(objectiveInstance->linkedObjective, objectiveInstance->CurrentState());
}

} // namespace Vel
