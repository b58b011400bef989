/*
 * Opens, closes and keeps track of the scenes beside the main one. Opening only starts a load; a
 * sub-scene enters the list through `RegisterSubScene`, and the queries, the saves and the status
 * lines all read that list. Closing stores a scene's data before unloading it. When another scene
 * becomes active, the roles are exchanged: a sub-scene can become the main scene, and the old main
 * scene can go on as a sub-scene.
 */
#include "engine/core/Text.h"
#include "engine/gui/Gui.h"
#include "events/EventManager.h"
#include "kernel/EngineVersionHandler.h"
#include "kernel/KickStarter.h"
#include "kernel/MultiSceneChecker.h"
#include "kernel/SceneChanger.h"
#include "kernel/SubScene.h"
#include "kernel/VelDebug.h"
#include "persistence/LevelStorage.h"
#include "persistence/PlayerData.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionListManager.h"
#include <algorithm>

namespace Vel
{

namespace
{

// Holds both number and name, so that `SceneInfo` can go by whichever the settings ask for.
SceneInfo InfoOf(const SubScene& subScene)
{
    return SceneInfo(subScene.SceneIndex(), subScene.SceneName());
}

} // namespace

// --- Opening and closing ---

bool SceneChanger::AddSubScene(int subSceneIndex)
{
    // A scene counts as open when it is the main one, is registered or is still being added. The
    // last covers the time between the start of a load and the registration, when a second request
    // would open it twice.
    const bool isOpen =
        subSceneIndex == CurrentSceneIndex() || GetSubScene(subSceneIndex) || engine::scenes.IsAdding(subSceneIndex);
    const SceneInfo* scene = FindBuildScene(subSceneIndex);
    return !isOpen && scene && scene->Add();
}

bool SceneChanger::AddSubScene(const std::string& subSceneName)
{
    const bool isOpen = subSceneName == CurrentSceneName() || GetSubScene(subSceneName) ||
                        engine::scenes.IsAdding(engine::scenes.GetBuildIndex(subSceneName));
    return !isOpen && GetSceneInfo(subSceneName).Add();
}

bool SceneChanger::RemoveScene(int sceneIndex)
{
    if (ActionListManager* lists = KickStarter::actionListManager()) lists->KillAllFromScene(sceneIndex);

    if (sceneIndex == CurrentSceneIndex()) return RemoveMainScene(std::to_string(sceneIndex));
    // A scene that isn't open gives no sub-scene here, and `RemoveSubScene` then returns false.
    return RemoveSubScene(GetSubScene(sceneIndex));
}

bool SceneChanger::RemoveScene(const std::string& sceneName)
{
    if (ActionListManager* lists = KickStarter::actionListManager()) lists->KillAllFromScene(sceneName);

    if (sceneName == CurrentSceneName()) return RemoveMainScene(sceneName);
    return RemoveSubScene(GetSubScene(sceneName));
}

bool SceneChanger::RemoveMainScene(const std::string& label)
{
    if (!SubScenesAreOpen())
    {
        VelDebug::LogWarning("Cannot remove scene " + label + ", as it is the only one open!");
        return false;
    }
    // Stored while the scene's objects still exist; the closing waits for the end of the frame.
    KickStarter::levelStorage()->StoreCurrentLevelData();
    KickStarter::saveSystem()->SaveNonPlayerData(false);
    StartRoutine(CloseAtEndOfFrame(SceneInfo(CurrentSceneIndex(), CurrentSceneName())));
    return true;
}

bool SceneChanger::RemoveSubScene(SubScene* subScene)
{
    if (!subScene) return false;

    KickStarter::levelStorage()->StoreSubSceneData(*subScene);
    KickStarter::saveSystem()->SaveNonPlayerData(false);
    // The data must be stored before this. The entry is then removed at once, without waiting for
    // the unload, so `GetSubScene` no longer finds a scene that is on its way out.
    engine::scenes.UnloadAsync(*subScene->GetScene());
    UnregisterSubScene(subScene);
    return true;
}

engine::Routine SceneChanger::CloseAtEndOfFrame(SceneInfo scene)
{
    co_await engine::EndOfFrame();
    // Forced, since `Close` would otherwise spare the current scene, which is the very one to be
    // closed here.
    scene.Close(true);
}

void SceneChanger::CloseSubScenes()
{
    // A sub-scene that is the active scene by now stays open, but the list is emptied all the
    // same. `LoadPlayerData` relies on the empty list to add scenes again.
    for (const SubScene* subScene : subScenes)
        InfoOf(*subScene).Close(false);
    subScenes.clear();
}

// --- Which are open ---

void SceneChanger::RegisterSubScene(SubScene* subScene)
{
    if (!subScene) return;

    const SubScene* known =
        SceneInfo::ScenesGoByName() ? GetSubScene(subScene->SceneName()) : GetSubScene(subScene->SceneIndex());
    // The second test finds the same object where the first can't: a sub-scene numbered -1 or
    // without a name is not found by `GetSubScene`.
    if (known || std::ranges::count(subScenes, subScene, &engine::Ref<SubScene>::Get)) return;

    subScenes.emplace_back(subScene);
    KickStarter::saveSystem()->SaveNonPlayerData(false);
}

void SceneChanger::UnregisterSubScene(const SubScene* subScene)
{
    std::erase_if(subScenes, [=](const engine::Ref<SubScene>& known) { return known == subScene; });
}

SubScene* SceneChanger::GetSubScene(int sceneIndex) const
{
    // -1 means that only the name is known, so it must not match some sub-scene that has no number
    // either.
    if (sceneIndex < 0) return nullptr;

    for (SubScene* subScene : subScenes)
    {
        if (subScene->SceneIndex() == sceneIndex) return subScene;
    }
    return nullptr;
}

SubScene* SceneChanger::GetSubScene(const std::string& sceneName) const
{
    if (sceneName.empty()) return nullptr;

    for (SubScene* subScene : subScenes)
    {
        if (subScene->SceneName() == sceneName) return subScene;
    }
    return nullptr;
}

void SceneChanger::OnActiveSceneChanged(engine::Scene* oldScene, engine::Scene* newScene)
{
    // The change ends here: preloads that wait for `isLoading` to clear can now start.
    isLoading = false;
    loadingProgress = 0;

    if (SubScene* subScene = EngineVersionHandler::GetSceneInstance<SubScene>(newScene)) subScene->MakeMain();

    // The old main scene may stay open beside the new one, and goes on as it is.
    if (!oldScene || (!SceneInfo::ScenesGoByName() && !FindBuildScene(oldScene->GetBuildIndex()))) return;

    // Without a checker to take its data from, the old scene doesn't become a sub-scene.
    MultiSceneChecker* checker = MultiSceneChecker::GetSceneInstance(oldScene);
    if (!checker) return;

    auto& subScene = engine::scenes.CreateObject("").AddComponent<SubScene>();
    subScene.Initialise(*checker);
    EventManager::Call_OnAddSubScene(&subScene);
}

// --- Saving: with each player, the scenes that were open around it ---

void SceneChanger::SavePlayerData(PlayerData& playerData) const
{
    // Both lists are written, so that a save can be read whichever way the settings refer to
    // scenes. Sub-scenes 3 "Hall" and 5 "Yard" give "3|5" and "Hall|Yard".
    std::vector<std::string> indices;
    std::vector<std::string> names;
    for (const SubScene* subScene : subScenes)
    {
        indices.push_back(std::to_string(subScene->SceneIndex()));
        names.push_back(subScene->SceneName());
    }
    playerData.openSubScenes = engine::Join(indices, "|");
    playerData.openSubSceneNames = engine::Join(names, "|");
}

void SceneChanger::LoadPlayerData(const PlayerData& playerData, bool loadSubScenes)
{
    // The scenes around the former player are closed even when none are to be opened for this one.
    CloseSubScenes();
    if (!loadSubScenes) return;

    const bool goByName = SceneInfo::ScenesGoByName();
    for (const std::string& entry :
         engine::Split(goByName ? playerData.openSubSceneNames : playerData.openSubScenes, "|"))
    {
        // Older saves have more fields in front.
        const std::string scene = engine::Split(entry, ":").back();
        // Only the last field counts: "0:5" comes down to "5", and a plain "5" stays as it is.
        if (scene.empty()) continue;

        // Text that isn't a number is skipped when scenes go by number.
        if (goByName) AddSubScene(scene);
        else if (const std::optional<int> index = engine::ParseInt(scene)) AddSubScene(*index);
    }
}

void SceneChanger::DrawStatus() const
{
    if (!SubScenesAreOpen()) return;

    std::vector<std::string> names;
    for (const SubScene* subScene : subScenes)
        names.push_back(subScene->SceneName());
    engine::gui.Label("Active scene: " + CurrentSceneName());
    engine::gui.Label("Sub-scenes: " + engine::Join(names, ", "));
}

} // namespace Vel
