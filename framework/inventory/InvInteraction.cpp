#include "inventory/InvInteraction.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::InvInteraction)
