#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Scene.h"
#include <memory>
#include <optional>

namespace engine
{

class Copy;

enum class LoadMode
{
    Single,  ///< closes all others, but keeps the objects kept across loads
    Additive ///< leaves the active scene alone
};

/// An asynchronous load or unload. The scene opens at the end of a frame, once `allowActivation` is set. A load that is
/// dropped while it is held back is given up.
class SceneOperation
{
public:
    bool allowActivation = true;

    float GetProgress() const { return progress; } ///< stops at 0.9 until the scene opens
    bool IsDone() const { return isDone; }

private:
    friend class Scenes;

    std::unique_ptr<Scene> scene; ///< to open; none for an unload
    LoadMode mode = LoadMode::Single;
    Ref<Scene> toUnload;
    float progress = 0;
    bool isDone = false;
};

/// The open scenes of the running game, and the objects in them.
class Scenes
{
public:
    /// The scene of the objects that are kept across loads.
    static constexpr std::string_view persistentName = "Persistent";

    Event<void(Scene* oldActive, Scene* newActive)> activeChanged; ///< the old one is none when it is already gone
    Event<void(Scene& scene)> loaded;
    Event<void(const std::string& sceneName, int buildIndex)> unloaded;

    /// The names of the project's scenes; their order gives the build indices.
    void SetBuildScenes(std::vector<std::string> names) { buildScenes = std::move(names); }
    const std::vector<std::string>& GetBuildScenes() const { return buildScenes; }
    int GetBuildIndex(std::string_view sceneName) const; ///< -1 when there is none

    Scene* GetActive() const { return active; }
    bool SetActive(Scene& scene);
    /// In the order of loading, without the persistent one.
    std::vector<Scene*> GetLoaded() const;
    Scene* FindLoaded(std::string_view sceneName) const;
    Scene* FindLoaded(int buildIndex) const;
    /// Whether the scene, or any, is about to open beside the others.
    bool IsAdding(std::optional<int> buildIndex = {}) const;
    Scene& GetPersistent();

    /// Opens the scene at once. False, with an error in the log, when there is no such scene or it can't be read;
    /// nothing has changed then.
    bool Load(int buildIndex, LoadMode mode = LoadMode::Single);
    bool Load(std::string_view sceneName, LoadMode mode = LoadMode::Single);
    /// None when there is no such scene.
    std::shared_ptr<SceneOperation> LoadAsync(int buildIndex, LoadMode mode = LoadMode::Single);
    std::shared_ptr<SceneOperation> LoadAsync(std::string_view sceneName, LoadMode mode = LoadMode::Single);
    /// None when it is the last one open.
    std::shared_ptr<SceneOperation> UnloadAsync(Scene& scene);
    /// An empty scene that becomes the active one; for tests and tools.
    Scene& OpenEmpty(std::string name);

    /// The object leaves its parent and stays when scenes are closed.
    void KeepAcrossLoads(SceneObject& object);
    /// Takes a root object into another scene, unless it is being destroyed.
    void Move(SceneObject& object, Scene& scene);

    /// A new object at the root of the active scene.
    SceneObject& CreateObject(std::string name);
    /// A copy of a template or of an object in a scene, with its components and children: designer data is duplicated,
    /// references within the copied part lead to the copies, all others stay.
    /// Without a parent it goes to the active scene.
    SceneObject& Instantiate(const SceneObject& original, SceneObject* parent = nullptr);
    SceneObject& Instantiate(const SceneObject& original, const Vector3& position, const Quaternion& rotation);

    /// The copy alone, which is in no scene yet.
    static std::unique_ptr<SceneObject> Copy(const SceneObject& original);

    /// The look-ups go through all open scenes, the persistent one included, and answer in the order of creation.
    template <class T>
    T* FindFirst(bool includeInactive = false) const
    {
        const std::vector<T*> found = FindAll<T>(includeInactive);
        return found.empty() ? nullptr : found.front();
    }

    template <class T>
    std::vector<T*> FindAll(bool includeInactive = false) const
    {
        return Find<T>(GetAll(), includeInactive);
    }

    template <class T>
    std::vector<T*> FindAllIn(const Scene& scene, bool includeInactive = false) const
    {
        return Find<T>({&scene}, includeInactive);
    }

    /// Active objects only. Roots and children alike.
    SceneObject* FindObject(std::string_view name) const;

    /// Opens what was loaded asynchronously; the last thing in a frame.
    void FinishOperations();
    /// Opens and closes at once the scenes that are about to come or go beside the active one.
    void FinishAdditiveOperations();
    /// Closes everything without announcing it.
    void Clear();
    /// Whether the game is ending, so that nothing new should begin.
    bool IsClosing() const { return isClosing; }

private:
    std::vector<std::string> buildScenes;
    std::vector<std::unique_ptr<Scene>> open;
    std::unique_ptr<Scene> persistent;
    Ref<Scene> active;
    std::vector<std::shared_ptr<SceneOperation>> operations;
    bool isClosing = false;

    struct ClosedScene
    {
        std::string name;
        int buildIndex;
    };

    std::unique_ptr<Scene> Read(int buildIndex) const;
    void Finish(SceneOperation& operation);
    void Open(std::unique_ptr<Scene> scene, LoadMode mode);
    ClosedScene Discard(Scene& scene);
    void Close(Scene& scene);
    std::vector<const Scene*> GetAll() const;

    static std::unique_ptr<SceneObject> CopyTree(const SceneObject& original, engine::Copy& copy);
    SceneObject& Add(std::unique_ptr<SceneObject> object);

    template <class T>
    static std::vector<T*> Find(const std::vector<const Scene*>& in, bool includeInactive)
    {
        std::vector<T*> found;
        for (Component* component : FindComponents(
                 in, includeInactive, [](Component* candidate) { return SceneObject::As<T>(candidate) != nullptr; }))
        {
            found.push_back(SceneObject::As<T>(component));
        }
        return found;
    }
    static std::vector<Component*> FindComponents(const std::vector<const Scene*>& in, bool includeInactive,
                                                  bool (*matches)(Component*));
    static SceneObject* FindActive(SceneObject& object, std::string_view name);
};

extern Scenes scenes;

} // namespace engine
