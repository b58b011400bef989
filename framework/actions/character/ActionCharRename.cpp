/*
 * Gives a character a new display name and translation line, and writes the same pair to the
 * record of a player who isn't active. AssignValues picks the character before Run uses it.
 */
#include "actions/character/ActionCharRename.h"
#include "actions/character/InactivePlayerData.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "persistence/PlayerData.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionCharRename)

namespace Vel
{

std::shared_ptr<ActionCharRename> ActionCharRename::CreateNew(Char* characterToRename, const std::string& newName,
                                                              int translationID)
{
    const auto step = Action::CreateNew<ActionCharRename>();
    step->_char = characterToRename;
    step->newName = newName;
    step->lineID = translationID;
    return step;
}

void ActionCharRename::AssignValues(const ActionParameters& /*parameters*/)
{
    // This step has no parameter for its character, so the player is looked up with an empty set
    // and -1.
    runtimeChar = isPlayer ? AssignPlayer(playerID, {}, -1) : AssignFile(_charID, _char);
}

float ActionCharRename::Run()
{
    // An empty name leaves both the record and the character as they were.
    if (newName.empty()) return 0;

    PlayerData* playerData = isPlayer ? GetInactivePlayerData(playerID) : nullptr;
    if (playerData)
    {
        playerData->playerSpeechLabel = newName;
        playerData->playerDisplayLineID = lineID;
    }
    if (runtimeChar) runtimeChar->SetName(newName, lineID);
    return 0;
}

} // namespace Vel
