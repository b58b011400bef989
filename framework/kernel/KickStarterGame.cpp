/*
 * Runs the game's larger turns: the start of a scene, a change of player, switching the framework
 * on and off, and starting over. OnCreated prepares the scene and the persistent object;
 * Initialise then drops the old references and wakes the services and components in order.
 * SetPlayer swaps the active player together with its record. RestartGame clears everything and
 * changes the scene, while ResetData renews the data with the scene still open. The steps work on
 * shared services, so their order matters throughout.
 */
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "characters/Player.h"
#include "characters/PlayerTemplate.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/InvCollection.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/RuntimeObjectives.h"
#include "kernel/KickStarter.h"
#include "kernel/MultiSceneChecker.h"
#include "kernel/SceneChanger.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "menus/elements/MenuInventoryBox.h"
#include "menus/PlayerMenus.h"
#include "persistence/LevelStorage.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionListManager.h"
#include "scripting/LocalVariables.h"
#include "scripting/RuntimeVariables.h"
#include <algorithm>
#include <locale>

namespace Vel
{

// --- The start of a scene ---

void KickStarter::OnCreated()
{
    if (MultiSceneChecker* checker = GetComponent<MultiSceneChecker>()) checker->PrepareScene();
    else VelDebug::LogError("A MultiSceneChecker component must be attached to the GameEngine object!", this);
    // The game may begin with its loading scene.
    if (!engine::scenes.FindFirst<StateHandler>(true)) SetPersistentEngine();
}

// Expects to run on the engine object of the scene that has just opened, as it makes its own owner
// the game engine.
void KickStarter::Initialise()
{
    // Stays false if the loading scene ends the method early, so HasInitialisedVel tells whether a
    // full start took place.
    isInitialised = false;
    const SettingsManager* settings = settingsManager();
    if (settings && settings->IsInLoadingScene())
    {
        VelDebug::Log("Bypassing regular Vel startup because the current scene is the 'Loading' scene.");
        return;
    }
    // With the classic locale a number such as 1.5 has a point and not a comma, whatever the
    // machine's region.
    if (settings && settings->useInvariantCulture) std::locale::global(std::locale::classic());

    ClearVariables();
    // ClearVariables has just searched by itself and may have adopted the engine object of another
    // open scene, so this one is named outright.
    SetGameEngine(&Owner());
    SetPersistentEngine();
    // Can be called unchecked only because SetPersistentEngine has run: saveSystem() is a service
    // on that object.
    saveSystem()->OnOpenScene();

    if (MainCamera* camera = mainCamera()) camera->OnInitGameEngine(true);
    else
        VelDebug::LogWarning(
            "No MainCamera found - please organise the scene at the top of the Scene Manager to create one.");

    if (PlayerInput* input = playerInput()) input->OnInitGameEngine();
    if (LocalVariables* variables = localVariables()) variables->OnInitGameEngine();
    if (SceneSettings* scene = sceneSettings()) scene->OnInitGameEngine();
    // Set last, so whatever the calls above set off still sees the start as unfinished.
    isInitialised = true;
}

// --- The active player ---

void KickStarter::SetPlayer(Player* value)
{
    // The same player again changes nothing: no record is loaded and no event is sent.
    if (value == activePlayer) return;

    // A former player without a parent is taken for one that was kept across loads, and goes back
    // into the active scene.
    const bool wasKept = activePlayer && !activePlayer->Owner().GetParent();
    if (wasKept) engine::scenes.Move(activePlayer->Owner(), *engine::scenes.GetActive());

    // Set before the rest, so that everything called below already gets the new player from
    // player().
    activePlayer = value;
    if (!value) return;

    // A local player counts for its scene only: it pushes the others out, takes over no record and
    // is not kept across loads.
    if (value->IsLocalPlayer())
    {
        ReplaceOtherPlayers(*value);
    }
    else
    {
        TakeOverRecord(*value);
        engine::scenes.KeepAcrossLoads(value->Owner());
    }

    if (StateHandler* handler = stateHandler())
    {
        handler->IgnoreNavMeshCollisions();
        handler->UpdateAllMaxVolumes();
        for (_Camera* camera : handler->Cameras())
            camera->ResetTarget();
    }
    if (SaveSystem* saves = saveSystem()) saves->SetCurrentPlayerID(value->ID());
    // Sent last, so listeners find the record, the cameras and the current ID already changed.
    if (EventManager* events = eventManager()) events->Call_OnSetPlayer(value);
}

/// Items, documents and objectives. Without a record the player has none.
static void TakeOverThings(const PlayerData* playerData)
{
    // Emptied before anything is loaded, so the things of the former player can't mix with those
    // of the new one.
    KickStarter::runtimeInventory()->SetNull();
    KickStarter::runtimeInventory()->RemoveRecipes();
    KickStarter::runtimeObjectives()->ClearUniqueToPlayer();
    KickStarter::runtimeDocuments()->ClearCollection();
    if (playerData)
    {
        KickStarter::runtimeInventory()->AssignPlayerInventory(InvCollection::LoadData(playerData->inventoryData));
        KickStarter::runtimeDocuments()->AssignPlayerDocuments(*playerData);
        KickStarter::runtimeObjectives()->AssignPlayerObjectives(*playerData);
    }
    for (const Menu* menu : PlayerMenus::GetMenus())
    {
        for (const auto& element : menu->elements)
        {
            // A box may be scrolled further than the new player's list reaches, so each goes back
            // to its beginning. Other elements give null in the cast and are passed over.
            if (auto* inventoryBox = engine::Cast<MenuInventoryBox>(element.get())) inventoryBox->ResetOffset();
        }
    }
}

/// With several players, each has a record of its own.
void KickStarter::TakeOverRecord(Player& player)
{
    const SettingsManager* settings = settingsManager();
    SaveSystem* saves = saveSystem();
    // Without player switching nothing is loaded, and the items in memory stay as they are.
    if (!settings || settings->playerSwitching != PlayerSwitching::Allow || !saves) return;

    const PlayerData* playerData = saves->GetPlayerData(player.ID());
    // The record may be null here, which leaves the player with nothing. With a shared inventory
    // the items stay put, whoever is active.
    if (!settings->shareInventory) TakeOverThings(playerData);

    if (!playerData)
    {
        VelDebug::LogWarning("No PlayerData found for new Player " + player.GetName() + " (" +
                                 player.GetType().GetName() + ")",
                             &player);
    }
    else if (MainCamera* camera = mainCamera())
    {
        camera->LoadData(*playerData, false);
    }
}

void KickStarter::ReplaceOtherPlayers(Player& player)
{
    for (Player* other : engine::scenes.FindAll<Player>())
    {
        if (other != &player) other->RemoveFromScene(false);
    }
    SettingsManager* settings = settingsManager();
    const PlayerTemplate* playerTemplate = settings ? settings->PlayerTemplate() : nullptr;
    // From here on it is only about the message, which makes sense just when there is a valid
    // default player to override.
    if (!playerTemplate || !playerTemplate->IsValid(true)) return;

    VelDebug::Log("Local player " + player.GetName(0) +
                      " found - this will override the default for the duration of scene " + player.GetScene()->name,
                  &player);
}

// --- The master switch ---

void KickStarter::TurnOnVel()
{
    StateHandler* handler = stateHandler();
    if (!handler)
    {
        VelDebug::LogWarning("Cannot turn Vel on because the PersistentEngine and GameEngine are not present!");
        return;
    }
    // Switched on before the event, so listeners see the framework running. TurnOffVel goes the
    // other way round for the same reason.
    handler->SetVelState(true);
    if (EventManager* events = eventManager()) events->Call_OnManuallySwitchVel(true);
    VelDebug::Log("Velmora has been turned on.");
}

void KickStarter::TurnOffVel()
{
    StateHandler* handler = stateHandler();
    if (!handler)
    {
        VelDebug::LogWarning("Cannot turn Vel off because it is not on!");
        return;
    }
    // Who hears of it still sees the framework running.
    if (EventManager* events = eventManager()) events->Call_OnManuallySwitchVel(false);
    handler->SetVelState(false);
    VelDebug::Log("Velmora has been turned off.");
}

// --- Starting over ---

void KickStarter::RestartGame(bool rebuildMenus, int newSceneIndex, bool killActionLists)
{
    // The data is cleared while the old scene is still open; only then is the new one asked for.
    OnRestart(rebuildMenus, killActionLists);
    sceneChanger()->ChangeScene(newSceneIndex, false, true);
}

void KickStarter::RestartGame(bool rebuildMenus, const std::string& newSceneName, bool killActionLists)
{
    OnRestart(rebuildMenus, killActionLists);
    sceneChanger()->ChangeScene(newSceneName, false, true);
}

/// Until their scenes have opened anew: in the one that is left, scripts may have changed where players start.
static void PostponePlayerStarts()
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    if (!settings.PlayersHaveOwnItems()) return; // or they have no records yet

