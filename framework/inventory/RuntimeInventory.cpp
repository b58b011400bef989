#include "inventory/RuntimeInventory.h"
#include "engine/reflect/Register.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"

REGISTER_TYPE(Vel::RuntimeInventory)

namespace Vel
{

InvItem* RuntimeInventory::SelectedItem() const
{
    return InvInstance::IsValid(selectedInstance.get()) ? selectedInstance->invItem.Get() : nullptr;
}

void RuntimeInventory::SelectItemByID(int id, SelectItemMode mode, bool ignoreInventory)
{
    SetNull();
    if (ignoreInventory) selectedInstance = std::make_shared<InvInstance>(id, 1);
    for (const auto& invInstance : playerInvCollection->invInstances)
    {
        if (selectedInstance) break;
        if (InvInstance::IsValid(invInstance.get()) && invInstance->itemID == id) selectedInstance = invInstance;
    }
    if (selectedInstance) selectedInstance->SetSelectItemMode(mode);
}

} // namespace Vel
