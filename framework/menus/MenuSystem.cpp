#include "menus/MenuSystem.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::MenuSystem)
