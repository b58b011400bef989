#pragma once
#include "navigation/NavigationEngine.h"

namespace Vel
{

/// Lets the engine's own navigation mesh find the ways. In scenes without one, characters go straight on.
class NavigationEngine_EngineNavigation : public NavigationEngine
{
    REFLECT(NavigationEngine_EngineNavigation, NavigationEngine)

public:
    /// Empty when there is no ground near one of the ends.
    std::vector<engine::Vector3> GetPointsArray(const engine::Vector3& startPosition,
                                                const engine::Vector3& targetPosition, const Char* character) override;
    using NavigationEngine::GetPointsArray;
    engine::Vector3 GetPointNear(const engine::Vector3& point, float minDistance, float maxDistance) override;
    void TurnOn(NavigationMesh* navMesh) override;
};

} // namespace Vel
