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
}

void KickStarter::Initialise()
{
    isInitialised = false;
    const SettingsManager* settings = settingsManager();
    if (settings && settings->IsInLoadingScene())
    {
        VelDebug::Log("Bypassing regular Vel startup because the current scene is the 'Loading' scene.");
        return;
    }
    if (settings && settings->useInvariantCulture) std::locale::global(std::locale::classic());

    ClearVariables();
    SetGameEngine(&Owner());
    SetPersistentEngine();
    saveSystem()->OnOpenScene();

    if (MainCamera* camera = mainCamera()) camera->OnInitGameEngine(true);
    else
        VelDebug::LogWarning(
            "No MainCamera found - please organise the scene at the top of the Scene Manager to create one.");

    if (PlayerInput* input = playerInput()) input->OnInitGameEngine();
    if (LocalVariables* variables = localVariables()) variables->OnInitGameEngine();
    if (SceneSettings* scene = sceneSettings()) scene->OnInitGameEngine();
    isInitialised = true;
}

// --- The active player ---

void KickStarter::SetPlayer(Player* value)
{
    if (value == activePlayer) return;

    const bool wasKept = activePlayer && !activePlayer->Owner().GetParent();
    if (wasKept) engine::scenes.Move(activePlayer->Owner(), *engine::scenes.GetActive());

    activePlayer = value;
    if (!value) return;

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
    if (EventManager* events = eventManager()) events->Call_OnSetPlayer(value);
}

/// With several players, each has a record of its own.
void KickStarter::TakeOverRecord(Player& player)
{
    const SettingsManager* settings = settingsManager();
    SaveSystem* saves = saveSystem();
    if (!settings || settings->playerSwitching != PlayerSwitching::Allow || !saves) return;

    const PlayerData* playerData = saves->GetPlayerData(player.ID());
    if (!settings->shareInventory)
    {
        runtimeInventory()->SetNull();
        runtimeInventory()->RemoveRecipes();
        runtimeObjectives()->ClearUniqueToPlayer();
        runtimeDocuments()->ClearCollection();
        if (playerData)
        {
            runtimeInventory()->AssignPlayerInventory(InvCollection::LoadData(playerData->inventoryData));
            runtimeDocuments()->AssignPlayerDocuments(*playerData);
            runtimeObjectives()->AssignPlayerObjectives(*playerData);
        }
        for (const Menu* menu : PlayerMenus::GetMenus())
        {
            for (const auto& element : menu->elements)
            {
                if (auto* inventoryBox = engine::Cast<MenuInventoryBox>(element.get())) inventoryBox->ResetOffset();
            }
        }
    }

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
    OnRestart(rebuildMenus, killActionLists);
    sceneChanger()->ChangeScene(newSceneIndex, false, true);
}

void KickStarter::RestartGame(bool rebuildMenus, const std::string& newSceneName, bool killActionLists)
{
    OnRestart(rebuildMenus, killActionLists);
    sceneChanger()->ChangeScene(newSceneName, false, true);
}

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

    saveSystem()->ClearAllData();
    levelStorage()->ClearAllLevelData();
    stateHandler()->Initialise(rebuildMenus);
    if (EventManager* events = eventManager()) events->Call_OnRestartGame();
    stateHandler()->CanGlobalOnStart();
}

void KickStarter::ResetData()
{
    runtimeInventory()->SetNull();
    runtimeInventory()->RemoveRecipes();
    saveSystem()->ClearAllData();
    levelStorage()->ClearAllLevelData();
    sceneChanger()->OnInitPersistentEngine();
    runtimeInventory()->OnInitPersistentEngine();
    runtimeVariables()->TransferFromManager();
    runtimeVariables()->OnInitPersistentEngine();
    runtimeDocuments()->OnInitPersistentEngine();
    runtimeObjectives()->OnInitPersistentEngine();
    playerMenus()->RecalculateAll();
}

} // namespace Vel
