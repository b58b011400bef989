/*
 * Makes the type for recorded object state known to reflection.
 */
#include "persistence/ScriptData.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::ScriptData)
