/*
 * Registers the glass, stand and start configuration types with the engine's reflection.
 */
#include "game/minigames/glasses/GlassesStartConfig.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::GlassesPuzzle::GlassModel)
REGISTER_TYPE(Tinmoor2::MiniGames::GlassesPuzzle::GlassesStandModel)
REGISTER_TYPE(Tinmoor2::MiniGames::GlassesPuzzle::GlassesStartConfig)
