/*
 * Registers the types that hold a saved map for reflection.
 */
#include "game/minigames/map/MapFragmentsSaveResult.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MapPuzzle::MapFragmentSaveModel)
REGISTER_TYPE(Tinmoor2::MiniGames::MapPuzzle::MapFragmentsSaveResult)
