/*
 * Registers DragBase with the engine's reflection, and holds no other code.
 */
#include "interaction/DragBase.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::DragBase)
