#pragma once
#include "engine/resources/Asset.h"

namespace Vel
{

class NavigationMesh;

/// A way of finding paths through a scene. Made by its class name.
class NavigationEngine : public engine::Asset
{
    REFLECT(NavigationEngine, engine::Asset, is2D)

public:
    bool is2D = false;

    virtual void OnReset(NavigationMesh* /*navMesh*/) {}
    virtual bool RequiresNavMeshSceneObject() const { return false; }
};

} // namespace Vel
