/*
 * Registers NPCData with the reflection system under its qualified name.
 */
#include "persistence/NPCData.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::NPCData)
