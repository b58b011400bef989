/*
 * Registers the PlayerInput component with the engine's reflection.
 */
#include "interaction/PlayerInput.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::PlayerInput)
