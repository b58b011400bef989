#pragma once
#include "engine/animation/StateBehaviour.h"

/// Marks the states from which the player returns; nothing needs to be done there.
class PlayerAnimatorReturnController : public engine::StateBehaviour
{
    REFLECT(PlayerAnimatorReturnController, engine::StateBehaviour)
};
