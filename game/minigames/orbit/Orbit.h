#pragma once
#include "engine/canvas/EventHandlers.h"
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/minigames/orbit/OrbitConfig.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace engine
{
class SpriteRenderer;
}

namespace Tinmoor2::MiniGames::OrbitPuzzle
{

class BallPlace;
class OrbitBall;

/// A ring on which a ball goes round. It is seen while it has one.
class Orbit : public engine::Component, public engine::PointerDownHandler
{
    REFLECT(Orbit, engine::Component, _ballPlaces)
    NEEDS(_ballPlaces, _spriteRenderer)

public:
    void Initialize(const OrbitModel& model, const BallConfig& ballConfig);

    bool IsOccupied() const { return _isOccupied; }
    void SetIsOccupied(bool isOccupied);
    /// None when there is none.
    OrbitBall* GetInnerBall();
    void PutBall(OrbitBall* ball);
    /// The ball stays where it is seen.
    void PullBall(OrbitBall* ball);
    /// Clockwise.
    void Spin(float deltaTime, const engine::Transform& orbitCentre);

    void OnPointerDown(engine::PointerEvent& event) override;

protected:
    void OnEnabled() override;

private:
    std::vector<engine::Ref<BallPlace>> _ballPlaces; ///< one for each kind of ball, on one holder
    OrbitModel _orbitModel;
    engine::Ref<engine::SpriteRenderer> _spriteRenderer;
    bool _isOccupied = false;
    bool _isInteractable = false;

    void OnHide(engine::Object* sender, const OrbitPuzzleHideEvent& eventData);
};

struct OrbitClickedEvent : Tinmoor2Event
{
    OrbitPuzzle::Orbit* Orbit;
};

} // namespace Tinmoor2::MiniGames::OrbitPuzzle
