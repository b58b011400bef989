#pragma once
#include "inventory/InvInteractionBase.h"

namespace Vel
{

class CursorIcon;

/// What happens when the player applies a verb to an item.
class InvInteraction : public InvInteractionBase
{
    REFLECT(InvInteraction, InvInteractionBase, icon, disabledOnStart)

public:
    std::shared_ptr<CursorIcon> icon; ///< the verb
    bool disabledOnStart = false;

    InvInteraction() = default;
    InvInteraction(std::shared_ptr<CursorIcon> icon, const std::vector<std::shared_ptr<InvInteraction>>& all);

    /// The verb's ID; -1 for none.
    int IconID() const;
};

} // namespace Vel
