#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "persistence/ScriptData.h"
#include <vector>

namespace Vel
{

class Player;
class SubScene;
struct PlayerData;

/// Remembers the state of every scene that was visited.
class LevelStorage : public engine::Component
{
    REFLECT(LevelStorage, engine::Component)

public:
    void OnInitPersistentEngine() { ClearAllLevelData(); }
    void ClearAllLevelData() {}
    void ClearCurrentLevelData() {}

    void StoreAllOpenLevelData() {}
    void StoreCurrentLevelData() {}
    void StoreSubSceneData(const SubScene& /*subScene*/) {}

    engine::Routine ReturnCurrentLevelData();
    // What a player's own recorders know
    void SavePlayerData(const Player& player, PlayerData& playerData) const;
    engine::Routine LoadPlayerData(engine::Ref<Player> player, std::vector<ScriptData> records);

    /// Also announces the sub-scene.
    engine::Routine ReturnSubSceneData(engine::Ref<SubScene> subScene);
};

} // namespace Vel
