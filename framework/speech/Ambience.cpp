/*
 * Registers the type Ambience with the engine's reflection.
 */
#include "speech/Ambience.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Ambience)
