/*
 * Deals the models that the formula has left over to the places of the stash, and switches the
 * tiles there on or off.
 */
#include "game/minigames/farm-riddles/RiddleStash.h"
#include "engine/reflect/Register.h"
#include "game/minigames/farm-riddles/RiddleTile.h"
#include "game/minigames/farm-riddles/TilePlace.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FarmRiddlesPuzzle::RiddleStash)

namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
{

void RiddleStash::Initialize(std::span<const RiddleTileModel> tiles)
{
    // The places set the number: there must be a model for each, and further models are ignored.
    for (std::size_t index = 0; index < _tilePlaces.size(); ++index)
        _tilePlaces[index]->Initialize(tiles[index]);
}

void RiddleStash::SetTilesInteractable(bool isInteractable)
{
    for (const TilePlace* place : _tilePlaces)
        place->InnerTile()->SetInteractable(isInteractable);
}

} // namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
