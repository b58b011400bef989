/*
 * Registers MoveableData with the reflection system under its qualified name.
 */
#include "persistence/MoveableData.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::MoveableData)
