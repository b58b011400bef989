#include "menus/elements/MenuDrag.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::MenuDrag)
