#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

struct MainData;
struct PlayerData;

/// The objectives that the player has been given.
class RuntimeObjectives : public engine::Component
{
    REFLECT(RuntimeObjectives, engine::Component)

public:
    void OnInitPersistentEngine() {}
    void ClearUniqueToPlayer() {}
    void AssignPlayerObjectives(const PlayerData& /*playerData*/) {}
    void SaveGlobalObjectives(MainData& /*mainData*/) const {}
    void AssignGlobalObjectives(const MainData& /*mainData*/) {}
};

} // namespace Vel
