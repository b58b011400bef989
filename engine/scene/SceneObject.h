#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include <memory>
#include <span>
#include <vector>

namespace engine
{

/// Something in a scene: a name, a place among the others, and components that make it what it is.
class SceneObject : public Object
{
    REFLECT(SceneObject, Object, name, tag, layer)

    // First, since the transform is one of them.
    std::vector<std::unique_ptr<Component>> components;
    std::vector<std::unique_ptr<SceneObject>> children;
    Scene* scene = nullptr;
    SceneObject* parent = nullptr;
    bool isActiveSelf = true;
    bool isActive = false;
    bool isClosing = false;

public:
    std::string name;
    std::string tag = "Untagged";
    int layer = 0; ///< 0 to 31; `Layers` knows their names
    Transform& transform;

    explicit SceneObject(std::string name = {});
    ~SceneObject() override;
    const std::string& GetName() const override { return name; }

    /// None for a template.
    Scene* GetScene() const { return scene; }
    /// Its own flag.
    bool IsActiveSelf() const { return isActiveSelf; }
    /// With all its parents.
    bool IsActive() const { return isActive; }
    void SetActive(bool active);

    SceneObject* GetParent() const { return parent; }
    bool IsChildOf(const SceneObject& other) const; ///< also of itself
    /// With none it becomes a root of its scene. Keeps its place in the world unless told to keep its local one.
    /// What is being destroyed stays where it is and takes in nothing.
    void SetParent(SceneObject* newParent, bool keepWorldPlace = true);
    /// Takes in an object that is in no scene yet, at its local place.
    SceneObject& AddChild(std::unique_ptr<SceneObject> child);
    std::span<const std::unique_ptr<SceneObject>> GetChildren() const { return children; }
    SceneObject* FindChild(std::string_view childName) const;
    int GetSiblingIndex() const;
    void SetSiblingIndex(int index);

    Component& AddComponent(const Type& type);
    template <class T>
    T& AddComponent()
    {
        return static_cast<T&>(AddComponent(T::StaticType()));
    }

    std::span<const std::unique_ptr<Component>> GetComponents() const { return components; }

    // Look-ups take a base class too, also an interface that is no component. They answer in the order of creation,
    // an object before its children. The searches in children and parents begin with the object itself.
    template <class T>
    T* GetComponent() const
    {
        for (const auto& component : components)
        {
            if (T* found = As<T>(component.get())) return found;
        }
        return nullptr;
    }

    template <class T>
    std::vector<T*> GetComponents() const
    {
        std::vector<T*> found;
        CollectOwn(found);
        return found;
    }

    template <class T>
    T* GetComponentInParents() const
    {
        for (const SceneObject* object = this; object; object = object->parent)
        {
            if (T* found = object->GetComponent<T>()) return found;
        }
        return nullptr;
    }

    template <class T>
    T* GetComponentInChildren(bool includeInactive = false) const
    {
        if (!isActive && !includeInactive) return nullptr;
        if (T* found = GetComponent<T>()) return found;
        for (const auto& child : children)
        {
            if (T* found = child->GetComponentInChildren<T>(includeInactive)) return found;
        }
        return nullptr;
    }

    template <class T>
    std::vector<T*> GetComponentsInChildren(bool includeInactive = false) const
    {
        std::vector<T*> found;
        CollectInChildren(found, includeInactive);
        return found;
    }

    template <class T>
    void CollectInChildren(std::vector<T*>& found, bool includeInactive) const
    {
        if (!isActive && !includeInactive) return;
        CollectOwn(found);
        for (const auto& child : children)
            child->CollectInChildren(found, includeInactive);
    }

    /// Calls the operation with this name on every component that has it; nobody listening is no error.
    void SendMessage(std::string_view operation, const Argument& argument = {}, bool alsoChildren = false);

private:
    friend class DataReader;
    friend class Lifecycle;
    friend class Scene;
    friend class Scenes;

    template <class T>
    static T* As(Component* component)
    {
        if constexpr (std::is_base_of_v<Object, T>) return Cast<T>(component);
        else return dynamic_cast<T*>(component);
    }

    template <class T>
    void CollectOwn(std::vector<T*>& found) const
    {
        for (const auto& component : components)
        {
            if (T* match = As<T>(component.get())) found.push_back(match);
        }
    }

    bool IsClosing() const; ///< with a parent too
    std::vector<std::unique_ptr<SceneObject>>& Siblings() const;
    void SetScene(Scene* newScene);
    void UpdateActive();
};

template <class T>
T* Component::GetComponent() const
{
    return owner->GetComponent<T>();
}

} // namespace engine
