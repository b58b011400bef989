/*
 * Registers the type SaveSystem with the engine's reflection under Vel.
 */
#include "persistence/SaveSystem.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::SaveSystem)
