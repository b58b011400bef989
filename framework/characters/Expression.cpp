/*
 * Registers the Expression type with the engine's reflection.
 */
#include "characters/Expression.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Expression)
