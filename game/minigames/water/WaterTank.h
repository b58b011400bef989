#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"
#include "game/minigames/water/Arrow.h"
#include <vector>

namespace Tinmoor2::MiniGames::WaterPuzzle
{

class WaterContainer;

/// Containers in a row. What one gains, its neighbours lose in equal shares.
class WaterTank : public engine::Component
{
    REFLECT(WaterTank, engine::Component, _waterContainers)
    NEEDS(_waterContainers)

public:
    void InitializeWaterContainers(float waterFillingStep, const std::vector<float>& startWaterFillings);
    /// Moves one step of water into the container or out of it. False when there is no room or no water for it. The
    /// action comes in either case, once all is at rest.
    bool TryChangeWaterFillings(int leadContainerIndex, ArrowDirection arrowDirection,
                                const engine::Reaction& onCompleteAction);
    std::vector<WaterContainer*> GetNeighbourContainers(int leadContainerIndex) const;
    bool AreContainersCorrectlyFilled(float winningWaterAmount) const;

private:
    std::vector<engine::Ref<WaterContainer>> _waterContainers; ///< from left to right
    float _waterFillingStep = 0;
    float _maxFillingAmount = 0; ///< of the last container
};

} // namespace Tinmoor2::MiniGames::WaterPuzzle
