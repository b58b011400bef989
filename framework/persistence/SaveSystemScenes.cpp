/*
 * Starts each scene, restores a saved game into it and keeps the records of the players in
 * saveData. InitAfterLoad launches StartScene, which readies the components and the player and
 * then follows _loadingGame into one of three ways: a plain entry, a switch of player or a saved
 * game. In each of them the level data come back before hasSceneBegun is set.
 * SaveCurrentPlayerData goes the other way, from the running components into the record of the
 * current player. Records can move while listeners run, so code that waits or calls out works on
 * copies or asks for the record again.
 */
#include "camera/GameCamera2D.h"
#include "camera/GameCameraThirdPerson.h"
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "characters/PlayerSpawner.h"
#include "characters/PlayerTemplate.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/input/ActiveInput.h"
#include "interaction/input/PlayerInput.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/RuntimeObjectives.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SceneObjectExtensions.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "menus/PlayerMenus.h"
#include "persistence/FileAccessState.h"
#include "persistence/LevelStorage.h"
#include "persistence/Options.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/AssetLoader.h"
#include "scripting/RuntimeVariables.h"
#include "scripting/Timer.h"
#include "speech/Dialog.h"
#include "speech/RuntimeLanguages.h"

namespace Vel
{

// --- The start of a scene ---

void SaveSystem::InitAfterLoad(int saveID)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // In a loading scene the flags stay as they are, and a start that is under way isn't stopped.
    if (settings->IsInLoadingScene()) return;

    sceneStart.Stop(); // of a scene that has been left before it had begun
    *holdsStart = false;
    hasSceneBegun = false;
    sceneStart = StartRoutine(StartScene(saveID));
}

/// Players are only led along a path where they are moved directly, so that comes before them.
static void BeginSavedSession(const MainData& mainData)
{
    KickStarter::stateHandler()->BeginSession();
    const auto method = static_cast<MovementMethod>(mainData.movementMethod);
    // A saved number that is no named value of MovementMethod leaves the movement as it is.
    if (!engine::NameOf(method).empty()) KickStarter::settingsManager()->ChangeMovement(method);
}

engine::Routine SaveSystem::StartScene(int saveID)
{
    isInitialisingAfterLoad = true;
    // Taken out, so that a later scene doesn't find it again. With InSameScene it must have been
    // set, as the ID of the slot is read from it.
    const std::optional<GameBefore> replaced = std::exchange(gameBefore, std::nullopt);
    if (_loadingGame == LoadingGame::InSameScene) saveID = replaced->requestedSaveID;
    // Only if the load brings players back. Otherwise those of the game before stay in play.
    if (replaced && activeSelectiveLoad.loadPlayer) RemoveKeptPlayers();
    if (MainCamera* camera = KickStarter::mainCamera()) camera->OnInitialiseScene();
    if (PlayerInteraction* interaction = KickStarter::playerInteraction()) interaction->StopMovingToHotspot();
    KickStarter::runtimeInventory()->OnInitialiseScene();
    if (PlayerCursor* cursor = KickStarter::playerCursor()) cursor->OnInitialiseScene();
    KickStarter::playerMenus()->OnInitialiseScene();
    KickStarter::sceneChanger()->OnInitialiseScene();
    KickStarter::stateHandler()->OnInitialiseScene();
    KickStarter::options()->OnInitialiseScene();
    if (Dialog* dialog = KickStarter::dialog()) dialog->OnInitialiseScene();

    const bool isOfSave = _loadingGame == LoadingGame::InSameScene || _loadingGame == LoadingGame::InNewScene;
    // Comes before PreparePlayer, so that the player is prepared under the saved movement method.
    if (isOfSave) BeginSavedSession(saveData.mainData);
    co_await KickStarter::playerSpawner()->PreparePlayer();
    EventManager::Call_OnInitialiseScene();

    // Kept up to here, so that the spawner and the listeners of OnInitialiseScene can still ask
    // why the scene starts. Once it is reset, SaveCurrentPlayerData stores again after a switch of
    // player.
    const LoadingGame reason = std::exchange(_loadingGame, LoadingGame::No);
    // Set for a switch of player too, not just for a saved game.
    isRestoring = reason != LoadingGame::No;
    switch (reason)
    {
    case LoadingGame::No: co_await EnterScene(); break;
    case LoadingGame::JustSwitchingPlayer: co_await EnterSceneAsOtherPlayer(); break;
    case LoadingGame::InSameScene:
    case LoadingGame::InNewScene: co_await RestoreGame(saveID); break;
    }
    isRestoring = false;
    AssetLoader::UnloadAssets();
    isInitialisingAfterLoad = false;
    EventManager::Call_OnAfterChangeScene(reason);
}

