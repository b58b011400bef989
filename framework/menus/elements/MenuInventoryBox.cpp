#include "menus/elements/MenuInventoryBox.h"
#include "engine/reflect/Register.h"
#include "inventory/Container.h"
#include "inventory/InvInstance.h"
#include "scripting/Records.h"

REGISTER_TYPE(Vel::MenuInventoryBox)

namespace Vel
{

std::shared_ptr<InvInstance> MenuInventoryBox::GetInstance(int slot) const
{
    const int index = offset + slot;
    return InvInstance::IsValid(RecordAt(invInstances, index)) ? invInstances[index] : nullptr;
}

} // namespace Vel
