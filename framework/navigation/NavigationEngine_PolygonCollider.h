#pragma once
#include "engine/core/Ref.h"
#include "navigation/NavigationEngine.h"
#include "navigation/PolygonGround.h"
#include <unordered_map>

namespace Vel
{

/// Finds ways over 2D polygons: as short as they can be, close around the corners.
class NavigationEngine_PolygonCollider : public NavigationEngine
{
    REFLECT(NavigationEngine_PolygonCollider, NavigationEngine)

public:
    void OnReset(NavigationMesh* navMesh) override;
    /// Just the target when it can't be reached.
    std::vector<engine::Vector3> GetPointsArray(const engine::Vector3& startPosition,
                                                const engine::Vector3& targetPosition, const Char* character) override;
    using NavigationEngine::GetPointsArray;
    engine::Vector3 GetPointNear(const engine::Vector3& point, float minDistance, float maxDistance) override;
    void TurnOn(NavigationMesh* navMesh) override;
    void ResetHoles(NavigationMesh* navMesh) override;
    bool RequiresNavMeshSceneObject() const override { return true; }

private:
    std::unordered_map<const NavigationMesh*, PolygonGround> grounds;

    const PolygonGround& GroundOf(NavigationMesh& area);
    std::vector<engine::Vector2> FindWay(NavigationMesh& area, engine::Vector2 start, engine::Vector2 target);
    /// The places of other characters become holes until the next search. False when there are none.
    bool AddCharHoles(NavigationMesh& area, const Char* charToExclude);
    void AddCharHole(NavigationMesh& area, const Char& character);
};

} // namespace Vel
