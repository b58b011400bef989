/*
 * Keeps a tile's state, sprite and button in step, and reports a click once the tile is lit. The
 * controller decides later whether the tile is fixed or turned off.
 */
#include "game/minigames/figures/TetrisTile.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::TetrisPuzzle::TetrisTile)

namespace Tinmoor2::MiniGames::TetrisPuzzle
{

void TetrisTile::OnEnabled()
{
    Listen(_tileButton->clicked, &TetrisTile::OnClicked);
}

void TetrisTile::SetTileState(TetrisTileState state)
{
    _tileState = state;
    // Only an unlit tile takes clicks, so a lit one can't be taken back by the player.
    SetInteractable(state == TetrisTileState::Off);
    if (state == TetrisTileState::Off) SetSprite(_tileOffSprite);
    if (state == TetrisTileState::On) SetSprite(_tileOnSprite);
}

void TetrisTile::ResetTile(engine::Sprite* tileOffSprite, engine::Sprite* tileOnSprite)
{
    // The sprites must be stored first, as the change to Off shows one of them.
    _tileOffSprite = tileOffSprite;
    _tileOnSprite = tileOnSprite;
    SetTileState(TetrisTileState::Off);
}

void TetrisTile::SetSprite(engine::Sprite* sprite)
{
    _tileImage->sprite = sprite;
}

void TetrisTile::SetInteractable(bool isInteractable)
{
    _tileButton->isInteractable = isInteractable;
}

void TetrisTile::OnClicked()
{
    if (_tileState != TetrisTileState::Off) return;

    // Lit before the event goes out, so listeners already find it On.
    SetTileState(TetrisTileState::On);
    EventAggregator::Post(this, TetrisTileClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::TetrisPuzzle
