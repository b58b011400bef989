/*
 * Registers the record of a remembered sound with the engine's reflection.
 */
#include "persistence/SoundData.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::SoundData)
