#include "menus/elements/MenuInput.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::MenuInput)
