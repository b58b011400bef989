/*
 * Registers the orbit puzzle's data types with the engine's reflection.
 */
#include "game/minigames/orbit/OrbitConfig.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::OrbitPuzzle::OrbitModel)
REGISTER_TYPE(Tinmoor2::MiniGames::OrbitPuzzle::OrbitConfig)
