/*
 * Registers the puzzle's value types and its config asset with the reflection system.
 */
#include "game/minigames/flags/FlagConfig.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FlagsPuzzle::FlagModel)
REGISTER_TYPE(Tinmoor2::MiniGames::FlagsPuzzle::PresetModel)
REGISTER_TYPE(Tinmoor2::MiniGames::FlagsPuzzle::RopePreset)
REGISTER_TYPE(Tinmoor2::MiniGames::FlagsPuzzle::FlagConfig)
