/*
 * Registers the PlayerInteraction component with the engine's reflection.
 */
#include "interaction/PlayerInteraction.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::PlayerInteraction)
