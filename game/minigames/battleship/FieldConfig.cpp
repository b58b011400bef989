/*
 * Registers ships, fleets and the asset of fleet presets with the reflection system.
 */
#include "game/minigames/battleship/FieldConfig.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::BattleshipPuzzle::ShipModel)
REGISTER_TYPE(Tinmoor2::MiniGames::BattleshipPuzzle::FieldModel)
REGISTER_TYPE(Tinmoor2::MiniGames::BattleshipPuzzle::FieldConfig)
