#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "persistence/SingleLevelData.h"
#include <string>
#include <vector>

namespace Vel
{

class Player;
class SubScene;
struct MainData;
struct PlayerData;

/// Remembers the state of every scene that was visited in the current game: one record for each, written when the scene
/// is left and before a save, and read when it opens again.
class LevelStorage : public engine::Component
{
    REFLECT(LevelStorage, engine::Component)

public:
    std::vector<SingleLevelData> allLevelData; ///< in the order of the first visits

    void OnInitPersistentEngine() { ClearAllLevelData(); }

    // --- The records. A look-up answers none when the scene was never visited. ---

    SingleLevelData* GetLevelData(); ///< of the current scene
    SingleLevelData* GetLevelData(const std::string& sceneName);
    SingleLevelData* GetLevelData(int sceneNumber);
    void ClearAllLevelData() { allLevelData.clear(); }
    void ClearCurrentLevelData();
    void ClearLevelData(int sceneIndex);
    void ClearLevelData(const std::string& sceneName);
    /// The object begins as it is designed when the current scene opens again.
    void RemoveDataFromCurrentLevelData(int constantID);

    // --- Storing ---

    /// The main scene, and those beside it.
    void StoreAllOpenLevelData();
    void StoreCurrentLevelData() { SaveSceneData(nullptr); }
    void StoreSubSceneData(const SubScene& subScene) { SaveSceneData(&subScene); }
    /// What is kept across scenes, but for players.
    void SavePersistentData(MainData& mainData) const;
    void SavePlayerData(const Player& player, PlayerData& playerData) const;

    // --- LevelStorageRestoring.cpp: may need several frames ---

    engine::Routine ReturnCurrentLevelData();
    /// Also announces the sub-scene.
    engine::Routine ReturnSubSceneData(engine::Ref<SubScene> subScene);
    /// Until the sub-scenes that were asked for are open, and as they were left.
    engine::Routine AwaitSubScenes() const;
    engine::Routine LoadPersistentData(std::vector<ScriptData> records);
    engine::Routine LoadPlayerData(engine::Ref<Player> player, std::vector<ScriptData> records);

protected:
    void OnEnabled() override;

private:
    /// The objects that an open scene was designed with, and that may be gone one day: by constant ID.
    struct OpenedScene
    {
        engine::Ref<const engine::Scene> scene;
        std::vector<int> objects;
    };
    std::vector<OpenedScene> openedScenes;
    int subScenesBeingRestored = 0;

    void OnSceneLoaded(engine::Scene& scene);
    /// What is remembered of it is back, and may be stored anew.
    bool HasBegun(const engine::Scene* scene) const;
    void NoteObjects(const engine::Scene* scene);
    std::vector<int> KnownObjectsOf(const engine::Scene* scene) const;
    /// Those that a new version of the game has added since. They aren't gone, though the record doesn't have them.
    std::vector<int> FindNewObjects(const SingleLevelData& levelData, const engine::Scene* scene) const;
    /// None is the main scene.
    void SaveSceneData(const SubScene* subScene);
    engine::Routine LoadSceneData(SingleLevelData levelData, engine::Ref<SubScene> subScene);
};

} // namespace Vel
