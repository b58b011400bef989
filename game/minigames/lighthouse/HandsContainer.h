/*
 * Declares the component that keeps a puzzle's hands and moves them by type or all together.
 */
#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"
#include "game/minigames/lighthouse/Hand.h"
#include <vector>

namespace Tinmoor2::MiniGames::LighthousePuzzle
{

class HandsContainer : public engine::Component
{
    REFLECT(HandsContainer, engine::Component, _hands)
    NEEDS(_hands)

public:
    /// All withdraw.
    void ResetHands();
    /// Those of these types close in.
    void HandsOn(const std::vector<HandType>& handTypes, const engine::Reaction& onComplete);

private:
    // Order counts among hands of one type, since HandsOn gives its reaction to the last it
    // gathers.
    std::vector<engine::Ref<Hand>> _hands;
};

} // namespace Tinmoor2::MiniGames::LighthousePuzzle
