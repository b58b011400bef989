#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include "engine/scene/SceneObject.h"

namespace engine
{

/// An open scene: the roots of its objects.
class Scene : public Object
{
    REFLECT(Scene, Object, name)

public:
    std::string name;

    Scene() = default;
    Scene(std::string name, int buildIndex) : name(std::move(name)), buildIndex(buildIndex) {}
    const std::string& GetName() const override { return name; }

    /// Its place in the project's list of scenes; -1 for the scene of the objects kept across loads.
    int GetBuildIndex() const { return buildIndex; }
    std::span<const std::unique_ptr<SceneObject>> GetRoots() const { return roots; }

    SceneObject& Add(std::unique_ptr<SceneObject> object);
    /// Anywhere in the scene, active or not; none when there is none.
    SceneObject* FindObject(std::string_view objectName) const;

private:
    friend class SceneObject;
    friend class Scenes;
    friend class Lifecycle;

    int buildIndex = -1;
    std::vector<std::unique_ptr<SceneObject>> roots;
};

} // namespace engine
