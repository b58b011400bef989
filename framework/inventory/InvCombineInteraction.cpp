#include "inventory/InvCombineInteraction.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::InvCombineInteraction)
