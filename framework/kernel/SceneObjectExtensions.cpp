/*
 * Tells from an object's scene whether the object outlives scene loads; without an object or a
 * scene the answer is false.
 */
#include "kernel/SceneObjectExtensions.h"
#include "engine/scene/Scenes.h"

namespace Vel
{

bool SceneObjectExtensions::IsPersistent(const engine::SceneObject* object)
{
    const engine::Scene* scene = object ? object->GetScene() : nullptr;
    if (!scene) return false;

    // A scene with neither name nor number counts as persistent too.
    const bool isNameless = scene->name.empty() && scene->GetBuildIndex() == -1;
    return scene->name == engine::Scenes::persistentName || isNameless;
}

} // namespace Vel
