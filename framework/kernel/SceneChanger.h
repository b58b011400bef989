#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include "kernel/SceneInfo.h"
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine
{
class Texture;
}

namespace Vel
{

class Marker;
class Player;
class SubScene;
enum class LoadingGame;
struct MainData;
struct PlayerData;

/// Takes the game from one scene to the next: at once, by way of a loading scene, or in the background. Also keeps the
/// scenes that are open beside the main one. Scenes go by their number or by their name.
class SceneChanger : public engine::Component
{
    REFLECT(SceneChanger, engine::Component)

public:
    void OnInitPersistentEngine();
    void OnInitialiseScene();

    // --- Changing the scene: true when a load has begun ---

    bool ChangeScene(int nextSceneIndex, bool saveRoomData, bool forceReload = false, bool doOverlay = false);
    bool ChangeScene(const std::string& nextSceneName, bool saveRoomData, bool forceReload = false,
                     bool doOverlay = false);
    /// As if it was entered for the first time.
    void ResetCurrentScene();

    /// Loads a scene in the background; it opens when the game changes to it.
    void PreloadScene(int nextSceneIndex);
    void PreloadScene(const std::string& nextSceneName);

    /// Opens a scene that was loaded and waits for it, as the settings can ask.
    void ActivateLoadedScene() { completeSceneActivation = true; }
    /// Lets a change go on that a listener of OnDelayChangeScene has held up.
    void ExternalCallback() { isAwaitingExternalCallback = false; }

    bool IsLoading() const { return isLoading; }
    /// 0 to 1.
    float GetLoadingProgress() const;

    // --- Which scenes there are ---

    static engine::Scene* CurrentScene() { return engine::scenes.GetActive(); }
    static int CurrentSceneIndex();
    static std::string CurrentSceneName();

    /// 0 for an unknown name.
    int NameToIndex(const std::string& sceneName) const;
    std::string IndexToName(int sceneIndex) const;
    std::optional<SceneInfo> GetSceneInfo(int sceneIndex) const;
    /// For every name, whether there is such a scene or not.
    static SceneInfo GetSceneInfo(const std::string& sceneName) { return SceneInfo(-1, sceneName); }

    /// The scene that the last change left: -1 and empty when there was none.
    int PreviousSceneIndex() const { return previousGlobalSceneIndex; }
    const std::string& PreviousSceneName() const { return previousGlobalSceneName; }
    /// Or the scene that the active player came from, who may have been elsewhere than the game.
    int GetPreviousSceneIndex(bool forPlayer) const;
    std::string GetPreviousSceneName(bool forPlayer) const;

    // --- What is carried from one scene into the next ---

    /// The player enters the next scene as far from its start as it is from the marker now.
    void SetRelativePosition(const Marker* marker);
    /// Applies that distance, once.
    virtual engine::Vector3 GetStartPosition(const engine::Vector3& playerStartPosition);

    void SetTransitionTexture(engine::Texture* texture);
    engine::Texture* GetAndResetTransitionTexture();

    void SaveMainData(MainData& mainData) const;
    void LoadMainData(const MainData& mainData);

    // --- Scenes that are open beside the main one ---

    /// True when the scene is being opened.
    bool AddSubScene(int subSceneIndex);
    bool AddSubScene(const std::string& subSceneName);
    /// Also the main scene, as long as another one is open. True when the scene is being closed.
    bool RemoveScene(int sceneIndex);
    bool RemoveScene(const std::string& sceneName);

    void RegisterSubScene(SubScene* subScene);
    void UnregisterSubScene(const SubScene* subScene);

    /// None when that scene isn't open as a sub-scene.
    SubScene* GetSubScene(int sceneIndex) const;
    SubScene* GetSubScene(const std::string& sceneName) const;
    /// In the order in which they were opened.
    const std::vector<engine::Ref<SubScene>>& SubScenes() const { return subScenes; }
    bool SubScenesAreOpen() const { return !subScenes.empty(); }

    void SavePlayerData(PlayerData& playerData) const;
    void LoadPlayerData(const PlayerData& playerData, bool loadSubScenes);

    // --- Other services ---

    /// Destroys the object at the end of the frame. A script on it that runs is ended first.
    void ScheduleForDeletion(engine::SceneObject* object);
    /// What every change does before the next scene opens.
    void PrepareSceneForExit() { PrepareSceneForExit(false, true, false); }
    /// Its lines in the status window.
    void DrawStatus() const;

protected:
    void OnEnabled() override;

    virtual void PopulateBuildSceneData();
    virtual void PrepareSceneForExit(bool isInstant, bool saveRoomData, bool doOverlay);

    std::vector<SceneInfo> buildScenes;

private:
    int previousGlobalSceneIndex = -1;
    std::string previousGlobalSceneName;
    std::vector<engine::Ref<SubScene>> subScenes;
    engine::Vector3 relativePosition;
    engine::Ref<engine::Texture> textureOnTransition;
    std::optional<engine::Vector2> cursorPositionOnExit;
    engine::Ref<Player> hiddenPlayer; ///< out of the loading scene's sight
    engine::Vector3 placeOfHiddenPlayer;

    bool isLoading = false;
    float loadingProgress = 0;
    bool completeSceneActivation = false;
    bool isAwaitingExternalCallback = false;

    std::optional<SceneInfo> preloadScene;
    std::shared_ptr<engine::SceneOperation> preloadAsync; ///< held back
    engine::RoutineRun preloadRoutine;

    const SceneInfo* FindBuildScene(int sceneIndex) const;

    bool CanChangeScene() const;
    bool ChangeScene(const SceneInfo& next, bool saveRoomData, bool forceReload, bool doOverlay);
    bool LoadLevel(const SceneInfo& next, bool forceReload, bool doOverlay);
    engine::Routine LoadDirectly(SceneInfo next, bool forceReload, bool doOverlay);
    engine::Routine LoadInBackground(SceneInfo next, bool doOverlay);
    bool LoadByLoadingScene(const SceneInfo& next, bool doOverlay);
    engine::Routine LoadByLoadingScene(SceneInfo loadingScene, SceneInfo next, bool doOverlay);
    std::optional<SceneInfo> GetLoadingScene(const SceneInfo& next) const;
    engine::Routine OpenWhenLoaded(SceneInfo next, bool doOverlay, float delay);
    engine::Routine AwaitListeners(SceneInfo next);
    engine::Routine AwaitActivation(SceneInfo next);
    engine::Routine OpenWithoutDelay(SceneInfo next, bool forceReload, bool doOverlay);
    engine::Routine AwaitLoaded(std::shared_ptr<engine::SceneOperation> operation);
    void StayInScene();

    void StartPreload(const SceneInfo& scene);
    engine::Routine Preload(SceneInfo scene);
    bool IsPreloaded(const SceneInfo& scene) const;
    void DropPreload();

    bool RemoveMainScene(const std::string& label);
    bool RemoveSubScene(SubScene* subScene);
    engine::Routine CloseAtEndOfFrame(SceneInfo scene);
    void CloseSubScenes();
    engine::Routine DestroyAtEndOfFrame(engine::Ref<engine::SceneObject> object);

    void OnAfterChangeScene(LoadingGame loadingGame);
    void OnActiveSceneChanged(engine::Scene* oldScene, engine::Scene* newScene);
};

} // namespace Vel
