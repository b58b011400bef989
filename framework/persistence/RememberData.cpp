/*
 * Registers `RememberData`, the common head of the records, for reflection.
 */
#include "persistence/RememberData.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::RememberData)
