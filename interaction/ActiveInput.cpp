/*
 * Registers ActiveInput, a plain record, with the engine's reflection.
 */
#include "interaction/ActiveInput.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::ActiveInput)
