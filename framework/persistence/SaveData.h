#pragma once
#include "engine/reflect/Reflect.h"
#include "persistence/MainData.h"
#include "persistence/PlayerData.h"
#include <vector>

namespace Vel
{

/// Everything about the running game that is not kept scene by scene.
struct SaveData
{
    REFLECT_VALUE(SaveData, mainData, playerData)

    MainData mainData;
    std::vector<PlayerData> playerData; ///< one for each player character that has been saved
};

} // namespace Vel
