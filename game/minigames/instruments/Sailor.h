/*
 * Gives the controller a hand that goes down and up on request and tells it when the next step is
 * due.
 */
#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"
#include <memory>

namespace engine
{
class Image;
class Tween;
} // namespace engine

namespace Tinmoor2::MiniGames::InstrumentsPuzzzle
{

/// His hand fetches the tools.
class Sailor : public engine::Component
{
    REFLECT(Sailor, engine::Component, _handTransform, _handUpperPlace, _handLowerPlace, _handImage, _movingTime)
    NEEDS(_handTransform, _handUpperPlace, _handLowerPlace, _handImage)

public:
    /// At once.
    void ResetHand();
    // The reaction comes on arrival, when the tool can be put into the hand.
    void MoveHandDown(engine::Reaction onComplete);
    void MoveHandUp(engine::Reaction onStart);

private:
    engine::Ref<engine::SceneObject> _handTransform;
    engine::Ref<engine::SceneObject> _handUpperPlace;
    engine::Ref<engine::SceneObject> _handLowerPlace;
    engine::Ref<engine::Image> _handImage;
    float _movingTime = 0.3f; ///< seconds
    // The one tween of the hand, empty until the first move; a new move or ResetHand stops it.
    std::shared_ptr<engine::Tween> move;

    void MoveHand(engine::SceneObject& place);
};

} // namespace Tinmoor2::MiniGames::InstrumentsPuzzzle
