/*
 * Shows one memory tile and turns taps on it into click events. The state decides the picture, and
 * together with the lock it decides whether a tap counts. Taps outside the circle go to the next
 * object under the pointer.
 */
#include "game/minigames/memory/MemoryTile.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/Image.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"
#include "game/services/utility/CircleUIGraphic.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MemoryPuzzle::MemoryTile)

namespace Tinmoor2::MiniGames::MemoryPuzzle
{

void MemoryTile::Initialize(const MemoryTileModel& model)
{
    _tileModel = model;
    // The state comes first, since SetInteractable refuses a tile that is still Guessed from the
    // last game.
    SetCurrentState(MemoryTileState::Closed);
    SetInteractable(true);
}

void MemoryTile::SetCurrentState(MemoryTileState state)
{
    _currentState = state;
    UpdateTile();
}

void MemoryTile::UpdateTile()
{
    _image->SetEnabled(_currentState != MemoryTileState::Guessed);
    if (_currentState == MemoryTileState::Closed) _image->sprite = _tileModel.ClosedSprite;
    if (_currentState == MemoryTileState::Open) _image->sprite = _tileModel.OpenedSprite;
}

void MemoryTile::SetInteractable(bool isInteractable)
{
    // Lets the controller unlock all tiles at once without reviving the guessed ones.
    _isInteracteble = isInteractable && _currentState != MemoryTileState::Guessed;
}

void MemoryTile::OnPointerDown(engine::PointerEvent& event)
{
    if (!_isInteracteble || isExecutingRaycast) return;

    // Set before handing on, so that a tap sent back here ends at the check above instead of
    // recursing.
    isExecutingRaycast = true;
    if (_circleUIGraphic->IsCircleUIRaycastValid(event.position, event.pressCamera))
    {
        LogPuzzle("Tile clicked: " + std::string(engine::NameOf(_tileModel.TileType)));
        EventAggregator::Post(this, MemoryTileClickedEvent{{}, this});
    }
    else HandOn(event);
    isExecutingRaycast = false;
}

void MemoryTile::HandOn(engine::PointerEvent& event)
{
    const std::vector<engine::PointerHit> hits = engine::EventSystem::Raycast(event.position);
    // Takes the second hit, the one below the first; with fewer than two hits the tap is dropped.
    if (hits.size() >= 2) engine::Send(hits[1].object, &engine::PointerDownHandler::OnPointerDown, event);
}

} // namespace Tinmoor2::MiniGames::MemoryPuzzle
