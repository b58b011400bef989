/*
 * Supplies the fallback for engines with no ground, a way made of just the target, and joins ways
 * through several places. The joining calls the virtual overload for each leg, so derived engines
 * get it without writing their own.
 */
#include "navigation/NavigationEngine.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::NavigationEngine)

namespace Vel
{

std::vector<engine::Vector3> NavigationEngine::GetPointsArray(const engine::Vector3& /*startPosition*/,
                                                              const engine::Vector3& targetPosition,
                                                              const Char* /*character*/)
{
    return {targetPosition};
}

std::vector<engine::Vector3> NavigationEngine::GetPointsArray(const engine::Vector3& startPosition,
                                                              const std::vector<engine::Vector3>& targetPositions,
                                                              const Char* character)
{
    // No places to visit is treated as a way to the start itself.
    if (targetPositions.empty()) return GetPointsArray(startPosition, startPosition, character);

    std::vector<engine::Vector3> way;
    engine::Vector3 from = startPosition;
    for (const engine::Vector3& target : targetPositions)
    {
        for (const engine::Vector3& point : GetPointsArray(from, target, character))
        {
            // Drops a point that repeats the last one: legs A, B and B, C become A, B, C.
            if (way.empty() || !(way.back() == point)) way.push_back(point);
        }
        // The next leg begins at the place asked for, even when this leg gave no points.
        from = target;
    }
    return way;
}

engine::Vector3 NavigationEngine::GetPointNear(const engine::Vector3& point, float /*minDistance*/,
                                               float /*maxDistance*/)
{
    return point;
}

} // namespace Vel
