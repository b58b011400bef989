/*
 * Passes a click on one lock tile on as a LockTileClickedEvent, and leaves it to the listening
 * controller to decide when the tile goes down, comes up or takes clicks.
 */
#include "game/minigames/pirate-lock/LockTile.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::PirateLockPuzzle::LockTile)

namespace Tinmoor2::MiniGames::PirateLockPuzzle
{

void LockTile::OnEnabled()
{
    Listen(_lockTileButton->clicked, &LockTile::OnClicked);
}

void LockTile::SetIsPressed(bool isPressed)
{
    // Must be set first, because SetInteractable below reads it.
    _isPressed = isPressed;
    _lockTileImage->SetEnabled(!isPressed);
    SetInteractable(!isPressed);
}

void LockTile::SetInteractable(bool isInteractable)
{
    // A pressed tile stays locked even when the controller frees the whole row.
    _lockTileButton->isInteractable = isInteractable && !_isPressed;
}

void LockTile::OnClicked()
{
    EventAggregator::Post(this, LockTileClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::PirateLockPuzzle
