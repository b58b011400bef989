#pragma once
#include "engine/bodies/Bodies.h"
#include "engine/math/Ray.h"
#include "engine/scene/Scenes.h"
#include "engine/shapes/Shapes.h"
#include <span>
#include <string>
#include <vector>

namespace Vel
{

class LocalVariables;
class SceneSettings;

/// What the framework asks of the engine: objects by type and by scene, what a ray hits, and the pointer's lock.
class EngineVersionHandler
{
public:
    // In all open scenes; active objects only, unless asked for all.

    template <class T>
    static T* FindObjectOfType()
    {
        return engine::scenes.FindFirst<T>();
    }

    template <class T>
    static std::vector<T*> FindObjectsOfType(bool includeInactive = false)
    {
        return engine::scenes.FindAll<T>(includeInactive);
    }

    static std::vector<engine::Component*> FindObjectsOfType(const engine::Type& type);

    template <class T>
    static T* GetKickStarterComponent()
    {
        return FindObjectOfType<T>();
    }

    // In one scene

    template <class T>
    static T* GetSceneInstance(const engine::Scene* scene)
    {
        const std::vector<T*> found = scene ? engine::scenes.FindAllIn<T>(*scene) : std::vector<T*>();
        return found.empty() ? nullptr : found.front();
    }

    template <class T>
    static T* GetOwnSceneInstance(const engine::SceneObject* object)
    {
        return object ? GetSceneInstance<T>(object->GetScene()) : nullptr;
    }

    static bool ObjectIsInActiveScene(const engine::SceneObject* object, bool persistentIsValid);
    static int GetSceneIndexFromSceneObject(const engine::SceneObject* object);
    static std::string GetSceneNameFromSceneObject(const engine::SceneObject* object);
    /// Of the scene whose settings are in charge.
    static std::string GetCurrentSceneName();

    /// Those of the sub-scene that the object belongs to, or else the current ones; none when the sub-scene isn't
    /// known.
    static LocalVariables* GetLocalVariablesOfSceneObject(const engine::SceneObject* object);
    static SceneSettings* GetSceneSettingsOfSceneObject(const engine::SceneObject* object);

    // Rays also hit triggers. A hit without a collider is none.

    static engine::RayHit Perform2DRaycast(engine::Vector2 origin, engine::Vector2 direction, float length,
                                           engine::LayerMask layers = engine::allLayers);
    /// As many hits as the buffer holds, and how many they are.
    static int Perform2DRaycasts(std::span<engine::RayHit> hits, engine::Vector2 origin, engine::Vector2 direction,
                                 float length, engine::LayerMask layers);
    /// All solid colliders on the way, the nearest first.
    static std::vector<engine::BodyHit> Perform3DRaycasts(const engine::Ray& ray, float length,
                                                          engine::LayerMask layers)
    {
        return engine::bodies.RayCastAll(ray, length, layers);
    }

    static void SetRigidbodyVelocity(engine::Body& body, const engine::Vector3& velocity) { body.velocity = velocity; }
    static engine::Vector3 GetRigidbodyVelocity(const engine::Body& body) { return body.velocity; }
    static void SetRigidbodyDrag(engine::Body& body, float drag) { body.drag = drag; }
    static float GetRigidbodyDrag(const engine::Body& body) { return body.drag; }
    static void SetRigidbodyAngularDrag(engine::Body& body, float drag) { body.angularDrag = drag; }
    static float GetRigidbodyAngularDrag(const engine::Body& body) { return body.angularDrag; }

    static bool CursorLock();
    /// A cursor that the framework draws itself is locked only when the cursor's settings say so.
    static void SetCursorLock(bool shouldLock);

    /// Makes the object a child of the folder: an object of that name at the origin of the active scene, with "_" in
    /// its name. False when there is none.
    static bool PutInFolder(engine::SceneObject* object, const std::string& folderName);
    static bool CanUseJson() { return true; }
};

} // namespace Vel
