/*
 * Answers the framework's questions about objects, scenes, rays and the pointer by passing them on
 * to the engine's global services. The functions keep no state of their own. Those that find the
 * variables or settings of an object first ask whether it belongs to the active scene, and only
 * then search the sub-scenes that the SceneChanger has open.
 */
#include "kernel/EngineVersionHandler.h"
#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/shapes/Collider.h"
#include "interaction/cursor/CursorManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SceneObjectExtensions.h"
#include "kernel/SceneSettings.h"
#include "kernel/SubScene.h"
#include <algorithm>

namespace Vel
{

std::vector<engine::Component*> EngineVersionHandler::FindObjectsOfType(const engine::Type& type)
{
    // Gathers every active component first and then sifts by type, since a type known only at run
    // time can't choose the template. Derived types are kept as well.
    std::vector<engine::Component*> found = FindObjectsOfType<engine::Component>();
    std::erase_if(found, [&](const engine::Component* component) { return !component->GetType().IsA(type); });
    return found;
}

// --- Scenes ---

bool EngineVersionHandler::ObjectIsInActiveScene(const engine::SceneObject* object, bool persistentIsValid)
{
    if (!object) return false;
    // An object without a scene never matches here, not even when no scene is active.
    if (object->GetScene() && object->GetScene() == engine::scenes.GetActive()) return true;

    return persistentIsValid && SceneObjectExtensions::IsPersistent(object);
}

int EngineVersionHandler::GetSceneIndexFromSceneObject(const engine::SceneObject* object)
{
    const engine::Scene* scene = object ? object->GetScene() : nullptr;
    // -1 stands for a null object as well as for one without a scene.
    return scene ? scene->GetBuildIndex() : -1;
}

std::string EngineVersionHandler::GetSceneNameFromSceneObject(const engine::SceneObject* object)
{
    const engine::Scene* scene = object ? object->GetScene() : nullptr;
    return scene ? scene->name : std::string();
}

std::string EngineVersionHandler::GetCurrentSceneName()
{
    // The name comes from the scene in which the current settings lie, which need not be the
    // engine's active one.
    const SceneSettings* settings = KickStarter::sceneSettings();
    return settings ? GetSceneNameFromSceneObject(&settings->Owner()) : std::string();
}

namespace
{

/// None when the object's scene isn't open as a sub-scene.
const SubScene* FindSubScene(const engine::SceneObject* object)
{
    const SceneChanger* changer = KickStarter::sceneChanger();
    if (!object) return nullptr;

    for (const SubScene* subScene : changer->SubScenes())
    {
        if (subScene && subScene->GetScene() == object->GetScene()) return subScene;
    }
    return nullptr;
}

} // namespace

LocalVariables* EngineVersionHandler::GetLocalVariablesOfSceneObject(const engine::SceneObject* object)
{
    // Persistent objects count as part of the active scene here, so they get the current variables
    // and no sub-scene is searched.
    if (ObjectIsInActiveScene(object, true)) return KickStarter::localVariables();

    const SubScene* subScene = FindSubScene(object);
    return subScene ? subScene->LocalVariables() : nullptr;
}

SceneSettings* EngineVersionHandler::GetSceneSettingsOfSceneObject(const engine::SceneObject* object)
{
    if (ObjectIsInActiveScene(object, true)) return KickStarter::sceneSettings();

    const SubScene* subScene = FindSubScene(object);
    return subScene ? subScene->SceneSettings() : nullptr;
}

bool EngineVersionHandler::PutInFolder(engine::SceneObject* object, const std::string& folderName)
{
    const engine::Scene* scene = engine::scenes.GetActive();
    // A name without "_" is refused before any search, so ordinary objects can't be taken for
    // folders.
    if (!object || !scene || !engine::Contains(folderName, "_")) return false;

    for (const engine::Transform* transform : engine::scenes.FindAllIn<engine::Transform>(*scene))
    {
        engine::SceneObject& folder = transform->Owner();
        // The squared length is compared, so this allows about 0.00001 units of distance from the
        // origin.
        const bool isAtOrigin = transform->GetPosition().LengthSquared() < 1e-10f;
        // A folder that lies below the object is passed over, as taking it for the parent would
        // close the hierarchy into a circle. The first folder that fits is used.
        if (folder.name != folderName || !isAtOrigin || folder.IsChildOf(*object)) continue;

        object->SetParent(&folder);
        return true;
    }
    return false;
}

// --- Rays ---

engine::RayHit EngineVersionHandler::Perform2DRaycast(engine::Vector2 origin, engine::Vector2 direction, float length,
                                                      engine::LayerMask layers)
{
    // Offers the engine room for one hit. When nothing is struck, 'hit' keeps its default values.
    engine::RayHit hit;
    engine::shapes.RayCast(origin, direction, length, {&hit, 1}, layers);
    return hit;
}

int EngineVersionHandler::Perform2DRaycasts(std::span<engine::RayHit> hits, engine::Vector2 origin,
                                            engine::Vector2 direction, float length, engine::LayerMask layers)
{
    return engine::shapes.RayCast(origin, direction, length, hits, layers);
}

// --- The pointer ---

bool EngineVersionHandler::CursorLock()
{
    return engine::input.IsPointerLocked();
}

void EngineVersionHandler::SetCursorLock(bool shouldLock)
{
    // Unlocking is always carried out, whatever the cursor's settings say, and needs no cursor
    // manager.
    if (!shouldLock) return engine::input.LockPointer(false);

    const CursorManager* cursor = KickStarter::cursorManager();
    // Refused only for software rendering without 'lockSystemCursor'. The request is then dropped,
    // and the pointer stays as it was.
    const bool canLock = (cursor->cursorRendering != CursorRendering::Software || cursor->lockSystemCursor);
    if (canLock) engine::input.LockPointer(true);
}

} // namespace Vel
