#include "inventory/InvVar.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::InvVar)
