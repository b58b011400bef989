/*
 * Looks up managers, services and scene components, and keeps what it finds in one `cached`
 * reference for each class. ServiceTable.inc is included again and again with MANAGER, SERVICE and
 * COMPONENT defined differently, so that one table yields the getters, the setters and the code
 * that resets the cache. Services sit on the persistent object, components on the scene's engine
 * object; a manager comes from the scene's package, then the cache, then References, then a
 * default. After ClearVariables the getters search afresh.
 */
#include "kernel/KickStarter.h"
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "characters/PlayerMovement.h"
#include "characters/PlayerSpawner.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/PlayerInput.h"
#include "interaction/input/PlayerQTE.h"
#include "inventory/InventoryManager.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/RuntimeObjectives.h"
#include "kernel/ManagerPackage.h"
#include "kernel/NavigationManager.h"
#include "kernel/References.h"
#include "kernel/Resource.h"
#include "kernel/SceneChanger.h"
#include "kernel/SceneManager.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "menus/MenuManager.h"
#include "menus/MenuPreview.h"
#include "menus/MenuSystem.h"
#include "menus/PlayerMenus.h"
#include "persistence/LevelStorage.h"
#include "persistence/Options.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/ActionListManager.h"
#include "scripting/ActionsManager.h"
#include "scripting/LocalVariables.h"
#include "scripting/RuntimeVariables.h"
#include "scripting/VariablesManager.h"
#include "sound/Music.h"
#include "speech/Dialog.h"
#include "speech/RuntimeLanguages.h"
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

/// Usually the scene's engine object does this first of all.
void StartWithoutEngineObject()
{
    // Nothing is built while the game closes, so a service getter gives null then, unless the
    // service or its object is already known.
    if (engine::scenes.IsClosing()) return;
    if (const StateHandler* existing = engine::scenes.FindFirst<StateHandler>())
    {
        persistentEngine = &existing->Owner(); // something else on it begins first
        return;
    }
    // Stops a second build when a service is asked for while the object is still being made and
    // persistentEngine isn't set yet.
    static bool isStarting = false;
    // A KickStarter in the scene sees to the persistent object in its own OnCreated. Until then
    // the caller gets null.
    if (isStarting || engine::scenes.FindFirst<KickStarter>(true)) return;

    isStarting = true;
    const engine::Scene* scene = engine::scenes.GetActive();
    VelDebug::LogWarning("The scene '" + (scene ? scene->GetName() : std::string()) +
                         "' has no object with a KickStarter, so most of what makes the game go is missing");
    KickStarter::SetPersistentEngine();
    isStarting = false;
}

/// A service on the object that is kept across scene loads.
template <class T>
T* PersistentService()
{
    if (T* service = cached<T>) return service;
    if (!persistentEngine) StartWithoutEngineObject();
    if (!persistentEngine) return nullptr;

    T* service = persistentEngine->GetComponent<T>();
    // A service that the object lacks is added on demand, so a template may leave some out. Null
    // comes back only when there is no persistent object at all.
    cached<T> = service ? service : &persistentEngine->AddComponent<T>();
    return cached<T>;
}

/// A component of the current scene's engine object.
template <class T>
T* SceneComponent()
{
    if (T* component = cached<T>) return component;

    // With null this keeps the object already held, and searches only if there is none. A
    // component that isn't found leaves the cache empty, so the next call looks again.
    KickStarter::SetGameEngine(nullptr);
    cached<T> = gameEngine ? gameEngine->GetComponent<T>() : nullptr;
    return cached<T>;
}

/// The scene's own package goes first, and is never cached: it counts only as long as that scene is open.
template <class T>
T* AssignedManager(engine::Ref<T> ManagerPackage::*inPackage, engine::Ref<T> References::*inReferences)
{
    if (const SceneSettings* scene = KickStarter::sceneSettings())
    {
        const ManagerPackage* package = scene->requiredManagerPackage;
        if (package && package->*inPackage) return package->*inPackage;
    }
    // A manager passed to its Set method lands in this cache. It therefore wins over References,
    // but not over the package of the open scene.
    if (T* manager = cached<T>) return manager;

    // The result may still be null here. GetMissingManagers relies on that to tell an assigned
    // manager from a default.
    if (const References* references = Resource::References()) cached<T> = references->*inReferences;
    return cached<T>;
}

/// What stands in for a manager that the project lacks.
template <class T>
T* DefaultManager()
{
    // One default for each class. It stays out of `cached`, so a manager that is assigned later
    // still takes its place.
    static engine::Ref<T> manager;
    if (!manager) manager = &engine::resources.Create<T>();
    return manager;
}

} // namespace

// The getter's name is also the name of the field in ManagerPackage and References, so a MANAGER
// entry in the table needs such a field in both. Setting null makes the next call look in
// References again.
#define MANAGER(Class, getter)                                                                                         \
    Class* KickStarter::getter()                                                                                       \
    {                                                                                                                  \
        Class* manager = AssignedManager<Class>(&ManagerPackage::getter, &References::getter);                         \
        return manager ? manager : DefaultManager<Class>();                                                            \
    }                                                                                                                  \
    void KickStarter::Set##Class(Class* value)                                                                         \
    {                                                                                                                  \
        cached<Class> = value;                                                                                         \
    }
#define SERVICE(Class, getter)                                                                                         \
    Class* KickStarter::getter()                                                                                       \
    {                                                                                                                  \
        return PersistentService<Class>();                                                                             \
    }
