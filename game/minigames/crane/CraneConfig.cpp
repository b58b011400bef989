/*
 * Registers the asset type that holds the crane puzzle's sequence, target and sounds.
 */
#include "game/minigames/crane/CraneConfig.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::CranePuzzle::CraneConfig)
