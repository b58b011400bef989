/*
 * Registers the figure types whose lists TetrisFigure compares with.
 */
#include "game/minigames/figures/FigureConfig.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::TetrisPuzzle::FigureModel)
REGISTER_TYPE(Tinmoor2::MiniGames::TetrisPuzzle::FigureConfig)
