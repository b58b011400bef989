/*
 * Registers CursorIconBase, the base of CursorIcon, with the engine's reflection.
 */
#include "interaction/CursorIconBase.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::CursorIconBase)
