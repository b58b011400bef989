/*
 * Registers the block model and its config asset as reflected types.
 */
#include "game/minigames/totem/BlockConfig.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::TotemPuzzle::BlockModel)
REGISTER_TYPE(Tinmoor2::MiniGames::TotemPuzzle::BlockConfig)
