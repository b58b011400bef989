/*
 * Runs one ring of the orbit puzzle: it takes and releases a ball, shows itself while occupied and
 * carries its places round the centre. It has a place for each kind of ball, and a ball goes to
 * the one that matches. Initialize must come before PutBall and Spin, since it sets the kinds,
 * speeds and radius they use. A hide event stops clicks until the next Initialize.
 */
#include "game/minigames/orbit/Orbit.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/reflect/Register.h"
#include "game/minigames/orbit/BallPlace.h"
#include "game/minigames/orbit/OrbitBall.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"

REGISTER_TYPE(Tinmoor2::MiniGames::OrbitPuzzle::Orbit)

namespace Tinmoor2::MiniGames::OrbitPuzzle
{

void Orbit::OnEnabled()
{
    SetIsOccupied(false);
    Listen(EventAggregator::Event<OrbitPuzzleHideEvent>::EventCallback, &Orbit::OnHide);
}

void Orbit::Initialize(const OrbitModel& model, const BallConfig& ballConfig)
{
    _isInteractable = true;
    _orbitModel = model;
    // Moves the shared holder straight up from the centre by the radius. The first place stands
    // for all, so the list can't be empty.
    _ballPlaces.front()->Owner().GetParent()->transform.SetLocalPosition({0, model.Radius, 0});
    for (std::size_t index = 0; index < _ballPlaces.size(); ++index)
    {
        // Place and model are paired by position, so the config needs at least as many models as
        // there are places.
        const BallModel& ballModel = ballConfig.BallModels[index];
        _ballPlaces[index]->Initialize(ballModel);
        OrbitBall* ball = _ballPlaces[index]->InnerBall();
        if (!ball) continue;

        ball->SetBallModel(ballModel);
        ball->SetInteractable(true);
        ball->SetCurrentState(OrbitBallState::OrbitOff);
    }
}

void Orbit::SetIsOccupied(bool isOccupied)
{
    _isOccupied = isOccupied;
    _spriteRenderer->color.a = isOccupied ? 1.0f : 0.0f;
    _spriteRenderer->SetEnabled(isOccupied);
}

// More than a getter: finding a ball also marks the orbit occupied and shows the ring. Finding
// none leaves the mark as it was.
OrbitBall* Orbit::GetInnerBall()
{
    for (const BallPlace* place : _ballPlaces)
    {
        if (!place->InnerBall()) continue;

        SetIsOccupied(true);
        return place->InnerBall();
    }
    return nullptr;
}

void Orbit::PutBall(OrbitBall* ball)
{
    const auto place = std::ranges::find(_ballPlaces, ball->BallModel().orbitBallType,
                                         [](const auto& candidate) { return candidate->OrbitBallType(); });
    // Without a place for this kind the ball keeps its parent and state, and the orbit its
    // occupancy.
    if (place == _ballPlaces.end()) return;

    (*place)->SetInnerBall(ball);
    ball->SetCurrentState(OrbitBallState::OrbitOff);
    SetIsOccupied(true);
}

void Orbit::PullBall(OrbitBall* ball)
{
    for (BallPlace* place : _ballPlaces)
    {
        if (place->OrbitBallType() == ball->BallModel().orbitBallType) place->SetInnerBall(nullptr);
    }
    // The ring vanishes with its ball.
    SetIsOccupied(false);
}

void Orbit::Spin(float deltaTime, const engine::Transform& orbitCentre)
{
    const engine::Vector3 centre = orbitCentre.GetPosition();
    for (BallPlace* place : _ballPlaces)
    {
        engine::Transform& transform = place->GetTransform();
        // The minus sign makes the turn clockwise: 90 degrees per second over 0.5 seconds gives
        // -45. Empty places turn too, each at the speed of its kind.
        transform.RotateAround(centre, {0, 0, 1}, -place->Speed() * deltaTime);
        // Many small turns would drift away.
        transform.SetPosition(centre + (transform.GetPosition() - centre).Normalized() * _orbitModel.Radius);
    }
}

void Orbit::OnPointerDown(engine::PointerEvent&)
{
    const OrbitBall* ball = GetInnerBall();
    // A ball that is OrbitOn locks its orbit, while an empty orbit still takes clicks.
    if (!_isInteractable || (ball && ball->CurrentState() == OrbitBallState::OrbitOn)) return;

    EventAggregator::Post(this, OrbitClickedEvent{{}, this});
    LogPuzzle("Clicked on " + GetName());
}

void Orbit::OnHide(engine::Object*, const OrbitPuzzleHideEvent&)
{
    _isInteractable = false;
}

} // namespace Tinmoor2::MiniGames::OrbitPuzzle
