#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <string>

namespace engine
{
class Camera;
}

namespace Vel
{

class ActionListAssetManager;
class ActionListManager;
class ActionsManager;
class CursorManager;
class Dialog;
class EventManager;
class InventoryManager;
class LevelStorage;
class LocalVariables;
class MainCamera;
class MenuManager;
class MenuPreview;
class MenuSystem;
class Music;
class NavigationManager;
class Options;
class Player;
class PlayerCursor;
class PlayerInput;
class PlayerInteraction;
class PlayerMenus;
class PlayerMovement;
class PlayerQTE;
class PlayerSpawner;
class RuntimeDocuments;
class RuntimeInventory;
class RuntimeLanguages;
class RuntimeObjectives;
class RuntimeVariables;
class SaveSystem;
class SceneChanger;
class SceneManager;
class SceneSettings;
class SettingsManager;
class SpeechManager;
class StateHandler;
class VariablesManager;

/// Every part of the framework reaches every other through these getters. Each may return none.
/// The object that carries it is the scene's engine object.
class KickStarter : public engine::Component
{
    REFLECT(KickStarter, engine::Component)

public:
    /// The services are there before anything else in the scene asks for them.
    static constexpr int callbackOrder = -100;

    // The project's data, from the scene's own package where it has one
    static SceneManager* sceneManager();
    static SettingsManager* settingsManager();
    static ActionsManager* actionsManager();
    static VariablesManager* variablesManager();
    static InventoryManager* inventoryManager();
    static SpeechManager* speechManager();
    static CursorManager* cursorManager();
    static MenuManager* menuManager();

    static void SetSceneManager(SceneManager* value);
    static void SetSettingsManager(SettingsManager* value);
    static void SetActionsManager(ActionsManager* value);
    static void SetVariablesManager(VariablesManager* value);
    static void SetInventoryManager(InventoryManager* value);
    static void SetSpeechManager(SpeechManager* value);
    static void SetCursorManager(CursorManager* value);
    static void SetMenuManager(MenuManager* value);

    // The services that are kept across scene loads
    static Options* options();
    static RuntimeInventory* runtimeInventory();
    static RuntimeVariables* runtimeVariables();
    static StateHandler* stateHandler();
    static SceneChanger* sceneChanger();
    static SaveSystem* saveSystem();
    static LevelStorage* levelStorage();
    static PlayerMenus* playerMenus();
    static RuntimeLanguages* runtimeLanguages();
    static ActionListAssetManager* actionListAssetManager();
    static PlayerSpawner* playerSpawner();
    static RuntimeDocuments* runtimeDocuments();
    static RuntimeObjectives* runtimeObjectives();

    // The components of the current scene's engine object
    static MenuSystem* menuSystem();
    static Dialog* dialog();
    static PlayerInput* playerInput();
    static PlayerInteraction* playerInteraction();
    static PlayerMovement* playerMovement();
    static PlayerCursor* playerCursor();
    static PlayerQTE* playerQTE();
    static SceneSettings* sceneSettings();
    static NavigationManager* navigationManager();
    static ActionListManager* actionListManager();
    static LocalVariables* localVariables();
    static MenuPreview* menuPreview();
    static EventManager* eventManager();
    static KickStarter* kickStarter();

    static Player* player() { return activePlayer; }
    /// Makes this player the active one, with what it carries.
    static void SetPlayer(Player* value);
    static MainCamera* mainCamera();
    static void SetMainCamera(MainCamera* value);
    static engine::Camera* CameraMain();
    static void SetCameraMain(engine::Camera* value);
    static engine::Transform* CameraMainTransform();
    static Music* music();

    /// With none, keeps the current object or adopts the first one in the open scenes.
    static void SetGameEngine(engine::SceneObject* object);
    /// Finds, builds or adopts the object that carries the services kept across scene loads.
    static bool SetPersistentEngine();
    static void ClearVariables();
    static void ClearManagerCache();

    static void TurnOnVel();
    static void TurnOffVel();

    static void RestartGame(bool rebuildMenus, int newSceneIndex, bool killActionLists = true);
    static void RestartGame(bool rebuildMenus, const std::string& newSceneName, bool killActionLists = true);
    static void OnRestart(bool rebuildMenus, bool killActionLists = true);
    static void ResetData();

    void Initialise();
    bool HasInitialisedVel() const { return isInitialised; }

protected:
    void OnCreated() override;

private:
    inline static engine::Ref<Player> activePlayer;
    bool isInitialised = false;

    static void BuildPersistentEngine();
    static void TakeOverRecord(Player& player);
    static void ReplaceOtherPlayers(Player& player);
};

} // namespace Vel
