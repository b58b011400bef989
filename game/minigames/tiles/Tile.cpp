/*
 * Turns a tile by one step for each tap and announces the tap and the end of the turn separately.
 * In between, _currentRotation still holds the old angle.
 */
#include "game/minigames/tiles/Tile.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/RichLabel.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "game/minigames/PieceAngle.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::TilesPuzzle::Tile)

namespace Tinmoor2::MiniGames::TilesPuzzle
{

void Tile::OnEnabled()
{
    _rotationVector = {0, 0, _rotationStep};
    Listen(_tileButton->clicked, &Tile::OnClicked);
}

void Tile::ResetTileRotation()
{
    const int steps = engine::random.Range(0, MaxRotationMultiplier);
    // The angle is set outright, not added to the present one. With a step of 90, a draw of 3
    // gives 270.
    _rotationTarget->transform.SetLocalEuler(_rotationVector * static_cast<float>(steps));
    _currentRotation = GetPieceAngle(_rotationTarget->transform);
}

void Tile::StopTurning()
{
    if (turn) turn->Stop();
}

void Tile::SetInteractable(bool isInteractable)
{
    _tileButton->isInteractable = isInteractable;
}

void Tile::OnClicked()
{
    // Blocks further taps during the turn. The tile doesn't unlock itself; that takes a call from
    // outside.
    SetInteractable(false);
    EventAggregator::Post(this, TileClickedEvent{{}, this});
    RotateTile();
}

void Tile::RotateTile()
{
    turn = engine::TweenTurn(_rotationTarget->transform, _rotationVector, _rotationDuration, {this, &Tile::OnTurned});
    turn->ease = engine::Ease::Linear;
}

void Tile::OnTurned()
{
    // Updated before the event, so that listeners can check the board with the new angle.
    _currentRotation = GetPieceAngle(_rotationTarget->transform);
    _degreesText->text = engine::ToText(_currentRotation);
    EventAggregator::Post(this, TileFinishedRotatingEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::TilesPuzzle
