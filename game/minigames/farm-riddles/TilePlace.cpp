/*
 * Ties a tile to a place, in the scene and by pointers both ways.
 */
#include "game/minigames/farm-riddles/TilePlace.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "game/minigames/farm-riddles/RiddleTile.h"
#include "game/minigames/PieceIn.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FarmRiddlesPuzzle::TilePlace)

namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
{

// The tile's former place still points at it until it gets another, so a swap needs a call for
// both places.
void TilePlace::SetInnerTile(RiddleTile& tile)
{
    _innerTile = &tile;
    tile.Owner().SetParent(&Owner(), false);
    tile.SetCurrentPlace(this);
    tile.SetIsSelected(false);
}

void TilePlace::Initialize(const RiddleTileModel& model)
{
    RiddleTile* tile = FindPieceIn<RiddleTile>(Owner());
    // A place without a tile stays as it was.
    if (!tile) return;

    SetInnerTile(*tile);
    tile->Initialize(model);
}

} // namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
