/*
 * Registers the Highlight component with the engine's reflection.
 */
#include "interaction/Highlight.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Highlight)
