/*
 * Gives the program one place to get its managers, services, scene components, player and cameras.
 * The getters share the variable template cached, with one reference for each class: a filled one
 * saves a search, an empty one starts it, except for the player. Managers come from the scene's
 * package or the References asset, services from persistentEngine and scene components from
 * gameEngine. Whoever replaces one of these should use the setters here, so that no stale
 * reference is handed out.
 */
#include "kernel/KickStarter.h"
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"
#include "interaction/CursorManager.h"
#include "inventory/InventoryManager.h"
#include "kernel/ManagerPackage.h"
#include "kernel/References.h"
#include "kernel/SceneSettings.h"
#include "kernel/SceneManager.h"
#include "kernel/SettingsManager.h"
#include "menus/MenuManager.h"
#include "scripting/ActionsManager.h"
#include "scripting/VariablesManager.h"
#include "speech/SpeechManager.h"

REGISTER_TYPE(Vel::KickStarter)

namespace Vel
{

namespace
{

engine::Ref<engine::SceneObject> persistentEngine;
engine::Ref<engine::SceneObject> gameEngine;

/// What was found last, one for each class.
template <class T>
engine::Ref<T> cached;

// Assigns through the untyped base of the reference, because a cast from Object to T would need
// T's full definition. Nothing is checked here, so the caller must pass a T or null.
template <class T>
T* Keep(engine::Object* object)
{
    static_cast<engine::RefBase&>(cached<T>) = engine::RefBase(object);
    return cached<T>;
}

// Compares reflected types, so here too a declaration of T is enough. The first match in the
// object's component order wins.
template <class T>
engine::Component* FindOn(const engine::SceneObject& object)
{
    const engine::Type& type = engine::TypeWithTag(&engine::typeTag<T>);
    for (const auto& component : object.GetComponents())
    {
        if (component->GetType().IsA(type)) return component.get();
    }
    return nullptr;
}

/// A service on the object that is kept across scene loads.
template <class T>
T* PersistentService()
{
    if (T* service = cached<T>) return service;
    // Callers must allow for null, which they get while there is no persistent object.
    if (!persistentEngine) return nullptr;

    engine::Component* service = FindOn<T>(*persistentEngine);
    return Keep<T>(service ? service : &persistentEngine->AddComponent(engine::TypeWithTag(&engine::typeTag<T>)));
}

/// A component of the current scene's engine object.
template <class T>
T* SceneComponent()
{
    if (T* component = cached<T>) return component;

    // Null asks for a search, and only if no engine object is known yet. A component that isn't
    // found is not added, unlike a service; the next call looks again.
    KickStarter::SetGameEngine(nullptr);
    return gameEngine ? Keep<T>(FindOn<T>(*gameEngine)) : nullptr;
}

/// The scene's own package goes first, and is never cached: it counts only as long as that scene is open.
template <class T>
T* Manager(engine::Ref<T> ManagerPackage::*inPackage, engine::Ref<T> References::*inReferences)
{
    if (const SceneSettings* scene = KickStarter::sceneSettings())
    {
        const ManagerPackage* package = scene->requiredManagerPackage;
        // A package may leave some managers empty; those fall through to the cache and then to
        // References.
        if (package && package->*inPackage) return package->*inPackage;
    }
    // This also lets a manager given to its setter go before the one in References.
    if (T* manager = cached<T>) return manager;

    const auto* references = reinterpret_cast<References*>(
        engine::resources.Load("References", engine::TypeWithTag(&engine::typeTag<References>)));
    // If the asset can't be loaded the cache stays empty, and the next call tries again.
    if (references) cached<T> = references->*inReferences;
    return cached<T>;
}

// For two classes A and B this expands to cached<A> = nullptr, cached<B> = nullptr.
template <class... Classes>
void Forget()
{
    ((cached<Classes> = nullptr), ...);
}

} // namespace

// --- The project's data ---

#define MANAGER(Class, getter)                                                                                    \
    Class* KickStarter::getter() { return Manager<Class>(&ManagerPackage::getter, &References::getter); }         \
    void KickStarter::Set##Class(Class* value) { cached<Class> = value; }

// The getter's name must also be that of the field in both ManagerPackage and References, since
// the macro takes both addresses by it.
MANAGER(SceneManager, sceneManager)
MANAGER(SettingsManager, settingsManager)
MANAGER(ActionsManager, actionsManager)
MANAGER(VariablesManager, variablesManager)
MANAGER(InventoryManager, inventoryManager)
MANAGER(SpeechManager, speechManager)
MANAGER(CursorManager, cursorManager)
MANAGER(MenuManager, menuManager)

#undef MANAGER

void KickStarter::ClearManagerCache()
{
    // Has to name each class that has a MANAGER line above, or its getter would go on returning
    // the former manager.
    Forget<SceneManager, SettingsManager, ActionsManager, VariablesManager, InventoryManager, SpeechManager,
           CursorManager, MenuManager>();
}

// --- The services that are kept across scene loads ---

Options* KickStarter::options() { return PersistentService<Options>(); }
RuntimeInventory* KickStarter::runtimeInventory() { return PersistentService<RuntimeInventory>(); }
RuntimeVariables* KickStarter::runtimeVariables() { return PersistentService<RuntimeVariables>(); }
StateHandler* KickStarter::stateHandler() { return PersistentService<StateHandler>(); }
SceneChanger* KickStarter::sceneChanger() { return PersistentService<SceneChanger>(); }
SaveSystem* KickStarter::saveSystem() { return PersistentService<SaveSystem>(); }
LevelStorage* KickStarter::levelStorage() { return PersistentService<LevelStorage>(); }
PlayerMenus* KickStarter::playerMenus() { return PersistentService<PlayerMenus>(); }
RuntimeLanguages* KickStarter::runtimeLanguages() { return PersistentService<RuntimeLanguages>(); }
ActionListAssetManager* KickStarter::actionListAssetManager() { return PersistentService<ActionListAssetManager>(); }
PlayerSpawner* KickStarter::playerSpawner() { return PersistentService<PlayerSpawner>(); }
RuntimeDocuments* KickStarter::runtimeDocuments() { return PersistentService<RuntimeDocuments>(); }
RuntimeObjectives* KickStarter::runtimeObjectives() { return PersistentService<RuntimeObjectives>(); }

// --- The components of the current scene's engine object ---

MenuSystem* KickStarter::menuSystem() { return SceneComponent<MenuSystem>(); }
Dialog* KickStarter::dialog() { return SceneComponent<Dialog>(); }
PlayerInput* KickStarter::playerInput() { return SceneComponent<PlayerInput>(); }
PlayerInteraction* KickStarter::playerInteraction() { return SceneComponent<PlayerInteraction>(); }
PlayerMovement* KickStarter::playerMovement() { return SceneComponent<PlayerMovement>(); }
PlayerCursor* KickStarter::playerCursor() { return SceneComponent<PlayerCursor>(); }
PlayerQTE* KickStarter::playerQTE() { return SceneComponent<PlayerQTE>(); }
SceneSettings* KickStarter::sceneSettings() { return SceneComponent<SceneSettings>(); }
NavigationManager* KickStarter::navigationManager() { return SceneComponent<NavigationManager>(); }
ActionListManager* KickStarter::actionListManager() { return SceneComponent<ActionListManager>(); }
LocalVariables* KickStarter::localVariables() { return SceneComponent<LocalVariables>(); }
MenuPreview* KickStarter::menuPreview() { return SceneComponent<MenuPreview>(); }
EventManager* KickStarter::eventManager() { return SceneComponent<EventManager>(); }
KickStarter* KickStarter::kickStarter() { return SceneComponent<KickStarter>(); }

// Null only fills a gap: it looks for a KickStarter in the scenes and takes its owner. An object
// given here replaces the former one.
void KickStarter::SetGameEngine(engine::SceneObject* object)
{
    if (!object)
    {
        if (gameEngine) return;
        const KickStarter* found = engine::scenes.FindFirst<KickStarter>();
        if (found) gameEngine = &found->Owner();
        return;
    }
    gameEngine = object;
    // The cached components belong to the former object. A class with a new SceneComponent getter
    // must be added to this list too.
    Forget<MenuSystem, Dialog, PlayerInput, PlayerInteraction, PlayerMovement, PlayerCursor, PlayerQTE, SceneSettings,
           NavigationManager, ActionListManager, LocalVariables, MenuPreview, EventManager, KickStarter>();
}

// --- The player and the cameras ---

Player* KickStarter::player() { return cached<Player>; }
// The player is never searched for, so player() returns just what was set here, and null clears
// it.
void KickStarter::SetPlayer(Player* value) { cached<Player> = value; }

MainCamera* KickStarter::mainCamera()
{
    if (MainCamera* camera = cached<MainCamera>) return camera;

    const engine::Type& type = engine::TypeWithTag(&engine::typeTag<MainCamera>);
    // Walks the components until the first MainCamera, which is then cached. A search without a
    // result is repeated on the next call.
    for (engine::Component* component : engine::scenes.FindAll<engine::Component>())
    {
        if (!component->GetType().IsA(type)) continue;
        return Keep<MainCamera>(component);
    }
    return nullptr;
}

void KickStarter::SetMainCamera(MainCamera* value)
{
    // Null is ignored, so the camera known so far stays.
    if (value) cached<MainCamera> = value;
}

engine::Camera* KickStarter::CameraMain()
{
    const SettingsManager* settings = settingsManager();
    // Without caching the engine is asked on each call, so a change of main camera shows at once.
    if (!settings || !settings->cacheCameraMain) return engine::Camera::GetMain();

    // SetCameraMain ignores null, so while there is no main camera each call asks again.
    if (!cached<engine::Camera>) SetCameraMain(engine::Camera::GetMain());
    return cached<engine::Camera>;
}

void KickStarter::SetCameraMain(engine::Camera* value)
{
    if (!value) return;
    cached<engine::Camera> = value;
    // The transform belongs to the former camera; CameraMainTransform fetches the new one when
    // next called.
    cached<engine::Transform> = nullptr;
}

engine::Transform* KickStarter::CameraMainTransform()
{
    if (engine::Transform* transform = cached<engine::Transform>) return transform;
    if (const engine::Camera* camera = CameraMain()) cached<engine::Transform> = &camera->GetTransform();
    return cached<engine::Transform>;
}

Music* KickStarter::music() { return nullptr; }

void KickStarter::OnCreated() {}

} // namespace Vel
