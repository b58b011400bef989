/*
 * Keeps a record for each player character and brings players into or out of the scene to match.
 * Nearly all of it starts from the IDs of the switchable players, a list that is empty when the
 * settings forbid switching, so the loops then do nothing. A move changes the record first and
 * then has the PlayerSpawner bring the scene in line with it. A switch to a player elsewhere sets
 * the current ID before the scene changes, and StayInScene takes that back if the change is
 * refused.
 */
#include "characters/Player.h"
#include "characters/PlayerSpawner.h"
#include "characters/PlayerTemplate.h"
#include "engine/core/Text.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "navigation/PlayerStart.h"
#include "persistence/SaveSystem.h"
#include <algorithm>

namespace Vel
{
namespace
{

/// Of the players whom the game can switch between; none when it can't.
std::vector<int> GetSwitchablePlayerIDs()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (settings->playerSwitching != PlayerSwitching::Allow) return {};

    std::vector<int> ids;
    for (const auto& playerTemplate : settings->players)
    {
        // Empty entries in the settings are skipped, so each ID returned belongs to a template.
        if (playerTemplate) ids.push_back(playerTemplate->ID);
    }
    return ids;
}

} // namespace

// --- Their records ---

const PlayerData* SaveSystem::FindPlayerData(int playerID) const
{
    const auto found = std::ranges::find(saveData.playerData, playerID, &PlayerData::playerID);
    return found == saveData.playerData.end() ? nullptr : &*found;
}

PlayerData* SaveSystem::GetPlayerData(int playerID)
{
    // The cast only takes off the const that FindPlayerData adds; `saveData` itself isn't const
    // here.
    if (const PlayerData* found = FindPlayerData(playerID)) return const_cast<PlayerData*>(found);

    SettingsManager* settings = KickStarter::settingsManager();
    const bool isOneOfSeveral = settings->playerSwitching == PlayerSwitching::Allow;
    const PlayerTemplate* playerTemplate = nullptr;
    // With switching, a negative or unknown ID gets no record. Without it, the one template of the
    // settings serves and a record is made for whatever ID is asked for.
    if (isOneOfSeveral)
    {
        playerTemplate = playerID < 0 ? nullptr : settings->GetPlayerTemplate(playerID);
        if (!playerTemplate) return nullptr;
    }
    else playerTemplate = settings->PlayerTemplate();

    PlayerData playerData;
    Player* player = isOneOfSeveral ? nullptr : KickStarter::player();
    if (player) player->SaveData(playerData);
    else if (playerTemplate) playerData = playerTemplate->GetPlayerData();
    // Set last, since both ways of filling the record may have written an ID of their own.
    playerData.playerID = playerID;

    // Adding may move the whole list, so pointers to records obtained earlier must not be used
    // after this call.
    PlayerData& added = saveData.playerData.emplace_back(std::move(playerData));
    if (isOneOfSeveral) playerTemplate->SetInitialPosition(added);
    return &added;
}

void SaveSystem::SaveNonPlayerData(bool stopFollowCommands)
{
    const Player* active = KickStarter::player();
    for (const int playerID : GetSwitchablePlayerIDs())
    {
        if (active && active->ID() == playerID) continue;
        Player* player = KickStarter::settingsManager()->GetPlayerTemplate(playerID)->GetSceneInstance();
        if (!player) continue;
        // Only a player who follows across scenes, while nothing is being loaded, goes on
        // following. For the others following ends before SaveData, so that the record already
        // shows it.
        const bool comesAlong = loadingGame() == LoadingGame::No && player->IsFollowingActivePlayerAcrossScenes();
        if (stopFollowCommands && !comesAlong) player->StopFollowing();
        if (PlayerData* playerData = GetPlayerData(playerID)) player->SaveData(*playerData);
    }
}

int SaveSystem::GetPlayerSceneIndex(int playerID) const
{
    const PlayerData* playerData = FindPlayerData(playerID);
    return playerData ? playerData->currentScene : -1;
}

std::string SaveSystem::GetPlayerSceneName(int playerID) const
{
    const PlayerData* playerData = FindPlayerData(playerID);
    return playerData ? playerData->currentSceneName : std::string();
}

engine::Routine SaveSystem::AssignPlayerData(engine::Ref<Player> player)
{
    if (!player) co_return;
    // Asks FindPlayerData first, because GetPlayerData would make a record for a player who has
    // none, and that would then be loaded.
    if (FindPlayerData(player->ID())) co_await player->LoadData(*GetPlayerData(player->ID()));
}

// --- Into the scene, and out of it ---

engine::Routine SaveSystem::SpawnAllPlayers()
{
    // One player is finished before the next begins, so this may last several frames.
    for (const int playerID : GetSwitchablePlayerIDs())
        co_await KickStarter::playerSpawner()->UpdatePlayerPresenceInSceneCo(playerID);
}

engine::Routine SaveSystem::SpawnFollowingPlayers()
{
    for (const int playerID : GetSwitchablePlayerIDs())
        co_await KickStarter::playerSpawner()->SpawnPlayerIfFollowingActive(playerID);
}

void SaveSystem::OnEnabled()
{
    Listen(EventManager::OnAddSubScene, &SaveSystem::OnAddSubScene);
}

