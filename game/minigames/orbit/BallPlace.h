#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/minigames/orbit/BallConfig.h"

namespace Tinmoor2::MiniGames::OrbitPuzzle
{

class OrbitBall;

/// Where a ball of one kind lies, in the stash or on an orbit.
class BallPlace : public engine::Component
{
    REFLECT(BallPlace, engine::Component, orbitBallType)

public:
    /// Takes the ball that lies in it.
    void Initialize(const BallModel& model);
    /// In degrees.
    void SetInitialRotation(float angle);

    OrbitPuzzle::OrbitBallType OrbitBallType() const { return orbitBallType; }
    OrbitBall* InnerBall() const { return _innerBall; }
    /// None lets go of the ball, which stays where it is.
    void SetInnerBall(OrbitBall* ball);
    float Speed() const { return _speed; } ///< degrees per second

private:
    OrbitPuzzle::OrbitBallType orbitBallType = OrbitPuzzle::OrbitBallType::TypeA;
    engine::Ref<OrbitBall> _innerBall;
    float _speed = 0;
};

} // namespace Tinmoor2::MiniGames::OrbitPuzzle
