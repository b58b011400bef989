/*
 * Registers the References asset type with the engine's reflection.
 */
#include "kernel/References.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::References)