void SaveSystem::OnAddSubScene(SubScene* /*subScene*/)
{
    // The added scene may be where the record of an inactive player puts them, so their presence
    // is checked again.
    StartRoutine(SpawnAllInactivePlayers());
}

engine::Routine SaveSystem::SpawnAllInactivePlayers()
{
    for (const int playerID : GetSwitchablePlayerIDs())
    {
        // The current ID is read anew for each player, as it may change while an earlier one is
        // awaited.
        if (playerID != CurrentPlayerID())
            co_await KickStarter::playerSpawner()->UpdatePlayerPresenceInSceneCo(playerID);
    }
}

bool SaveSystem::SwitchToPlayerInDifferentScene(int playerID, const std::function<bool()>& changeScene)
{
    // Remembered for StayInScene. In a switch from player 1 to 4 this holds 1 and the current ID
    // becomes 4; if the scene can't change, StayInScene sees JustSwitchingPlayer and sets 1 again.
    lastPlayerID = CurrentPlayerID();
    SetCurrentPlayerID(playerID);
    _loadingGame = LoadingGame::JustSwitchingPlayer;
    if (changeScene()) return true;

    StayInScene();
    return false;
}

bool SaveSystem::SwitchToPlayerInDifferentScene(int playerID, int sceneIndex, bool doOverlay)
{
    // The lambda may capture by reference, as it is called before this method returns.
    return SwitchToPlayerInDifferentScene(
        playerID, [&] { return KickStarter::sceneChanger()->ChangeScene(sceneIndex, true, false, doOverlay); });
}

bool SaveSystem::SwitchToPlayerInDifferentScene(int playerID, const std::string& sceneName, bool doOverlay)
{
    return SwitchToPlayerInDifferentScene(
        playerID, [&] { return KickStarter::sceneChanger()->ChangeScene(sceneName, true, false, doOverlay); });
}

// --- Elsewhere ---

bool SaveSystem::IsActivePlayerToMove(int playerID) const
{
    const Player* active = KickStarter::player();
    if (GetSwitchablePlayerIDs().empty() || !active || active->ID() != playerID) return false;

    VelDebug::LogWarning("Cannot update position of player " + engine::ToText(playerID) + " because that Player (" +
                             active->ToString() + ") is currently active!",
                         active);
    return true;
}

// The callback is held by value, because the routine may outlast the call that started it.
engine::Routine SaveSystem::UpdatePresence(int playerID, std::function<void()> onComplete)
{
    co_await KickStarter::playerSpawner()->UpdatePlayerPresenceInSceneCo(playerID);
    if (onComplete) onComplete();
}

void SaveSystem::MovePlayer(int playerID, const std::function<void(PlayerData&)>& updatePosition,
                            std::function<void()> onComplete)
{
    // None for the active player, who has been warned about, and for one without a template. The
    // callback still comes, at once, so that whoever waits for it isn't left hanging.
    PlayerData* playerData = IsActivePlayerToMove(playerID) ? nullptr : GetPlayerData(playerID);
    if (!playerData)
    {
        if (onComplete) onComplete();
        return;
    }
    const PlayerTemplate* playerTemplate = KickStarter::settingsManager()->GetPlayerTemplate(playerID);
    const bool canSwitch = !GetSwitchablePlayerIDs().empty();
    Player* player = canSwitch && playerTemplate ? playerTemplate->GetSceneInstance() : nullptr;
    // The order matters: first what the player in the scene is like now, then the path is cleared,
    // then the new position is written. Saving later would put the old position back over the new
    // one.
    if (player) player->SaveData(*playerData);
    if (canSwitch) playerData->ClearPathData();
    updatePosition(*playerData);
    // The record is complete by now, and the spawner goes by it. The callback follows when the
    // presence is up to date.
    StartRoutine(UpdatePresence(playerID, std::move(onComplete)));
}

void SaveSystem::MoveInactivePlayerToCurrentScene(int playerID, TeleportPlayerStartMethod method,
                                                  PlayerStart* newPlayerStart, std::function<void()> onComplete)
{
    if (!GetSwitchablePlayerIDs().empty())
    {
        MovePlayer(
            playerID, [=](PlayerData& playerData) { playerData.UpdatePosition(method, newPlayerStart); },
            std::move(onComplete));
    }
    else if (onComplete) onComplete();
}

void SaveSystem::MoveInactivePlayer(int playerID, int newSceneIndex, TeleportPlayerStartMethod method,
                                    int newPlayerStartConstantID, std::function<void()> onComplete)
{
    MovePlayer(
        playerID,
        [=](PlayerData& playerData) { playerData.UpdatePosition(newSceneIndex, method, newPlayerStartConstantID); },
        std::move(onComplete));
}

void SaveSystem::MoveInactivePlayer(int playerID, const std::string& newSceneName, TeleportPlayerStartMethod method,
                                    int newPlayerStartConstantID, std::function<void()> onComplete)
{
    // The scene name is captured by reference, which holds because MovePlayer calls this before it
    // returns; only the callback lives on in the routine.
    MovePlayer(
        playerID,
        [&](PlayerData& playerData) { playerData.UpdatePosition(newSceneName, method, newPlayerStartConstantID); },
        std::move(onComplete));
}

} // namespace Vel
