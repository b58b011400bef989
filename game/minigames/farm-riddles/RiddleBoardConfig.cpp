/*
 * Registers the tile, board and config types, whose data the formula and the stash are filled
 * from.
 */
#include "game/minigames/farm-riddles/RiddleBoardConfig.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FarmRiddlesPuzzle::RiddleTileModel)
REGISTER_TYPE(Tinmoor2::MiniGames::FarmRiddlesPuzzle::RiddleBoardModel)
REGISTER_TYPE(Tinmoor2::MiniGames::FarmRiddlesPuzzle::RiddleBoardConfig)
