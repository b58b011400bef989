/*
 * Registers MenuManager, a plain data asset, with the engine's reflection.
 */
#include "menus/MenuManager.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::MenuManager)
