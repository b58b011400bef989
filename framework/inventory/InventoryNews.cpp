/*
 * Collects inventory changes until Tell reports them, in the order in which they were added.
 */
#include "inventory/InventoryNews.h"
#include "events/EventManager.h"
#include "inventory/InvCollection.h"
#include "inventory/InvInstance.h"
#include "kernel/KickStarter.h"

namespace Vel
{

void InventoryNews::Add(InvCollection* collection, std::shared_ptr<InvInstance> stack, InventoryEventType type,
                        int amount)
{
    if (collection && stack) changes.push_back({collection, std::move(stack), type, amount});
}

void InventoryNews::Tell()
{
    // The list is emptied before the first event, so changes that a listener adds wait for the
    // next Tell.
    for (const Change& change : std::exchange(changes, {}))
    {
        if (!change.collection) continue;
        EventManager::Call_OnChangeInventory(change.collection, change.stack.get(), change.type, change.amount);
    }
}

} // namespace Vel
