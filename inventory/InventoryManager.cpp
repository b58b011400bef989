/*
 * Finds designed items, documents and objectives by ID, with a linear search from the front of
 * each list. An unknown ID gives null, and the first of several equal IDs wins.
 */
#include "inventory/InventoryManager.h"
#include "engine/reflect/Register.h"
#include "inventory/Document.h"
#include "inventory/InvItem.h"
#include "inventory/Objective.h"
#include <algorithm>

REGISTER_TYPE(Vel::InventoryManager)

namespace Vel
{

InvItem* InventoryManager::GetItem(int id) const
{
    // The ID is read through each pointer, so the list must hold no empty entries.
    const auto found = std::ranges::find(items, id, &InvItem::id);
    return found == items.end() ? nullptr : found->get();
}

Document* InventoryManager::GetDocument(int id) const
{
    const auto found = std::ranges::find(documents, id, &Document::ID);
    return found == documents.end() ? nullptr : found->get();
}

Objective* InventoryManager::GetObjective(int id) const
{
    const auto found = std::ranges::find(objectives, id, &Objective::ID);
    return found == objectives.end() ? nullptr : found->get();
}

} // namespace Vel
