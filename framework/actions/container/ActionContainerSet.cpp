/*
 * Adds items to a container or takes them out, and can move what it takes to the player or another
 * container. AssignValues resolves both containers and converts the older transfer flag; Run then
 * chooses between adding, Remove and Transfer. Both helpers work on the item collections, not on
 * the containers.
 */
#include "actions/container/ActionContainerSet.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/Container.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionContainerSet)

namespace Vel
{

void ActionContainerSet::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind.Item(invID, invParameterID);
    bind(amount, amountParameterID);
    bind(indexToRemove, indexToRemoveParameterID);
    if (useActive) runtimeContainer = KickStarter::playerInput()->activeContainer;
    else bind(runtimeContainer, container, constantID, parameterID);

    // The older flag is turned into containerTransfer once and then cleared, so that a later
    // choice of containerTransfer isn't overwritten on the next run.
    if (containerAction != ContainerAction::Add && transferToPlayer)
    {
        transferToPlayer = false;
        containerTransfer = ContainerTransfer::TransferToPlayer;
    }
    bind(runtimeTransferContainer, transferContainer, transferContainerConstantID, transferContainerParameterID);
}

float ActionContainerSet::Run()
{
    if (!runtimeContainer) return 0;

    // Without setAmount the amount is one, whatever the field held or a parameter gave.
    if (!setAmount) amount = 1;
    InvCollection& items = *runtimeContainer->invCollection;
    // Add is settled first, so containerTransfer has no effect on it. Further down, a transfer to
    // a container that wasn't found takes nothing out.
    if (containerAction == ContainerAction::Add) runtimeContainer->Add(invID, amount);
    else if (containerTransfer == ContainerTransfer::DoNotTransfer) Remove(items);
    else if (containerTransfer == ContainerTransfer::TransferToPlayer)
        Transfer(items, *KickStarter::runtimeInventory()->playerInvCollection);
    else if (runtimeTransferContainer) Transfer(items, *runtimeTransferContainer->invCollection);
    return 0;
}

void ActionContainerSet::Remove(InvCollection& items) const
{
    switch (containerAction)
    {
    case ContainerAction::Add: break;
    case ContainerAction::Remove:
        if (removeAllInstances) items.DeleteAllOfType(invID);
        else items.Delete(invID, amount);
        break;
    case ContainerAction::RemoveAll: items.DeleteAll(); break;
    // Run has already put amount to 1 when setAmount is off, so the flag, not the amount, must
    // decide whether -1 is passed.
    case ContainerAction::RemoveAtIndex: items.DeleteAtIndex(indexToRemove, setAmount ? amount : -1); break;
    }
}

// The receiving collection makes the call, with items as the source.
void ActionContainerSet::Transfer(InvCollection& items, InvCollection& target) const
{
    switch (containerAction)
    {
    case ContainerAction::Add: break;
    case ContainerAction::Remove:
        if (removeAllInstances) target.Transfer(invID, items);
        else target.Transfer(invID, items, amount);
        break;
    case ContainerAction::RemoveAll: target.TransferAll(items); break;
    case ContainerAction::RemoveAtIndex:
        // An index without a stack moves nothing.
        if (const auto stack = items.GetInstanceAtIndex(indexToRemove))
        {
            // The count has to be on the stack before the transfer, as that call is given no
            // amount.
            stack->SetTransferCount(setAmount ? amount : 0);
            target.Transfer(stack, items);
        }
        break;
    }
}

} // namespace Vel
