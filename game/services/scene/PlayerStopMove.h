#pragma once
#include "engine/scene/Component.h"

/// Lets the player stop where they are.
class PlayerStopMove : public engine::Component
{
    REFLECT(PlayerStopMove, engine::Component)
    REFLECT_OPERATIONS(StopMove)

public:
    void StopMove();
};
