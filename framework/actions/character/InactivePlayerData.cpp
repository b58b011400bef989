/*
 * Finds the record of a player other than the current one, provided that the settings allow player
 * switching.
 */
#include "actions/character/InactivePlayerData.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "persistence/SaveSystem.h"

namespace Vel
{

PlayerData* GetInactivePlayerData(int playerID)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    SaveSystem* saves = KickStarter::saveSystem();
    // An ID of -1 means the active player, so it yields no record.
    if (playerID < 0 || settings->playerSwitching != PlayerSwitching::Allow) return nullptr;
    return playerID == saves->CurrentPlayerID() ? nullptr : saves->GetPlayerData(playerID);
}

} // namespace Vel
