#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// Is coloured by the tint map of the scene.
class FollowTintMap : public engine::Component
{
    REFLECT(FollowTintMap, engine::Component)

public:
    /// Takes the scene's current map.
    void ResetTintMap() {}
};

} // namespace Vel
