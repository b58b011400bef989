/*
 * Registers Action, the base of script steps, with engine reflection.
 */
#include "scripting/Action.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Action)
