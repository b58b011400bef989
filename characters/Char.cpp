/*
 * Makes Char known to the type registry, under its qualified name.
 */
#include "characters/Char.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Char)
