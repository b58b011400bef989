/*
 * Declares the ball that moves between stash and orbits, and its click event. The ball doesn't
 * move itself: it posts the event, and places take it as a child. Its owner sets the model first
 * and the state second.
 */
#pragma once
#include "engine/canvas/EventHandlers.h"
#include "engine/scene/Component.h"
#include "game/minigames/orbit/BallConfig.h"
#include "game/services/GameEvents.h"

namespace engine
{
class BoxCollider;
class CircleCollider;
class SpriteRenderer;
} // namespace engine

namespace Tinmoor2::MiniGames::OrbitPuzzle
{

class OrbitBall : public engine::Component, public engine::PointerDownHandler
{
    REFLECT(OrbitBall, engine::Component)
    NEEDS(_spriteRenderer, _circleCollider, _boxCollider)

public:
    const OrbitPuzzle::BallModel& BallModel() const { return _ballModel; }
    // Leaves the sprite as it is until the next SetCurrentState.
    void SetBallModel(const OrbitPuzzle::BallModel& model) { _ballModel = model; }

    OrbitBallState CurrentState() const { return _currentState; }
    void SetCurrentState(OrbitBallState state);
    void SetInteractable(bool isInteractable) { _isInteractable = isInteractable; }

    void OnPointerDown(engine::PointerEvent& event) override;

protected:
    void OnEnabled() override;

private:
    // A copy, so later changes to the config don't reach this ball until SetBallModel is called
    // again.
    OrbitPuzzle::BallModel _ballModel;
    OrbitBallState _currentState = OrbitBallState::Stash;
    engine::Ref<engine::SpriteRenderer> _spriteRenderer;
    engine::Ref<engine::CircleCollider> _circleCollider; ///< on an orbit and in the hand
    engine::Ref<engine::BoxCollider> _boxCollider;       ///< in the stash
    // Cleared by the hide event; the stash and the orbit set it again when they initialize.
    bool _isInteractable = false;

    void OnHide(engine::Object* sender, const OrbitPuzzleHideEvent& eventData);
};

struct OrbitBallClickedEvent : Tinmoor2Event
{
    OrbitPuzzle::OrbitBall* OrbitBall;
};

} // namespace Tinmoor2::MiniGames::OrbitPuzzle
