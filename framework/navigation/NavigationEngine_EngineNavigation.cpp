/*
 * Asks the engine's navigation mesh for ways and for random places, and keeps no state between
 * calls. A search first takes the ends as given. If that finds nothing, both ends are moved onto
 * the mesh where possible and the search runs once more. Without a mesh surface in the scene, the
 * target itself is the whole way.
 */
#include "navigation/NavigationEngine_EngineNavigation.h"
#include "engine/core/Random.h"
#include "engine/navigation/NavMesh.h"
#include "engine/navigation/NavMeshSurface.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "kernel/VelDebug.h"
#include "navigation/NavigationMesh.h"
#include "scripting/AdvGame.h"
#include <numbers>

REGISTER_TYPE(Vel::NavigationEngine_EngineNavigation)

namespace Vel
{

std::vector<engine::Vector3> NavigationEngine_EngineNavigation::GetPointsArray(const engine::Vector3& startPosition,
                                                                               const engine::Vector3& targetPosition,
                                                                               const Char* /*character*/)
{
    if (!engine::scenes.FindFirst<engine::NavMeshSurface>()) return {targetPosition};

    engine::Vector3 start = startPosition;
    engine::Vector3 target = targetPosition;
    std::vector<engine::Vector3> way = engine::navMesh.FindPath(start, target);
    if (way.empty())
    {
        // The distance between the ends also sets how far to look for ground around each. A start
        // without ground keeps its own position, but a target without ground ends the search with
        // an empty result.
        const float distance = Distance(startPosition, targetPosition);
        start = engine::navMesh.FindNearest(startPosition, distance).value_or(startPosition);
        const std::optional<engine::Vector3> reachable = engine::navMesh.FindNearest(targetPosition, distance);
        if (!reachable)
        {
            VelDebug::LogWarning("No path could be calculated between " + AdvGame::VectorToText(startPosition) +
                                 " and " + AdvGame::VectorToText(targetPosition));
            return {};
        }
        target = *reachable;
        way = engine::navMesh.FindPath(start, target);
    }
    // Still no way between the moved ends: the character goes straight to the moved target.
    if (way.empty()) return {target};

    // Who stands beside the mesh steps onto it first.
    const bool beginsAtStart =
        engine::Approximately(way.front().x, startPosition.x) && engine::Approximately(way.front().z, startPosition.z);
    // Height is left out of the comparison, as the mesh may lie a little above or below the
    // character. A single point stays, since an empty result would mean that no way exists.
    if (way.size() > 1 && beginsAtStart) way.erase(way.begin());
    return way;
}

engine::Vector3 NavigationEngine_EngineNavigation::GetPointNear(const engine::Vector3& point, float minDistance,
                                                                float maxDistance)
{
    const float angle = engine::random.Range(0.0f, 2 * std::numbers::pi_v<float>);
    const engine::Vector3 direction{std::cos(angle), 0, std::sin(angle)};
    const engine::Vector3 candidate = point + direction * engine::random.Range(minDistance, maxDistance);
    // The edge of the mesh cuts the walk short, so the result can lie nearer than minDistance.
    return engine::navMesh.CastRay(point, candidate).value_or(candidate);
}

void NavigationEngine_EngineNavigation::TurnOn(NavigationMesh* navMesh)
{
    if (!navMesh) return;
    VelDebug::LogWarning("Cannot enable NavMesh " + navMesh->GetName() +
                             " as this scene's Navigation Method is Engine Navigation.",
                         navMesh);
}

} // namespace Vel
