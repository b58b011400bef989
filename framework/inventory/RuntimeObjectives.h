#pragma once
#include "engine/scene/Component.h"
#include <memory>
#include <vector>

namespace Vel
{

class ObjectiveInstance;
struct MainData;
struct PlayerData;

/// The objectives that the player has been given.
class RuntimeObjectives : public engine::Component
{
    REFLECT(RuntimeObjectives, engine::Component)

public:
    std::vector<std::shared_ptr<ObjectiveInstance>> playerObjectiveInstances;

    /// None when the player hasn't been given it.
    ObjectiveInstance* GetObjective(int objectiveID) const;

    void OnInitPersistentEngine() {}
    void ClearUniqueToPlayer() {}
    void AssignPlayerObjectives(const PlayerData& /*playerData*/) {}
    void SaveGlobalObjectives(MainData& /*mainData*/) const {}
    void AssignGlobalObjectives(const MainData& /*mainData*/) {}
};

} // namespace Vel
