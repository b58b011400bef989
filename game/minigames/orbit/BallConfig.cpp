/*
 * Registers the ball model and the ball config for reflection.
 */
#include "game/minigames/orbit/BallConfig.h"
#include "engine/graphics/Sprite.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::OrbitPuzzle::BallModel)
REGISTER_TYPE(Tinmoor2::MiniGames::OrbitPuzzle::BallConfig)
