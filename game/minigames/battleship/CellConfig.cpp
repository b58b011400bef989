/*
 * Registers the cell model and its config asset with the reflection system.
 */
#include "game/minigames/battleship/CellConfig.h"
#include "engine/audio/AudioClip.h"
#include "engine/graphics/Sprite.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::BattleshipPuzzle::CellModel)
REGISTER_TYPE(Tinmoor2::MiniGames::BattleshipPuzzle::CellConfig)
