/*
 * Registers the lock's config type, with the full AudioClip type included.
 */
#include "game/minigames/pirate-lock/PirateLockConfig.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::PirateLockPuzzle::PirateLockConfig)
