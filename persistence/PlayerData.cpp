/*
 * Registers the type PlayerData with the engine's reflection under Vel.
 */
#include "persistence/PlayerData.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::PlayerData)
