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
    /// As near to the target as one gets.
    std::vector<engine::Vector3> GetPointsArray(const engine::Vector3& startPosition,
                                                const engine::Vector3& targetPosition, const Char* character) override;
    using NavigationEngine::GetPointsArray;
    engine::Vector3 GetPointNear(const engine::Vector3& point, float minDistance, float maxDistance) override;
    engine::Vector2 GetClosestPoint(engine::Vector2 point) const override;
    void TurnOn(NavigationMesh* navMesh) override;
    void ResetHoles(NavigationMesh* navMesh) override;
    bool RequiresNavMeshSceneObject() const override { return true; }

private:
    struct Grounds
    {
        PolygonGround bare;
        PolygonGround crowded; ///< the places of characters are no part of it
        float margin = 0;
    };

    std::unordered_map<const NavigationMesh*, Grounds> grounds;

    Grounds& GroundsOf(NavigationMesh& area);
    Grounds& Follow(NavigationMesh& area);
    static std::vector<engine::Vector2> FindWay(const PolygonGround& ground, engine::Vector2 start,
                                                engine::Vector2 target, bool goesNear);
    /// The places of other characters become holes until the next search. False when there are none.
    bool AddCharHoles(NavigationMesh& area, const Char* charToExclude);
    static engine::Region::Path MakeCharHole(NavigationMesh& area, const PolygonGround& ground, const Char& character);
};

} // namespace Vel
