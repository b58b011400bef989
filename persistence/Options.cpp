/*
 * Registers the Options component with the engine's reflection under Vel.
 */
#include "persistence/Options.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Options)
