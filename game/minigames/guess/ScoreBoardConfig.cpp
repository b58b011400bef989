/*
 * Registers the asset type of the score sprites for reflection.
 */
#include "game/minigames/guess/ScoreBoardConfig.h"
#include "engine/graphics/Sprite.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::GuessPuzzle::ScoreBoardConfig)