    for (const auto& player : settings.players)
    {
        // Empty entries in the list and players without a record are passed over.
        PlayerData* playerData = player ? KickStarter::saveSystem()->GetPlayerData(player->ID) : nullptr;
        if (playerData) playerData->OnUpdatePosition(false, player->StartMethod(), player->startingPlayerStartID);
    }
}

// Clears lists, items, players and records, then sets the services up again. It doesn't change the
// scene; RestartGame does that next.
void KickStarter::OnRestart(bool rebuildMenus, bool killActionLists)
{
    ActionListManager* lists = actionListManager();
    if (killActionLists && lists) lists->KillAllLists();

    runtimeInventory()->SetNull();
    runtimeInventory()->RemoveRecipes();

    const SettingsManager* settings = settingsManager();
    MainCamera* camera = mainCamera();
    if (camera && settings && settings->blackOutWhenInitialising) camera->ForceOverlayForFrames(6);
    if (activePlayer && !activePlayer->IsLocalPlayer()) activePlayer->RemoveFromScene(true);
    // The new records would be made from those who are still there.
    for (Player* other : engine::scenes.FindAll<Player>())
    {
        // Players already on their way out are passed over, so that their removal isn't asked for
        // twice.
        if (!other->IsLocalPlayer() && !other->IsLeaving()) other->RemoveFromScene(true);
    }

    // The order counts: clear, Initialise, then PostponePlayerStarts, whose changes to the records
    // would otherwise be wiped.
    saveSystem()->ClearAllData();
    levelStorage()->ClearAllLevelData();
    stateHandler()->Initialise(rebuildMenus);
    PostponePlayerStarts();
    if (EventManager* events = eventManager()) events->Call_OnRestartGame();
    stateHandler()->CanGlobalOnStart();
}

