/*
 * Answers whether the active player has a given ID, which comes from CreateNew, the field's own
 * value or a parameter that AssignValues binds.
 */
#include "actions/player/ActionPlayerCheck.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionPlayerCheck)

namespace Vel
{

std::shared_ptr<ActionPlayerCheck> ActionPlayerCheck::CreateNew(int playerIDToCheck)
{
    const auto step = Action::CreateNew<ActionPlayerCheck>();
    step->playerID = playerIDToCheck;
    return step;
}

void ActionPlayerCheck::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(playerID, playerIDParameterID);
}

bool ActionPlayerCheck::CheckCondition()
{
    // With no active player the answer is false for whatever ID is asked.
    const Player* player = KickStarter::player();
    return player && player->ID() == playerID;
}

} // namespace Vel
