#include "inventory/InvCollection.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "inventory/Container.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"

REGISTER_TYPE(Vel::InvCollection)

namespace Vel
{

std::shared_ptr<InvCollection> InvCollection::LoadData(const std::string& /*dataString*/, Container* /*container*/)
{
    return std::make_shared<InvCollection>();
}

bool InvCollection::Contains(const InvInstance* invInstance) const
{
    if (!InvInstance::IsValid(invInstance)) return false;

    return std::any_of(invInstances.begin(), invInstances.end(),
                       [&](const auto& slot) { return slot.get() == invInstance; });
}

bool InvCollection::IsPlayerInventory() const
{
    const RuntimeInventory* inventory = KickStarter::runtimeInventory();
    return inventory && inventory->playerInvCollection.get() == this;
}

Container* InvCollection::GetSourceContainer() const
{
    for (Container* container : engine::scenes.FindAll<Container>())
    {
        if (container->invCollection.get() == this) return container;
    }
    return nullptr;
}

} // namespace Vel
