/*
 * Glides a hand to a place by making it a child of that place and bringing its position to zero.
 */
#include "game/minigames/lighthouse/Hand.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/tweens/TweenTo.h"

REGISTER_TYPE(Tinmoor2::MiniGames::LighthousePuzzle::Hand)

void Tinmoor2::MiniGames::LighthousePuzzle::Hand::MoveTo(engine::SceneObject& place, engine::Reaction onComplete)
{
    if (move) move->Stop();
    // The tween's target is the same for both places, so the parent decides where the hand ends.
    _handTransform->SetParent(&place);
    move = engine::TweenPosition(_handTransform->transform, engine::Vector3::Zero, _movingTime, std::move(onComplete));
}
