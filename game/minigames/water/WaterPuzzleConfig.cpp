/*
 * Registers the puzzle's settings and its start presets as reflected types.
 */
#include "game/minigames/water/WaterPuzzleConfig.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::WaterPuzzle::WaterTankPresetModel)
REGISTER_TYPE(Tinmoor2::MiniGames::WaterPuzzle::WaterPuzzleConfig)
