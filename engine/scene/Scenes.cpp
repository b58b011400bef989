/*
 * Opens, closes and searches the game's scenes, and creates, copies and moves objects in them.
 * Load and LoadAsync both read the scene's file at once; Load then opens it directly, while
 * LoadAsync keeps it in an operation that a later call of FinishOperations or
 * FinishAdditiveOperations completes. Open makes a scene part of the game and Discard takes one
 * out, with the events sent after the lifecycle callbacks. Since callbacks can open or close
 * scenes themselves, the code works on copies of its lists and looks again after calling out.
 */
#include "engine/scene/Scenes.h"
#include "engine/core/Background.h"
#include "engine/core/Log.h"
#include "engine/reflect/Copy.h"
#include "engine/reflect/DataReader.h"
#include "engine/resources/Resources.h"
#include <algorithm>
#include <nlohmann/json.hpp>

namespace engine
{

Scenes scenes;

/// Of an operation until its scene opens.
constexpr float loadedProgress = 0.9f;

// --- Which scenes there are ---

int Scenes::GetBuildIndex(std::string_view sceneName) const
{
    const auto found = std::ranges::find(buildScenes, sceneName);
    return found == buildScenes.end() ? -1 : static_cast<int>(found - buildScenes.begin());
}

bool Scenes::SetActive(Scene& scene)
{
    // The persistent scene is not in this list and so cannot become the active one.
    const bool isOpen = std::ranges::find(open, &scene, &std::unique_ptr<Scene>::get) != open.end();
    if (!isOpen) return false;
    if (active == &scene) return true;

    Scene* old = active;
    // Set before the event, so that listeners already find the new scene active.
    active = &scene;
    activeChanged(old, &scene);
    return true;
}

std::vector<Scene*> Scenes::GetLoaded() const
{
    std::vector<Scene*> result;
    for (const auto& scene : open)
        result.push_back(scene.get());
    return result;
}

Scene* Scenes::FindLoaded(std::string_view sceneName) const
{
    const auto found =
        std::ranges::find(open, sceneName, [](const auto& scene) -> std::string_view { return scene->name; });
    return found == open.end() ? nullptr : found->get();
}

Scene* Scenes::FindLoaded(int buildIndex) const
{
    // Scenes from OpenEmpty have the index -1, so asking for that gives the first open one of
    // them.
    const auto found = std::ranges::find(open, buildIndex, [](const auto& scene) { return scene->buildIndex; });
    return found == open.end() ? nullptr : found->get();
}

bool Scenes::IsAdding(std::optional<int> buildIndex) const
{
    // Without an index it tells whether any scene is being added. Unloads have no scene of their
    // own and do not count.
    return std::ranges::any_of(operations,
                               [=](const auto& operation)
                               {
                                   return operation->mode == LoadMode::Additive && operation->scene &&
                                          (!buildIndex || operation->scene->buildIndex == *buildIndex);
                               });
}

Scene& Scenes::GetPersistent()
{
    // Made when first needed and kept apart from the open scenes, which is why loading in Single
    // mode does not close it.
    if (!persistent) persistent = std::make_unique<Scene>(std::string(persistentName), -1);
    return *persistent;
}

std::vector<const Scene*> Scenes::GetAll() const
{
    std::vector<const Scene*> result;
    if (persistent) result.push_back(persistent.get());
    for (const auto& scene : open)
        result.push_back(scene.get());
    return result;
}

// --- Loading ---

namespace
{

/// Knows the files that are read beside the game when it begins, which are mostly those that it needs.
struct LoadOperation : SceneOperation
{
    std::uint64_t lastRead = background.GetCount();
    // Uses lastRead, so it must stay declared after it.
    std::size_t reads = background.CountOpen(lastRead);

