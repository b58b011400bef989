#include "scripting/ActionCheckMultiple.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::ActionCheckMultiple)
