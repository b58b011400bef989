/*
 * Registers the item model and the configuration asset for reflection.
 */
#include "game/minigames/guess/GuessItemConfig.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::GuessPuzzle::GuessItemModel)
REGISTER_TYPE(Tinmoor2::MiniGames::GuessPuzzle::GuessItemConfig)
