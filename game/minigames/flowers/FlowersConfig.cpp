/*
 * Registers the flower puzzle's config asset with the reflection system.
 */
#include "game/minigames/flowers/FlowersConfig.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FlowersPuzzle::FlowersConfig)
