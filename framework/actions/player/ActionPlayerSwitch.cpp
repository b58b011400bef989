/*
 * Makes another player the active one, either in the old one's place or where the new one already
 * is. Run calls Switch once, which checks the request, saves the old player's data and picks one
 * of the two ways. Bringing in a player may take a while, so both ways can clear hasSpawnedPlayer
 * and leave it to a callback, OnReplacePlayer or OnSpawnPlayer, to set it again. Until then Run
 * keeps the step waiting. A player in a scene that isn't open is handled by SaveSystem, which
 * changes the scene, and the step doesn't wait for that.
 */
#include "actions/player/ActionPlayerSwitch.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "characters/Player.h"
#include "characters/PlayerSpawner.h"
#include "characters/PlayerTemplate.h"
#include "engine/reflect/Register.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/InvCollection.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "persistence/PlayerData.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionList.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionPlayerSwitch)

namespace Vel
{

std::shared_ptr<ActionPlayerSwitch> ActionPlayerSwitch::CreateNew(int newPlayerID, bool takeOldPlayerPosition,
                                                                  bool transferInventory)
{
    const auto step = Action::CreateNew<ActionPlayerSwitch>();
    step->playerID = newPlayerID;
    step->takeOldPlayerPosition = takeOldPlayerPosition;
    step->keepInventory = transferInventory;
    return step;
}

// --- Before it runs ---

void ActionPlayerSwitch::AssignParentList(ActionList* actionList)
{
    // Kept for OnReplacePlayer, which may be called long after this. Without a list the step
    // counts as not skipping.
    isSkipping = actionList && actionList->IsSkipping();
    Action::AssignParentList(actionList);
}

void ActionPlayerSwitch::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(playerID, playerIDParameterID);
}

void ActionPlayerSwitch::Upgrade()
{
    // The old choice is now the flag takeOldPlayerPosition. Setting the enum to ReplaceNPC makes a
    // second upgrade harmless, as the condition no longer holds; the other values stay as they
    // are.
    if (newPlayerPosition == NewPlayerPosition::ReplaceCurrentPlayer)
    {
        takeOldPlayerPosition = true;
        newPlayerPosition = NewPlayerPosition::ReplaceNPC;
    }
    Action::Upgrade();
}

// --- Its run ---

float ActionPlayerSwitch::Run()
{
    if (!isRunning)
    {
        // Whoever begins to bring the new player says that it isn't there yet.
        hasSpawnedPlayer = true;
        Switch();
    }
    // A switch that was turned down or is already done has left the flag true, so the step ends in
    // the same call. Otherwise isRunning keeps later calls from starting the switch again.
    isRunning = !hasSpawnedPlayer;
    return isRunning ? defaultPauseTime : 0;
}

void ActionPlayerSwitch::Switch()
{
    SettingsManager* settings = KickStarter::settingsManager();
    // Where switching isn't allowed, the step ends without a message.
    if (settings->playerSwitching != PlayerSwitching::Allow) return;

    PlayerTemplate* newPlayer = settings->GetPlayerTemplate(playerID);
    if (!newPlayer) return LogWarning("Cannot switch Player - no PlayerTemplates defined!");

    const Player* player = KickStarter::player();
    // With no active player there is nothing to compare, and the switch goes on.
    if (player && player->ID() == playerID)
        return Log("Cannot switch Player - already controlling the desired character.");
    if (!newPlayer->IsValid(true))
        return LogWarning("Cannot switch Player - no player template defined for ID " + std::to_string(playerID) + ".");

    if (PlayerInteraction* interaction = KickStarter::playerInteraction()) interaction->StopMovingToHotspot();
    // Has to happen while the old player is still the active one, as both ways below replace it.
    KickStarter::saveSystem()->SaveCurrentPlayerData();
    if (takeOldPlayerPosition) TakeOldPosition();
    else SwitchWhereItIs(*newPlayer);
}

void ActionPlayerSwitch::GiveInventory() const
{
    // Both ways call this before SetPlayer, while playerInvCollection still belongs to the old
    // player.
    if (keepInventory)
        KickStarter::saveSystem()->AssignItemsToPlayer(*KickStarter::runtimeInventory()->playerInvCollection, playerID);
}

// --- In place of the old one ---

void ActionPlayerSwitch::TakeOldPosition()
{
    const engine::Ref<Player> oldPlayer = KickStarter::player();
    if (!oldPlayer) return LogWarning("Cannot take the old Player's position because no Player is currently active!");
    GiveInventory();

    SaveSystem& saves = *KickStarter::saveSystem();
    saves.GetPlayerData(playerID); // may move the other records
    // Both references are taken after the lookup above; had oldData been taken before it, a move
    // of the records would leave it dangling.
    PlayerData& oldData = *saves.GetCurrentPlayerData();
    PlayerData& newData = *saves.GetPlayerData(playerID);
    KickStarter::sceneChanger()->SavePlayerData(newData);
    // Comes after SavePlayerData, which works on the same record, so that the old player's
    // position is the one that stays.
    newData.CopyPosition(oldData);
    // An empty name and -1 are what GoToItsScene takes for an unknown place. Both are cleared,
    // since the settings decide which of them is read.
    oldData.currentSceneName.clear();
    oldData.currentScene = -1;

    // Set before the call and not after it: a callback that comes at once would have its true
    // overwritten, and Run would wait without end.
    hasSpawnedPlayer = false;
    // The attached camera is remembered now, because it may be another one by the time the
    // callback comes.
    const MainCamera* mainCamera = KickStarter::mainCamera();
    KickStarter::playerSpawner()->UpdatePlayerPresenceInScene(
        playerID,
        [self = engine::Ref<ActionPlayerSwitch>(this), oldPlayer,
         oldCamera = engine::Ref<_Camera>(mainCamera ? mainCamera->attachedCamera() : nullptr)]
        {
            if (self) self->OnReplacePlayer(oldPlayer, oldCamera);
        });
}

