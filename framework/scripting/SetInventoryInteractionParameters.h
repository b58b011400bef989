#pragma once
#include "scripting/SetParametersBase.h"

namespace Vel
{

class InvInstance;

/// Gives its values to the asset that an item's interaction is about to run.
class SetInventoryInteractionParameters : public SetParametersBase
{
public:
    enum class InteractionType
    {
        Use,
        Examine
    };

private:
    REFLECT(SetInventoryInteractionParameters, SetParametersBase, itemID, cursorIndex, interactionType)

public:
    int itemID = 0;
    int cursorIndex = 0;                                    ///< among the item's interactions, where items have several
    InteractionType interactionType = InteractionType::Use; ///< where they have not

protected:
    void OnEnabled() override;

private:
    void OnInventoryInteract(InvInstance* invInstance, int iconID);
    ActionListAsset* FindAsset(const InvInstance& invInstance, int iconID) const;
};
ENUM_NAMES(SetInventoryInteractionParameters::InteractionType, Use, Examine)

} // namespace Vel
