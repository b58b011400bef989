/*
 * Declares a step that changes what a container holds. containerAction says what to do and, except
 * for Add, containerTransfer says where the removed items go. AssignValues fills the two runtime
 * references, and Run passes the work to Remove or Transfer unless it adds.
 */
#pragma once
#include "scripting/Action.h"

namespace Vel
{

class Container;
class InvCollection;

/// Fills or empties a container. What is taken out can go to the player or into another one.
class ActionContainerSet : public Action
{
public:
    enum class ContainerAction
    {
        Add,
        Remove,
        RemoveAll,
        RemoveAtIndex
    };
    enum class ContainerTransfer
    {
        DoNotTransfer,
        TransferToPlayer,
        TransferToOtherContainer
    };

private:
    REFLECT(ActionContainerSet, Action, container, parameterID, constantID, useActive, containerAction, invID,
            invParameterID, invNumber, setAmount, amount, amountParameterID, removeAllInstances, indexToRemove,
            indexToRemoveParameterID, containerTransfer, transferContainer, transferContainerParameterID,
            transferContainerConstantID, transferToPlayer)
    STEP(Container, "Add or remove", "Adds or removes Inventory items from a Container.")

public:
    engine::Ref<Container> container;
    int parameterID = -1;
    int constantID = 0;
    bool useActive = false; ///< the open one
    ContainerAction containerAction = ContainerAction::Add;
    int invID = 0;
    int invParameterID = -1;
    int invNumber = 0;      ///< for the editor
    // With RemoveAtIndex, leaving this off passes -1 to a removal or 0 to a transfer rather than
    // one.
    bool setAmount = false; ///< otherwise one
    int amount = 1;
    int amountParameterID = -1;
    // Applies to Remove alone, where it makes the amount irrelevant.
    bool removeAllInstances = false;
    // Read for RemoveAtIndex alone, which ignores invID.
    int indexToRemove = 0;
    int indexToRemoveParameterID = -1;
    ContainerTransfer containerTransfer = ContainerTransfer::DoNotTransfer;
    // Used only with TransferToOtherContainer; if there is none, nothing is removed.
    engine::Ref<Container> transferContainer;
    int transferContainerParameterID = -1;
    int transferContainerConstantID = 0;
    bool transferToPlayer = false; ///< of older data

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    engine::Ref<Container> runtimeContainer;
    engine::Ref<Container> runtimeTransferContainer;

    // Used for DoNotTransfer. Add does nothing in either helper, since Run handles it before them.
    void Remove(InvCollection& items) const;
    void Transfer(InvCollection& items, InvCollection& target) const;
};
ENUM_NAMES(ActionContainerSet::ContainerAction, Add, Remove, RemoveAll, RemoveAtIndex)
ENUM_NAMES(ActionContainerSet::ContainerTransfer, DoNotTransfer, TransferToPlayer, TransferToOtherContainer)

} // namespace Vel
