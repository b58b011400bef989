/*
 * Registers MainData with the reflection system, which its header describes field by field.
 */
#include "persistence/MainData.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::MainData)
