/*
 * Registers the choice of directions with the engine's reflection.
 */
#include "engine/bodies/Axes.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::Axes)
