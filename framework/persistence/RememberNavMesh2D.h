#pragma once
#include "persistence/Remember.h"

namespace Vel
{

/// Records the holes of a walkable area.
class RememberNavMesh2D : public Remember
{
    REFLECT(RememberNavMesh2D, Remember)
};

} // namespace Vel
