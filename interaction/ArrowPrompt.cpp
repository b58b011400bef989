/*
 * Registers the ArrowPrompt component with the engine's reflection.
 */
#include "interaction/ArrowPrompt.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::ArrowPrompt)
