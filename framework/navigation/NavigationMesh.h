#pragma once
#include "navigation/NavMeshBase.h"

namespace Vel
{

/// A walkable area of a scene.
class NavigationMesh : public NavMeshBase
{
    REFLECT(NavigationMesh, NavMeshBase)

public:
    void TurnOn() {}
    void TurnOff() {}
};

} // namespace Vel
