#pragma once
#include "engine/math/Vector3.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace Vel
{

class Char;
class NavigationMesh;

/// A way of finding paths through a scene. Made by its class name.
class NavigationEngine : public engine::Asset
{
    REFLECT(NavigationEngine, engine::Asset, is2D)

public:
    bool is2D = false;

    virtual void OnReset(NavigationMesh* /*navMesh*/) {}
    /// The way from one place to another, without its start; empty when there is none.
    virtual std::vector<engine::Vector3> GetPointsArray(const engine::Vector3& startPosition,
                                                        const engine::Vector3& targetPosition, const Char* character);
    virtual bool RequiresNavMeshSceneObject() const { return false; }
};

} // namespace Vel
