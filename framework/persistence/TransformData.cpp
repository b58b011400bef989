/*
 * Registers the record of an object's placement with the engine's reflection.
 */
#include "persistence/TransformData.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::TransformData)
