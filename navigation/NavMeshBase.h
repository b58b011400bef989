#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// A shape that characters find their way by.
class NavMeshBase : public engine::Component
{
    REFLECT(NavMeshBase, engine::Component)
};

} // namespace Vel
