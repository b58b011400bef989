/*
 * Keeps a frame, its tile and its button in agreement: an empty frame takes taps, while a filled
 * one leaves them to its tile.
 */
#include "game/minigames/story/StoryTilePlace.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "game/minigames/story/StoryTile.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::StoryPuzzle::StoryTilePlace)

namespace Tinmoor2::MiniGames::StoryPuzzle
{

void StoryTilePlace::OnEnabled()
{
    Listen(_tilePlaceButton->clicked, &StoryTilePlace::OnClicked);
    // A tile assigned in the data wins over one found among the children. Either goes through
    // SetInnerTile, which sets the button and the tile's link back.
    if (!_innerTile) _innerTile = Owner().GetComponentInChildren<StoryTile>();
    if (_innerTile) SetInnerTile(_innerTile);
}

void StoryTilePlace::SetInnerTile(StoryTile* tile)
{
    _innerTile = tile;
    _tilePlaceButton->isInteractable = !tile;
    if (tile) tile->SetCurrentPlace(this);
}

void StoryTilePlace::OnClicked()
{
    EventAggregator::Post(this, StoryTilePlaceClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::StoryPuzzle
