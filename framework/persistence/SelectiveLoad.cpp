/*
 * Makes the set of load choices known to the engine's reflection.
 */
#include "persistence/SelectiveLoad.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::SelectiveLoad)
