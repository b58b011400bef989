/*
 * Registers the Hotspot component with the engine's reflection.
 */
#include "interaction/Hotspot.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Hotspot)
