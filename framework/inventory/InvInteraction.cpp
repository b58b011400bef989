/*
 * Builds an interaction from a verb's icon and at once gives it an ID that none of the listed
 * interactions has.
 */
#include "inventory/InvInteraction.h"
#include "engine/reflect/Register.h"
#include "interaction/cursor/CursorIcon.h"

REGISTER_TYPE(Vel::InvInteraction)

namespace Vel
{

InvInteraction::InvInteraction(std::shared_ptr<CursorIcon> icon,
                               const std::vector<std::shared_ptr<InvInteraction>>& all)
    : icon(std::move(icon))
{
    Upgrade(all);
}

int InvInteraction::IconID() const
{
    return icon ? icon->id : -1;
}

} // namespace Vel
