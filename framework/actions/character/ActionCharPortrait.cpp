/*
 * Swaps a character's speech portrait, both on the character in the scene and in the record of a
 * player who isn't the active one. AssignValues must come first, since Run works from the runtime
 * character and player ID that it resolves.
 */
#include "actions/character/ActionCharPortrait.h"
#include "actions/character/InactivePlayerData.h"
#include "characters/Player.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "interaction/cursor/CursorIconBase.h"
#include "persistence/PlayerData.h"
#include "scripting/AssetLoader.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionCharPortrait)

namespace Vel
{

std::shared_ptr<ActionCharPortrait> ActionCharPortrait::CreateNew(Char* characterToUpdate,
                                                                  engine::Texture* newPortraitGraphic)
{
    const auto step = Action::CreateNew<ActionCharPortrait>();
    step->_char = characterToUpdate;
    step->newPortraitGraphic = newPortraitGraphic;
    return step;
}

void ActionCharPortrait::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    // The -1 for a character who isn't a player makes GetInactivePlayerData return none in Run, so
    // no player's record is touched.
    runtimePlayerID = isPlayer ? AssignInteger(parameters, parameterID, playerID) : -1;
    if (isPlayer) runtimeChar = AssignPlayer(playerID, parameters, parameterID);
    else bind(runtimeChar, _char, constantID, parameterID);
}

float ActionCharPortrait::Run()
{
    // One who is elsewhere shows it once it is here.
    if (PlayerData* playerData = GetInactivePlayerData(runtimePlayerID))
        playerData->playerPortraitGraphic = AssetLoader::GetAssetInstanceID(newPortraitGraphic);
    // The check comes after the record is written, as an inactive player may have no character
    // here to update.
    if (!runtimeChar) return 0;

    // A character without an icon gets one first; an existing icon is kept and only has its
    // texture replaced.
    if (!runtimeChar->portraitIcon) runtimeChar->portraitIcon = std::make_shared<CursorIconBase>();
    runtimeChar->portraitIcon->ReplaceTexture(newPortraitGraphic);
    return 0;
}

} // namespace Vel