engine::Routine SaveSystem::EnterScene()
{
    // A plain entry is the only way that shifts the previous scene in the record, by number and by
    // name. The other two leave the record as it was stored, since the player has been in this
    // scene before.
    if (PlayerData* current = GetCurrentPlayerData())
    {
        current->UpdateCurrentAndShiftPrevious(SceneChanger::CurrentSceneIndex());
        current->UpdateCurrentAndShiftPrevious(SceneChanger::CurrentSceneName());
    }
    co_await KickStarter::levelStorage()->ReturnCurrentLevelData();
    hasSceneBegun = true; // its scripts may save
    // Awaited, so isInitialisingAfterLoad stays set and OnAfterChangeScene isn't called until the
    // start of the scene is through.
    if (SceneSettings* sceneSettings = KickStarter::sceneSettings()) co_await sceneSettings->OnStart();
}

// Holds the scene at its start until the saves that wait for it are done. holdsStart counts as one
// owner, and each PrepareSaveRoutine with a copy adds another, so two waiting saves make 3 and the
// scene goes on at 1. The value is true meanwhile, which a save records as isAtSceneStart.
engine::Routine SaveSystem::AwaitSavesAtStart()
{
    *holdsStart = true;
    while (holdsStart.use_count() > 1)
        co_await engine::EndOfFrame();
    *holdsStart = false;
}

engine::Routine SaveSystem::EnterSceneAsOtherPlayer()
{
    if (const PlayerData* current = GetCurrentPlayerData())
    {
        ReturnCameraData(*current, true);
        KickStarter::sceneChanger()->LoadPlayerData(*current, true);
    }
    co_await KickStarter::levelStorage()->ReturnCurrentLevelData();
    // LoadPlayerData may have opened sub-scenes. The scene counts as begun only when they are
    // there, or a save could record it without them.
    co_await KickStarter::levelStorage()->AwaitSubScenes();
    hasSceneBegun = true;
    if (PlayerInput* input = KickStarter::playerInput()) input->OnLoad();
    // OnLoad and not OnStart, as for a saved game: the scene is taken up again, not begun.
    if (SceneSettings* sceneSettings = KickStarter::sceneSettings()) sceneSettings->OnLoad();
    PlayerMenus::ResetInventoryBoxes();
}

// --- A saved game ---

/// Those of the game before, with all that scripts have made of them. They come again as they are designed.
void SaveSystem::RemoveKeptPlayers()
{
    for (Player* player : engine::scenes.FindAll<Player>())
    {
        const PlayerTemplate* playerTemplate = KickStarter::settingsManager()->GetPlayerTemplate(player->ID());
        // A player whose template isn't valid stays, as nothing could bring it back. One that
        // isn't persistent is left alone too.
        const bool comesAgain = playerTemplate && playerTemplate->IsValid(false);
        if (comesAgain && SceneObjectExtensions::IsPersistent(&player->Owner())) player->RemoveFromScene(true);
    }
}

