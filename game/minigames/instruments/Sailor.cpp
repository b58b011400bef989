/*
 * Moves the hand between its upper and lower place by hanging it under that place and gliding to
 * the origin there.
 */
#include "game/minigames/instruments/Sailor.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"

REGISTER_TYPE(Tinmoor2::MiniGames::InstrumentsPuzzzle::Sailor)

namespace Tinmoor2::MiniGames::InstrumentsPuzzzle
{

void Sailor::ResetHand()
{
    if (move) move->Stop();
    _handTransform->SetParent(_handUpperPlace, false);
    _handTransform->transform.SetLocalPosition({});
    _handImage->SetEnabled(true);
}

void Sailor::MoveHandDown(engine::Reaction onComplete)
{
    MoveHand(*_handLowerPlace);
    // Attached after MoveHand, which makes a new tween; before it, the reaction would go to the
    // old one, and at the first move there is none.
    move->onComplete = std::move(onComplete);
}

void Sailor::MoveHandUp(engine::Reaction onStart)
{
    MoveHand(*_handUpperPlace);
    // Runs as the hand sets off, not when it arrives, so the take sound goes with the lift.
    move->onStart = std::move(onStart);
}

void Sailor::MoveHand(engine::SceneObject& place)
{
    if (move) move->Stop();
    _handTransform->SetParent(&place);
    move = engine::TweenPosition(_handTransform->transform, engine::Vector3::Zero, _movingTime);
}

} // namespace Tinmoor2::MiniGames::InstrumentsPuzzzle
