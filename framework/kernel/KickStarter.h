#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <string>
#include <vector>

namespace engine
{
class Camera;
}

namespace Vel
{

class MainCamera;
class Music;
class Player;

#define MANAGER(Class, getter) class Class;
#define SERVICE(Class, getter) class Class;
#define COMPONENT(Class, getter) class Class;
#include "kernel/ServiceTable.inc"

/// Every part of the framework reaches every other through these getters. `ServiceTable.inc` lists most of them:
///     KickStarter::stateHandler()->IsInGameplay()
///
/// The managers always exist: defaults stand in for one that the project lacks. The services that are kept across scene
/// loads exist once a scene has begun (`OnStarted` and later), but perhaps not while one opens or the game closes: ask
/// in `OnCreated`, `OnEnabled` and `OnDisabled` before you call them. All else may be none at any time.
///
/// The object that carries this component is the scene's engine object.
class KickStarter : public engine::Component
{
    REFLECT(KickStarter, engine::Component)

public:
    /// The services are there before anything else in the scene asks for them.
    static constexpr int callbackOrder = -100;

#define MANAGER(Class, getter)                                                                                         \
    static Class* getter();                                                                                            \
    static void Set##Class(Class* value);
#define SERVICE(Class, getter) static Class* getter();
#define COMPONENT(Class, getter) static Class* getter();
#include "kernel/ServiceTable.inc"

    static Player* player()
    {
        return activePlayer;
    }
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
    /// The classes of those that the project has not assigned.
    static std::vector<std::string> GetMissingManagers();

    static void TurnOnVel();
    static void TurnOffVel();

    static void RestartGame(bool rebuildMenus, int newSceneIndex, bool killActionLists = true);
    static void RestartGame(bool rebuildMenus, const std::string& newSceneName, bool killActionLists = true);
    static void OnRestart(bool rebuildMenus, bool killActionLists = true);
    static void ResetData();

    void Initialise();
    bool HasInitialisedVel() const
    {
        return isInitialised;
    }
    /// For a sub-scene that takes the main scene's place: the game goes on, so nothing else begins anew.
    void CountAsInitialised()
    {
        isInitialised = true;
    }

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
