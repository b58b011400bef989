/*
 * Registers the interaction type, attaches an explanatory note to it, and builds interactions for
 * a given item.
 */
#include "inventory/InvCombineInteraction.h"
#include "engine/app/TypeHelp.h"
#include "engine/reflect/Register.h"
#include "scripting/ActionListAsset.h"

REGISTER_TYPE(Vel::InvCombineInteraction)

namespace Vel
{

namespace
{

// The constant is there for its initialiser, which makes AddNote run at static initialisation.
const bool isCombinationExplained = engine::TypeHelp::AddNote(
    &InvCombineInteraction::StaticType,
    "It is for the other item in hand, used on this one. The setting 'reverseInventoryCombinations' allows the other "
    "way round, too.");

} // namespace

InvCombineInteraction::InvCombineInteraction(int combineID, ActionListAsset* actionList,
                                             const std::vector<std::shared_ptr<InvCombineInteraction>>& all)
    : combineID(combineID)
{
    // An inherited member can't go in the initialiser list.
    this->actionList = actionList;
    Upgrade(all);
}

} // namespace Vel
