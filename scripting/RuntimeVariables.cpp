/*
 * Registers RuntimeVariables, the store that GlobalVariables searches, with engine reflection.
 */
#include "scripting/RuntimeVariables.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::RuntimeVariables)
