#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class Skeleton;
}

/// What the game knows of a player beyond what the framework does.
class PlayerCustomData : public engine::Component
{
    REFLECT(PlayerCustomData, engine::Component, playerSkeletonStateMachine)

public:
    engine::Ref<engine::Skeleton> playerSkeletonStateMachine; ///< the player's figure
};
