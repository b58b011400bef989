/*
 * Registers the config that holds the puzzle's tile sprites.
 */
#include "game/minigames/figures/TileColorsConfig.h"
#include "engine/graphics/Sprite.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::TetrisPuzzle::TileColorsConfig)
