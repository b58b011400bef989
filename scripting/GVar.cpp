#include "scripting/GVar.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::GVar)
