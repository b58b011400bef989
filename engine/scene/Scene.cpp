/*
 * Takes root objects into a scene and finds objects by name, depth first; Add sets only the scene
 * and the active flags and leaves Lifecycle::Refresh to its caller.
 */
#include "engine/scene/Scene.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::Scene)

namespace engine
{

SceneObject& Scene::Add(std::unique_ptr<SceneObject> object)
{
    object->SetScene(this);
    object->UpdateActive();
    return *roots.emplace_back(std::move(object));
}

SceneObject* Scene::FindObject(std::string_view objectName) const
{
    for (const auto& root : roots)
    {
        if (root->name == objectName) return root.get();
        if (SceneObject* found = root->FindChild(objectName)) return found;
    }
    return nullptr;
}

} // namespace engine
