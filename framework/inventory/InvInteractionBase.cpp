/*
 * Registers the type for reflection; its logic is in the header.
 */
#include "inventory/InvInteractionBase.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::InvInteractionBase)
