#pragma once
#include "engine/core/Ref.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace engine
{
class Sprite;
}

namespace Tinmoor2::MiniGames::RPSPuzzle
{

class RPSConfig : public engine::Asset
{
    REFLECT(RPSConfig, engine::Asset, GuardHandSprites, PlayerHandSprites, MovingTime, WinningIndexes, TimeForCheck)

public:
    // One for each figure
    std::vector<engine::Ref<engine::Sprite>> GuardHandSprites;
    std::vector<engine::Ref<engine::Sprite>> PlayerHandSprites;
    std::vector<int> WinningIndexes; ///< the figure that beats it
    float MovingTime = 0.5f;         ///< seconds in which a hand comes or goes
    float TimeForCheck = 1;          ///< seconds for which the hands are seen
};

} // namespace Tinmoor2::MiniGames::RPSPuzzle
