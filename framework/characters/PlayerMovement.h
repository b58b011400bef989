#pragma once
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"

namespace Vel
{

/// Moves the active player as the input asks.
class PlayerMovement : public engine::Component
{
    REFLECT(PlayerMovement, engine::Component)

public:
    /// Once a frame, in gameplay.
    void UpdatePlayerMovement() {}

    /// Where a click leads, in pixels from the lower left; zero when it leads nowhere.
    engine::Vector3 ClickPoint(engine::Vector2 /*screenPosition*/, bool /*onNavMesh*/) const { return {}; }
};

} // namespace Vel
