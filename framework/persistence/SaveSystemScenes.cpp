#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "characters/PlayerSpawner.h"
#include "events/EventManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/RuntimeObjectives.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "menus/PlayerMenus.h"
#include "persistence/LevelStorage.h"
#include "persistence/Options.h"
#include "persistence/SaveSystem.h"
#include "speech/Dialog.h"

namespace Vel
{

// --- The start of a scene ---

void SaveSystem::InitAfterLoad(int /*saveID*/)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!settings || settings->IsInLoadingScene()) return;

    StartRoutine(StartScene());
}

engine::Routine SaveSystem::StartScene()
{
    isInitialisingAfterLoad = true;
    if (MainCamera* camera = KickStarter::mainCamera()) camera->OnInitialiseScene();
    if (PlayerInteraction* interaction = KickStarter::playerInteraction()) interaction->StopMovingToHotspot();
    KickStarter::runtimeInventory()->OnInitialiseScene();
    if (PlayerCursor* cursor = KickStarter::playerCursor()) cursor->OnInitialiseScene();
    KickStarter::playerMenus()->OnInitialiseScene();
    KickStarter::sceneChanger()->OnInitialiseScene();
    KickStarter::stateHandler()->OnInitialiseScene();
    KickStarter::options()->OnInitialiseScene();
    if (Dialog* dialog = KickStarter::dialog()) dialog->OnInitialiseScene();

    co_await KickStarter::playerSpawner()->PreparePlayer();
    if (EventManager* events = KickStarter::eventManager()) events->Call_OnInitialiseScene();

    if (PlayerData* current = GetCurrentPlayerData())
    {
        current->UpdateCurrentAndShiftPrevious(SceneChanger::CurrentSceneIndex());
        current->UpdateCurrentAndShiftPrevious(SceneChanger::CurrentSceneName());
    }
    co_await KickStarter::levelStorage()->ReturnCurrentLevelData();
    const LoadingGame reason = std::exchange(_loadingGame, LoadingGame::No);
    const bool isSwitching = reason == LoadingGame::JustSwitchingPlayer;
    const PlayerData* playerData = isSwitching ? GetCurrentPlayerData() : nullptr;
    MainCamera* mainCamera = KickStarter::mainCamera();
    if (playerData && mainCamera) mainCamera->LoadData(*playerData, true);
    if (SceneSettings* sceneSettings = KickStarter::sceneSettings())
        isSwitching ? sceneSettings->OnLoad() : sceneSettings->OnStart();

    isInitialisingAfterLoad = false;
    if (EventManager* events = KickStarter::eventManager()) events->Call_OnAfterChangeScene(reason);
}

void SaveSystem::ClearAllData()
{
    saveData = {};
}

// --- The records of the players ---

void SaveSystem::SetInitialPlayerID()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    SetCurrentPlayerID(settings ? settings->GetDefaultPlayerID() : 0);
}

void SaveSystem::SaveCurrentPlayerData()
{
    PlayerData* playerData = GetCurrentPlayerData();
    if (!playerData || loadingGame() == LoadingGame::JustSwitchingPlayer) return;

    if (Player* player = KickStarter::player()) player->SaveData(*playerData);
    playerData->currentScene = SceneChanger::CurrentSceneIndex();
    playerData->currentSceneName = SceneChanger::CurrentSceneName();
    KickStarter::sceneChanger()->SavePlayerData(*playerData);

    KickStarter::runtimeInventory()->RemoveRecipes();
    playerData = GetCurrentPlayerData(); // who hears of the items may have added a record
    playerData->inventoryData = KickStarter::runtimeInventory()->playerInvCollection->GetSaveData();
    KickStarter::runtimeDocuments()->SavePlayerDocuments(*playerData);
    KickStarter::runtimeObjectives()->SavePlayerObjectives(*playerData);
}

std::shared_ptr<InvCollection> SaveSystem::GetItemsFromPlayer(int playerID)
{
    if (playerID == CurrentPlayerID()) return KickStarter::runtimeInventory()->playerInvCollection;

    const auto playerData = std::ranges::find(saveData.playerData, playerID, &PlayerData::playerID);
    return InvCollection::LoadData(playerData == saveData.playerData.end() ? "" : playerData->inventoryData);
}

void SaveSystem::AssignItemsToPlayer(const InvCollection& invCollection, int playerID)
{
    if (PlayerData* playerData = GetPlayerData(playerID)) playerData->inventoryData = invCollection.GetSaveData();
}

void SaveSystem::AssignObjectivesToPlayer(std::string dataString, int playerID)
{
    if (PlayerData* playerData = GetPlayerData(playerID)) playerData->playerObjectivesData = std::move(dataString);
}

} // namespace Vel
