#include "menus/MenuElement.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::MenuElement)
