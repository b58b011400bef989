#pragma once
#include "inventory/InvInteractionBase.h"

namespace Vel
{

/// What happens when the player combines an item with a certain other one.
class InvCombineInteraction : public InvInteractionBase
{
    REFLECT(InvCombineInteraction, InvInteractionBase, combineID, disabledOnStart)

public:
    int combineID = 0; ///< the other item
    bool disabledOnStart = false;

    InvCombineInteraction() = default;
    InvCombineInteraction(int combineID, ActionListAsset* actionList,
                          const std::vector<std::shared_ptr<InvCombineInteraction>>& all);
};

} // namespace Vel
