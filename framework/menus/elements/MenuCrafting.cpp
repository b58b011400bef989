#include "menus/elements/MenuCrafting.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::MenuCrafting)
