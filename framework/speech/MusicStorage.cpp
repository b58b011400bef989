/*
 * Registers the MusicStorage type with the engine's reflection.
 */
#include "speech/MusicStorage.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::MusicStorage)
