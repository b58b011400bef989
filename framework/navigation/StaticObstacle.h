#pragma once
#include "navigation/NavMeshSegment.h"

namespace Vel
{

/// Something that the ways lead around.
class StaticObstacle : public NavMeshSegment
{
    REFLECT(StaticObstacle, NavMeshSegment)
};

} // namespace Vel
