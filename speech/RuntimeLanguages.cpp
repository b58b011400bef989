/*
 * Registers the RuntimeLanguages component with the engine's reflection under Vel.
 */
#include "speech/RuntimeLanguages.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::RuntimeLanguages)
