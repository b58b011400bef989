/*
 * Registers the component that refers to the player's skeleton.
 */
#include "game/services/PlayerCustomData.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(PlayerCustomData)
