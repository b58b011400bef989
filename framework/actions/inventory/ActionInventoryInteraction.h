/*
 * Holds the settings of a step that switches one interaction of one inventory item on or off. The
 * item is picked by invID, the interaction by invInteractionType together with interactionID, and
 * the direction by changeType. The two factories each make a step for one of the two interaction
 * types, while AssignValues takes in parameters and Run carries the step out.
 */
#pragma once
#include "actions/ChangeType.h"
#include "scripting/Action.h"

namespace Vel
{

/// Enables or disables an interaction of an item that the player carries.
class ActionInventoryInteraction : public Action
{
public:
    enum class InvInteractionType
    {
        Standard,
        Combine
    };
    // Decides how interactionID is read, so the same number can mean different interactions under
    // ID and under Icon.
    enum class InteractionReferences
    {
        ID,
        Icon
    };

private:
    REFLECT(ActionInventoryInteraction, Action, invID, parameterID, invInteractionType, interactionID, changeType,
            interactionReferences)
    STEP(Inventory, "Change interaction",
         "Enables or disables an Inventory interaction.  This will only affect items that are already present in the "
         "Player's inventory")

public:
    int invID = 0;
    // Stays -1 in a step whose item is fixed by invID.
    int parameterID = -1;
    InvInteractionType invInteractionType = InvInteractionType::Standard;
    int interactionID = 0; ///< its own ID, or with Icon that of its verb or of the other item
    ChangeType changeType = ChangeType::Enable;
    InteractionReferences interactionReferences = InteractionReferences::ID;

    static std::shared_ptr<ActionInventoryInteraction> CreateNew_StandardInteraction(int itemID, int interactionID,
                                                                                     ChangeType changeType);
    static std::shared_ptr<ActionInventoryInteraction> CreateNew_CombineInteraction(int itemID, int interactionID,
                                                                                    ChangeType changeType);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
};
ENUM_NAMES(ActionInventoryInteraction::InvInteractionType, Standard, Combine)
ENUM_NAMES(ActionInventoryInteraction::InteractionReferences, ID, Icon)

} // namespace Vel
