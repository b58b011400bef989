/*
 * Registers the Music type with the engine's reflection.
 */
#include "speech/Music.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Music)
