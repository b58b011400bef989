/*
 * Registers both types so that reflection can find them.
 */
#include "game/minigames/frames/FramesSetConfig.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FramesPuzzle::FramesSetModel)
REGISTER_TYPE(Tinmoor2::MiniGames::FramesPuzzle::FramesSetConfig)
