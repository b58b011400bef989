/*
 * Makes Player known to the type registry, under its qualified name.
 */
#include "characters/Player.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Player)
