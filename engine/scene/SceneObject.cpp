/*
 * Keeps the tree of scene objects and their components. A parent owns its children and a scene its
 * roots, so moving an object means handing its unique pointer from one list to another. Scene
 * pointers and active flags are passed down the branch first, and only then does
 * Lifecycle::Refresh call the components that the change concerns.
 */
#include "engine/scene/SceneObject.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/ParentListener.h"
#include "engine/scene/Scene.h"
#include <algorithm>
#include <stdexcept>

REGISTER_TYPE(engine::SceneObject)

namespace engine
{

namespace
{

template <class T>
auto FindOwner(std::vector<std::unique_ptr<T>>& owners, const T* object)
{
    return std::ranges::find(owners, object, &std::unique_ptr<T>::get);
}

} // namespace

// The transform becomes component 0, which Scenes::CopyTree relies on. The object is inactive
// here, so AddComponent triggers no Refresh.
SceneObject::SceneObject(std::string name)
    : name(std::move(name)), transform(static_cast<Transform&>(AddComponent(Transform::StaticType())))
{
}

SceneObject::~SceneObject() = default;

bool SceneObject::IsClosing() const
{
    return isClosing || (parent && parent->IsClosing());
}

bool SceneObject::IsChildOf(const SceneObject& other) const
{
    for (const SceneObject* object = this; object; object = object->parent)
    {
        if (object == &other) return true;
    }
    return false;
}

void SceneObject::SetActive(bool active)
{
    if (isActiveSelf == active) return;

    isActiveSelf = active;
    UpdateActive();
    lifecycle.Refresh(*this);
}

/// Only the flags; the caller then refreshes the components.
void SceneObject::UpdateActive()
{
    // Parents must be settled first, hence the walk from the top down. An object without a scene
    // is inactive whatever its own flag says.
    isActive = isActiveSelf && scene && (!parent || parent->isActive);
    for (const auto& child : children)
        child->UpdateActive();
}

std::vector<std::unique_ptr<SceneObject>>& SceneObject::Siblings() const
{
    // Needs a parent or a scene; with neither there is no list to return.
    return parent ? parent->children : scene->roots;
}

void SceneObject::SetParent(SceneObject* newParent, bool keepWorldPlace)
{
    // IsChildOf includes the object itself, so neither it nor one of its descendants can become
    // its parent and close a circle.
    if (newParent == parent || (newParent && newParent->IsChildOf(*this))) return;
    if ((!newParent && !scene) || IsClosing() || (newParent && newParent->IsClosing())) return;

    // Read before the move, as the same local values mean another place under the new parent.
    const Vector3 position = transform.GetPosition();
    const Vector3 euler = transform.GetEuler();
    const Vector3 scale = transform.GetWorldScale();

    auto& siblings = Siblings();
    const auto place = FindOwner(siblings, static_cast<const SceneObject*>(this));
    // Holds the object while it is in neither list; erasing its entry would otherwise delete it.
    std::unique_ptr<SceneObject> self = std::move(*place);
    siblings.erase(place);

    parent = newParent;
    if (newParent) SetScene(newParent->scene);
    // Siblings now answers with the new list, and the object goes to its end.
    Siblings().push_back(std::move(self));

    transform.MarkChanged();
    for (const auto& component : components)
    {
        if (auto* listener = dynamic_cast<ParentListener*>(component.get())) listener->OnParentChanged();
    }
    if (keepWorldPlace) transform.SetWorldPlace(position, euler, scale);
    UpdateActive();
    lifecycle.Refresh(*this);
}

void SceneObject::SetScene(Scene* newScene)
{
    scene = newScene;
    for (const auto& child : children)
        child->SetScene(newScene);
}

SceneObject& SceneObject::AddChild(std::unique_ptr<SceneObject> child)
{
    SceneObject& added = *children.emplace_back(std::move(child));
    added.parent = this;
    added.transform.MarkChanged();
    added.SetScene(scene);
    added.UpdateActive();
    // A branch outside a scene is inactive, so a tree can be put together there without callbacks.
    if (added.isActive) lifecycle.Refresh(added);
    return added;
}

SceneObject* SceneObject::FindChild(std::string_view childName) const
{
    for (const auto& child : children)
    {
        // The whole branch below one child is searched before the next child, so a grandchild can
        // win over a later child of the same name.
        if (child->name == childName) return child.get();
        if (SceneObject* found = child->FindChild(childName)) return found;
    }
    return nullptr;
}

int SceneObject::GetSiblingIndex() const
{
    if (!parent && !scene) return 0;

    auto& siblings = Siblings();
    return static_cast<int>(FindOwner(siblings, this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index)
{
    if (!parent && !scene) return;

    auto& siblings = Siblings();
    const auto from = siblings.begin() + GetSiblingIndex();
    const auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
    // In A B C D, moving A to index 2 gives B C A D; moving D to index 1 gives A D B C.
    if (from < to) std::rotate(from, from + 1, to + 1);
    if (to < from) std::rotate(to, from, from + 1);
}

Component& SceneObject::AddComponent(const Type& type)
{
    static std::uint64_t created = 0;

    std::unique_ptr<Object> object(type.IsA(Component::StaticType()) ? type.Create() : nullptr);
    if (!object) throw std::invalid_argument("'" + type.GetName() + "' is no component that can be added");

    Component& component = static_cast<Component&>(*object.release());
    components.emplace_back(&component);
    component.owner = this;
    // Counts over all objects, so that Scenes::FindComponents can sort by age.
    component.creation = ++created;
    if (isActive) lifecycle.Refresh(component);
    return component;
}

void SceneObject::SendMessage(std::string_view operation, const Argument& argument, bool alsoChildren)
{
    // The operations may add or destroy components and children.
    std::vector<Ref<Component>> receivers;
    // This way skips inactive objects, even this one with its children; without alsoChildren the
    // components are called even if the object is inactive.
    if (alsoChildren)
        for (Component* component : GetComponentsInChildren<Component>())
            receivers.emplace_back(component);
    else
        for (const auto& component : components)
            receivers.emplace_back(component.get());

    for (const Ref<Component>& receiver : receivers)
    {
        // Empty if an earlier receiver's operation destroyed this one.
        if (!receiver) continue;
        if (const Operation* found = receiver->GetType().FindOperation(operation)) found->call(*receiver, argument);
    }
}

} // namespace engine
