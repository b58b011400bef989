/*
 * Registers the angle model and the config asset that holds one for each board.
 */
#include "game/minigames/tiles/BoardConfig.h"
#include "engine/audio/AudioClip.h"
#include "engine/graphics/Sprite.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::TilesPuzzle::BoardModel)
REGISTER_TYPE(Tinmoor2::MiniGames::TilesPuzzle::BoardConfig)