/// Who is led stays so, and where he is. The default player has no starting scene to go back to, and stays in his.
static void ClearRecordsInPlay()
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    SaveSystem& saves = *KickStarter::saveSystem();
    // Read before ClearAllData, since the records that hold these values are emptied there.
    const int ledID = saves.CurrentPlayerID(), defaultID = settings.GetDefaultPlayerID();
    const int sceneIndex = saves.GetPlayerSceneIndex(defaultID);
    const std::string sceneName = saves.GetPlayerSceneName(defaultID);
    saves.ClearAllData();
    saves.SetCurrentPlayerID(ledID);
    if (settings.playerSwitching != PlayerSwitching::Allow) return;

    if (PlayerData* led = saves.GetPlayerData(ledID)) led->tempPlayerStart = 0;
    // With player 2 led and 0 as the default, the record of 0 gets its scene back. If both are 0,
    // the line above has done all there is to do.
    PlayerData* first = ledID == defaultID ? nullptr : saves.GetPlayerData(defaultID);
    if (!first) return;

    constexpr auto atDefaultStart = TeleportPlayerStartMethod::SceneDefault;
    // The scene is given in the form that the settings use for saves, by name or by index.
    if (settings.referenceScenesInSave == ChooseSceneBy::Name) first->UpdatePosition(sceneName, atDefaultStart, 0);
    else first->UpdatePosition(sceneIndex, atDefaultStart, 0);
}

// Renews the services where they are, without a scene change or StateHandler::Initialise, so the
// persistent object and the player remain.
void KickStarter::ResetData()
{
    runtimeInventory()->SetNull();
    runtimeInventory()->RemoveRecipes();
    ClearRecordsInPlay();
    levelStorage()->ClearAllLevelData();
    sceneChanger()->OnInitPersistentEngine();
    runtimeInventory()->OnInitPersistentEngine();
    runtimeVariables()->TransferFromManager();
    runtimeVariables()->OnInitPersistentEngine();
    runtimeDocuments()->OnInitPersistentEngine();
    runtimeObjectives()->OnInitPersistentEngine();
    // Must follow the OnInitPersistentEngine calls, as it empties and refills the items, documents
    // and objectives that they set up.
    if (settingsManager()->PlayersHaveOwnItems()) TakeOverThings(saveSystem()->GetCurrentPlayerData());
    // Comes last, so the menus are worked out from the final data.
    playerMenus()->RecalculateAll();
}

} // namespace Vel
