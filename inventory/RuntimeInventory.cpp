/*
 * Registers the RuntimeInventory component with the engine's reflection.
 */
#include "inventory/RuntimeInventory.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::RuntimeInventory)
