/*
 * Registers the tile model and its config asset for reflection.
 */
#include "game/minigames/memory/MemoryTileConfig.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MemoryPuzzle::MemoryTileModel)
REGISTER_TYPE(Tinmoor2::MiniGames::MemoryPuzzle::MemoryTileConfig)
