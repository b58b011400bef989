#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// Runs quick-time events.
class PlayerQTE : public engine::Component
{
    REFLECT(PlayerQTE, engine::Component)

public:
    /// Once a frame, unless the game is paused.
    void UpdateQTE() {}
};

} // namespace Vel
