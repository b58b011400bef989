/*
 * Registers the record of a renderer's visibility with the engine's reflection.
 */
#include "persistence/VisibilityData.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::VisibilityData)
