/*
 * Declares a hand that moves between two places, on and off. Both moves go through MoveTo and
 * share one tween, so a new move replaces one that is still running.
 */
#pragma once
#include "engine/core/Reaction.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"
#include <memory>

namespace engine
{
class Tween;
}

namespace Tinmoor2::MiniGames::LighthousePuzzle
{

enum class HandType
{
    Left,
    MiddleLeft,
    MiddleRight,
    Right
};
ENUM_NAMES(HandType, Left, MiddleLeft, MiddleRight, Right)

/// Holds a cover shut while the player looks under another one.
class Hand : public engine::Component
{
    REFLECT(Hand, engine::Component, _handType, _movingTime, _handOnTransform, _handOffTransform, _handTransform)
    NEEDS(_handOnTransform, _handOffTransform, _handTransform)

public:
    LighthousePuzzle::HandType HandType() const { return _handType; }

    void HandOn(engine::Reaction onComplete = {}) { MoveTo(*_handOnTransform, std::move(onComplete)); }
    // Unlike HandOn it takes no reaction, so a caller can't wait here for the hand to be gone.
    void HandOff() { MoveTo(*_handOffTransform, {}); }

private:
    LighthousePuzzle::HandType _handType = LighthousePuzzle::HandType::Left;
    float _movingTime = 0.2f; ///< seconds
    engine::Ref<engine::SceneObject> _handOnTransform;
    engine::Ref<engine::SceneObject> _handOffTransform;
    engine::Ref<engine::SceneObject> _handTransform; ///< what moves
    // Null until the first move, which is why MoveTo tests it before stopping it.
    std::shared_ptr<engine::Tween> move;

    void MoveTo(engine::SceneObject& place, engine::Reaction onComplete);
};

} // namespace Tinmoor2::MiniGames::LighthousePuzzle
