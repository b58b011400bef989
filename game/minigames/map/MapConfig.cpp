/*
 * Registers the map's fragment model and its config for reflection.
 */
#include "game/minigames/map/MapConfig.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MapPuzzle::MapFragmentModel)
REGISTER_TYPE(Tinmoor2::MiniGames::MapPuzzle::MapConfig)