// The order matters. The main data bring back the players and the sub-scenes to open, then the
// level data follow, and only when the sub-scenes are there may saves and input go on.
engine::Routine SaveSystem::RestoreGame(int saveID)
{
    co_await ReturnMainData();
    co_await KickStarter::levelStorage()->ReturnCurrentLevelData();
    co_await KickStarter::levelStorage()->AwaitSubScenes();
    hasSceneBegun = true;
    if (PlayerInput* input = KickStarter::playerInput()) input->OnLoad();
    // The way there begins once the player and the hotspot are as they were.
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    if (interaction && activeSelectiveLoad.loadPlayer) interaction->LoadMainData(saveData.mainData);
    if (SceneSettings* sceneSettings = KickStarter::sceneSettings())
    {
        // Such a save was made while the start was held back, before its cutscene had played, so
        // the cutscene is played now.
        if (saveData.mainData.isAtSceneStart) sceneSettings->PlayStartCutscene();
        else sceneSettings->OnLoad();
    }
    EventManager::Call_OnLoad(FileAccessState::After, saveID, nullptr);
}

/// A camera that follows may not have caught up yet, or look where the player has turned it.
static void ReturnView(const PlayerData& playerData)
{
    MainCamera* camera = KickStarter::mainCamera();
    _Camera* attached = camera ? camera->attachedCamera() : nullptr;
    if (auto* view = engine::Cast<GameCamera2D>(attached))
        view->ReturnTo({playerData.mainCameraLocX, playerData.mainCameraLocY, playerData.mainCameraLocZ});
    if (auto* view = engine::Cast<GameCameraThirdPerson>(attached))
    {
        view->ReturnTo(engine::Quaternion::FromEuler(
            {playerData.mainCameraRotX, playerData.mainCameraRotY, playerData.mainCameraRotZ}));
        // Moves the camera at once to the angle just set, and only then does the main camera snap
        // to it. The other way round, it would snap to the place the camera is about to leave.
        view->MoveCameraInstant();
        camera->SnapToAttached();
    }
}

engine::Routine SaveSystem::ReturnMainData()
{
    PlayerInput* input = KickStarter::playerInput();
    // Checked before anything is changed, so the main data are restored either in full or not at
    // all.
    if (!input)
    {
        VelDebug::LogWarning("Load failed - no PlayerInput found.");
        co_return;
    }
    // Who hears of what is restored may already change the records.
    const SelectiveLoad parts = activeSelectiveLoad;
    const MainData mainData = saveData.mainData;
    PlayerData* current = GetCurrentPlayerData();
    // Without a current record, default values are restored.
    const PlayerData playerData = current ? *current : PlayerData();
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();

    if (parts.loadMenus) KickStarter::playerMenus()->LoadMainData(mainData);
    if (parts.loadInventory) inventory.AssignPlayerInventory(InvCollection::LoadData(playerData.inventoryData));
    co_await SpawnAllPlayers(); // if they are left out, their records are those of the game before
    if (parts.loadPlayer)
    {
        Player* player = KickStarter::player();
        // Asked for again, since SpawnAllPlayers may have moved the records and left the earlier
        // pointer dangling.
        current = GetCurrentPlayerData();
        if (player && current) co_await player->LoadData(*current);
    }
    if (parts.loadSceneObjects)
    {
        ReturnCameraData(playerData, true);
        ReturnView(playerData);
    }
    if (MainCamera* camera = KickStarter::mainCamera()) camera->LoadMainData(mainData);

    // No part of the selection guards these four, so they are restored even by a load that leaves
    // out the player or the scene.
    KickStarter::stateHandler()->LoadMainData(mainData);
    KickStarter::actionListAssetManager()->LoadData(mainData.activeAssetLists);
    ActiveInput::LoadSaveData(mainData.activeInputsData);
    Timer::LoadSaveData(mainData.timersData);

    if (parts.loadScene) KickStarter::sceneChanger()->LoadPlayerData(playerData, parts.loadSubScenes);
    inventory.RemoveRecipes();
    if (parts.loadInventory)
    {
        KickStarter::runtimeDocuments()->AssignPlayerDocuments(playerData);
        KickStarter::runtimeObjectives()->AssignPlayerObjectives(playerData);
        inventory.LoadMainData(mainData);
    }
    input->LoadMainData(mainData);
    if (parts.loadVariables) KickStarter::runtimeVariables()->LoadMainData(mainData);
    KickStarter::runtimeLanguages()->LoadMainData(mainData);
    KickStarter::sceneChanger()->LoadMainData(mainData);
    co_await KickStarter::levelStorage()->LoadPersistentData(mainData.persistentScriptData);
}

