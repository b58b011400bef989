#pragma once
#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace Vel
{

class Char;
class NavigationMesh;

/// A way of finding paths through a scene. Made by its class name. This one knows no ground, and leads straight on.
class NavigationEngine : public engine::Asset
{
    REFLECT(NavigationEngine, engine::Asset, is2D)

public:
    bool is2D = false;

    /// For the area with which the scene begins.
    virtual void OnReset(NavigationMesh* /*navMesh*/) {}
    /// The way from one place to another, without its start. The character itself is in nobody's way; it may be none.
    virtual std::vector<engine::Vector3> GetPointsArray(const engine::Vector3& startPosition,
                                                        const engine::Vector3& targetPosition, const Char* character);
    /// By way of several places.
    std::vector<engine::Vector3> GetPointsArray(const engine::Vector3& startPosition,
                                                const std::vector<engine::Vector3>& targetPositions,
                                                const Char* character);
    /// A place that can be reached from the point, at a random distance between the two.
    virtual engine::Vector3 GetPointNear(const engine::Vector3& point, float minDistance, float maxDistance);
    /// The nearest place on flat ground, whoever stands there.
    virtual engine::Vector2 GetClosestPoint(engine::Vector2 point) const { return point; }
    /// Makes the area the ground that characters walk on.
    virtual void TurnOn(NavigationMesh* /*navMesh*/) {}
    virtual void ResetHoles(NavigationMesh* /*navMesh*/) {}
    virtual bool RequiresNavMeshSceneObject() const { return false; }
};

} // namespace Vel
