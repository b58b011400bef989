#pragma once
#include "navigation/NavMeshBase.h"

namespace Vel
{

/// A part of the ground, in scenes where the engine itself finds the ways.
class NavMeshSegment : public NavMeshBase
{
    REFLECT(NavMeshSegment, NavMeshBase)

protected:
    void OnCreated() override;
};

} // namespace Vel
