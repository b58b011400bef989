#pragma once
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
};

} // namespace Vel