#define COMPONENT(Class, getter)                                                                                       \
    Class* KickStarter::getter()                                                                                       \
    {                                                                                                                  \
        return SceneComponent<Class>();                                                                                \
    }
#include "kernel/ServiceTable.inc"

// Asks AssignedManager and not the getters, which would hide a gap behind a default. A manager
// from the open scene's package counts as assigned.
std::vector<std::string> KickStarter::GetMissingManagers()
{
    std::vector<std::string> missing;
#define MANAGER(Class, getter)                                                                                         \
    if (!AssignedManager<Class>(&ManagerPackage::getter, &References::getter)) missing.emplace_back(#Class);
#include "kernel/ServiceTable.inc"
    return missing;
}

// Forgets what was found or set, but not the defaults, which DefaultManager holds by itself.
void KickStarter::ClearManagerCache()
{
#define MANAGER(Class, getter) cached<Class> = nullptr;
#include "kernel/ServiceTable.inc"
}

// --- The objects that carry them ---

void KickStarter::SetGameEngine(engine::SceneObject* object)
{
    if (object)
    {
        gameEngine = object;
// Components cached from the former engine object would otherwise still be handed out by
// SceneComponent, which looks at the cache first.
#define COMPONENT(Class, getter) cached<Class> = nullptr;
#include "kernel/ServiceTable.inc"
        return;
    }
    if (gameEngine) return;
    if (const KickStarter* found = engine::scenes.FindFirst<KickStarter>()) gameEngine = &found->Owner();
}

// A newly built object gets Initialise(true); one that was held or found gets only
// RegisterInitialConstantIDs, so its state carries on. The result is true on every path.
bool KickStarter::SetPersistentEngine()
{
    if (!persistentEngine)
    {
        const StateHandler* survivor = engine::scenes.FindFirst<StateHandler>();
        if (!survivor)
        {
            BuildPersistentEngine();
            // Needs no null check: persistentEngine is set by now, and PersistentService adds a
            // StateHandler if the template has none.
            stateHandler()->Initialise(true);
            return true;
        }
        persistentEngine = &survivor->Owner();
    }
    if (StateHandler* handler = stateHandler()) handler->RegisterInitialConstantIDs();
    return true;
}

// Tries the template first, unless the settings forbid it, and otherwise adds every service of the
// table to an empty object. With a template the services are not cached here but on first use.
void KickStarter::BuildPersistentEngine()
{
    const SettingsManager* settings = settingsManager();
    if (!settings || settings->spawnPersistentEngineTemplate)
    {
        if (const engine::SceneObject* original = engine::resources.LoadTemplate(Resource::persistentEngine))
        {
            persistentEngine = &engine::scenes.Instantiate(*original);
            persistentEngine->name = Resource::persistentEngine;
            return;
        }
        VelDebug::LogWarning("The template 'PersistentEngine' was not found among the game's templates - the object is "
                             "generated from scratch.");
    }
    engine::SceneObject& object = engine::scenes.CreateObject(Resource::persistentEngine);
// Each service is cached as soon as it is added. Those later in the table can thus reach the
// earlier ones, although persistentEngine is set only after the loop.
#define SERVICE(Class, getter) cached<Class> = &object.AddComponent<Class>();
#include "kernel/ServiceTable.inc"
    persistentEngine = &object;
}

// Drops references, not objects. The persistent object lives on, and SetPersistentEngine finds it
// again by its StateHandler.
void KickStarter::ClearVariables()
{
    activePlayer = nullptr;
    persistentEngine = nullptr;
    gameEngine = nullptr;
    ClearManagerCache();
    // MainCamera has a getter of its own outside the table, so the loops below don't reach it.
    cached<MainCamera> = nullptr;
#define SERVICE(Class, getter) cached<Class> = nullptr;
#define COMPONENT(Class, getter) cached<Class> = nullptr;
#include "kernel/ServiceTable.inc"
    // As gameEngine is null by now, this searches the open scenes at once.
    SetGameEngine(nullptr);
}

// --- Cameras and music ---

MainCamera* KickStarter::mainCamera()
{
    if (!cached<MainCamera>) cached<MainCamera> = engine::scenes.FindFirst<MainCamera>();
    return cached<MainCamera>;
}

// Null is ignored, so this can't empty the cache; ClearVariables does that.
void KickStarter::SetMainCamera(MainCamera* value)
{
    if (value) cached<MainCamera> = value;
}

engine::Camera* KickStarter::CameraMain()
{
    const SettingsManager* settings = settingsManager();
    // Without the setting the engine is asked on each call, and a camera given to SetCameraMain
    // has no effect on the result.
    if (!settings || !settings->cacheCameraMain) return engine::Camera::GetMain();

    if (!cached<engine::Camera>) SetCameraMain(engine::Camera::GetMain());
    return cached<engine::Camera>;
}

void KickStarter::SetCameraMain(engine::Camera* value)
{
    if (!value) return;

    cached<engine::Camera> = value;
    // The transform belongs to the former camera. Once it is dropped, CameraMainTransform takes
    // the new camera's.
    cached<engine::Transform> = nullptr;
}

engine::Transform* KickStarter::CameraMainTransform()
{
    if (engine::Transform* transform = cached<engine::Transform>) return transform;

    if (const engine::Camera* camera = CameraMain()) cached<engine::Transform> = &camera->GetTransform();
    return cached<engine::Transform>;
}

Music* KickStarter::music()
{
    // There may be no handler, for example while the game closes, and then there is no music
    // either.
    StateHandler* handler = stateHandler();
    return handler ? handler->GetMusicEngine() : nullptr;
}

} // namespace Vel
