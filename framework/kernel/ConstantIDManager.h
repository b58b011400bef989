#pragma once
#include "engine/scene/SceneObject.h"
#include "kernel/Registry.h"
#include <vector>

namespace engine
{
class Scene;
}

namespace Vel
{

class ConstantID;

/// Finds scene objects by the numbers that saves know them by. With sub-scenes open, the same number may exist in more
/// than one scene.
class ConstantIDManager
{
public:
    void Register(ConstantID& id);
    void Unregister(ConstantID& id);

    std::vector<ConstantID*> ConstantIDs() const;
    /// Recorders in menus that are kept across scene loads. No look-up by number finds them.
    std::vector<ConstantID*> MenuConstantIDs() const;

    ConstantID* GetConstantID(int value, bool prioritisePersistentOrMainScene) const;
    /// From another scene only with `sceneOnlyPrioritises`, and when the given one has none.
    ConstantID* GetConstantID(int value, const engine::Scene* scene, bool sceneOnlyPrioritises) const;

    // The same for the components of the object with the number; an object without such a component is passed over.

    template <class T>
    T* GetComponent(int value, bool prioritisePersistentOrMainScene) const
    {
        const engine::SceneObject* object = OwnerOf(Find(value, prioritisePersistentOrMainScene, &Has<T>));
        return object ? object->GetComponent<T>() : nullptr;
    }

    template <class T>
    T* GetComponent(int value, const engine::Scene* scene, bool sceneOnlyPrioritises) const
    {
        const engine::SceneObject* object = OwnerOf(Find(value, scene, sceneOnlyPrioritises, &Has<T>));
        return object ? object->GetComponent<T>() : nullptr;
    }

    template <class T>
    std::vector<T*> GetComponents(int value) const
    {
        return ComponentsOf<T>(ObjectsWith(value));
    }

    template <class T>
    std::vector<T*> GetComponents(const engine::Scene* scene) const
    {
        return ComponentsOf<T>(ObjectsIn(scene));
    }

    template <class T>
    std::vector<T*> GetComponents(int value, const engine::Scene* scene) const
    {
        return ComponentsOf<T>(ObjectsWith(value, scene));
    }

    /// Those of menus included.
    template <class T>
    std::vector<T*> GetPersistentButNotPlayerComponents() const
    {
        return ComponentsOf<T>(PersistentObjects());
    }

private:
    using Condition = bool (*)(const engine::SceneObject& object);

    Registry<ConstantID> constantIDs;
    Registry<ConstantID> menuConstantIDs;

    ConstantID* Find(int value, bool prioritisePersistentOrMainScene, Condition condition) const;
    ConstantID* Find(int value, const engine::Scene* scene, bool sceneOnlyPrioritises, Condition condition) const;
    static engine::SceneObject* OwnerOf(const ConstantID* id);
    std::vector<engine::SceneObject*> ObjectsWith(int value) const;
    std::vector<engine::SceneObject*> ObjectsWith(int value, const engine::Scene* scene) const;
    std::vector<engine::SceneObject*> ObjectsIn(const engine::Scene* scene) const;
    std::vector<engine::SceneObject*> PersistentObjects() const;

    template <class T>
    static bool Has(const engine::SceneObject& object)
    {
        return object.GetComponent<T>() != nullptr;
    }

    template <class T>
    static std::vector<T*> ComponentsOf(const std::vector<engine::SceneObject*>& objects)
    {
        std::vector<T*> found;
        for (const engine::SceneObject* object : objects)
        {
            for (T* component : object->GetComponents<T>())
                found.push_back(component);
        }
        return found;
    }
};

} // namespace Vel