void ActionPlayerSwitch::OnReplacePlayer(Player* oldPlayer, _Camera* oldCamera)
{
    // The callback brings no player with it, so the new one is found through its template.
    Player* newPlayer = KickStarter::settingsManager()->GetPlayerTemplate(playerID)->GetSceneInstance();
    if (oldPlayer) oldPlayer->RemoveFromScene(isSkipping);
    KickStarter::SetPlayer(newPlayer);
    if (newPlayer)
    {
        newPlayer->EndPath();
        newPlayer->StopFollowing();
    }
    MainCamera* mainCamera = KickStarter::mainCamera();
    // Goes back to the camera from before the switch if another was attached in the meantime, so
    // the view stays where the old player was.
    if (mainCamera && oldCamera && oldCamera != mainCamera->attachedCamera()) mainCamera->SetGameCamera(oldCamera);
    hasSpawnedPlayer = true;
}

// --- Where the new one is ---

void ActionPlayerSwitch::SwitchWhereItIs(PlayerTemplate& newPlayer)
{
    Player* oldPlayer = KickStarter::player();
    // Without stopOldMoving, a player on a way found by pathfinding walks on after losing control;
    // on another path it stops in either case.
    if (oldPlayer && (stopOldMoving || !oldPlayer->IsPathfinding())) oldPlayer->EndPath();
    GiveInventory();
    if (GoToItsScene()) return;

    KickStarter::sceneChanger()->SavePlayerData(*KickStarter::saveSystem()->GetPlayerData(playerID));
    // If the player is already in the scene, nothing has to be spawned. hasSpawnedPlayer stays
    // true and the step ends without a pause.
    if (Player* present = newPlayer.GetSceneInstance()) return OnSpawnPlayer(present);

    // Cleared ahead of the spawn for the same reason as in TakeOldPosition.
    hasSpawnedPlayer = false;
    KickStarter::playerSpawner()->SpawnPlayer(&newPlayer,
                                              [self = engine::Ref<ActionPlayerSwitch>(this)](Player* spawned)
                                              {
                                                  if (self) self->OnSpawnPlayer(spawned);
                                              });
}

bool ActionPlayerSwitch::GoToItsScene() const
{
    SaveSystem& saves = *KickStarter::saveSystem();
    const bool hasRecord = saves.GetPlayerData(playerID);
    const SceneChanger& scenes = *KickStarter::sceneChanger();
    const bool isByName = KickStarter::settingsManager()->referenceScenesInSave == ChooseSceneBy::Name;
    const std::string name = saves.GetPlayerSceneName(playerID);
    const int index = saves.GetPlayerSceneIndex(playerID);
    // Just the form that the saves use is judged. An index of 3 with an empty name is refused when
    // scenes go by name, and accepted when they go by number.
    if (isByName ? name.empty() : index < 0)
    {
        const std::string reason = !hasRecord ? "no save data was found for them."
                                   : isByName ? "their current scene name = " + name
                                              : "their current scene index = " + std::to_string(index);
        LogWarning("Cannot switch to Player ID " + std::to_string(playerID) + " because " + reason);
        return true;
    }
    if (isByName ? name == SceneChanger::CurrentSceneName() : index == SceneChanger::CurrentSceneIndex()) return false;
    // A scene that is open as a sub-scene counts as present, so the player can be taken over
    // without a scene change.
    if (isByName ? scenes.GetSubScene(name) : scenes.GetSubScene(index)) return false;

    // The old player is halted only once it is certain that the scene will change.
    if (Player* oldPlayer = KickStarter::player()) oldPlayer->Halt();
    if (isByName) saves.SwitchToPlayerInDifferentScene(playerID, name, assignScreenOverlay);
    else saves.SwitchToPlayerInDifferentScene(playerID, index, assignScreenOverlay);
    return true;
}

void ActionPlayerSwitch::OnSpawnPlayer(Player* newPlayer)
{
    hasSpawnedPlayer = true;
    KickStarter::SetPlayer(newPlayer);
    if (!newPlayer) return;

    if (stopNewMoving)
    {
        newPlayer->EndPath();
        newPlayer->StopFollowing();
    }
    const MainCamera* mainCamera = KickStarter::mainCamera();
    // Comes after SetPlayer, so that a camera that follows the active player jumps to the new one.
    if (alwaysSnapCamera && mainCamera && mainCamera->attachedCamera())
        mainCamera->attachedCamera()->MoveCameraInstant();
    newPlayer->_Update();
}

} // namespace Vel
