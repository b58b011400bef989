#include "inventory/ContainerItem.h"
#include "engine/reflect/Register.h"
#include "inventory/InventoryManager.h"
#include "kernel/KickStarter.h"

REGISTER_TYPE(Vel::ContainerItem)

namespace Vel
{

/// One pass finds an ID that is free as long as the others ascend, and nothing refers to a container's items by ID.
ContainerItem::ContainerItem(int linkedID, const std::vector<ContainerItem>& otherItems) : linkedID(linkedID)
{
    for (const ContainerItem& other : otherItems)
    {
        if (other.id == id) ++id;
    }
}

Vel::InvItem* ContainerItem::InvItem() const
{
    const InventoryManager* manager = KickStarter::inventoryManager();
    return manager->GetItem(linkedID);
}

} // namespace Vel