    /// How much is still to be read, from 1 down to 0.
    float GetRest() const
    {
        // With no reads at all the rest is 0, which also avoids a division by zero. With 4 reads
        // and 1 still open it is 0.25, and the progress becomes 0.9 * 0.75 = 0.675.
        const std::size_t open = reads == 0 ? 0 : background.CountOpen(lastRead);
        return open == 0 ? 0 : static_cast<float>(open) / static_cast<float>(reads);
    }
};

} // namespace

std::unique_ptr<Scene> Scenes::Read(int buildIndex) const
{
    if (buildIndex < 0 || buildIndex >= static_cast<int>(buildScenes.size()))
    {
        LogError("The project has no scene with the build index " + std::to_string(buildIndex));
        return nullptr;
    }
    const std::string& sceneName = buildScenes[static_cast<std::size_t>(buildIndex)];
    const std::string file = "scenes/" + sceneName + ".json";
    const std::filesystem::path path = resources.FindFile(file);
    if (path.empty())
    {
        LogError("The scene's file '" + file + "' is missing");
        return nullptr;
    }
    const std::optional<Json> data = DataReader::Parse(path);
    if (!data) return nullptr;

    auto scene = std::make_unique<Scene>(sceneName, buildIndex);
    DataReader reader(file);
    for (auto& object : reader.ReadSceneObjects(*data))
        scene->Add(std::move(object));
    // Only now do all objects exist, so one may refer to another that stands later in the file.
    reader.ResolveReferences();
    reader.RunChecks(*scene);
    return scene;
}

bool Scenes::Load(int buildIndex, LoadMode mode)
{
    // Read before anything is closed: if it fails, the open scenes stay as they are.
    std::unique_ptr<Scene> scene = Read(buildIndex);
    if (!scene) return false;

    Open(std::move(scene), mode);
    return true;
}

bool Scenes::Load(std::string_view sceneName, LoadMode mode)
{
    const int buildIndex = GetBuildIndex(sceneName);
    if (buildIndex >= 0) return Load(buildIndex, mode);

    LogError("The project has no scene named '" + std::string(sceneName) + "'");
    return false;
}

std::shared_ptr<SceneOperation> Scenes::LoadAsync(int buildIndex, LoadMode mode)
{
    std::unique_ptr<Scene> scene = Read(buildIndex);
    if (!scene) return nullptr;

    // Made after Read, so that its count includes background reads begun in there.
    auto operation = std::make_shared<LoadOperation>();
    operation->scene = std::move(scene);
    operation->mode = mode;
    operation->progress = loadedProgress * (1 - operation->GetRest());
    operations.push_back(operation);
    return operation;
}

std::shared_ptr<SceneOperation> Scenes::LoadAsync(std::string_view sceneName, LoadMode mode)
{
    const int buildIndex = GetBuildIndex(sceneName);
    if (buildIndex >= 0) return LoadAsync(buildIndex, mode);

    LogError("The project has no scene named '" + std::string(sceneName) + "'");
    return nullptr;
}

std::shared_ptr<SceneOperation> Scenes::UnloadAsync(Scene& scene)
{
    if (open.size() < 2)
    {
        LogWarning("The scene '" + scene.name + "' stays open, as it is the only one");
        return nullptr;
    }
    // Of this type too, as FinishOperations casts each operation to it. An unload therefore waits
    // there for the background reads as well.
    auto operation = std::make_shared<LoadOperation>();
    operation->toUnload = &scene;
    operations.push_back(operation);
    return operation;
}

void Scenes::FinishOperations()
{
    // What opens or closes now may ask for more, which then waits for the next frame.
    std::vector<std::shared_ptr<SceneOperation>> current = std::exchange(operations, {});
    for (std::shared_ptr<SceneOperation>& operation : current)
    {
        const float rest = static_cast<const LoadOperation&>(*operation).GetRest();
        operation->progress = loadedProgress * (1 - rest);
        // Only the local list still holds it, so nobody is left to allow its activation. The loop
        // must take the pointer by reference, since a copy would raise the count to 2.
        const bool isDropped = operation.use_count() == 1 && !operation->allowActivation;
        if (isDropped) continue;
        if (!operation->allowActivation || rest > 0)
        {
            // Asked again in the next round, behind what callbacks have added during this one.
            operations.push_back(std::move(operation));
            continue;
        }
        Finish(*operation);
    }
}

void Scenes::FinishAdditiveOperations()
{
    const auto isAdditive = [this](const std::shared_ptr<SceneOperation>& operation)
    {
        // An operation without a scene is an unload; that of the active scene is left to
        // FinishOperations.
        if (!operation->scene) return operation->toUnload != active;
        return operation->mode == LoadMode::Additive && operation->allowActivation;
    };
    // Taken out before the first one finishes, as callbacks may add to the operations meanwhile.
    // Unlike FinishOperations, this does not wait for background reads.
    std::vector<std::shared_ptr<SceneOperation>> current;
    std::ranges::copy_if(operations, std::back_inserter(current), isAdditive);
    std::erase_if(operations, isAdditive);
    for (const std::shared_ptr<SceneOperation>& operation : current)
        Finish(*operation);
}

void Scenes::Finish(SceneOperation& operation)
{
    // Marked as done first, so that callbacks of the opening scene already see it finished.
    operation.progress = 1;
    operation.isDone = true;
    // For an unload the number of open scenes is checked again: if both of two scenes were to be
    // unloaded, the second one stays open.
    if (operation.scene) Open(std::move(operation.scene), operation.mode);
    else if (operation.toUnload && open.size() > 1) Close(*operation.toUnload);
}

void Scenes::Open(std::unique_ptr<Scene> newScene, LoadMode mode)
{
    Scene& scene = *newScene;
    // The first scene becomes active even when it is added.
    const bool becomesActive = mode == LoadMode::Single || open.empty();

    std::vector<ClosedScene> closed;
    if (mode == LoadMode::Single)
    {
        // The active one goes last, as closing callbacks may still create objects in it.
        std::ranges::stable_partition(open, [this](const auto& candidate) { return candidate.get() == active; });
        // Goes from the back: A B C with B active was reordered to B A C, and C, A and B close in
        // turn. Scenes that closing callbacks add to the list are closed too.
        while (!open.empty())
            closed.push_back(Discard(*open.back()));
    }
    // Replaced only after the old scenes have closed, so that their callbacks still found the old
    // active one.
    if (becomesActive) active = &scene;
    open.push_back(std::move(newScene));

    // All roots go into one Refresh, so that every component of the scene is created before the
    // first is enabled. The copy also stays valid when callbacks add roots.
    std::vector<SceneObject*> roots;
    for (const auto& root : scene.roots)
        roots.push_back(root.get());
    lifecycle.Refresh(roots);

    // Any callback may already have opened yet another scene.
    const Ref<Scene> opened = &scene;
    // The old scenes have left the list, so listeners get name and index instead of a scene. The
    // order is unloaded, activeChanged, loaded.
    for (const ClosedScene& old : closed)
        unloaded(old.name, old.buildIndex);
    if (becomesActive && opened) activeChanged(nullptr, &scene);
    if (opened) loaded(scene);
}

/// Takes the scene and its objects out of the game.
Scenes::ClosedScene Scenes::Discard(Scene& scene)
{
    lifecycle.DestroyObjects(scene);
    const ClosedScene closed{scene.name, scene.buildIndex};
    const auto place = std::ranges::find(open, &scene, &std::unique_ptr<Scene>::get);
    // A closing callback may have discarded this same scene already.
    if (place == open.end()) return closed;

    std::unique_ptr<Scene> discarded = std::move(*place);
    open.erase(place);
    // Handed over rather than freed here, as code of one of its objects may still be running.
    lifecycle.DestroyScene(std::move(discarded));
    return closed;
}

void Scenes::Close(Scene& scene)
{
    // Noted before the scene goes; afterwards the first one left in the list takes over.
    const bool wasActive = active == &scene;
    const ClosedScene closed = Discard(scene);
    if (wasActive && !open.empty())
    {
        active = open.front().get();
        activeChanged(nullptr, active);
    }
    unloaded(closed.name, closed.buildIndex);
}

Scene& Scenes::OpenEmpty(std::string name)
{
    Open(std::make_unique<Scene>(std::move(name), -1), LoadMode::Single);
    // Callbacks may have opened another scene by now, in which case that one is returned.
    return *active;
}

// --- Objects ---

void Scenes::Move(SceneObject& object, Scene& scene)
{
    // Moves only roots that are in a scene and not closing; for others it does nothing.
    if (object.parent || !object.scene || object.scene == &scene || object.isClosing) return;

    auto& siblings = object.scene->roots;
    const auto place = std::ranges::find(siblings, &object, &std::unique_ptr<SceneObject>::get);
    std::unique_ptr<SceneObject> moved = std::move(*place);
    siblings.erase(place);
    // No Refresh is needed: a root's active flag depends on its own flag and on having a scene,
    // and neither has changed.
    scene.Add(std::move(moved));
}

void Scenes::KeepAcrossLoads(SceneObject& object)
{
    // Move takes only roots, so the object leaves its parent first and keeps its place in the
    // world.
    object.SetParent(nullptr);
    Move(object, GetPersistent());
}

SceneObject& Scenes::Add(std::unique_ptr<SceneObject> object)
{
    SceneObject& added = active->Add(std::move(object));
    // Scene::Add has set only the flags; this runs the callbacks. An active scene must exist
    // before this method is called.
    lifecycle.Refresh(added);
    return added;
}

SceneObject& Scenes::CreateObject(std::string name)
{
    return Add(std::make_unique<SceneObject>(std::move(name)));
}

std::unique_ptr<SceneObject> Scenes::CopyTree(const SceneObject& original, engine::Copy& copy)
{
    // The copy stays outside any scene and thus inactive, so AddComponent and AddChild run no
    // callbacks until the finished tree is added somewhere.
    auto object = std::make_unique<SceneObject>(original.name);
    copy.Map(original, *object);
    copy.Fields(&original, object.get(), SceneObject::StaticType());
    // Not among the reflected fields, so Fields does not copy it.
    object->isActiveSelf = original.isActiveSelf;

    // The transform is there already.
    for (std::size_t index = 1; index < original.components.size(); ++index)
    {
        object->AddComponent(original.components[index]->GetType());
    }
    // Fields are copied when all components exist, paired by index. That holds because both
    // objects begin with their transform and the others were added in the original's order.
    for (std::size_t index = 0; index < original.components.size(); ++index)
    {
        const Component& from = *original.components[index];
        Component& to = *object->components[index];
        copy.Map(from, to);
        copy.Fields(&from, &to, from.GetType());
    }
    object->transform.SetLocalEuler(original.transform.GetLocalEuler());

    for (const auto& child : original.children)
        object->AddChild(CopyTree(*child, copy));
    return object;
}

std::unique_ptr<SceneObject> Scenes::Copy(const SceneObject& original)
{
    engine::Copy copy;
    std::unique_ptr<SceneObject> object = CopyTree(original, copy);
    // Must wait until the whole tree is mapped, as an early component may refer to an object that
    // is copied later.
    copy.FollowReferences(
        [](Object& target)
        {
            if (auto* asset = Cast<Asset>(&target)) Resources::Need(*asset);
        });
    return object;
}

SceneObject& Scenes::Instantiate(const SceneObject& original, SceneObject* parent)
{
    return parent ? parent->AddChild(Copy(original)) : Add(Copy(original));
}

SceneObject& Scenes::Instantiate(const SceneObject& original, const Vector3& position, const Quaternion& rotation)
{
    std::unique_ptr<SceneObject> object = Copy(original);
    // Set before the object enters a scene, so that its first callbacks find it in place. For a
    // root the local place is the one in the world.
    object->transform.SetLocalPosition(position);
    object->transform.SetLocalRotation(rotation);
    return Add(std::move(object));
}

std::vector<Component*> Scenes::FindComponents(const std::vector<const Scene*>& in, bool includeInactive,
                                               bool (*matches)(Component*))
{
    std::vector<Component*> found;
    for (const Scene* scene : in)
    {
        for (const auto& root : scene->roots)
            root->CollectInChildren(found, includeInactive);
    }
    std::erase_if(found, [=](Component* component) { return !matches(component); });
    // Replaces the order of the tree by that of creation: a component added late to the first root
    // comes after older ones in other scenes.
    std::ranges::sort(found, {}, &Component::creation);
    return found;
}

SceneObject* Scenes::FindObject(std::string_view name) const
{
    for (const Scene* scene : GetAll())
    {
        for (const auto& root : scene->roots)
        {
            if (SceneObject* found = FindActive(*root, name)) return found;
        }
    }
    return nullptr;
}

SceneObject* Scenes::FindActive(SceneObject& object, std::string_view name)
{
    // The flag includes the parents, so nothing below an inactive object can be found either.
    if (!object.isActive) return nullptr;
    if (object.name == name) return &object;
    for (const auto& child : object.children)
    {
        if (SceneObject* found = FindActive(*child, name)) return found;
    }
    return nullptr;
}

void Scenes::Clear()
{
    isClosing = true;
    // Listeners go first, so closing the scenes below sends them no more events.
    activeChanged.Clear();
    loaded.Clear();
    unloaded.Clear();
    // The scenes themselves go last, so that closing callbacks still find an active one. These may open more, or save
    // objects from one into another.
    const auto hasObjects = [](const Scene* scene) { return !scene->roots.empty(); };
    while (std::ranges::any_of(GetAll(), hasObjects))
    {
        // GetLoaded returns a copy of the list, so callbacks may open scenes during the walk; the
        // outer loop then catches those on its next round.
        for (Scene* scene : GetLoaded())
            lifecycle.DestroyObjects(*scene);
        if (persistent) lifecycle.DestroyObjects(*persistent);
    }
    // The objects are gone by now, so this takes the scenes themselves out, last opened first
    // unless a load has reordered them.
    while (!open.empty())
        Discard(*open.back());
    persistent = nullptr;
    active = nullptr;
    // Closing callbacks may still have asked for scenes.
    operations.clear();
    buildScenes.clear();
    isClosing = false;
}

} // namespace engine
