/*
 * Tells whether a stack holds anything and finds what holds it. No link to the holder is stored;
 * the collections are searched on each call.
 */
#include "inventory/InvInstance.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "inventory/Container.h"
#include "inventory/InvCollection.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"

REGISTER_TYPE(Vel::InvInstance)

namespace Vel
{

bool InvInstance::IsValid(const InvInstance* invInstance)
{
    return invInstance && invInstance->count >= 1 && invInstance->itemID >= 0 && invInstance->invItem;
}

InvCollection* InvInstance::GetSource() const
{
    if (!IsValid(this)) return nullptr;

    // The player's collection goes first, which spares a search through the containers.
    const RuntimeInventory* inventory = KickStarter::runtimeInventory();
    if (inventory && inventory->playerInvCollection->Contains(this)) return inventory->playerInvCollection.get();

    const Container* container = GetSourceContainer();
    return container ? container->invCollection.get() : nullptr;
}

Container* InvInstance::GetSourceContainer() const
{
    for (Container* container : engine::scenes.FindAll<Container>())
    {
        // Each container must have its collection by now, as it is used without a test.
        if (container->invCollection->Contains(this)) return container;
    }
    return nullptr;
}

} // namespace Vel
