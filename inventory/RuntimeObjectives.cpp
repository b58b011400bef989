/*
 * Registers the RuntimeObjectives component with the engine's reflection.
 */
#include "inventory/RuntimeObjectives.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::RuntimeObjectives)
