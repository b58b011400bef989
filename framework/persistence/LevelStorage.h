#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace Vel
{

class SubScene;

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
    /// Also announces the sub-scene.
    engine::Routine ReturnSubSceneData(engine::Ref<SubScene> subScene);
};

} // namespace Vel
