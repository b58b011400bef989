/*
 * Registers the list of maze stages as an engine type.
 */
#include "game/minigames/maze/MazeConfig.h"
#include "engine/reflect/Register.h"
#include "game/minigames/maze/MazeStageConfig.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MazePuzzle::MazeConfig)
