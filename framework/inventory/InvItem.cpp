#include "inventory/InvItem.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::InvItem)
