/*
 * Keeps the unplaced balls, each in the place of its own kind. InitializeStash sets up places and
 * balls from the config and opens the stash to clicks; a hide event closes it until the next
 * InitializeStash.
 */
#include "game/minigames/orbit/BallStash.h"
#include "engine/reflect/Register.h"
#include "game/minigames/orbit/BallPlace.h"
#include "game/minigames/orbit/OrbitBall.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"

REGISTER_TYPE(Tinmoor2::MiniGames::OrbitPuzzle::BallStash)

namespace Tinmoor2::MiniGames::OrbitPuzzle
{

void BallStash::OnEnabled()
{
    Listen(EventAggregator::Event<OrbitPuzzleHideEvent>::EventCallback, &BallStash::OnHide);
}

void BallStash::InitializeStash()
{
    _isInteractable = true;
    for (std::size_t index = 0; index < _ballPlaces.size(); ++index)
    {
        BallPlace& place = *_ballPlaces[index];
        // StashTypeIndexes is read by place, so it needs an entry for each one.
        const BallModel& model = _ballConfig->ModelOf(_ballConfig->StashTypeIndexes[index]);
        place.Initialize(model);
        place.SetInitialRotation(model.StashRotattionAngle);
        // Known only after Initialize, which looks for the ball. An empty place is allowed.
        OrbitBall* ball = place.InnerBall();
        if (!ball) continue;

        // The model goes in before the state, because SetCurrentState picks the sprite from it.
        ball->SetBallModel(model);
        ball->SetInteractable(true);
        ball->SetCurrentState(OrbitBallState::Stash);
    }
}

void BallStash::PutBall(OrbitBall* ball)
{
    for (BallPlace* place : _ballPlaces)
    {
        // The place is found by kind, whatever it holds at the moment.
        if (place->OrbitBallType() != ball->BallModel().orbitBallType) continue;

        place->SetInnerBall(ball);
        ball->SetCurrentState(OrbitBallState::Stash);
    }
}

void BallStash::PullBall(OrbitBall* ball)
{
    for (BallPlace* place : _ballPlaces)
    {
        // Frees the place of this kind without checking that this very ball lies there.
        if (place->OrbitBallType() == ball->BallModel().orbitBallType) place->SetInnerBall(nullptr);
    }
}

void BallStash::OnPointerDown(engine::PointerEvent&)
{
    if (!_isInteractable) return;

    EventAggregator::Post(this, StashClickedEvent());
    LogPuzzle("Stash clicked");
}

void BallStash::OnHide(engine::Object*, const OrbitPuzzleHideEvent&)
{
    _isInteractable = false;
}

} // namespace Tinmoor2::MiniGames::OrbitPuzzle