void SaveSystem::ClearAllData()
{
    // The two lines belong together. Without a new session, a save that still waits would write
    // the emptied records as if they were its game.
    saveData = {};
    ++session;
}

// --- The records of the players ---

void SaveSystem::SetInitialPlayerID()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    SetCurrentPlayerID(settings->GetDefaultPlayerID());
}

void SaveSystem::SaveCurrentPlayerData()
{
    // EnterSceneAsOtherPlayer has yet to read the camera and the sub-scenes from the current
    // record, so it mustn't be overwritten before that.
    if (_loadingGame == LoadingGame::JustSwitchingPlayer) return;

    // Who hears of what is stored may add a record, and then the others move.
    const PlayerData* current = GetCurrentPlayerData();
    if (!current) return;

    // The copy is filled and then put back through a fresh GetCurrentPlayerData, because current
    // may no longer be valid by then.
    PlayerData playerData = *current;
    SavePlayerData(playerData, KickStarter::player());
    *GetCurrentPlayerData() = std::move(playerData);
}

void SaveSystem::SavePlayerData(PlayerData& playerData, Player* player)
{
    playerData.currentScene = SceneChanger::CurrentSceneIndex();
    playerData.currentSceneName = SceneChanger::CurrentSceneName();
    KickStarter::sceneChanger()->SavePlayerData(playerData);

    KickStarter::runtimeInventory()->RemoveRecipes();
    playerData.inventoryData = KickStarter::runtimeInventory()->playerInvCollection->GetSaveData();
    KickStarter::runtimeDocuments()->SavePlayerDocuments(playerData);
    KickStarter::runtimeObjectives()->SavePlayerObjectives(playerData);
    if (MainCamera* camera = KickStarter::mainCamera()) camera->SaveData(playerData);

    if (player) return player->SaveData(playerData);
    // Without a player in the scene, the record takes the ID of the empty player and loses the
    // portrait, which would otherwise remain from the player before.
    playerData.playerPortraitGraphic.clear();
    playerData.playerID = KickStarter::settingsManager()->GetEmptyPlayerID();
}

void SaveSystem::ReturnCameraData(const PlayerData& playerData, bool snapCamera)
{
    if (MainCamera* camera = KickStarter::mainCamera()) camera->LoadData(playerData, snapCamera);
}

// For the current player this is the collection in use, so a change to it counts at once. For
// others it is built from the record, and a change is lost unless AssignItemsToPlayer writes it
// back.
std::shared_ptr<InvCollection> SaveSystem::GetItemsFromPlayer(int playerID)
{
    if (playerID == CurrentPlayerID()) return KickStarter::runtimeInventory()->playerInvCollection;

    const auto playerData = std::ranges::find(saveData.playerData, playerID, &PlayerData::playerID);
    return InvCollection::LoadData(playerData == saveData.playerData.end() ? "" : playerData->inventoryData);
}

void SaveSystem::AssignItemsToPlayer(const InvCollection& invCollection, int playerID)
{
    // Changes the record only. For the current player the running inventory stays as it is, and
    // SavePlayerData overwrites the record from it at the next save.
    if (PlayerData* playerData = GetPlayerData(playerID)) playerData->inventoryData = invCollection.GetSaveData();
}

void SaveSystem::AssignObjectivesToPlayer(std::string dataString, int playerID)
{
    if (PlayerData* playerData = GetPlayerData(playerID)) playerData->playerObjectivesData = std::move(dataString);
}

} // namespace Vel
