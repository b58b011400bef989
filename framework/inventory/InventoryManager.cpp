#include "inventory/InventoryManager.h"
#include "engine/reflect/Register.h"
#include "inventory/Document.h"
#include "inventory/InvItem.h"
#include "inventory/Objective.h"
#include "scripting/Records.h"

REGISTER_TYPE(Vel::InventoryManager)

namespace Vel
{

InvItem* InventoryManager::GetItem(int id) const
{
    return FindRecord(items, &InvItem::id, id);
}

InvItem* InventoryManager::GetItem(const std::string& name) const
{
    return FindRecord(items, &InvItem::label, name);
}

Document* InventoryManager::GetDocument(int id) const
{
    return FindRecord(documents, &Document::ID, id);
}

Objective* InventoryManager::GetObjective(int id) const
{
    return FindRecord(objectives, &Objective::ID, id);
}

} // namespace Vel
