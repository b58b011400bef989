/*
 * Registers the cell model and the stage asset as engine types.
 */
#include "game/minigames/maze/MazeStageConfig.h"
#include "engine/graphics/Sprite.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MazePuzzle::MazeCellModel)
REGISTER_TYPE(Tinmoor2::MiniGames::MazePuzzle::MazeStageConfig)
