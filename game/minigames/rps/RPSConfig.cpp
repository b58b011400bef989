/*
 * Registers the config type of the hand game, with Sprite included.
 */
#include "game/minigames/rps/RPSConfig.h"
#include "engine/graphics/Sprite.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::RPSPuzzle::RPSConfig)
