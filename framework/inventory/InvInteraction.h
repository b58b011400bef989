#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include <memory>

namespace Vel
{

class ActionListAsset;
class CursorIcon;

/// What happens when the player applies a verb to an item.
class InvInteraction : public engine::Object
{
    REFLECT(InvInteraction, engine::Object, icon, actionList)

public:
    std::shared_ptr<CursorIcon> icon; ///< the verb
    engine::Ref<ActionListAsset> actionList;
};

} // namespace Vel
