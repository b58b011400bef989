#include "inventory/InvCombineInteraction.h"
#include "engine/reflect/Register.h"
#include "scripting/ActionListAsset.h"

REGISTER_TYPE(Vel::InvCombineInteraction)

namespace Vel
{

InvCombineInteraction::InvCombineInteraction(int combineID, ActionListAsset* actionList,
                                             const std::vector<std::shared_ptr<InvCombineInteraction>>& all)
    : combineID(combineID)
{
    this->actionList = actionList;
    Upgrade(all);
}

} // namespace Vel
