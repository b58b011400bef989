#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"

namespace Vel
{

class ActionListAsset;

/// What happens when the player combines an item with a certain other one.
class InvCombineInteraction : public engine::Object
{
    REFLECT(InvCombineInteraction, engine::Object, combineID, actionList)

public:
    int combineID = 0; ///< the other item
    engine::Ref<ActionListAsset> actionList;
};

} // namespace Vel
