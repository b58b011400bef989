/*
 * Ties a ball to its place by reference and by parenting, so that a moving place carries its ball
 * along.
 */
#include "game/minigames/orbit/BallPlace.h"
#include "engine/reflect/Register.h"
#include "game/minigames/orbit/OrbitBall.h"
#include "game/minigames/PieceIn.h"

REGISTER_TYPE(Tinmoor2::MiniGames::OrbitPuzzle::BallPlace)

namespace Tinmoor2::MiniGames::OrbitPuzzle
{

void BallPlace::Initialize(const BallModel& model)
{
    orbitBallType = model.orbitBallType;
    _speed = model.OrbitBallSpeed;
    OrbitBall* ball = FindPieceIn<OrbitBall>(Owner());
    // With no ball found, the earlier reference stays.
    if (ball) _innerBall = ball;
}

void BallPlace::SetInitialRotation(float angle)
{
    GetTransform().SetLocalEuler({0, 0, angle});
}

void BallPlace::SetInnerBall(OrbitBall* ball)
{
    _innerBall = ball;
    // Null clears the reference alone; the ball keeps its parent.
    if (ball) ball->Owner().SetParent(&Owner(), false);
}

} // namespace Tinmoor2::MiniGames::OrbitPuzzle
