/*
 * Registers ActionsManager, an asset without fields, with the engine's reflection.
 */
#include "scripting/ActionsManager.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::ActionsManager)
