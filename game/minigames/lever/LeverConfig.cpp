/*
 * Registers the lever settings, a value type and an asset, for reflection.
 */
#include "game/minigames/lever/LeverConfig.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::LeverPuzzle::LeverModel)
REGISTER_TYPE(Tinmoor2::MiniGames::LeverPuzzle::LeverConfig)
