/*
 * Declares the stash and the event it posts when clicked. Balls come and go through PutBall and
 * PullBall, which match them to places by kind; InitializeStash has to run first, as it gives the
 * places their kinds.
 */
#pragma once
#include "engine/canvas/EventHandlers.h"
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace Tinmoor2::MiniGames::OrbitPuzzle
{

class BallConfig;
class BallPlace;
class OrbitBall;

struct StashClickedEvent : Tinmoor2Event
{
};

/// Where the balls lie that are on no orbit.
class BallStash : public engine::Component, public engine::PointerDownHandler
{
    REFLECT(BallStash, engine::Component, _ballPlaces, _ballConfig)
    NEEDS(_ballPlaces, _ballConfig)

public:
    const std::vector<engine::Ref<BallPlace>>& BallPlaces() const { return _ballPlaces; }

    // Also makes the stash clickable again after a hide event.
    void InitializeStash();
    // Changes the ball's state to Stash, and with it the sprite and collider.
    void PutBall(OrbitBall* ball);
    /// The ball stays where it is seen.
    void PullBall(OrbitBall* ball);

    void OnPointerDown(engine::PointerEvent& event) override;

protected:
    void OnEnabled() override;

private:
    std::vector<engine::Ref<BallPlace>> _ballPlaces;
    engine::Ref<BallConfig> _ballConfig;
    // False until InitializeStash, so earlier clicks are ignored.
    bool _isInteractable = false;

    void OnHide(engine::Object* sender, const OrbitPuzzleHideEvent& eventData);
};

} // namespace Tinmoor2::MiniGames::OrbitPuzzle
