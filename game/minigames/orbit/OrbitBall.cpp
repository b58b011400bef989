/*
 * Shows a ball according to its state and reports clicks on it. The state selects both the sprite
 * and the collider, so state changes have to go through SetCurrentState.
 */
#include "game/minigames/orbit/OrbitBall.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/reflect/Register.h"
#include "engine/shapes/BoxCollider.h"
#include "engine/shapes/CircleCollider.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"

REGISTER_TYPE(Tinmoor2::MiniGames::OrbitPuzzle::OrbitBall)

namespace Tinmoor2::MiniGames::OrbitPuzzle
{

void OrbitBall::OnEnabled()
{
    Listen(EventAggregator::Event<OrbitPuzzleHideEvent>::EventCallback, &OrbitBall::OnHide);
}

void OrbitBall::SetCurrentState(OrbitBallState state)
{
    _currentState = state;
    // States and sprites are parallel lists. With states Stash and OrbitOff, OrbitOff gives 1, the
    // second sprite; Selected gives 2, past the end of two sprites, and the old picture stays.
    const auto look = std::ranges::find(_ballModel.OrbitBallStates, state) - _ballModel.OrbitBallStates.begin();
    if (look < std::ssize(_ballModel.OrbitBallSprites))
        _spriteRenderer->sprite = _ballModel.OrbitBallSprites[static_cast<std::size_t>(look)];
    // Exactly one of the two colliders is on in any state.
    _boxCollider->SetEnabled(state == OrbitBallState::Stash);
    _circleCollider->SetEnabled(state != OrbitBallState::Stash);
}

void OrbitBall::OnPointerDown(engine::PointerEvent&)
{
    // A ball that is OrbitOn can't be picked up again.
    if (_currentState == OrbitBallState::OrbitOn || !_isInteractable) return;

    EventAggregator::Post(this, OrbitBallClickedEvent{{}, this});
    LogPuzzle("Ball clicked : " + std::string(engine::NameOf(_ballModel.orbitBallType)));
}

void OrbitBall::OnHide(engine::Object*, const OrbitPuzzleHideEvent&)
{
    _isInteractable = false;
}

} // namespace Tinmoor2::MiniGames::OrbitPuzzle
